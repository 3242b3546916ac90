namespace SparkVale.MatchGame;

public enum TeleportDirection { FromInToOut, FromOutToIn }

/// <summary>One end of a way from cell to cell.</summary>
/// <param name="pair">Both ends have the same number, from 0.</param>
public sealed class PortalView(bool isEntry, int pair) : BoardView
{
    public override Look Look => new(Kind: isEntry ? 1 : 0, Count: pair);
}

/// <summary>What reaches the entry of a portal goes on from its exit.</summary>
public sealed class PortalsController(GameControllerBase game)
{
    readonly List<(CellView Entry, CellView Exit, PortalView[] Ends)> portals = [];

    public void Init(IEnumerable<PortalDescription> descriptions)
    {
        foreach (var description in descriptions)
        {
            var entry = game.GameFieldController.GetCellView(description.m_EntryRow, description.m_EntryColumn)!;
            var exit = game.GameFieldController.GetCellView(description.m_ExitRow, description.m_ExitColumn)!;
            PortalView[] ends = [new(isEntry: true, portals.Count), new(isEntry: false, portals.Count)];
            game.Stage.Add(ends[0], entry, isHidden: false);
            game.Stage.Add(ends[1], exit, isHidden: false);
            portals.Add((entry, exit, ends));
        }
    }

    /// <summary>Takes the portal that begins in this cell off the board, with both its ends; without one, the one that ends there.</summary>
    public void RemovePortal(CellView cell)
    {
        int found = portals.FindIndex(portal => portal.Entry == cell);
        if (found < 0) found = portals.FindIndex(portal => portal.Exit == cell);
        if (found < 0) return;
        Array.ForEach(portals[found].Ends, game.Stage.Remove);
        portals.RemoveAt(found);
    }

    /// <summary>Where the entry in this cell leads; null without one.</summary>
    public CellView? GetExit(CellView cell)
    {
        foreach (var (entry, exit, _) in portals)
            if (entry == cell) return exit;
        return null;
    }

    /// <summary>Carries what can go from an entry to its exit, or the other way; true when something went.</summary>
    public bool CheckPortals(FallingStep step, TeleportDirection direction)
    {
        bool hasCarried = false, isForward = direction == TeleportDirection.FromInToOut;
        foreach (var (entry, exit, _) in portals)
        {
            var (from, to) = isForward ? (entry, exit) : (exit, entry);
            if (!to.IsCellEmpty || from.Element is not { } element || !(isForward ? element.CanUseInTeleport : element.CanUseOutTeleport)
                || step.IsBlocked(from) || step.IsBlocked(to) || game.BlockerController.IsCellUnderBlocker(from)) continue;
            game.TaskManager.AddTask(new TeleportObjectTask(game, from.ElementView!, from, to, direction));
            (from.ElementView, to.ElementView) = (null, from.ElementView);
            step.Block(to);
            step.Added.Add(to);
            hasCarried = true;
        }
        return hasCarried;
    }
}
