using System.Numerics;

namespace SparkVale.Engine;

/// <summary>Between the numbers of the game and those of the drawing library.</summary>
public static class Places
{
    public static SKPoint ToPoint(this Vector2 v) => new(v.X, v.Y);
    public static Vector2 ToVector(this SKPoint p) => new(p.X, p.Y);
    public static SKMatrix ToMatrix(this Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
