using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Plays nothing and records what was asked for: for tests, and for games without a sound device.</summary>
/// <param name="known">For tests: asking for anything else is an error.</param>
public sealed class SilentSound(IReadOnlySet<string>? known = null) : ISound
{
    /// <summary>Effects and pieces of music, in their order.</summary>
    public List<string> Asked { get; } = [];

    public bool IsMusicMuted { get; set; }
    public bool AreEffectsMuted { get; set; }
    public float MusicLevel { get; set; } = 1;
    public float EffectsLevel { get; set; } = 1;
    public float EffectsVolume { get; set; } = 1;

    public IPlaying? Play(string effect, float volume = 1, float pitch = 1, int step = 0)
    {
        Ask(effect);
        return null;
    }

    public void PlayMusic(string? set, float? fade = null)
    {
        if (set != null) Ask(set);
    }

    public bool Has(string effect) => known?.Contains(effect) != false;

    void Ask(string name)
    {
        Asked.Add(name);
        if (!Has(name)) Log.Error($"No sound '{name}'");
    }
}
