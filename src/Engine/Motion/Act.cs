using System.Numerics;

namespace SparkVale.Engine;

/// <summary>What a motion changes about a node, besides moving it along a way.</summary>
struct Change()
{
    public Vector2 Shift;
    public float Wide = 1, High = 1, Turn, Alpha = 1, White, Dark;
    public SKColor? Tint;
}

/// <summary>One part of a motion, running on one spot of its role.</summary>
sealed class Act(Playing playing, MotionPart part, Spot at, double start, uint seed, Glaze glaze)
{
    /// <summary>An arc with `headroom` keeps so far below the upper edge of the canvas.</summary>
    const float Ceiling = 40;

    public Playing Playing => playing;
    public MotionPart Part => part;
    public Spot At => at;
    public double Start => start;
    public uint Seed => seed;
    public Glaze Glaze => glaze;

    /// <summary>The motion is over; its last values hold until the owner takes the node back.</summary>
    public bool IsHeld { get; set; }

    // All in the coordinates of the node that the act is drawn in.

    /// <summary>Where it began.</summary>
    public Vector2 Here { get; private set; }

    /// <summary>Where it goes.</summary>
    public Vector2 To { get; private set; }

    /// <summary>The position of the part's `from` role.</summary>
    public Vector2 From { get; private set; }

    /// <summary>The direction from <see cref="From"/> to <see cref="Here"/>; zero when they are the same.</summary>
    public Vector2 Away { get; private set; }

    /// <summary>A random factor for lift and bend, so that chips that fly together take different paths.</summary>
    float varied = part.Vary is { } range ? new Dice(seed).Roll(range) : 1;

    readonly Drift? drift = part.Drift > 0 ? new(seed, part.Drift) : null;

    public void Aim(int number, Node? within)
    {
        Here = Local(part.Move != null ? at.Home : at.Seen());
        if (part.ToRole >= 0) To = Local(playing.Goal(part, number).Home);
        if (part.Headroom > 0) varied *= Math.Clamp((float.Lerp(Here.Y, To.Y, 0.25f) - Ceiling) / part.Headroom, 0, 1);
        From = Here;
        if (part.FromRole < 0 || playing.Lacks(part.FromRole)) return;
        From = Local(playing.Roles[part.FromRole][0].Home);
        var away = Here - From;
        if (away.Length() >= 1) Away = Vector2.Normalize(away);

        Vector2 Local(Vector2 place) => within?.ToLocal(place) ?? place;
    }

    /// <summary>Seconds on the motion's own clock since the part's start; negative before it.</summary>
    public float Time(float ago = 0)
    {
        double age = Age(ago);
        float length = playing.Motion.Length;
        return playing.Motion.Loop && age > 0 ? (float)(age % length) % length : (float)age; // the rest may be rounded up to a whole round
    }

    /// <summary>As <see cref="Time"/>, over all rounds of a loop. That may be days, in which a float would lose the single frames.</summary>
    double Age(float ago) => (Math.Min(playing.Clock.Now - ago, playing.Top.FrozenAt) - start) * playing.Rate;

    /// <summary>How many widths a picture has run to the right at that time.</summary>
    public float Scrolled(float time) => part.Scroll!.At(time) + (drift?.At((float)Age(0)) ?? 0);

    /// <summary>Moves the position along the way, and adds the other changes.</summary>
    public void Apply(float ago, ref Vector2 place, ref Change change)
    {
        float time = Math.Max(0, Time(ago)), power = playing.Power; // a part that starts later holds its first values until then
        if (part.Out != null) place = Vector2.Lerp(place, From, part.Out.At(time));
        if (part.Way != null)
        {
            var way = To - place;
            if (part.Bend != null && way != default) change.Shift += Vector2.Normalize(new(way.Y, -way.X)) * (part.Bend.At(time) * varied);
            if (part.Face != null) change.Turn += Heading(way, time) * part.Face.At(time);
            place += way * part.Way.At(time);
        }
        if (part.X != null) change.Shift.X += part.X.At(time) * power;
        if (part.Y != null) change.Shift.Y += part.Y.At(time) * power;
        if (part.Lift != null) change.Shift.Y += part.Lift.At(time) * varied * power;
        if (part.Push != null && !playing.IsPast) change.Shift += Away * (part.Push.At(time) * power);
        float size = Size(part.Scale);
        change.Wide *= size * Size(part.Wide);
        change.High *= size * Size(part.High);
        if (part.Turn != null) change.Turn += part.Turn.At(time) * power;
        if (part.Alpha != null) change.Alpha *= Math.Clamp(part.Alpha.At(time), 0, 1);
        if (part.White != null) change.White = Math.Max(change.White, part.White.At(time));
        if (part.Dark != null) change.Dark = Math.Max(change.Dark, part.Dark.At(time));
        if (part.Tint != null) change.Tint = part.TintAt(time, glaze);

        float Size(Curve? curve) => curve == null ? 1 : 1 + (curve.At(time) - 1) * power;
    }

    /// <summary>The angle in which the node travels at that time, with its bend and its lift.</summary>
    float Heading(Vector2 way, float time)
    {
        const float Moment = 0.01f;
        var step = way * Step(part.Way) + new Vector2(0, Step(part.Lift) * varied * playing.Power);
        if (way != default) step += Vector2.Normalize(new(way.Y, -way.X)) * (Step(part.Bend) * varied);
        return MotionLayer.Angle(step == default ? way : step);

        float Step(Curve? curve) => curve == null ? 0 : curve.At(time + Moment) - curve.At(time - Moment);
    }
}

/// <summary>Random numbers for looks only: the same seed gives the same picture.</summary>
struct Dice(uint seed)
{
    uint state = seed * 2654435761 + 12345;

    public float Roll()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (state >> 8) / 16777216f;
    }

    public float Roll(float[] range) => range[0] + (range[^1] - range[0]) * Roll();
}
