namespace SparkVale.MatchGame;

/// <summary>A bear leaves for its goal as soon as no chain holds it.</summary>
public sealed class BearsController(GameControllerBase game)
{
    readonly List<GameElementBearView> bears = [];

    /// <summary>Those that nothing covers, in the order in which they have come.</summary>
    public IReadOnlyList<GameElementBearView> Bears => bears;

    public void Add(GameElementBearView bear) => bears.Add(bear);
    public void Remove(GameElementBearView bear) => bears.Remove(bear);

    /// <summary>True when a bear is on its way.</summary>
    public bool CheckFreeBears() => bears.RemoveAll(TryFree) > 0;

    bool TryFree(GameElementBearView bear)
    {
        if (game.GameFieldController.FindCell(bear) is not { } cell || game.BlockerController.IsCellUnderBlocker(cell)) return false;
        ((GameElementBear)bear.ElementModel).Unlock();
        bear.LeaveCell(new(cell, null));
        return true;
    }
}
