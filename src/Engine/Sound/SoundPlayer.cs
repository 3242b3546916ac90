using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Plays the sounds of a folder. The sound device pulls the samples with <see cref="Mix"/>.</summary>
public sealed class SoundPlayer(string folder, TimeProvider time) : ISound
{
    /// <summary>Sample pairs per second.</summary>
    public const int Rate = Mixer.Rate;

    /// <summary>Seconds within which an effect that comes again repeats itself.</summary>
    const float SoonAgain = 0.25f;

    readonly Lazy<SoundIndex> index = new(() => SoundIndex.Read(folder));
    readonly Dictionary<string, KnownEffect> effects = [];
    readonly Dictionary<string, Clip> clips = [];
    readonly Mixer mixer = new();
    readonly RandomSource random = new((ulong)time.GetTimestamp());

    /// <summary>The piece of each set that comes next.</summary>
    readonly Dictionary<MusicSet, int> turns = [];

    /// <summary>The set that plays.</summary>
    MusicSet? music;

    /// <summary>Seconds that the last crossfade was given; null before the first, which takes the piece's own.</summary>
    float? crossfade;

    public bool IsMusicMuted { get; set { field = value; SetVolumes(); } }
    public bool AreEffectsMuted { get; set { field = value; SetVolumes(); } }
    public float MusicLevel { get; set { field = value; SetVolumes(); } } = 1;
    public float EffectsLevel { get; set { field = value; SetVolumes(); } } = 1;
    public float EffectsVolume { get; set { field = value; SetVolumes(); } } = 1;

    /// <summary>Levels are squared, so that the middle of a slider sounds about half as loud.</summary>
    void SetVolumes() => mixer.SetVolumes(
        EffectsVolume * EffectsLevel * EffectsLevel, IsMusicMuted ? 0 : MusicLevel * MusicLevel, AreEffectsMuted);

    public bool Has(string effect) => index.Value.Effects.ContainsKey(effect);
    public bool IsOfBoard(string effect) => index.Value.Effects.GetValueOrDefault(effect)?.OfBoard == true;
    public bool IsGreat(string effect) => index.Value.Effects.GetValueOrDefault(effect)?.Great == true;

    /// <summary>Fills the buffer with the next stereo samples, interleaved. Any thread may call it.</summary>
    public void Mix(Span<float> samples) => mixer.Mix(samples);

    public IPlaying? Play(string effect, float volume = 1, float pitch = 1, int step = 0)
    {
        if (!effects.TryGetValue(effect, out var known))
        {
            if (!index.Value.Effects.TryGetValue(effect, out var found))
            {
                Log.Warning($"No sound '{effect}'");
                return null;
            }
            effects[effect] = known = new(found, [.. found.Files.Select(takes => takes.Select(Find).ToArray())]);
        }
        long now = time.GetTimestamp();
        if (known.Effect.Off || now < known.Free) return null;
        int run = known.Run = now < known.Started + Ticks(SoonAgain) ? known.Run + 1 : 0;
        (known.Started, known.Free) = (now, now + Ticks(known.Effect.Gap));
        if (run > 0) volume *= MathF.Pow(10, -known.Effect.Again / 20);
        if (known.Effect.Climbs) step += run;

        pitch = Vary(pitch, known.Effect.Bend);
        var voice = new Voice(Read(known.Take(step, random)), Vary(volume, known.Effect.Spread), pitch, known.Effect.Loop)
        {
            Duck = MathF.Pow(10, -known.Effect.Duck / 20),
        };
        mixer.Play(voice);
        return new Playing(mixer, time, voice, known.Effect.Loop ? long.MaxValue : now + Ticks(known.Effect.Seconds / pitch));
    }

    public void PlayMusic(string? set, float? fade = null)
    {
        crossfade = fade ?? crossfade;
        if (set == null)
        {
            music = null;
            mixer.PlayMusic(null, crossfade ?? 1);
        }
        else if (!index.Value.Music.TryGetValue(set, out var found)) Log.Warning($"No music '{set}'");
        else if (music != found)
        {
            var piece = NextOf(found);
            var clip = Read(Find(piece.File));
            music = found;
            turns[found] = (turns[found] + 1) % found.Pieces.Length;
            mixer.PlayMusic(clip, crossfade ?? found.Fade, (int)(piece.Starts[random.Next(piece.Starts.Length)] * Rate));
            // One that begins in its middle would come late: all before that is decoded first.
            foreach (var later in index.Value.Music.Values)
                if (later.Pieces.Length > 1) Find(NextOf(later).File).Read(after: clip);
        }
    }

    /// <summary>The first one by chance, and from then on each in its turn.</summary>
    Piece NextOf(MusicSet set) => set.Pieces[turns.TryGetValue(set, out int next) ? next : turns[set] = random.Next(set.Pieces.Length)];

    float Vary(float value, float variance) => value * (1 + variance * (2 * random.NextFloat() - 1));

    long Ticks(float seconds) => (long)(seconds * time.TimestampFrequency);

    Clip Find(string file) => clips.TryGetValue(file, out var clip) ? clip : clips[file] = new(Path.Combine(folder, file));

    static Clip Read(Clip clip)
    {
        clip.Read();
        if (clip.Fault is { } fault) Log.Error(fault);
        return clip;
    }

    sealed class KnownEffect(Effect effect, Clip[][] steps)
    {
        int last = -1;

        public Effect Effect => effect;

        /// <summary>When it may sound again.</summary>
        public long Free { get; set; }

        public long Started { get; set; } = long.MinValue / 2;

        /// <summary>How often it has come again at once.</summary>
        public int Run { get; set; }

        /// <summary>A random variant, never the same twice in a row.</summary>
        public Clip Take(int step, RandomSource random)
        {
            var takes = steps[Math.Clamp(step, 0, steps.Length - 1)];
            last = last < 0 ? random.Next(takes.Length) : (last + 1 + random.Next(Math.Max(1, takes.Length - 1))) % takes.Length;
            return takes[last];
        }
    }

    sealed class Playing(Mixer mixer, TimeProvider time, Voice voice, long end) : IPlaying
    {
        bool isStopped;

        /// <summary>Measured by the clock, so that an effect also ends where there is no sound device.</summary>
        public bool IsPlaying => !isStopped && time.GetTimestamp() < end;

        public void Stop(float fade)
        {
            isStopped = true;
            mixer.Stop(voice, fade);
        }

        public void OutlastMute() => voice.OutlastsMute = true;
    }
}
