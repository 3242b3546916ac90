using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>Holds a frame rate where the driver does not wait for the display, or where fewer frames are wanted than it shows.</summary>
sealed class FramePacer
{
    /// <summary>A little faster than asked, so that a driver that does wait is never made to miss a frame.</summary>
    const double Haste = 0.997;

    ulong due;

    /// <summary>After each frame. One late frame is made up for, no more.</summary>
    public void Wait(float framesPerSecond)
    {
        ulong period = (ulong)(1e9 * Haste / framesPerSecond), now = SDL_GetTicksNS();
        due = Math.Max(due + period, now - Math.Min(now, period));
        if (due > now) SDL_DelayNS(due - now);
    }
}
