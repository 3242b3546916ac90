using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>
/// The cells that an explosion hits, in the order in which they are hit. The board changes at once; what is seen of it waits in each cell for
/// the wave.
/// </summary>
public sealed class Blast
{
    const int Rows = GameFieldController.Rows, Columns = GameFieldController.Columns;

    readonly GameControllerBase game;
    readonly CellView start;
    readonly List<CellView> cells, plain = [], setOff = [], lit = [];
    readonly bool[] isAdded = new bool[Rows * Columns];

    public Blast(GameControllerBase game, CellView start)
    {
        (this.game, this.start) = (game, start);
        cells = [start];
    }

    /// <summary>All that the wave has to reach: the middle first, then what is hit.</summary>
    public IReadOnlyList<CellView> Cells => cells;

    /// <summary>Those in which something stands that is hit. A super chip that is set off lights up its own.</summary>
    public IReadOnlyList<CellView> Lit => lit;

    /// <summary>The super chips and guns that are set off, in their order.</summary>
    public IReadOnlyList<CellView> SetOffCells => setOff;

    /// <summary>So many rows and columns side by side around the middle, each as far as the radius.</summary>
    public void AddCross(int radius, int thickness)
    {
        for (int shift = -(thickness / 2); shift <= thickness / 2; shift++)
        {
            AddLine(start.Row + shift, start.Column, 0, 1, radius);
            AddLine(start.Row, start.Column + shift, 1, 0, radius);
        }
    }

    public void AddRow() => AddLine(start.Row, start.Column, 0, 1, Columns);

    /// <summary>A column beside the middle.</summary>
    public void AddColumn(int shift, int radius) => AddLine(start.Row, start.Column + shift, 1, 0, radius);

    /// <summary>From the middle to the edge of the board, one way.</summary>
    public void AddRay(GunRotate direction)
    {
        var (up, right) = direction switch
        {
            GunRotate.North => (1, 0),
            GunRotate.South => (-1, 0),
            GunRotate.East => (0, 1),
            _ => (0, -1),
        };
        for (int i = 1; i < Columns; i++) Add(start.Row + i * up, start.Column + i * right);
    }

    public void AddBoard()
    {
        foreach (var cell in game.GameFieldController.Cells) Add(cell.Row, cell.Column);
    }

    /// <summary>Hits the plain cells and then sets off the super chips and guns among them, each with all that follows from it.</summary>
    public void Fire()
    {
        game.BlockerController.ChangeBlockersLevels(plain, isSaveVisualStates: true);
        game.FenceController.DestroyFences(start, plain);
        foreach (var cell in setOff) SetOff(cell);
    }

    static void SetOff(CellView cell)
    {
        if (cell.ElementView is SuperElementView chip)
        {
            cell.EmptyCell(isSaveVisualStates: true);
            chip.WaitForWave(cell);
        }
        // A gun takes its hit here, and a carpet under a super chip its second one.
        cell.EmptyCell(isSaveVisualStates: true);
    }

    void AddLine(int row, int column, int up, int right, int radius)
    {
        if (game.GameFieldController.GetCellView(row, column) is not { } middle)
        {
            Log.Info($"{(up == 0 ? nameof(SuperElementView) : "SuperElementBaseView")}: try to send illigal parameters {row}:{column}");
            return;
        }
        if (middle != start) Add(row, column);
        for (int i = 1; i <= radius; i++)
        {
            Add(row - i * up, column - i * right);
            Add(row + i * up, column + i * right);
        }
    }

    void Add(int row, int column)
    {
        if (game.GameFieldController.GetCellView(row, column) is not { } cell || isAdded[row * Columns + column]) return;
        isAdded[row * Columns + column] = true;
        if (cell != start) cells.Add(cell);
        bool isSetOff = IsSetOff(cell);
        (isSetOff ? setOff : plain).Add(cell);
        if (!cell.IsCellEmpty && !(isSetOff && cell.ElementView is SuperElementView)) lit.Add(cell);
    }

    bool IsSetOff(CellView cell) => cell.ElementView is GameElementGunView
        || cell.ElementView is SuperElementView && !game.BlockerController.IsCellUnderBlocker(cell);
}
