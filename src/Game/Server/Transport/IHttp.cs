namespace SparkVale.Game.Server;

/// <summary>The way to the network. It may be called from any thread.</summary>
public interface IHttp
{
    /// <summary>Whether the device has a network over which this address could answer.</summary>
    bool IsReachable(string url);

    /// <summary>Never blocks and never throws. The task ends within the time that the call has.</summary>
    Task<HttpReply> Send(HttpCall call);
}

/// <summary>One request. Not a record: its address holds the access key, and must not be printed by accident.</summary>
public sealed class HttpCall(HttpMethod method, string url, byte[]? body = null)
{
    /// <summary>The content type of every POST.</summary>
    public const string Form = "application/x-www-form-urlencoded";

    public HttpMethod Method => method;
    public string Url => url;
    public byte[]? Body => body;

    /// <summary>Seconds after which it is given up.</summary>
    public float TimeWait { get; init; } = ServerConfig.timeWait;
}

/// <param name="Error">Empty on success. It never holds the address.</param>
public sealed record HttpReply(byte[] Body, string Error = "")
{
    /// <summary>No honest reply comes near this many bytes; a longer one is broken off.</summary>
    public const int Longest = 2 << 20;

    public static HttpReply TimedOut { get; } = Failed("timed out");

    public static HttpReply Failed(string error) => new([], error);
}
