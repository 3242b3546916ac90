/*
 * Hangs catchers on the upper or lower side of cells and lets them take the locked elements that
 * arrive there. CheckCatchers compares each catcher with what its cell holds now, unlocks a match
 * and sends its view off the cell.
 */
namespace SparkVale.MatchGame;

/// <summary>Below its cell it takes weights, above it balloons.</summary>
public sealed class CatcherView(CellView cell, bool isTop) : BoardView
{
    public CellView Cell => cell;
    public bool IsTop => isTop;
    public override Look Look => new(Kind: isTop ? 1 : 0);
}

public sealed class CatchersController(GameControllerBase game)
{
    readonly List<CatcherView> catchers = [];

    public void Init(IEnumerable<CatcherDescription> descriptions)
    {
        foreach (var description in descriptions)
        {
            // A place without a cell is skipped; one with both flags gets two catchers.
            if (game.GameFieldController.GetCellView(description.m_Row, description.m_Column) is not { } cell) continue;
            if (description.m_HasTopCatcher) AddCatcher(new(cell, isTop: true));
            if (description.m_HasBottomCatcher) AddCatcher(new(cell, isTop: false));
        }
    }

    /// <summary>True when a catcher has taken something.</summary>
    public bool CheckCatchers()
    {
        bool isCaught = false;
        foreach (var catcher in catchers)
        {
            var cell = catcher.Cell;
            // A chained cell keeps its element even when the kind fits; the catcher can take it in
            // a later check, once no chain holds the cell.
            if (cell.Element is not GameElementLocked element || game.BlockerController.IsCellUnderBlocker(cell)) continue;
            if (element.GetElementType() != (catcher.IsTop ? ElementType.Balloon : ElementType.Weight)) continue;
            element.Unlock();
            cell.ElementView!.LeaveCell(new(cell, null));
            isCaught = true;
        }
        return isCaught;
    }

    /// <summary>Takes the catchers of this cell off the board.</summary>
    public void RemoveCatcher(CellView cell)
    {
        // FindAll gives a list of its own, so removing from the field inside the loop does not
        // disturb the enumeration.
        foreach (var catcher in catchers.FindAll(catcher => catcher.Cell == cell))
        {
            catchers.Remove(catcher);
            game.Stage.Remove(catcher);
        }
    }

    void AddCatcher(CatcherView catcher)
    {
        catchers.Add(catcher);
        game.Stage.Add(catcher, catcher.Cell, isHidden: false);
    }
}
