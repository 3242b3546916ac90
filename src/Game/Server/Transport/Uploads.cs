namespace SparkVale.Game.Server;

/// <summary>
/// Sends profiles one after the other, so that an older one never arrives after a newer one; of those that wait, only the newest of
/// each player is sent. It needs no frame: there is none while the window is minimised or the game ends.
/// </summary>
sealed class Uploads(IHttp http)
{
    // By game id. Also the lock of both fields.
    readonly Dictionary<string, HttpCall> waiting = [];
    Task last = Task.CompletedTask;

    public void Send(string gameId, HttpCall call)
    {
        lock (waiting)
        {
            bool hasTurn = waiting.ContainsKey(gameId);
            waiting[gameId] = call;
            if (!hasTurn) last = last.ContinueWith(_ => SendNewest(gameId), TaskContinuationOptions.ExecuteSynchronously).Unwrap();
        }
    }

    /// <summary>Holds the thread until all are sent, or the time is over.</summary>
    public void Finish(TimeSpan patience)
    {
        Task all;
        lock (waiting) all = last;
        all.Wait(patience);
    }

    Task<HttpReply> SendNewest(string gameId)
    {
        HttpCall? call;
        lock (waiting) waiting.Remove(gameId, out call);
        return http.Send(call!);
    }
}
