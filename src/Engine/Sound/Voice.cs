namespace SparkVale.Engine;

/// <summary>A value that moves linearly to a target.</summary>
struct Ramp(float start)
{
    float goal = start, speed;

    public float Now { get; private set; } = start;
    public readonly bool IsSilent => Now == 0 && goal == 0;
    public readonly bool IsOn => goal > 0;

    public void Go(float to, float seconds) => (goal, speed) = (to, seconds > 0 ? Math.Abs(to - Now) / seconds : float.PositiveInfinity);

    /// <summary>The values before and after so many seconds.</summary>
    public (float, float) Advance(float seconds)
    {
        float before = Now;
        return (before, Now = goal > Now ? Math.Min(goal, Now + speed * seconds) : goal < Now ? Math.Max(goal, Now - speed * seconds) : Now);
    }
}

/// <summary>A clip that is being played.</summary>
/// <param name="start">The sample pair at which it begins.</param>
sealed class Voice(Clip clip, float volume = 1, float pitch = 1, bool loops = false, int start = 0)
{
    /// <summary>Seconds to wait for decoding. An effect that takes longer is dropped, as it would come too late.</summary>
    const float Patience = 0.25f;

    /// <summary>Where it is in the clip. Whole numbers as long as the pitch is 1, so that loops close exactly.</summary>
    double at = start;

    float waited;

    public Clip Clip => clip;

    /// <summary>From 0 to 1. Of two pieces that fade into each other both have the same power in the middle.</summary>
    public Ramp Level = new(1);

    /// <summary>The volume to which it ducks the music while it plays.</summary>
    public float Duck { get; init; } = 1;

    /// <summary>It was begun before the effects were muted, and may end.</summary>
    public bool OutlastsMute { get; set; }

    /// <summary>Adds its next samples to the block, with a gain that changes linearly. False once it has ended.</summary>
    public bool Add(Span<float> block, float before, float after)
    {
        bool isWhole = clip.IsWhole;
        int count = clip.Count;
        if (loops && !isWhole && at + 1 >= count && Level.IsOn) return true; // it fades in once what it begins with is decoded

        float seconds = block.Length / 2f / Mixer.Rate;
        var (first, last) = Level.Advance(seconds);
        if (Level.IsSilent) return false;
        float gain = volume * before * MathF.Sin(first * MathF.PI / 2), end = volume * after * MathF.Sin(last * MathF.PI / 2);
        float rise = (end - gain) * 2 / block.Length;

        var samples = clip.Samples;
        for (int i = 0; i < block.Length; i += 2, at += pitch, gain += rise)
        {
            if (isWhole && at >= count)
            {
                if (!loops || count == 0) return false;
                at -= count;
            }
            int here = (int)at, next = here + 1;
            if (next >= count)
            {
                if (!isWhole) return loops || here > start || (waited += seconds) < Patience;
                next = loops ? 0 : here;
            }
            float part = (float)(at - here);
            block[i] += gain * Between(samples[here * 2], samples[next * 2], part);
            block[i + 1] += gain * Between(samples[here * 2 + 1], samples[next * 2 + 1], part);
        }
        return true;
    }

    static float Between(short a, short b, float part) => (a + (b - a) * part) * (1f / short.MaxValue);
}
