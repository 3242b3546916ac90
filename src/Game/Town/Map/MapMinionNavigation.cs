using System.Numerics;

namespace SparkVale.TownMap;

public enum CellType : byte { Close = 0, Open = 1, Door = 2, Spawn = 3 }

/// <summary>
/// Where people can walk: each cell of the map has four of their steps. They close a step while they stand on it, and open
/// it when they go.
/// </summary>
public sealed class MapMinionNavigation(MapCellsController cells, MapObjectsController objects)
{
    readonly MapPlan plan = cells.Plan;
    readonly CellType[] steps = new CellType[cells.Plan.Columns * cells.Plan.Rows * 4];

    int IndexOf(int row, int column)
    {
        (row, column) = (row - plan.FirstRow * 2, column - plan.FirstColumn * 2);
        return (uint)row < (uint)plan.Rows * 2 && (uint)column < (uint)plan.Columns * 2 ? row * plan.Columns * 2 + column : -1;
    }

    public CellType GetNavCellStatus(int row, int column) => IndexOf(row, column) is var index and >= 0 ? steps[index] : CellType.Close;

    public void SetNavCellStatus(int row, int column, CellType status)
    {
        if (IndexOf(row, column) is var index and >= 0) steps[index] = status;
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
        if (thing.Kind.IsFlat || thing.IsInClosedLocation) return;
        foreach (var step in thing.Kind.Footprint) Fill(thing.X + step.X, thing.Y + step.Y, CellType.Close);
        foreach (var (row, column, type) in StepsOf(thing)) SetNavCellStatus(row, column, type);
    }

    public void RemoveOnNavMap(MapObject thing)
    {
        if (thing.IsInClosedLocation) return;
        foreach (var step in thing.Kind.Footprint) Fill(thing.X + step.X, thing.Y + step.Y, CellType.Open);
    }

    /// <summary>
    /// The steps of a thing to which people go: the door in the middle of its left wall, and where they appear beside it;
    /// or the place at its edge from which they look after it.
    /// </summary>
    public static (int Row, int Column, CellType Type)[] StepsOf(MapObject thing)
    {
        var (row, column) = (thing.Y * 2 + thing.Kind.Rows, thing.X * 2);
        return thing.Kind.HasDoor ? [(row, column, CellType.Door), (row - 1, column, CellType.Spawn)] : [(row, column, CellType.Open)];
    }

    /// <summary>Where a step lies in the town's plane.</summary>
    public static Vector2 NavCell2WorldPosition(float row, float column) => Map.Cell2WorldPosition(column / 2, row / 2);

    public static (int Row, int Column) MapCell2NavCell2(int row, int column) => (row * 2, column * 2);
    public static (int Row, int Column) NavCell2MapCell2(int row, int column) => (row / 2, column / 2);
}
