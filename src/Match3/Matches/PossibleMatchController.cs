namespace SparkVale.MatchGame;

/// <summary>A swap that would do something.</summary>
/// <param name="Priority">How good it is; see <see cref="PatternDesc"/>.</param>
public readonly record struct PossibleMatch(CellView From, CellView To, int Priority);

/// <summary>What the player could do now.</summary>
public sealed class PossibleMatchController(GameControllerBase game)
{
    /// <summary>Whether anything is left to do; a super chip can always be set off.</summary>
    public bool HasPossibleMatches()
    {
        foreach (var cell in game.GameFieldController.Cells)
            if (CanBeSetOff(cell)) return true;
        return Find(null);
    }

    /// <summary>Whether a super chip stands there that needs no other.</summary>
    public bool CanBeSetOff(CellView cell) => cell.Element?.GetElementType() == ElementType.Super && !game.BlockerController.IsCellUnderBlocker(cell);

    /// <summary>The best match that a swap makes; without one, what two bonus stars do, or one, or a super chip.</summary>
    public PossibleMatch? GetPossibleMatch()
    {
        var moves = Moves();
        return moves.Count == 0 ? null : moves.MaxBy(move => (move.Priority, CountStars(move)));

        static int CountStars(PossibleMatch move) =>
            (move.From.Element is GameElementBonusStar ? 1 : 0) + (move.To.Element is GameElementBonusStar ? 1 : 0);
    }

    public List<PossibleMatch> Moves()
    {
        var moves = new List<PossibleMatch>(32);
        Find(moves);
        return moves;
    }

    /// <summary>True when there is a move. Without a list the first one is enough.</summary>
    bool Find(List<PossibleMatch>? moves)
    {
        game.Matcher.ReadColors();
        foreach (var cell in game.GameFieldController.Cells)
        {
            if (cell.IsHole || game.BlockerController.IsCellUnderBlocker(cell)) continue;
            if ((Try(cell, 0, 1, moves) | Try(cell, 1, 0, moves)) && moves == null) return true;
        }
        return moves?.Count > 0;
    }

    bool Try(CellView cell, int row, int column, List<PossibleMatch>? moves)
    {
        if (game.GameFieldController.GetCellView(cell.Row + row, cell.Column + column) is not { IsHole: false } other) return false;
        int priority = Value(cell, other);
        if (priority < 0 || game.BlockerController.IsCellUnderBlocker(other) || game.FenceController.CheckFence(cell, other)) return false;
        if (cell.CanSwapWith(other)) moves?.Add(new(cell, other, priority));
        else if (other.CanSwapWith(cell)) moves?.Add(new(other, cell, priority));
        else return false;
        return true;
    }

    /// <summary>Below zero when the swap would be taken back.</summary>
    int Value(CellView cell, CellView other)
    {
        int priority = Math.Max(game.Matcher.FindPattern(cell, other).Priority, game.Matcher.FindPattern(other, cell).Priority);
        return priority > 0 || DoesSomething(cell.Element, other.Element) || DoesSomething(other.Element, cell.Element) ? priority : -1;
    }

    static bool DoesSomething(GameElementBase? element, GameElementBase? other) => element?.GetElementType() switch
    {
        ElementType.Super => true,
        ElementType.StarBonus => other is GameElementBonusStar || other?.GetColorForMatch() is not (null or Color.None),
        _ => false,
    };
}
