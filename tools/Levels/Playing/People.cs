using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

// Two people between whom most players are.

/// <summary>Goes for the goals, but sees only two matches out of five.</summary>
sealed class HurriedPlayer() : Player("hurried")
{
    readonly GoalPlayer mind = new();

    public override int Choose(GameController game, List<PossibleMove> moves, RandomSource random)
    {
        var seen = moves.FindAll(_ => random.Next(5) < 2);
        return seen.Count == 0 ? random.Next(moves.Count) : moves.IndexOf(seen[mind.Choose(game, seen, random)]);
    }
}

/// <summary>Weighs what looks best, and thinks it through to its end by trying it in the same game played anew. Serves for one game.</summary>
sealed class CarefulPlayer(GameFieldDescription level, ulong seed) : Player("careful")
{
    /// <summary>So many moves are worth a thought.</summary>
    const int Candidates = 8;

    const int Goal = 12, Layer = 4, Super = 6, Star = 14, Height = 3;

    /// <summary>What looked worse at first has to be better by so much.</summary>
    const int Doubt = 1;

    readonly GoalPlayer mind = new();

    /// <summary>The moves of the game so far.</summary>
    readonly List<(int From, int To)> made = [];

    public override int Choose(GameController game, List<PossibleMove> moves, RandomSource random)
    {
        made.RemoveRange(game.CurrentTurn, made.Count - game.CurrentTurn); // the last one may have been refused
        var left = moves.ToList();
        (PossibleMove Move, int Worth) best = (moves[0], int.MinValue);
        for (int i = 0; i < Candidates && left.Count > 0; i++)
        {
            int place = mind.Choose(game, left, random);
            int worth = Try(left[place]) - i * Doubt;
            if (worth > best.Worth) best = (left[place], worth);
            left.RemoveAt(place);
        }
        made.Add(Way(best.Move));
        return moves.IndexOf(best.Move);
    }

    static (int From, int To) Way(PossibleMove move) => (move.From.Index, move.To.Index);

    int Try(PossibleMove move)
    {
        var session = new Session(level, seed);
        session.Play(new Follower([.. made, Way(move)]), mostMoves: made.Count + 1);
        return Judge(session.Game);
    }

    /// <summary>What is reached, what has been hit on the way there, and what is ready to go off.</summary>
    static int Judge(GameController game) =>
        game.TargetController.Targets.Sum(goal => Goal * (Math.Min(goal.CountLogic, goal.Required) - goal.Penalty))
        + game.GameFieldControllerStats.StatsDestroy.Where(hits => !IsCheap(hits.Key)).Sum(hits => hits.Value * Layer)
        + game.GameFieldController.Cells.Sum(cell => cell.Element switch
        {
            GameElementSuper chip => Super + (int)chip.SuperElementType,
            GameElementBonusStar => Star,
            GameElementWeight => -Height * cell.Row,
            _ => 0,
        });

    static bool IsCheap(string kind) =>
        kind.StartsWith(nameof(ElementType.Color6), StringComparison.Ordinal) || kind.StartsWith(nameof(ElementType.Super), StringComparison.Ordinal);

    /// <summary>Makes moves that are known.</summary>
    sealed class Follower(List<(int From, int To)> way) : Player("follower")
    {
        public override int Choose(GameController game, List<PossibleMove> moves, RandomSource random) =>
            Math.Max(0, moves.FindIndex(move => Way(move) == way[game.CurrentTurn]));
    }
}
