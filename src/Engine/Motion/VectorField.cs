using System.Numerics;

namespace SparkVale.Engine;

/// <summary>A force around a point that moves the particles of a spray: outward, or inward when it is negative.</summary>
/// <param name="Force">In points per second, over the seconds since the spray began.</param>
/// <param name="Radius">Particles further away are not moved, and none is pushed beyond it. Over the same seconds.</param>
/// <param name="MinRadius">Particles that are nearer are not moved, and none is pulled further in.</param>
/// <param name="Wide">Multiplies the horizontal part of the force, as <paramref name="High"/> the vertical one.</param>
/// <param name="ByDistance">Multiplies the force, from 0 in the middle to 1 at the radius.</param>
public sealed record VectorField(
    Curve Force, Curve Radius, float MinRadius = 0.1f, float Wide = 1, float High = 1, Curve? ByDistance = null)
{
    /// <summary>For how many of its seconds a particle moves: when the field ends, it stops dead. A field that never changes has no end.</summary>
    /// <param name="born">Seconds since the spray began.</param>
    public float Moving(float born, float age)
    {
        float left = Math.Max(Force.Length, Radius.Length) - born;
        return left > 0 ? Math.Min(age, left) : age;
    }

    /// <summary>How far the field moves a particle in a short while.</summary>
    /// <param name="offset">From the centre of the field to the particle.</param>
    /// <param name="time">Since the spray began.</param>
    public Vector2 GetVector(Vector2 offset, float time, float seconds)
    {
        float distance = offset.Length(), radius = Radius.At(time);
        if (distance <= MinRadius || distance >= radius) return default;
        float force = Force.At(time) * (ByDistance?.At(distance / radius) ?? 1);
        return offset / distance * new Vector2(Wide, High) * (Math.Clamp(distance + force * seconds, MinRadius, radius) - distance);
    }
}
