namespace SparkVale.MatchGame;

/// <summary>Tells elements of what happens beside them. What is recorded is delivered in one go, to guns and gifts last: they may go off.</summary>
public sealed class TouchController(GameControllerBase game)
{
    static readonly (int Up, int Right)[] neighbours = [(1, 0), (-1, 0), (0, -1), (0, 1)];

    readonly List<TouchParams> waiting = [];
    int lastId;

    /// <summary>Records a touch for each neighbour of each cell. The colour is that of the first cell that still has an element.</summary>
    public void CreateWaitTouchesAroundCells(IReadOnlyList<CellView> cells, TouchType type, ICollection<CellView>? except = null)
    {
        var color = cells.FirstOrDefault(cell => !cell.IsCellEmpty)?.Element?.GetColorForMatch() ?? Color.None;
        if (color == Color.None) return;
        lastId++;
        foreach (var cell in cells)
        {
            if (cell.IsHole || cell.Element is not { CanTouchOthers: true } || game.BlockerController.IsCellUnderBlocker(cell)) continue;
            foreach (var (up, right) in neighbours)
                if (game.GameFieldController.GetCellView(cell.Row + up, cell.Column + right) is { IsHole: false, Element.CanBeTouched: true } next
                    && !game.BlockerController.IsCellUnderBlocker(next) && except?.Contains(next) != true)
                    waiting.Add(new(lastId, next, type, color));
        }
    }

    public void StartWaitTouches()
    {
        List<TouchParams> last = [];
        foreach (var touch in waiting)
        {
            if (touch.Cell.ElementView is GameElementGunView or GameElementGiftView) last.Add(touch);
            else touch.Cell.ElementView?.Touch(touch);
        }
        foreach (var touch in last) touch.Cell.ElementView?.Touch(touch);
        waiting.Clear();
    }
}
