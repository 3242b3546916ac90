namespace SparkVale.MatchGame;

public enum Direction { Up, Down, Left, Right }

/// <summary>Turns what the finger does on the board into moves: a swipe, two taps, or a second tap on a super chip.</summary>
public sealed class SwapElementsController(GameControllerBase game)
{
    /// <summary>In points of the board; a cell is 76 wide.</summary>
    const float SwipeDistance = 50;

    /// <summary>The hand has gone so far by itself before its way counts as a direction.</summary>
    const float LeastWay = 20;

    CellView? selected;

    /// <summary>The player swaps two cells that no chain and no fence holds.</summary>
    public event Action<CellView, CellView>? Swapping;

    public bool IsLocked => game.State != GameState.Playing || game.MatchLogic.IsActive || game.IsTurnFinish
        || game.TargetController.IsLogicStatesTargetsCompleted;

    /// <summary>Where a swipe begins: the cell on which the finger came down, until it is lifted.</summary>
    public CellView? SelectedCell
    {
        get;
        set
        {
            if (value == null || !IsLocked) field = value;
        }
    }

    /// <summary>A finger that came down in the middle of the selected cell has gone so far; y counts upward.</summary>
    public void Drag(float x, float y) => Drag(x, y, x, y);

    /// <summary>
    /// It is a swipe once the finger is far enough from the middle of the selected cell, and goes where the finger went: one that came
    /// down near an edge of the cell may end on the far side of the middle.
    /// </summary>
    /// <param name="fromMiddleX">Where the finger is, seen from the middle of the selected cell; y counts upward.</param>
    /// <param name="x">Its way since it came down.</param>
    public void Drag(float fromMiddleX, float fromMiddleY, float x, float y)
    {
        if (SelectedCell is not { } from || fromMiddleX * fromMiddleX + fromMiddleY * fromMiddleY < SwipeDistance * SwipeDistance
            || x * x + y * y < LeastWay * LeastWay || IsLocked || game.BonusController.IsAnyBonusActive)
            return;
        CancelClick();
        SelectedCell = null;
        var direction = Math.Abs(x) > Math.Abs(y) ? x > 0 ? Direction.Right : Direction.Left : y > 0 ? Direction.Up : Direction.Down;
        var (row, column) = direction switch
        {
            Direction.Up => (1, 0),
            Direction.Down => (-1, 0),
            Direction.Left => (0, -1),
            _ => (0, 1),
        };
        var to = game.GameFieldController.GetCellView(from.Row + row, from.Column + column);
        if (to == null || !from.CanSwapWith(to)) from.ElementView?.NoPossibilityOfSwap(direction);
        else TryTurn(from, to, direction);
    }

    public void DetectClick(CellView cell)
    {
        if (game.BonusController.ActiveBonus is { } bonus)
        {
            bonus.Do(cell);
            return;
        }
        if (IsLocked) return;
        if (selected is not { } first)
        {
            if (!game.SelectElementController.IsCanSelect(cell)) return;
            selected = cell;
            cell.OnSelect();
            return;
        }
        CancelClick();
        if (cell == first)
        {
            if (cell.Element?.GetElementType() != ElementType.Super || !game.TutorialController.IsClickAllowedForCell(cell)) return;
            game.MatchLogic.DoubleClickCell(cell);
            game.Continue();
        }
        else if (Common.AreCellsCloseNeighbors(first, cell) && first.CanSwapWith(cell)
            && !(first.Element is GameElementBonusStar && cell.IsCellEmpty))
            TryTurn(first, cell, DirectionTo(first, cell));
    }

    /// <summary>Forgets the cell of a first tap.</summary>
    public void CancelClick()
    {
        if (selected is not { } cell) return;
        selected = null;
        cell.OnDeselect();
    }

    void TryTurn(CellView from, CellView to, Direction direction)
    {
        if (!game.TutorialController.IsClickAllowedForCell(from) || !game.TutorialController.IsClickAllowedForCell(to)) return;
        if (!IsHeld(from, to)) Swapping?.Invoke(from, to);
        game.MatchLogic.Turn(from, to, direction);
        game.Continue();
    }

    bool IsHeld(CellView from, CellView to) => game.BlockerController.IsCellUnderBlocker(from)
        || game.BlockerController.IsCellUnderBlocker(to) || game.FenceController.CheckFence(from, to);

    static Direction DirectionTo(CellView from, CellView to) =>
        to.Row > from.Row ? Direction.Up : to.Row < from.Row ? Direction.Down : to.Column < from.Column ? Direction.Left : Direction.Right;
}
