using System.Diagnostics;
using SparkVale.Game;
using SparkVale.Game.Server;

namespace SparkVale.Bench;

/// <summary>A game that speaks real HTTP. While a request is under way its frames take their real time; otherwise it hurries.</summary>
sealed class SocketGame : PlayedGame, IHttp
{
    readonly WebHttp web = new();
    readonly List<Task> sent = [];

    public SocketGame(GameSettings settings, ulong seed)
    {
        Settings = settings;
        Seed = seed;
        OwnPorts = ports => ports with { Http = this };
    }

    /// <summary>Milliseconds of the longest frame since this was last cleared: by the clock, and of the thread's own work.</summary>
    public (double Clock, double Own) Longest { get; set; }

    /// <summary>Every frame takes its real time.</summary>
    public bool IsPaced { get; set; }

    public bool IsSending
    {
        get
        {
            lock (sent) return sent.Exists(request => !request.IsCompleted);
        }
    }

    public bool IsReachable(string url) => web.IsReachable(url);

    public Task<HttpReply> Send(HttpCall call)
    {
        var reply = web.Send(call);
        lock (sent) sent.Add(reply);
        return reply;
    }

    /// <summary>Until nothing is held and all that was sent has arrived.</summary>
    public void Settle()
    {
        WaitUntilNoHolds();
        WaitUntil(() => !IsSending && !ServerIO.Instance.IsWaiting);
        WaitUntilNoHolds();
    }

    protected override void Step(double seconds)
    {
        var (start, own) = (Stopwatch.GetTimestamp(), ThreadTime.Milliseconds);
        base.Step(seconds);
        var took = Stopwatch.GetElapsedTime(start);
        Longest = (Math.Max(Longest.Clock, took.TotalMilliseconds), Math.Max(Longest.Own, ThreadTime.Milliseconds - own));
        if ((IsPaced || IsSending) && took.TotalSeconds < seconds) Thread.Sleep(TimeSpan.FromSeconds(seconds) - took);
    }
}

/// <summary>The stand-in server as a process of its own on a free port, with the settings that it prints.</summary>
sealed class ServerProcess : IDisposable
{
    readonly HttpClient client = new(new SocketsHttpHandler { UseProxy = false });
    readonly Process process;

    public GameSettings Settings { get; }

    public ServerProcess(string folder)
    {
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "StandIn.dll"), Path.Combine(folder, "records.json"), "0"];
        process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        string? line;
        do line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server did not start");
        while (!line.StartsWith("SPARK_VALE_", StringComparison.Ordinal));
        Settings = GameSettings.Read(line.Split(' ').Select(pair => pair.Split('='))
            .ToDictionary(pair => pair[0], pair => pair[1]).GetValueOrDefault);
    }

    /// <param name="route">Under "test/", with at least one parameter.</param>
    public void Order(string route) => client.GetStringAsync($"{Settings.Server}test/{route}&key={Settings.Key}").Wait();

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        client.Dispose();
    }
}
