namespace SparkVale.MatchGame;

/// <summary>One end of a way from cell to cell.</summary>
/// <param name="pair">Both ends have the same number, from 0.</param>
public sealed class PortalView(bool isEntry, int pair) : BoardView
{
    public override Look Look => new(Kind: isEntry ? 1 : 0, Count: pair);
}

/// <summary>What reaches the entry of a portal goes on from its exit.</summary>
public sealed class PortalsController(GameControllerBase game)
{
    readonly List<(CellView Entry, CellView Exit)> portals = [];

    public void Init(IEnumerable<PortalDescription> descriptions)
    {
        foreach (var description in descriptions)
        {
            var entry = game.GameFieldController.GetCellView(description.m_EntryRow, description.m_EntryColumn)!;
            var exit = game.GameFieldController.GetCellView(description.m_ExitRow, description.m_ExitColumn)!;
            game.Stage.Add(new PortalView(isEntry: true, portals.Count), entry, isHidden: false);
            game.Stage.Add(new PortalView(isEntry: false, portals.Count), exit, isHidden: false);
            portals.Add((entry, exit));
        }
    }

    /// <summary>Where the entry in this cell leads; null without one.</summary>
    public CellView? GetExit(CellView cell)
    {
        foreach (var (entry, exit) in portals)
            if (entry == cell) return exit;
        return null;
    }

    /// <summary>Carries what can go from an entry to its exit; true when something went.</summary>
    public bool CheckPortals(FallingStep step)
    {
        bool hasCarried = false;
        foreach (var (entry, exit) in portals)
        {
            if (entry.Element is not { CanUseInTeleport: true } || !exit.IsCellEmpty || step.IsBlocked(entry) || step.IsBlocked(exit)
                || game.BlockerController.IsCellUnderBlocker(entry)) continue;
            game.TaskManager.AddTask(new TeleportObjectTask(game, entry.ElementView!, entry, exit));
            (entry.ElementView, exit.ElementView) = (null, entry.ElementView);
            step.Block(exit);
            step.Added.Add(exit);
            hasCarried = true;
        }
        return hasCarried;
    }
}
