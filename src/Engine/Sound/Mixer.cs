namespace SparkVale.Engine;

/// <summary>Mixes all voices into one stream. The sound device calls it from its own thread.</summary>
sealed class Mixer
{
    public const int Rate = 48_000;

    /// <summary>Samples per block, about 5 ms. Within a block the volume changes linearly.</summary>
    const int Block = 512;

    const int MostEffects = 40;

    /// <summary>+4 dB: play comes to about -18 dB RMS. The limiter takes back what is too much in the loudest moments.</summary>
    internal const float Master = 1.58f;

    const float MuteSeconds = 0.1f, DuckSeconds = 0.1f, ReturnSeconds = 1;

    /// <summary>Even with nothing before it, a piece begins this softly: a loop is in full sound at its first sample, and would crack.</summary>
    const float AttackSeconds = 0.01f;

    readonly Lock gate = new();
    readonly List<Voice> effects = [], pieces = [];
    readonly Limiter limiter = new();

    /// <summary>The block that is handed out, and the one after it: the limiter looks ahead.</summary>
    float[] current = new float[Block], ahead = new float[Block];

    /// <summary>Samples of the current block that are not handed out yet.</summary>
    int unsent;

    bool hasBegun;
    Ramp effectsVolume = new(1), effectsSwitch = new(1), musicVolume = new(1), duck = new(1);

    /// <summary>The volume to which the effects duck the music.</summary>
    float room = 1;

    public void Play(Voice voice)
    {
        lock (gate)
            if (effects.Count < MostEffects) effects.Add(voice);
    }

    public void Stop(Voice voice, float fade)
    {
        lock (gate) voice.Level.Go(0, fade);
    }

    /// <summary>Crossfades to a clip. A clip that is still fading out fades back in.</summary>
    /// <param name="start">The sample pair at which it begins.</param>
    public void PlayMusic(Clip? clip, float fade, int start = 0)
    {
        lock (gate)
        {
            if (pieces.Count == 0) fade = Math.Min(fade, AttackSeconds);
            if (clip != null && !pieces.Exists(piece => piece.Clip == clip))
                pieces.Add(new Voice(clip, loops: true, start: start) { Level = new(fade > 0 ? 0 : 1) });
            foreach (var piece in pieces) piece.Level.Go(piece.Clip == clip ? 1 : 0, fade);
        }
    }

    public void SetVolumes(float effects, float music, bool areEffectsMuted = false)
    {
        lock (gate)
        {
            effectsVolume.Go(effects, MuteSeconds);
            effectsSwitch.Go(areEffectsMuted ? 0 : 1, MuteSeconds);
            musicVolume.Go(music, MuteSeconds);
        }
    }

    /// <summary>Fills the buffer with the next stereo samples, interleaved.</summary>
    public void Mix(Span<float> samples)
    {
        while (samples.Length > 0)
        {
            if (unsent == 0) lock (gate) NextBlock();
            int count = Math.Min(unsent, samples.Length);
            current.AsSpan(Block - unsent, count).CopyTo(samples);
            samples = samples[count..];
            unsent -= count;
        }
    }

    void NextBlock()
    {
        if (!hasBegun) Fill(ahead);
        (current, ahead) = (ahead, current);
        unsent = Block;
        hasBegun = true;
        Fill(ahead);
        limiter.Apply(current, ahead);
    }

    void Fill(Span<float> block)
    {
        block.Clear();
        float seconds = block.Length / 2f / Rate;
        var (before, after) = effectsVolume.Advance(seconds);
        var (wasOn, isOn) = effectsSwitch.Advance(seconds);
        float left = 1;
        for (int i = effects.Count - 1; i >= 0; i--)
        {
            var (first, last) = effects[i].OutlastsMute ? (before, after) : (before * wasOn, after * isOn);
            if (!effects[i].Add(block, first, last)) effects.RemoveAt(i);
            else if (last > 0) left = Math.Min(left, effects[i].Duck);
        }

        if (left != room) duck.Go(left, left < room ? DuckSeconds : ReturnSeconds);
        room = left;
        var (from, to) = duck.Advance(seconds);
        (before, after) = musicVolume.Advance(seconds);
        for (int i = pieces.Count - 1; i >= 0; i--)
            if (!pieces[i].Add(block, before * from, after * to)) pieces.RemoveAt(i);
        foreach (ref float sample in block) sample *= Master;
    }
}
