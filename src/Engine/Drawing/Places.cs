using System.Numerics;

namespace SparkVale.Engine;

/// <summary>Conversions between the game's vectors and matrices and Skia's.</summary>
public static class Places
{
    public static SKPoint ToPoint(this Vector2 v) => new(v.X, v.Y);
    public static Vector2 ToVector(this SKPoint p) => new(p.X, p.Y);

    /// <param name="turn">Degrees, clockwise.</param>
    public static Matrix3x2 Put(Vector2 at, float turn, Vector2 size)
    {
        var (sin, cos) = MathF.SinCos(turn * (MathF.PI / 180));
        return new(cos * size.X, sin * size.X, -sin * size.Y, cos * size.Y, at.X, at.Y);
    }

    /// <summary>The colour with its opacity multiplied by <paramref name="alpha"/>.</summary>
    public static SKColor Faded(this SKColor colour, float alpha) => alpha < 1 ? colour.WithAlpha((byte)(colour.Alpha * alpha + 0.5f)) : colour;

    public static SKMatrix ToMatrix(this Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
