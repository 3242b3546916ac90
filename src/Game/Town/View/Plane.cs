using System.Numerics;

namespace SparkVale.TownMap;

/// <summary>
/// Where cells of the map and places of the town's plane, which count upward, lie in the points of its pictures, which count
/// downward. At a zoom of 3 these are as large as points of the canvas.
/// </summary>
public static class Plane
{
    /// <summary>Half the width and height of a cell.</summary>
    const float Right = 43.25f, Down = 25.25f;

    /// <summary>Points for a unit of the town's plane.</summary>
    public const float Unit = Down / 0.21f;

    /// <summary>The land that is painted.</summary>
    public static readonly SKRect Land = new(-2680, 1060, 2600, 4030);

    public static Vector2 OfCell(float x, float y) => new((x - y - 8) * Right, (194 - x - y) * Down);
    public static Vector2 OfWorld(Vector2 place) => new((place.X / 0.36f - 8) * Right, (95 - place.Y / 0.21f) * Down);
    public static Vector2 ToWorld(Vector2 point) => new((point.X / Right + 8) * 0.36f, (95 - point.Y / Down) * 0.21f);
    public static (int X, int Y) CellAt(Vector2 point) => Map.World2CellPosition(ToWorld(point));
}
