namespace SparkVale.Engine;

/// <summary>Sound effects by name, and one piece of music at a time.</summary>
public interface ISound
{
    /// <summary>Plays an effect. Its variants, random pitch and volume, and shortest gap between two starts are set in the sound index.</summary>
    /// <param name="step">For effects that rise in pitch, such as with the number of a cascade.</param>
    /// <returns>Null when nothing sounds: no such effect, one that is switched off, or too soon after the last one.</returns>
    IPlaying? Play(string effect, float volume = 1, float pitch = 1, int step = 0);

    /// <summary>Crossfades to another piece of music. If that piece is already playing, it goes on.</summary>
    /// <param name="set">Null for silence.</param>
    /// <param name="fade">In seconds; by default as long as the last time.</param>
    void PlayMusic(string? set, float? fade = null);

    bool IsMusicMuted { get; set; }
    bool AreEffectsMuted { get; set; }

    /// <summary>The player's volume setting, from 0 to 1.</summary>
    float MusicLevel { get; set; }

    /// <inheritdoc cref="MusicLevel"/>
    float EffectsLevel { get; set; }

    /// <summary>A factor on all effects that the game sets for quiet moments, apart from the player's setting.</summary>
    float EffectsVolume { get; set; }

    bool Has(string effect);

    /// <summary>It is one of the board's own, of which many come at once.</summary>
    bool IsOfBoard(string effect) => false;

    /// <summary>One of the board's sounds that doesn't make room for small ones.</summary>
    bool IsGreat(string effect) => false;
}

/// <summary>An effect that was started. A loop sounds until it is stopped.</summary>
public interface IPlaying
{
    bool IsPlaying { get; }
    void Stop(float fade = 0);

    /// <summary>It is heard to its end, even when the effects are muted meanwhile.</summary>
    void OutlastMute() { }
}
