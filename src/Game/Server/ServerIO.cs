using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>
/// The door to the game's server, with a controller for each of its areas. No frame waits for a reply: each request is answered exactly
/// once, in a later frame and within the time that it has. Without a server none is made, and it fails at once.
/// </summary>
public sealed class ServerIO : Singleton<ServerIO>, IFrame
{
    /// <summary>A server may send any amount of words; the log takes this many characters.</summary>
    const int LongestReport = 300;

    /// <summary>How long a game that ends waits for its last upload.</summary>
    static readonly TimeSpan lastWait = TimeSpan.FromSeconds(1.5);

    readonly List<(Task<HttpReply> Reply, double Deadline, Action<HttpReply> Answer)> pending = [];
    readonly IHttp http = Context.Current.Find<IHttp>() ?? new WebHttp();
    readonly Uploads uploads;

    public ServerIO() => uploads = new(http);

    /// <summary>Null when the game is played without a server.</summary>
    public ServerConfig? Config { get; } = ServerConfig.From(Context.Current.Find<GameSettings>());

    public bool IsConfigured => Config != null;
    public bool IsReachable => Config != null && http.IsReachable(Config.server);

    /// <summary>Somebody still waits for a reply.</summary>
    public bool IsWaiting => pending.Count > 0;

    public ServerGameConfigController ServerGameConfigController => field ??= new(this);
    public ServerGameStateController ServerGameStateController => field ??= new(this);
    public ServerPrestigeController ServerPrestigeController => field ??= new(this);
    public PingServer PingServer => field ??= new(this);
    public ServerFriendsController ServerFriendsController => field ??= new(this);
    public ServerSocialController ServerSocialController => field ??= new(this);
    public ServerABTestingController ServerAbTestingController => field ??= new(this);
    public ServerBonusResourcesController ServerBonusResourcesController => field ??= new(this);
    public ServerLoadLevelController ServerLoadLevelController => field ??= new(this);

    /// <summary>Asks for a JSON table without an error in it.</summary>
    /// <param name="read">Throws a <see cref="ServerException"/> to refuse the reply.</param>
    /// <param name="failed">The failure is in the log by then.</param>
    public void Ask<T>(ServerRequest request, Func<Table, T> read, Action<T>? done, Action<ServerException>? failed = null) =>
        Fetch(request, body => read(request.Wording.Check(body)), done, failed);

    /// <summary>As <see cref="Ask"/>, for any bytes.</summary>
    public void Fetch<T>(ServerRequest request, Func<byte[], T> read, Action<T>? done, Action<ServerException>? failed = null)
    {
        if (Config == null) failed?.Invoke(request.Wording.NoConnection("no server is set"));
        else Await(request.To(Config), reply =>
        {
            T value;
            try
            {
                if (reply == HttpReply.TimedOut) throw new ServerWaitException("ServerUtils: Server response timeout");
                value = reply.Error == "" ? read(reply.Body) : throw request.Wording.NoConnection(reply.Error);
            }
            catch (Exception error)
            {
                if (error is ServerException) Report($"{request.Method}: {error.Message}");
                else Log.Error(error);
                failed?.Invoke(error as ServerException ?? new ServerErrorException(request.Wording.NullData, error));
                return;
            }
            done?.Invoke(value);
        });
    }

    /// <summary>Fetches an address that came in a reply, without the key.</summary>
    /// <param name="done">Gets null when that fails or is not allowed.</param>
    public void Download(string url, Action<byte[]?> done)
    {
        if (Config?.Allows(url) != true) done(null);
        else Await(new(HttpMethod.Get, url), reply => done(reply.Error == "" ? reply.Body : null));
    }

    /// <summary>Sends something whose reply nobody reads.</summary>
    public void Tell(ServerRequest request)
    {
        if (Config != null) http.Send((request with { IsPatient = true }).To(Config));
    }

    /// <inheritdoc cref="Uploads"/>
    public void Upload(string gameId, ServerRequest request)
    {
        if (Config != null) uploads.Send(gameId, (request with { IsPatient = true }).To(Config));
    }

    /// <summary>Before the program ends.</summary>
    public void FinishUploads() => uploads.Finish(lastWait);

    /// <summary>Logs what the server has done or said. It is no error of the game, and may repeat the key or the address.</summary>
    public void Report(string text)
    {
        if (Config != null) text = text.Replace(Config.accessKey, "(key)").Replace(new Uri(Config.server).Authority, "(server)");
        Log.Warning(text[..Math.Min(text.Length, LongestReport)].ReplaceLineEndings(" "));
    }

    void Await(HttpCall call, Action<HttpReply> answer) => pending.Add((http.Send(call), Scene.Clock.Now + call.TimeWait, answer));

    public void OnFrame(float seconds)
    {
        // What an answer asks in its turn is looked at in the next frame.
        for (int i = 0, count = pending.Count; i < count; i++)
        {
            var (reply, deadline, answer) = pending[i];
            if (!reply.IsCompleted && Scene.Clock.Now < deadline) continue;
            pending.RemoveAt(i--);
            count--;
            Log.Guard(answer, reply.IsCompletedSuccessfully ? reply.Result : HttpReply.TimedOut);
        }
    }
}
