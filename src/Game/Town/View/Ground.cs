using System.Numerics;

namespace SparkVale.TownMap;

/// <summary>
/// Where cells of the map and places of the town's plane, which count upward, lie in the points of its pictures, which count
/// downward. A unit of the plane is 240 of them, as the motion book counts.
/// </summary>
public static class Ground
{
    /// <summary>Half the width and height of a cell.</summary>
    const float Right = 86.5f, Down = 50.5f;

    /// <summary>The height of a double cell.</summary>
    const float Up = 200;

    /// <summary>Points for a unit of the town's plane.</summary>
    public const float Unit = Down / 0.21f;

    /// <summary>Pictures of the town are drawn for half as many points.</summary>
    public const float PictureSize = 2;

    public static Vector2 OfCell(float x, float y) => new((x - y - 8) * Right, (194 - x - y) * Down);
    /// <summary>Puts a picture of the town there.</summary>
    public static Matrix3x2 Put(Vector2 at, float size = 1) => new(size * PictureSize, 0, 0, size * PictureSize, at.X, at.Y);

    /// <summary>From the own cell of a kind of thing to one of its shared levels.</summary>
    public static Vector2 OfPart(MapObjectKind kind, Vector3 at) =>
        OfCell(kind.Columns - 0.5f - 2 * at.Y, kind.Rows - 0.5f - 2 * at.X) - OfCell(0, 0) - new Vector2(0, at.Z * Up);

    public static Vector2 OfWorld(Vector2 place) => new((place.X / 0.36f - 8) * Right, (95 - place.Y / 0.21f) * Down);
    public static Vector2 ToWorld(Vector2 point) => new((point.X / Right + 8) * 0.36f, (95 - point.Y / Down) * 0.21f);

    /// <summary>As <see cref="MapObject.Depth"/>, for somebody who stands there.</summary>
    public static float DepthAt(Vector2 point) => 2 * (194 - point.Y / Down) + 2;

    public static (int X, int Y) CellAt(Vector2 point) => Map.World2CellPosition(ToWorld(point));
}
