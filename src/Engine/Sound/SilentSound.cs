namespace SparkVale.Engine;

/// <summary>Plays nothing and records what was asked for: for tests, and for games without a sound device.</summary>
public sealed class SilentSound : ISound
{
    /// <summary>Effects and pieces of music, in their order.</summary>
    public List<string> Asked { get; } = [];

    public string? Music { get; private set; }
    public bool IsMusicMuted { get; set; }
    public bool AreEffectsMuted { get; set; }
    public float MusicLevel { get; set; } = 1;
    public float EffectsLevel { get; set; } = 1;
    public float EffectsVolume { get; set; } = 1;

    public IPlaying? Play(string effect, float volume = 1, float pitch = 1, int step = 0)
    {
        Asked.Add(effect);
        return null;
    }

    public void PlayMusic(string? set, float? fade = null)
    {
        Music = set;
        if (set != null) Asked.Add(set);
    }

    public bool Has(string effect) => true;
}
