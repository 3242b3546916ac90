using SDL;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>Where the window stands and how large it is, in the desktop's units.</summary>
/// <param name="Bounds">While it is neither maximised nor fills the screen.</param>
readonly unsafe record struct Placement(SKRectI Bounds, bool IsMaximized)
{
    /// <summary>A first window takes this share of the screen's height, and is maximised when it would take more than the second.</summary>
    const float UsualShare = 2 / 3f, MostShare = 0.9f;

    /// <summary>What a window that begins maximised on Windows takes of the screen when it is restored.</summary>
    const float RestoredShare = 0.8f;

    /// <summary>The height of a title bar, in points: of a low one, where they differ.</summary>
    static int TitleBar => OperatingSystem.IsWindows() ? 30 : 20;

    /// <summary>So much of the window's top edge must be on a screen for the player to take hold of it.</summary>
    const int Grip = 100;

    /// <summary>As it is kept in the settings.</summary>
    public int[] ToNumbers() => [Bounds.Left, Bounds.Top, Bounds.Width, Bounds.Height, IsMaximized ? 1 : 0];

    /// <summary>Units of the desktop for a point of the canvas: more than 1 on a dense screen.</summary>
    public static float Density => Math.Max(1, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()));

    /// <summary>The place of the last run if its screen is still there, else the middle of the first screen.</summary>
    public static Placement Choose(int[] kept, SKSize canvas)
    {
        if (kept is [var x, var y, > 0 and var width, > 0 and var height, var maximized])
        {
            var edge = new SDL_Rect { x = x, y = y, w = width, h = 1 };
            var screen = Usable(SDL_GetDisplayForRect(&edge));
            // Not every desktop sees to it that the title bar is in sight. A window that covers the screen has none.
            if (screen != SKRectI.Create(x, y, width, height)) screen.Top += (int)(TitleBar * Density);
            if (SKRectI.Intersect(screen, SKRectI.Create(x, y, width, Grip)) is { Width: >= Grip, Height: >= Grip / 2 })
            {
                // The screen may have become smaller, and the play key lies in the window's corner.
                (width, height) = (Math.Min(width, screen.Width), Math.Min(height, screen.Height));
                (x, y) = (Math.Clamp(x, screen.Left, screen.Right - width), Math.Clamp(y, screen.Top, screen.Bottom - height));
                return new(SKRectI.Create(x, y, width, height), maximized == 1);
            }
        }
        var first = Usable(SDL_GetPrimaryDisplay());
        float fitting = Math.Min(first.Width / canvas.Width, first.Height / canvas.Height);
        float scale = Math.Min(fitting, Math.Max(Density, fitting * UsualShare));
        bool isMaximized = canvas.Height * scale > first.Height * MostShare;
        if (isMaximized && OperatingSystem.IsWindows()) scale = fitting * RestoredShare;
        var size = new SKSize(canvas.Width * scale, canvas.Height * scale);
        var bounds = SKRect.Create(new(first.MidX - size.Width / 2, first.MidY - size.Height / 2), size);
        return new(SKRectI.Round(bounds), isMaximized);
    }

    /// <summary>Without the system's bars.</summary>
    static SKRectI Usable(SDL_DisplayID display)
    {
        SDL_Rect area;
        return SDL_GetDisplayUsableBounds(display, &area) ? SKRectI.Create(area.x, area.y, area.w, area.h) : SKRectI.Create(1280, 720);
    }
}
