using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>A way of playing: it sees what a person sees, and picks one of the moves.</summary>
abstract class Player(string name)
{
    public static readonly Player[] All = [new RandomPlayer(), new GreedyPlayer(), new GoalPlayer()];

    public string Name => name;

    public virtual int Choose(GameController game, List<PossibleMatch> moves, RandomSource random)
    {
        int best = 0, most = int.MinValue;
        for (int i = 0; i < moves.Count; i++)
        {
            // The last digit tosses up between moves that are as good.
            int value = Value(game, moves[i]) * 16 + random.Next(16);
            if (value > most) (most, best) = (value, i);
        }
        return best;
    }

    protected abstract int Value(GameController game, PossibleMatch move);

    /// <summary>What a move does at once.</summary>
    protected readonly record struct Outlook(IReadOnlyList<CellView> Matched, IReadOnlyList<CellView> Blasted, SuperElementType Reward);

    protected static Outlook Look(GameController game, PossibleMatch move)
    {
        var (from, to, _) = move;
        (from.ElementView, to.ElementView) = (to.ElementView, from.ElementView);
        var match = game.Matcher.FindMatch(from, to);
        IReadOnlyList<CellView> blast = Blast(from);
        if (from != to && Blast(to) is { Count: > 0 } other) blast = [.. blast, .. other];
        (from.ElementView, to.ElementView) = (to.ElementView, from.ElementView);
        return new(match?.MatchedCells ?? [], blast, match?.SuperSellReward ?? SuperElementType.None);

        static IReadOnlyList<CellView> Blast(CellView cell) => (cell.ElementView as SuperElementView)?.GetExplosionArea(cell) ?? [];
    }
}

/// <summary>Swaps whatever matches.</summary>
sealed class RandomPlayer() : Player("random")
{
    public override int Choose(GameController game, List<PossibleMatch> moves, RandomSource random) => random.Next(moves.Count);
    protected override int Value(GameController game, PossibleMatch move) => 0;
}

/// <summary>Takes as much as possible, and does not look at the goals.</summary>
sealed class GreedyPlayer() : Player("greedy")
{
    protected override int Value(GameController game, PossibleMatch move)
    {
        var (matched, blasted, reward) = Look(game, move);
        return matched.Count + blasted.Count + (reward == SuperElementType.None ? 0 : 3);
    }
}

/// <summary>Looks for what the goals ask for, and clears the way to it.</summary>
sealed class GoalPlayer() : Player("goals")
{
    const int Wanted = 12, InTheWay = 3, Reward = 8;

    protected override int Value(GameController game, PossibleMatch move)
    {
        var (matched, blasted, reward) = Look(game, move);
        int value = reward == SuperElementType.None ? 0 : Reward + (int)reward;
        foreach (var cell in matched) value += Hit(game, cell);
        foreach (var cell in blasted) value += Hit(game, cell);
        foreach (var cell in matched)
            foreach (var (row, column) in ((int, int)[])[(0, 1), (0, -1), (1, 0), (-1, 0)])
                if (game.GameFieldController.GetCellView(cell.Row + row, cell.Column + column) is { Element: not (null or GameElementColor) } side)
                    value += Hit(game, side) - 1;
        // A swap moves an element out of its cell too: what stands low moves more of the board.
        return value * 4 - move.From.Row - move.To.Row;
    }

    static int Hit(GameController game, CellView cell)
    {
        int value = 1;
        foreach (var goal in game.TargetController.Targets)
        {
            if (goal.IsLogicComplete) continue;
            if (goal.TargetType == TargetBase.Type.Carpet ? cell.CarpetView != null : IsGoal(goal, cell.Element)) value += Wanted;
            if (goal.TargetType == TargetBase.Type.Weight && IsBelowWeight(game, cell)) value += Wanted;
        }
        if (game.BlockerController.IsCellUnderBlocker(cell) || cell.Element is { CanSelectable: false }) value += InTheWay;
        return value;
    }

    static bool IsGoal(TargetBase goal, GameElementBase? element) => goal.TargetType switch
    {
        TargetBase.Type.Color6 => element?.GetColorForMatch() == goal.Color,
        TargetBase.Type.LightStar => element?.GetElementType() == ElementType.Lamp,
        var type => element != null && element.GetElementType().ToString() == type.ToString(),
    };

    static bool IsBelowWeight(GameController game, CellView cell)
    {
        for (int row = cell.Row + 1; game.GameFieldController.GetCellView(row, cell.Column) is { } above; row++)
            if (above.Element is GameElementWeight) return true;
        return false;
    }
}
