using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SparkVale.Engine;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>The sound device. It asks for what to play from a thread of its own.</summary>
sealed unsafe class Speaker : IDisposable
{
    /// <summary>Seconds in which all falls silent before the device stops, and comes back: cut off in the middle of a tone it would crack.</summary>
    const float Fade = 0.02f;

    /// <summary>Milliseconds until the device has fetched that.</summary>
    const int FadeIsFetched = 60;

    /// <summary>Samples that a frame takes without a device: about as many as it lasts.</summary>
    const int SilentFrame = 2 * SoundPlayer.Rate / 60;

    readonly SoundPlayer player;
    readonly float[] samples = new float[4096];
    readonly GCHandle self;
    SDL_AudioStream* stream;

    /// <summary>How many devices there were when opening one was last tried; null before that.</summary>
    int? tried;

    volatile bool isHushed;

    /// <summary>From 0 to 1. Only the device's thread knows it.</summary>
    float gain;

    public Speaker(SoundPlayer player)
    {
        this.player = player;
        self = GCHandle.Alloc(this);
    }

    /// <summary>In each frame. Where there is no device, one that comes later is taken, such as headphones that are plugged in.</summary>
    public void Open()
    {
        if (stream != null) return;
        if (tried == null) SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        int devices = 0;
        SDL_free(SDL_GetAudioPlaybackDevices(&devices));
        if (devices != tried) TakeDevice();
        tried = devices;
        if (stream == null) player.Mix(samples.AsSpan(0, SilentFrame)); // nobody hears it, but each sound comes to its end
    }

    void TakeDevice()
    {
        var stereo = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = SoundPlayer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &stereo, &Fill, GCHandle.ToIntPtr(self));
        SDL_ResumeAudioStreamDevice(stream);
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

    /// <summary>
    /// Falls silent in the middle of a tone. The next <see cref="Open"/> goes on from there, on whatever device there is by then. Meanwhile
    /// none is held: it would keep the computer awake.
    /// </summary>
    public void Close()
    {
        if (stream != null)
        {
            isHushed = true;
            SDL_Delay(FadeIsFetched);
        }
        SDL_DestroyAudioStream(stream);
        stream = null;
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        (tried, isHushed) = (null, false);
    }

    public void Dispose()
    {
        Close();
        self.Free();
    }
}
