using System.Collections.Specialized;
using System.Text;
using System.Text.Json;
using System.Web;

namespace SparkVale.StandIn;

/// <summary>A request as it came.</summary>
public sealed class Request(string verb, string url, byte[] body)
{
    public string Verb => verb;
    public byte[] Body => body;

    /// <summary>The server's own address.</summary>
    public string Origin { get; } = new Uri(url).GetLeftPart(UriPartial.Authority) + "/";

    public string Method { get; } = new Uri(url).AbsolutePath[1..];
    public NameValueCollection Query { get; } = HttpUtility.ParseQueryString(new Uri(url).Query);
    public NameValueCollection Form => field ??= HttpUtility.ParseQueryString(Encoding.ASCII.GetString(body));

    /// <exception cref="RefusalException">There is no such parameter.</exception>
    public string this[string name] => Query[name] ?? throw new RefusalException($"no {name}");

    public int Number(string name) => int.TryParse(this[name], out int number) ? number : throw new RefusalException($"{name} is no number");
}

/// <summary>What happens on the wire to a reply.</summary>
public enum Ending
{
    Whole,

    /// <summary>The connection is closed before the reply, or in the middle of it.</summary>
    Dropped, CutOff,

    /// <summary>A hundred megabytes follow.</summary>
    Flooded,
}

public sealed record Reply(byte[] Body, int Status = 200)
{
    public TimeSpan Delay { get; init; }
    public Ending Ending { get; init; }

    public static Reply Json(object value, int status = 200) => new(JsonSerializer.SerializeToUtf8Bytes(value), status);
}

/// <summary>The request is wrong; the reply's "error" says how.</summary>
public sealed class RefusalException(string message) : Exception(message);

/// <param name="Answer">Returns bytes, or anything that is sent as JSON.</param>
/// <param name="IsBytes">Such a method fails by its status, or the game would take the error for the file.</param>
sealed record Route(string Verb, string Method, Func<Request, object> Answer, bool IsBytes = false)
{
    public bool NeedsKey { get; init; } = true;
}
