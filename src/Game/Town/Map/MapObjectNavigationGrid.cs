using SparkVale.Foundation;

namespace SparkVale.TownMap;

public enum CellType : byte { Close = 0, Open = 1, Door = 2, Spawn = 3 }

/// <summary>The steps of one level of a map object that people use. All others of its footprint are closed.</summary>
public sealed record MapObjectNavigationGrid(MapObjectNavigationGrid.NavCell[] ObjectNavCell)
{
    /// <summary>A step of a map object, counted from its first one.</summary>
    public readonly record struct NavCell(int Row, int Column, CellType Type);

    /// <summary>For editing: an empty grid gives one that lists every step of the footprint as closed, column by column.</summary>
    public MapObjectNavigationGrid CreateNavCells(int columns, int rows) => ObjectNavCell.Length > 0 ? this
        : new([.. Enumerable.Range(0, columns * rows * 4).Select(i => new NavCell(i % (rows * 2), i / (rows * 2), CellType.Close))]);

    /// <summary>The first of a type; null when there is none.</summary>
    public NavCell? Find(CellType type)
    {
        foreach (var step in ObjectNavCell)
            if (step.Type == type) return step;
        return null;
    }

    /// <summary>Reads "steps": a list of row, column and type, within a footprint of so many cells.</summary>
    internal static MapObjectNavigationGrid Read(Table data, int columns, int rows) => new([.. data.GetAll<List<object?>>("steps").Select(step =>
        step is [double row and >= 0, double column and >= 0, string name] && row < rows * 2 && column < columns * 2
            && Enum.TryParse(name, out CellType type)
            ? new NavCell((int)row, (int)column, type)
            : throw new FormatException($"{Json.Write(step)} is no step of {columns} x {rows} cells"))]);
}
