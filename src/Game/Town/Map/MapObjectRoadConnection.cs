using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>A stub of street on a cell at the edge of a footprint. It shows while a street lies beside it, and that street joins it.</summary>
/// <param name="X">With <paramref name="Y"/>: its cell, counted from the map object's own.</param>
public readonly record struct MapObjectRoadConnection(int X, int Y, bool AlwaysShow = false)
{
    /// <summary>The step from its cell to the one on which the street lies.</summary>
    public (int X, int Y) Way => X == 0 ? (-1, 0) : Y == 0 ? (0, -1) : (1, 0);

    public bool IsShown(MapObject thing) => AlwaysShow || !thing.IsBrokenNow && thing.Map.Objects.MovingObject != thing
        && Buildings.Road.LiesOn(thing.Map, thing.X + X + Way.X, thing.Y + Y + Way.Y);

    /// <summary>Reads "roadConnections": x, y, and true for one that always shows. Without them a door has a stub on its doorstep.</summary>
    internal static MapObjectRoadConnection[] Read(Table kind, MapObjectNavigationGrid grid)
    {
        if (kind.Has("roadConnections"))
            return [.. kind.GetAll<List<object?>>("roadConnections").Select(stub => stub is [double x, double y, ..]
                ? new MapObjectRoadConnection((int)x, (int)y, stub is [_, _, true])
                : throw new FormatException($"{Json.Write(stub)} is no stub"))];
        return grid.Find(CellType.Door) is { } door ? [new(door.Column / 2, door.Row / 2)] : [];
    }
}
