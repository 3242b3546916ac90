namespace SparkVale.Engine;

/// <summary>What the player hears: effects by name, and one piece of music at a time.</summary>
public interface ISound
{
    /// <summary>Takes, random pitch and the shortest gap between two starts come with the effect.</summary>
    /// <param name="step">Some effects rise: with the number of the cascade, or the grade of a lamp.</param>
    /// <returns>Null when nothing sounds: no such effect, or too soon after the last one.</returns>
    IPlaying? Play(string effect, float volume = 1, float pitch = 1, int step = 0);

    /// <summary>Fades over to another piece; the one that already plays goes on.</summary>
    /// <param name="set">Null for silence.</param>
    /// <param name="fade">In seconds; each piece has its own.</param>
    void PlayMusic(string? set, float? fade = null);

    bool IsMusicMuted { get; set; }
    bool AreEffectsMuted { get; set; }

    /// <summary>How loud the player likes it, from 0 to 1.</summary>
    float MusicLevel { get; set; }

    /// <inheritdoc cref="MusicLevel"/>
    float EffectsLevel { get; set; }

    /// <summary>Of all effects together, for moments that are to be quiet.</summary>
    float EffectsVolume { get; set; }

    bool Has(string effect);

    /// <summary>In seconds; 0 for an unknown effect.</summary>
    float Length(string effect);
}

/// <summary>An effect that was started. A loop sounds until it is stopped.</summary>
public interface IPlaying
{
    bool IsPlaying { get; }
    void Stop(float fade = 0);
}
