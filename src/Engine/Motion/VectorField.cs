using System.Numerics;

namespace SparkVale.Engine;

/// <summary>A force around a point that moves the particles of a spray: outward, or inward when it is negative.</summary>
/// <param name="Force">In points per second.</param>
/// <param name="Radius">Particles further away are not moved, and none is pushed beyond it.</param>
/// <param name="MinRadius">Particles that are nearer are not moved, and none is pulled further in.</param>
/// <param name="Wide">Multiplies the horizontal part of the force, as <paramref name="High"/> the vertical one.</param>
public sealed record VectorField(float Force, float Radius, float MinRadius = 0.1f, float Wide = 1, float High = 1)
{
    /// <summary>How far the field moves a particle in so many seconds.</summary>
    /// <param name="offset">From the centre of the field to where the particle would be without it.</param>
    public Vector2 GetVector(Vector2 offset, float seconds)
    {
        float distance = offset.Length();
        if (distance <= MinRadius || distance >= Radius) return default;
        return offset / distance * new Vector2(Wide, High) * (Math.Clamp(distance + Force * seconds, MinRadius, Radius) - distance);
    }
}
