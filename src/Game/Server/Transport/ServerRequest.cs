using System.Text;
using SparkVale.Foundation;
using static System.FormattableString;

namespace SparkVale.Game.Server;

/// <summary>A method of the server with its parameters: a GET, a POST when it has a form, a PUT when it has bytes.</summary>
public sealed record ServerRequest(string Method, Table Parameters)
{
    /// <summary>With its values escaped.</summary>
    public string? Form { get; init; }

    public byte[]? Bytes { get; init; }

    public Wording Wording { get; init; } = Wording.Common;

    /// <summary>The game goes on meanwhile, so a reply may take <see cref="ServerConfig.LongWait"/>.</summary>
    public bool IsPatient { get; init; }

    public HttpCall To(ServerConfig config)
    {
        string url = ServerUtils.GetUrl(config, Method, Parameters);
        var method = Form != null ? HttpMethod.Post : Bytes != null ? HttpMethod.Put : HttpMethod.Get;
        return new(method, url, Form != null ? Encoding.ASCII.GetBytes(Form) : Bytes)
        {
            TimeWait = IsPatient ? ServerConfig.LongWait : ServerConfig.timeWait,
        };
    }
}

/// <summary>The checks that every JSON reply passes, and what a controller calls their failures.</summary>
/// <param name="Connection">{0} is the transport's error.</param>
/// <param name="ErrorPrefix">Stands before the server's own words.</param>
public sealed record Wording(string Connection, string NullData, string ErrorPrefix)
{
    public static Wording Common { get; } = new("{0}", "return null data", "");

    /// <summary>A reply without a body counts as a failed connection, and not as one that cannot be read.</summary>
    public bool NeedsBody { get; init; }

    public static Wording Of(string controller) =>
        new($"{controller}: error connecting to server", $"{controller}: server return null data", $"{controller}: server error - ")
        {
            NeedsBody = true,
        };

    public ServerException NoConnection(string error) => new ServerConnectionProblemException(Connection.Replace("{0}", error));

    /// <summary>The reply, whatever it says.</summary>
    public Table Parse(byte[] body) => body.Length == 0 && NeedsBody
        ? throw NoConnection("no reply")
        : Json.TryParse(Encoding.UTF8.GetString(body)) as Table ?? throw new ServerErrorException(NullData);

    /// <summary>The reply, unless it tells of an error.</summary>
    public Table Check(byte[] body)
    {
        var reply = Parse(body);
        return reply["error"] == null ? reply : throw new ServerErrorException(Invariant($"{ErrorPrefix}{reply["error"]}"));
    }
}
