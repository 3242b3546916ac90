using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>A way of playing: it sees what a person sees, and picks one of the moves.</summary>
abstract class Player(string name)
{
    public static readonly Player[] All = [new RandomPlayer(), new GreedyPlayer(), new GoalPlayer()];

    public string Name => name;

    public virtual int Choose(GameController game, List<PossibleMove> moves, RandomSource random)
    {
        var judge = LookAtBoard(game);
        int best = 0, most = int.MinValue;
        for (int i = 0; i < moves.Count; i++)
        {
            // The last digits toss up between moves that are as good.
            int value = judge(moves[i]) * 64 + random.Next(64);
            if (value > most) (most, best) = (value, i);
        }
        return best;
    }

    /// <summary>What each move is worth on the board as it stands. Who has no opinion leaves it to chance.</summary>
    protected virtual Func<PossibleMove, int> LookAtBoard(GameController game) => _ => 0;

    /// <summary>What a move does at once.</summary>
    protected readonly record struct Outlook(CellView[] Matched, Color Color, List<CellView> Blasted, SuperElementType Reward);

    protected static Outlook Look(GameController game, PossibleMove move)
    {
        var (from, to) = move;
        (from.ElementView, to.ElementView) = (to.ElementView, from.ElementView);
        var match = game.Matcher.FindMatch(from, to);
        var color = match?.MatchedCells[0].Element!.GetColorForMatch() ?? Color.None;
        List<CellView> blasted = [.. Blast(from, to)];
        if (from != to) blasted.AddRange(Blast(to, from));
        (from.ElementView, to.ElementView) = (to.ElementView, from.ElementView);
        return new(match?.MatchedCells ?? [], color, blasted, match?.SuperSellReward ?? SuperElementType.None);

        IEnumerable<CellView> Blast(CellView cell, CellView other) => cell.ElementView switch
        {
            SuperElementView super => super.GetExplosionArea(cell),
            BonusStarElementView when other.Element?.GetColorForMatch() is { } chosen and not Color.None =>
                game.StarBonusController.FindRemoveElement(chosen),
            _ => [],
        };
    }
}

/// <summary>Swaps whatever matches.</summary>
sealed class RandomPlayer() : Player("random");

/// <summary>Takes as much as possible, and does not look at the goals.</summary>
sealed class GreedyPlayer() : Player("greedy")
{
    protected override Func<PossibleMove, int> LookAtBoard(GameController game) => move =>
    {
        var (matched, _, blasted, reward) = Look(game, move);
        return matched.Length + blasted.Count + (reward == SuperElementType.None ? 0 : 3);
    };
}
