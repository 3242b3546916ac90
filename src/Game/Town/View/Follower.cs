namespace SparkVale.TownMap;

/// <summary>
/// One number of the camera: it runs after its target with inertia, gives way like rubber beyond its bounds, comes back when it
/// is let go, and never passes its limits.
/// </summary>
sealed class Follower
{
    const float Step = 1 / 60f, Still = 0.0005f;

    /// <summary>How much farther a hand goes beyond the bounds than the view.</summary>
    const float BorderDrag = 3;

    float velocity, follow, magnitude, inertia;
    float? goal;
    (float Min, float Max) bounds, limits;

    public float Current { get; private set; }

    /// <summary>It is on its way.</summary>
    public bool IsMoving => velocity != 0 || goal != null;

    /// <summary>How it runs: what part of the way it aims at anew in each step, how fast it goes, and how fast it tires.</summary>
    public void Feel(float follow, float magnitude, float inertia)
    {
        this.follow = follow;
        this.magnitude = magnitude;
        this.inertia = inertia;
    }

    public void SetBounds(float min, float max, float beyond)
    {
        if (min > max) min = max = (min + max) / 2;
        (bounds, limits) = ((min, max), (min - beyond, max + beyond));
    }

    /// <summary>By how much a target lies too far beyond the bounds for a hand to hold on to it.</summary>
    public float Excess(float target) =>
        target - Math.Clamp(target, limits.Min - BorderDrag * (bounds.Min - limits.Min), limits.Max + BorderDrag * (limits.Max - bounds.Max));

    /// <summary>Heads there, and glides to rest by itself: for a hand that may let go at any time.</summary>
    public void SetTarget(float target)
    {
        goal = null;
        float inside = Math.Clamp(target, bounds.Min, bounds.Max);
        velocity = Math.Clamp(inside + (target - inside) / BorderDrag, limits.Min, limits.Max) - Current;
    }

    /// <summary>Heads there until it has arrived.</summary>
    public void SetExactTarget(float target)
    {
        goal = Math.Clamp(target, bounds.Min, bounds.Max);
        velocity = goal.Value - Current;
    }

    /// <summary>Is there at once.</summary>
    public void Jump(float to)
    {
        Current = Math.Clamp(to, bounds.Min, bounds.Max);
        velocity = 0;
        goal = null;
    }

    /// <summary>Everything moves along, and it stays on its way.</summary>
    public void Shift(float by) => Current = Math.Clamp(Current + by, limits.Min, limits.Max);

    public void Advance(bool isHeld)
    {
        Current += velocity * Math.Min(1, Step * magnitude);
        velocity -= velocity * Math.Min(1, Step * inertia);
        float edge = Math.Clamp(Current, bounds.Min, bounds.Max);
        if (!isHeld && edge != Current)
        {
            goal = edge;
            Feel(follow: 0.2f, magnitude: 10, inertia: 15);
        }
        if (goal is { } end) velocity += (end - Current - velocity) * follow;
        if (Math.Abs(velocity) + Math.Abs((goal ?? Current) - Current) < Still)
        {
            Current = goal ?? Current;
            velocity = 0;
            goal = null;
        }
        Current = Math.Clamp(Current, limits.Min, limits.Max);
    }
}
