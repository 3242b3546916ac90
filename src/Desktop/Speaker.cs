using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SparkVale.Engine;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>The sound device. It asks for what to play from a thread of its own. Without any, a silent one takes its place.</summary>
sealed unsafe class Speaker : IDisposable
{
    /// <summary>Seconds in which all falls silent before the device stops, and comes back: cut off in the middle of a tone it would crack.</summary>
    const float Fade = 0.02f;

    /// <summary>Milliseconds until the device has fetched that.</summary>
    const int FadeIsFetched = 60;

    readonly SoundPlayer player;
    readonly float[] samples = new float[4096];
    readonly GCHandle self;
    SDL_AudioStream* stream;
    bool isOpened;
    volatile bool isHushed;

    /// <summary>From 0 to 1. Only the device's thread knows it.</summary>
    float gain;

    public Speaker(SoundPlayer player)
    {
        this.player = player;
        self = GCHandle.Alloc(this);
    }

    /// <summary>Only the first call counts.</summary>
    public void Open()
    {
        if (isOpened) return;
        isOpened = true;
        if (TryOpen()) return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        TryOpen();
    }

    bool TryOpen()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        var stereo = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = SoundPlayer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &stereo, &Fill, GCHandle.ToIntPtr(self));
        return stream != null && SDL_ResumeAudioStreamDevice(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint self, SDL_AudioStream* stream, int wanted, int total)
    {
        var speaker = (Speaker)GCHandle.FromIntPtr(self).Target!;
        for (wanted /= sizeof(float); wanted > 0; wanted -= speaker.samples.Length)
        {
            var next = speaker.samples.AsSpan(0, Math.Min(wanted, speaker.samples.Length));
            speaker.player.Mix(next);
            speaker.Soften(next);
            fixed (float* start = next) SDL_PutAudioStreamData(stream, (nint)start, next.Length * sizeof(float));
        }
    }

    void Soften(Span<float> stereo)
    {
        float step = (isHushed ? -1 : 1) / (Fade * SoundPlayer.Rate);
        for (int i = 0; i < stereo.Length; i += 2)
        {
            gain = Math.Clamp(gain + step, 0, 1);
            stereo[i] *= gain;
            stereo[i + 1] *= gain;
        }
    }

    /// <summary>Falls silent in the middle of a tone and goes on from there.</summary>
    public void Pause(bool isPaused)
    {
        if (isPaused)
        {
            Hush();
            SDL_PauseAudioStreamDevice(stream);
        }
        else
        {
            isHushed = false;
            SDL_ResumeAudioStreamDevice(stream);
        }
    }

    void Hush()
    {
        if (stream == null || isHushed) return;
        isHushed = true;
        SDL_Delay(FadeIsFetched);
    }

    public void Dispose()
    {
        Hush();
        SDL_DestroyAudioStream(stream);
        self.Free();
    }
}
