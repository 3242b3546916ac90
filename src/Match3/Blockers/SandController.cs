namespace SparkVale.MatchGame;

/// <summary>Sand grows over one more cell after every move that has not cleared any.</summary>
public sealed class SandController(GameControllerBase game)
{
    static readonly (int Up, int Right)[] Neighbours = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    /// <summary>What sand would rather cover, the best first.</summary>
    static readonly Func<CellView, bool>[] Tastes =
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
    }

    public void RemoveSand(GameElementSandView sand)
    {
        int place = sands.IndexOf(sand);
        sands[place] = null;
        freed.Push(place);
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
        if (FindCellForSand() is not var (from, to)) return;
        game.TargetController.UpdatePenaltyTargetState(nameof(ElementType.Sand));
        game.TaskManager.AddTask(new SpawnSandTask(game, from, to));
    }

    (CellView From, CellView To)? FindCellForSand()
    {
        // Frozen sand falls with its ice and does not grow.
        var cells = game.GameFieldController.Cells.Where(cell => cell.ElementView is GameElementSandView)
            .OrderBy(cell => sands.IndexOf((GameElementSandView)cell.ElementView!)).ToList();
        foreach (var isLiked in Tastes)
            foreach (var from in cells)
                foreach (var (up, right) in Neighbours)
                    if (game.GameFieldController.GetCellView(from.Row + up, from.Column + right) is { IsHole: false } to && isLiked(to)
                        && (to.IsCellEmpty || !game.BlockerController.IsCellUnderBlocker(to)) && !game.FenceController.CheckFence(from, to))
                        return (from, to);
        return null;
    }
}
