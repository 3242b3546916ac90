namespace SparkVale.MatchGame;

/// <summary>Sand grows over one more cell after every move that has not cleared any.</summary>
public sealed class SandController(GameControllerBase game)
{
    static readonly (int Up, int Right)[] neighbours = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    /// <summary>What sand would rather cover, the best first.</summary>
    static readonly Func<CellView, bool>[] tastes =
    [
        cell => cell.IsCellEmpty,
        cell => cell.Element is GameElementColor,
        cell => cell.Element is GameElementCrystalBall { Type: CrystalBallType.Colored },
        cell => cell.Element?.GetElementType() is ElementType.Super or ElementType.ChipMoves or ElementType.Flower,
        cell => cell.Element is GameElementBonusStar,
    ];

    // The order decides where sand grows: new sand takes the place in the list that was freed last.
    readonly List<GameElementSandView?> sands = [];
    readonly Stack<int> freed = [];
    int lastTurn;

    public bool IsHaveSandOnField => sands.Count > freed.Count;

    /// <summary>Or has grown already.</summary>
    public bool IsRemoveSandInCurrentTurn => lastTurn == game.CurrentTurn;

    public void AddSand(GameElementSandView sand)
    {
        if (freed.TryPop(out int place)) sands[place] = sand;
        else sands.Add(sand);
        sand.Inner?.OnObjectAcquired();
    }

    public void RemoveSand(GameElementSandView sand)
    {
        int place = sands.IndexOf(sand);
        sands[place] = null;
        freed.Push(place);
        sand.Inner?.OnObjectReleased();
        lastTurn = game.CurrentTurn;
    }

    public void RemoveSandBank()
    {
        lastTurn = game.CurrentTurn;
        game.TargetController.UpdatePenaltyTargetState(nameof(ElementType.Sand));
    }

    public void GenerateSand()
    {
        lastTurn = game.CurrentTurn;
        var cells = GetSandCells();
        if (FindCellForSand(cells) is not { } cell) return;
        game.TargetController.UpdatePenaltyTargetState(nameof(ElementType.Sand));
        game.TaskManager.AddTask(new SpawnSandTask(game, cell, SandAnimationController.GetType(game, cell, cells)));
    }

    /// <summary>In the order of the list. Frozen sand grows too, from wherever it has fallen with its ice.</summary>
    List<CellView> GetSandCells() => [.. game.GameFieldController.Cells.Select(cell => (Cell: cell, Sand: SandIn(cell.ElementView)))
        .Where(found => found.Sand != null).OrderBy(found => sands.IndexOf(found.Sand)).Select(found => found.Cell)];

    static GameElementSandView? SandIn(GameElementBaseView? view) =>
        view as GameElementSandView ?? (view as GameElementIceView)?.Inner as GameElementSandView;

    CellView? FindCellForSand(List<CellView> cells)
    {
        foreach (var isLiked in tastes)
            foreach (var from in cells)
                foreach (var (up, right) in neighbours)
                    if (game.GameFieldController.GetCellView(from.Row + up, from.Column + right) is { IsHole: false } to && isLiked(to)
                        && (to.IsCellEmpty || !game.BlockerController.IsCellUnderBlocker(to)) && !game.FenceController.CheckFence(from, to))
                        return to;
        return null;
    }
}
