#pragma warning disable CS9113 // Each class moves into a file of its own when it is written, and this file goes with the last one.
namespace SparkVale.MatchGame;

public abstract class CarpetView(GameControllerBase game) : BoardView
{
    /// <summary>Takes a hit and leaves the cell by itself when it is gone. Gives the task that shows it, already collected.</summary>
    public abstract TaskBase? TryKill(CellView cell);
}

public sealed class BlockerController(GameControllerBase game)
{
    public bool IsCellUnderBlocker(CellView cell) => false;

    /// <summary>A hit from a match or a blast: the chain takes it, else what is in the cell.</summary>
    public void ChangeBlockersLevels(CellView cell, bool isSaveVisualStates) => cell.EmptyCell(isSaveVisualStates);
}

public sealed class FenceController(GameControllerBase game)
{
    /// <summary>Whether a fence stands between the two.</summary>
    public bool CheckFence(CellView first, CellView second) => false;
}

public sealed class TouchController(GameControllerBase game)
{
    public void CreateWaitTouchesAroundCells(IReadOnlyList<CellView> cells, TouchType type) { }
    public void StartWaitTouches() { }
}

public sealed class IceController(GameControllerBase game);
public sealed class SandController(GameControllerBase game);
public sealed class BearsController(GameControllerBase game);
public sealed class CatchersController(GameControllerBase game);
public sealed class CrowdController(GameControllerBase game);
public sealed class LampsController(GameControllerBase game);
public sealed class GiftController(GameControllerBase game);
public sealed class GunController(GameControllerBase game);
