using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>Where the game's server is, and the key that it asks for. Neither is ever logged or shown.</summary>
public sealed class ServerConfig
{
    /// <summary>Seconds after which a request is given up for which the player has to wait.</summary>
    public const float timeWait = 5;

    /// <summary>The same for one that goes on beside the game: a whole profile takes its time on a slow line.</summary>
    public const float LongWait = 20;

    /// <summary>Ends in a slash.</summary>
    public string server { get; }

    public string accessKey { get; }

    ServerConfig(string address, string key) => (server, accessKey) = (address.EndsWith('/') ? address : address + "/", key);

    /// <summary>
    /// Null when the game is to be played without a server. Plain HTTP would show the key to the network: it stays on this machine.
    /// </summary>
    public static ServerConfig? From(GameSettings? settings)
    {
        if (settings is null or { Server: null, Key: null }) return null;
        if (settings.Key != null && Uri.TryCreate(settings.Server, UriKind.Absolute, out var address)
            && address is ({ Scheme: "https" } or { Scheme: "http", IsLoopback: true }) and { Query: "", Fragment: "" })
            return new(address.AbsoluteUri, settings.Key);
        Log.Warning("No server is used: it needs a key and an address, which is HTTPS or on this machine");
        return null;
    }

    /// <summary>Whether an address that came in a reply may be fetched.</summary>
    public bool Allows(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == "https" || url.StartsWith(server, StringComparison.Ordinal));
}
