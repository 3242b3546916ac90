using System.Net.NetworkInformation;

namespace SparkVale.Game.Server;

/// <summary>Real HTTP. All of it happens on worker threads, also the making of the client.</summary>
public sealed class WebHttp : IHttp
{
    /// <summary>An address goes out exactly as it was escaped.</summary>
    static readonly UriCreationOptions verbatim = new() { DangerousDisablePathAndQueryCanonicalization = true };

    readonly Lazy<HttpClient> near = new(() => Client(useProxy: false)), far = new(() => Client(useProxy: true));

    volatile bool hasNetwork = true;

    /// <summary>The system takes longer than a frame to tell, so the answer is that of the last look, and the next one is started.</summary>
    public bool IsReachable(string url)
    {
        if (new Uri(url).IsLoopback) return true;
        Task.Run(() => hasNetwork = NetworkInterface.GetIsNetworkAvailable());
        return hasNetwork;
    }

    public Task<HttpReply> Send(HttpCall call) => Task.Run(async () =>
    {
        try
        {
            var address = new Uri(call.Url, verbatim);
            using var request = new HttpRequestMessage(call.Method, address);
            if (call.Body != null) request.Content = new ByteArrayContent(call.Body);
            if (call.Method == HttpMethod.Post) request.Content?.Headers.ContentType = new(HttpCall.Form);
            using var end = new CancellationTokenSource(TimeSpan.FromSeconds(call.TimeWait));
            using var response = await (address.IsLoopback ? near : far).Value.SendAsync(request, end.Token);
            if (!response.IsSuccessStatusCode) return HttpReply.Failed($"status {(int)response.StatusCode}");
            return new(await response.Content.ReadAsByteArrayAsync());
        }
        catch (OperationCanceledException) { return HttpReply.TimedOut; }
        // Only the kind of the error: its message names the address.
        catch (Exception error) { return HttpReply.Failed(error is HttpRequestException http ? $"{http.HttpRequestError}" : error.GetType().Name); }
    });

    /// <summary>It follows no redirection, which could take a profile somewhere else.</summary>
    static HttpClient Client(bool useProxy) => new(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false, UseProxy = useProxy })
    {
        Timeout = Timeout.InfiniteTimeSpan, // each call has its own
        MaxResponseContentBufferSize = HttpReply.Longest,
    };
}
