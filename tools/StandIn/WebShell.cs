using System.Net;

namespace SparkVale.StandIn;

/// <summary>Puts a <see cref="StandInServer"/> on a port of this machine. It logs no request: each holds the key.</summary>
public sealed class WebShell(WebApplication web) : IAsyncDisposable
{
    /// <summary>With the slash at its end.</summary>
    public string Address => web.Urls.First() + "/";

    /// <summary>Ends with Ctrl+C.</summary>
    public Task Ended => web.WaitForShutdownAsync();

    /// <param name="port">0 takes a free one.</param>
    public static async Task<WebShell> Start(StandInServer server, int port)
    {
        // The empty builder reads no settings, so none can make it listen elsewhere.
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port));
        var web = builder.Build();
        web.Run(http => Serve(server, http, web.Lifetime.ApplicationStopping));
        await web.StartAsync();
        return new(web);
    }

    public async ValueTask DisposeAsync()
    {
        await web.StopAsync();
        await web.DisposeAsync();
    }

    static async Task Serve(StandInServer server, HttpContext http, CancellationToken stopping)
    {
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body, stopping);
        string url = $"http://127.0.0.1:{http.Connection.LocalPort}{http.Request.Path}{http.Request.QueryString}";
        var reply = server.Answer(new(http.Request.Method, url, body.ToArray()));
        await Task.Delay(reply.Delay, stopping);
        if (reply.Ending != Ending.Dropped)
        {
            http.Response.StatusCode = reply.Status;
            await http.Response.Body.WriteAsync(reply.Body.AsMemory(0, reply.Body.Length / (reply.Ending == Ending.CutOff ? 2 : 1)), stopping);
        }
        if (reply.Ending is Ending.Dropped or Ending.CutOff) http.Abort();
        else if (reply.Ending == Ending.Flooded)
        {
            byte[] spaces = [.. Enumerable.Repeat((byte)' ', 1 << 20)];
            for (int megabytes = 0; megabytes < 100 && !http.RequestAborted.IsCancellationRequested; megabytes++)
                await http.Response.Body.WriteAsync(spaces, stopping);
        }
    }
}
