namespace SparkVale.MatchGame;

/// <summary>A swap that would do something.</summary>
public readonly record struct PossibleMove(CellView From, CellView To);

/// <summary>What the hint shows: the element of one cell could go to its neighbour.</summary>
/// <param name="BaseCells">What lights up. For a match, its cells with the one that would come first.</param>
/// <param name="Priority">Of the shape that it makes; see <see cref="PatternDesc"/>.</param>
public sealed record PossibleMatch(CellView PossibleCell, CellView MissingCell, CellView[] BaseCells, int Priority = 0);

/// <summary>What the player could do now.</summary>
public sealed class PossibleMatchController(GameControllerBase game)
{
    /// <summary>Where the element of a match may come from, in this order.</summary>
    static readonly (int Up, int Right)[] neighbours = [(0, -1), (0, 1), (1, 0), (-1, 0)];

    /// <summary>
    /// Whether anything is left to do: a super chip that can be set off, a bonus star beside another or beside a chip, or a match. Else the
    /// board is shuffled.
    /// </summary>
    public bool HasPossibleMatches() => Array.Exists(game.GameFieldController.Cells, CanBeSetOff)
        || game.MatchHelperController.FindStarSwap() != null || FindMatch(isAnyEnough: true) != null;

    /// <summary>Whether a super chip stands there that needs no other.</summary>
    public bool CanBeSetOff(CellView cell) => cell.Element?.GetElementType() == ElementType.Super && !game.BlockerController.IsCellUnderBlocker(cell);

    /// <summary>The best match that a swap makes, the lowest and leftmost of equals.</summary>
    public PossibleMatch? GetPossibleMatch() => FindMatch(isAnyEnough: false);

    PossibleMatch? FindMatch(bool isAnyEnough)
    {
        game.Matcher.ReadColors();
        PossibleMatch? best = null;
        foreach (var centre in game.GameFieldController.Cells)
        {
            if (!CanMatchAround(centre, isLineEnough: best == null)) continue;
            if (GetPossibleMatch(centre) is { } match && match.Priority > (best?.Priority ?? 0)) best = match;
            if (isAnyEnough && best != null) break;
        }
        return best;
    }

    /// <summary>Looks at the colours beside a cell: a match needs two of a kind, and more than a plain line comes only of certain mixtures.</summary>
    bool CanMatchAround(CellView centre, bool isLineEnough)
    {
        Span<int> counts = stackalloc int[(int)Color.White + 1];
        int cells = 0, colors = 0, most = 0;
        foreach (var (up, right) in neighbours)
        {
            var color = game.GameFieldController.GetCellView(centre.Row + up, centre.Column + right)?.Element?.GetColorForMatch() ?? Color.None;
            if (color == Color.None) continue;
            cells++;
            if (++counts[(int)color] == 1) colors++;
            most = Math.Max(most, counts[(int)color]);
        }
        bool isThreeColors = colors == 3, isTwoPairs = colors == 2 && cells == 4 && most == 2;
        return most > 1 && (isLineEnough || !isThreeColors && !isTwoPairs);
    }

    /// <summary>The best match around one cell.</summary>
    PossibleMatch? GetPossibleMatch(CellView centre)
    {
        if (centre.IsHole || game.BlockerController.IsCellUnderBlocker(centre) || centre.Element is { CanSelectable: false }) return null;
        CellView? from = null;
        PatternDesc best = default;
        foreach (var (up, right) in neighbours)
        {
            if (game.GameFieldController.GetCellView(centre.Row + up, centre.Column + right) is not { Element.CanSelectable: true } cell
                || game.BlockerController.IsCellUnderBlocker(cell) || game.FenceController.CheckFence(centre, cell)) continue;
            var pattern = game.Matcher.FindPattern(centre, cell);
            if (pattern.Priority > best.Priority && (cell.CanSwapWith(centre) || centre.CanSwapWith(cell))) (from, best) = (cell, pattern);
        }
        if (from == null) return null;
        CellView[] lit = [from, .. game.Matcher.Cells(centre, best)[1..]];
        // A chip can't be dragged onto a bee: there the bee has to go.
        return from.CanSwapWith(centre) ? new(from, centre, lit, best.Priority) : new(centre, from, lit, best.Priority);
    }

    /// <summary>All swaps that would not be taken back.</summary>
    public List<PossibleMove> Moves()
    {
        var moves = new List<PossibleMove>(32);
        game.Matcher.ReadColors();
        foreach (var cell in game.GameFieldController.Cells)
        {
            if (cell.IsHole || game.BlockerController.IsCellUnderBlocker(cell)) continue;
            Try(cell, 0, 1, moves);
            Try(cell, 1, 0, moves);
        }
        return moves;
    }

    void Try(CellView cell, int row, int column, List<PossibleMove> moves)
    {
        if (game.GameFieldController.GetCellView(cell.Row + row, cell.Column + column) is not { IsHole: false } other) return;
        if (!DoesSomething(cell, other) || game.BlockerController.IsCellUnderBlocker(other) || game.FenceController.CheckFence(cell, other)) return;
        if (cell.CanSwapWith(other)) moves.Add(new(cell, other));
        else if (other.CanSwapWith(cell)) moves.Add(new(other, cell));
    }

    bool DoesSomething(CellView cell, CellView other) =>
        game.Matcher.FindPattern(cell, other).Size > 0 || game.Matcher.FindPattern(other, cell).Size > 0
        || IsFired(cell.Element, other.Element) || IsFired(other.Element, cell.Element);

    static bool IsFired(GameElementBase? element, GameElementBase? other) => element?.GetElementType() switch
    {
        ElementType.Super => true,
        ElementType.StarBonus => other is GameElementBonusStar || other?.GetColorForMatch() is not (null or Color.None),
        _ => false,
    };
}
