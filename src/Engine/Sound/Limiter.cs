namespace SparkVale.Engine;

/// <summary>Turns the mix down just before a peak and slowly up after it, so that it can be loud without clipping or distortion.</summary>
sealed class Limiter
{
    /// <summary>-1 dB: a device that resamples overshoots a little.</summary>
    public const float Ceiling = 0.89f;

    /// <summary>Share of the way back to full gain in each block: about a sixth of a second.</summary>
    const float Release = 0.03f;

    float gain = 1;

    /// <summary>The gain changes evenly within the block, and at its end is right for the next one.</summary>
    public void Apply(Span<float> block, ReadOnlySpan<float> next)
    {
        float room = Room(block), from = Math.Min(gain, room);
        gain = Math.Min(from + (1 - from) * Release, Math.Min(room, Room(next)));
        for (int i = 0; i < block.Length; i++) block[i] *= from + (gain - from) * i / block.Length;
    }

    /// <summary>The highest gain at which the samples stay under the ceiling.</summary>
    static float Room(ReadOnlySpan<float> samples)
    {
        float peak = Ceiling;
        foreach (float sample in samples) peak = Math.Max(peak, Math.Abs(sample));
        return Ceiling / peak;
    }
}
