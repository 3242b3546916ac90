using System.Diagnostics.CodeAnalysis;
using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>Hands an address to the player's browser or mail program. The game calls it through <see cref="Links"/>.</summary>
public interface IUrlOpener
{
    void Open(Uri url);
}

/// <summary>Opens nothing and remembers what it was asked for.</summary>
public sealed class RecordedUrls : List<string>, IUrlOpener
{
    public void Open(Uri url) => Add(url.AbsoluteUri);
}

/// <summary>Only https and mailto addresses are opened: with any other scheme the system might start a program.</summary>
public static class Links
{
    /// <summary>A button whose address can't be opened isn't shown.</summary>
    public static bool CanOpen([NotNullWhen(true)] string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "https" or "mailto";

    /// <param name="url">Null, where none is set, opens nothing.</param>
    public static void Open(string? url)
    {
        if (CanOpen(url)) Context.Current.Get<IUrlOpener>().Open(new Uri(url));
        else if (url != null) Log.Warning("A link that is neither https nor mailto was not opened");
    }
}
