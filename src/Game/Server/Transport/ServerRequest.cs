using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>A method of the server with its parameters: a GET, a POST when it has a form, a PUT when it has bytes.</summary>
public sealed record ServerRequest(string Method, Table Parameters)
{
    /// <summary>With its values escaped.</summary>
    public string? Form { get; init; }

    public byte[]? Bytes { get; init; }

    public Wording Wording { get; init; } = Wording.Common;

    public HttpCall To(ServerConfig config)
    {
        string url = ServerUtils.GetUrl(config, Method, Parameters);
        if (Form != null) return new(HttpMethod.Post, url, Encoding.ASCII.GetBytes(Form));
        return new(Bytes != null ? HttpMethod.Put : HttpMethod.Get, url, Bytes);
    }
}

/// <summary>The checks that every JSON reply passes, and what a controller calls their failures.</summary>
/// <param name="Connection">{0} is the transport's error.</param>
/// <param name="ErrorPrefix">Stands before the server's own words.</param>
public sealed record Wording(string Connection, string NullData, string ErrorPrefix)
{
    public static Wording Common { get; } = new("{0}", "return null data", "");

    public static Wording Of(string controller) =>
        new($"{controller}: error connecting to server", $"{controller}: server return null data", $"{controller}: server error - ");

    public ServerException NoConnection(string error) => new ServerConnectionProblemException(Connection.Replace("{0}", error));

    /// <summary>The reply, whatever it says.</summary>
    public Table Parse(byte[] body) => body.Length == 0
        ? throw NoConnection("no reply")
        : Json.TryParse(Encoding.UTF8.GetString(body)) as Table ?? throw new ServerErrorException(NullData);

    /// <summary>The reply, unless it tells of an error.</summary>
    public Table Check(byte[] body)
    {
        var reply = Parse(body);
        return reply["error"] == null ? reply : throw new ServerErrorException(ErrorPrefix + reply.GetText("error"));
    }
}
