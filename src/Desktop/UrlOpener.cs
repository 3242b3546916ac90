/*
 * Opens links through SDL; a failure is logged, not returned.
 */
using SparkVale.Foundation;
using SparkVale.Game.Social;
using static SDL.SDL3;

namespace SparkVale.Desktop;

sealed class UrlOpener : IUrlOpener
{
    public void Open(Uri url)
    {
        // A relative address throws at AbsoluteUri.
        if (!SDL_OpenURL(url.AbsoluteUri)) Log.Warning($"A link could not be opened: {SDL_GetError()}");
    }
}
