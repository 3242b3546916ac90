namespace SparkVale.Kinematics;

/// <summary>An angle in degrees, from 0 up to 360, that follows its target the short way round.</summary>
public sealed class Angle(float initial)
{
    const float Still = 0.0005f, Rate = 10, Follow = 0.25f;

    float target = Wrap(initial), reported = Wrap(initial) + 1, velocity;
    bool isFrozen, isExact;

    public float Current { get; private set; } = Wrap(initial);

    /// <summary>Heads for the angle and glides to rest near it.</summary>
    public void SetTarget(float degrees)
    {
        target = Wrap(degrees);
        velocity = GetDelta();
        isFrozen = isExact = false;
    }

    /// <summary>Heads for the angle until it has arrived.</summary>
    public void SetExactTarget(float degrees)
    {
        SetTarget(degrees);
        isExact = true;
    }

    /// <summary>The short way to the target, from -180 to 180.</summary>
    public float GetDelta() => MathF.IEEERemainder(target - Current, 360);

    /// <returns>Whether the angle has moved.</returns>
    public bool Update(float seconds)
    {
        if (isFrozen) return false;
        if (isExact) velocity = float.Lerp(velocity, GetDelta(), Follow);
        Current = Wrap(Current + velocity * seconds * Rate);
        velocity -= velocity * seconds * Rate;
        bool hasMoved = Math.Abs(Current - reported) > Still;
        if (hasMoved) reported = Current;
        else isFrozen = Math.Abs(velocity) + (isExact ? Math.Abs(GetDelta()) : 0) < Still;
        return hasMoved;
    }

    static float Wrap(float degrees) => (degrees % 360 + 360) % 360;
}
