using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Server;
using SparkVale.StandIn;

namespace SparkVale.Harness;

/// <summary>
/// The stand-in server without sockets, which a played game would outrun: a reply takes its time on the clock of the game that asks.
/// Several games may share one. Its time of day is that of the game which is furthest on, so a seed gives the same game with it too.
/// </summary>
public sealed class LocalServer : IHttp
{
    public const string Address = "http://127.0.0.1:9999/", Key = "key-of-this-test";

    readonly List<PlayedScene> served = [];

    public LocalServer() => StandIn = new(Key, clock: () => served.Select(game => game.Wall).DefaultIfEmpty(PlayedScene.FirstNoon).Max());

    public StandInServer StandIn { get; }
    public Records Records => StandIn.Records;
    public Faults Faults => StandIn.Faults;

    /// <summary>All that was asked, in order.</summary>
    public List<Request> Requests { get; } = [];

    /// <summary>Changes a reply on its way.</summary>
    public Func<Request, Reply, Reply> Tamper { get; set; } = (_, reply) => reply;

    /// <summary>How many replies are on their way.</summary>
    public int Underway { get; private set; }

    public bool HasNetwork { get; set; } = true;

    /// <summary>Before the game starts.</summary>
    public T Serve<T>(T game) where T : PlayedScene
    {
        served.Add(game);
        var ports = game.OwnPorts;
        game.OwnPorts = own => ports(own) with { Http = this };
        game.Settings = new GameSettings { Server = Address, Key = Key };
        return game;
    }

    /// <summary>Calls a route under "test/", as a developer would from a shell.</summary>
    public void Order(string route, byte[]? file = null)
    {
        var reply = StandIn.Answer(
            new(file == null ? "GET" : "PUT", $"{Address}test/{route}{(route.Contains('?') ? '&' : '?')}key={Key}", file ?? []));
        if (reply.Body.AsSpan().StartsWith("{\"error\""u8)) throw new InvalidOperationException(System.Text.Encoding.UTF8.GetString(reply.Body));
    }

    /// <summary>Answers a method with this text from now on.</summary>
    public void Say(string method, string text) =>
        Tamper = (request, reply) => request.Method == method ? new(System.Text.Encoding.UTF8.GetBytes(text)) : reply;

    public int Count(string method) => Requests.Count(request => request.Method == method);
    public Request Last(string method) => Requests.Last(request => request.Method == method);

    public bool IsReachable(string url) => HasNetwork;

    public Task<HttpReply> Send(HttpCall call)
    {
        var request = new Request(call.Method.Method, call.Url, call.Body ?? []);
        Requests.Add(request);
        var reply = Tamper(request, StandIn.Answer(request));
        float seconds = (float)reply.Delay.TotalSeconds;
        var result = seconds >= call.TimeWait ? HttpReply.TimedOut
            : reply.Ending != Ending.Whole ? HttpReply.Failed($"{reply.Ending}")
            : reply.Status == 200 ? new(reply.Body) : HttpReply.Failed($"status {reply.Status}");
        if (seconds == 0) return Task.FromResult(result);
        var arrival = new TaskCompletionSource<HttpReply>();
        Underway++;
        Tween.Delay(Math.Min(seconds, call.TimeWait), () =>
        {
            Underway--;
            arrival.SetResult(result);
        }).RealTime.Start();
        return arrival.Task;
    }
}
