/*
 * Decodes the icon beside the program into memory and lends it as an SDL surface for the length of
 * one call.
 */
using SDL;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>The program's icon.</summary>
static unsafe class Icon
{
    /// <param name="use">Gets an SDL surface that lives until it returns.</param>
    public static void Lend(Action<nint> use)
    {
        using var file = File.OpenRead(Path.Combine(AppContext.BaseDirectory, "icon.png"));
        using var codec = SKCodec.Create(file);
        using var bitmap = SKBitmap.Decode(codec, codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Unpremul));
        // The surface uses the bitmap's pixels without a copy, so the bitmap must outlive it.
        var surface = SDL_CreateSurfaceFrom(
            bitmap.Width, bitmap.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, bitmap.GetPixels(), bitmap.RowBytes);
        use((nint)surface);
        SDL_DestroySurface(surface);
    }
}
