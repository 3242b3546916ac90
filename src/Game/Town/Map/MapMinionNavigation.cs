using System.Numerics;

namespace SparkVale.TownMap;

/// <summary>A step of the citizens' grid. Each cell of the map has four.</summary>
public readonly record struct Cell(int Row, int Column);

/// <summary>
/// Where people can walk. What the ground allows and who stands on it are kept apart: so building never frees a step that somebody
/// holds, and leaving never opens one that has been built on.
/// </summary>
public sealed class MapMinionNavigation(MapCellsController cells, MapObjectsController objects)
{
    readonly MapPlan plan = cells.Plan;
    readonly CellType[] steps = new CellType[cells.Plan.Columns * cells.Plan.Rows * 4];
    readonly short[] holders = new short[cells.Plan.Columns * cells.Plan.Rows * 4];

    /// <summary>How many holds are out, on all steps together.</summary>
    public int HeldSteps { get; private set; }

    int IndexOf(int row, int column)
    {
        (row, column) = (row - plan.FirstRow * 2, column - plan.FirstColumn * 2);
        return (uint)row < (uint)plan.Rows * 2 && (uint)column < (uint)plan.Columns * 2 ? row * plan.Columns * 2 + column : -1;
    }

    /// <summary>A step that somebody holds is closed, and so is all outside the map.</summary>
    public CellType GetNavCellStatus(int row, int column) =>
        IndexOf(row, column) is var index and >= 0 && holders[index] == 0 ? steps[index] : CellType.Close;

    /// <summary>What a step is when nobody holds it.</summary>
    public CellType GetGround(Cell step) => IndexOf(step.Row, step.Column) is var index and >= 0 ? steps[index] : CellType.Close;

    public void SetNavCellStatus(int row, int column, CellType status)
    {
        if (IndexOf(row, column) is var index and >= 0) steps[index] = status;
    }

    /// <summary>Closes a step to others until <see cref="Release"/>. Several may hold the same one.</summary>
    public void Hold(Cell step) => Count(step, 1);

    public void Release(Cell step) => Count(step, -1);

    void Count(Cell step, short change)
    {
        if (IndexOf(step.Row, step.Column) is var index and >= 0) holders[index] += change;
        HeldSteps += change;
    }

    /// <summary>Looks at the whole town anew: after loading, and whenever a location opens or closes.</summary>
    public void Init()
    {
        for (int y = plan.FirstRow; y < plan.FirstRow + plan.Rows; y++)
            for (int x = plan.FirstColumn; x < plan.FirstColumn + plan.Columns; x++)
                Fill(x, y, cells.IsWalkable(x, y) && cells.IsOpen(x, y) ? CellType.Open : CellType.Close);
        foreach (var thing in objects.MapObjects)
            if (!thing.NewCreated) AddOnNavMap(thing);
    }

    void Fill(int x, int y, CellType status)
    {
        for (int i = 0; i < 4; i++) SetNavCellStatus(y * 2 + i / 2, x * 2 + i % 2, status);
    }

    public void AddOnNavMap(MapObject thing)
    {
        if (thing.Kind.IsFlat) return;
        foreach (var cell in thing.Kind.Footprint) Fill(thing.X + cell.X, thing.Y + cell.Y, CellType.Close);
        if (thing.IsInClosedLocation) return;
        foreach (var (row, column, type) in thing.CurrentLevel.NavigationGrid.ObjectNavCell)
            SetNavCellStatus(thing.Y * 2 + row, thing.X * 2 + column, type);
    }

    public void RemoveOnNavMap(MapObject thing)
    {
        foreach (var cell in thing.Kind.Footprint)
            if (cells.IsOpen(thing.X + cell.X, thing.Y + cell.Y)) Fill(thing.X + cell.X, thing.Y + cell.Y, CellType.Open);
    }

    /// <summary>Where a step lies in the town's plane.</summary>
    public static Vector2 NavCell2WorldPosition(float row, float column) => Map.Cell2WorldPosition(column / 2, row / 2);

    public static Cell MapCell2NavCell2(int row, int column) => new(row * 2, column * 2);
    public static Cell NavCell2MapCell2(int row, int column) => new(row / 2, column / 2);
}
