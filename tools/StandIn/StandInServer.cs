/*
 * Answers requests from one set of records that all routes share. The constructor loads or founds
 * the records and builds the route table; Answer looks up the route, then checks the key, runs the
 * route and saves, all under one lock. Refusals and malformed JSON become error replies, while
 * other exceptions reach the caller.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace SparkVale.StandIn;

/// <summary>The game's server without its network: turns a request into a reply. Any thread may call it.</summary>
public sealed class StandInServer
{
    readonly Lock gate = new();
    readonly string key;
    readonly string? file;
    readonly Dictionary<string, Route> routes;
    /// <summary>
    /// What the file was last given. Empty at first, so the save in the constructor writes the
    /// file.
    /// </summary>
    byte[] saved = [];

    public Records Records { get; }
    public Faults Faults { get; } = new();

    /// <param name="file">Keeps the records; without one they live in memory.</param>
    /// <param name="clock">The time of day, in UTC; the machine's if left out.</param>
    public StandInServer(string key, string? file = null, Func<DateTime>? clock = null)
    {
        clock ??= () => DateTime.UtcNow;
        (this.key, this.file) = (key, file);
        // File.Exists is false for null, so a server without a file starts with the founded
        // records too.
        Records = (File.Exists(file) ? JsonSerializer.Deserialize<Records>(File.ReadAllBytes(file)) : null) ?? Neighbours.Found();
        Route[] all =
        [
            .. ProfileRoutes.Of(Records, clock), .. BoardRoutes.Of(Records), .. AccountRoutes.Of(Records), .. GiftRoutes.Of(Records, clock),
            .. TrialRoutes.Of(Records, clock), .. MakerRoutes.Of(Records, IsKey), Faults.Route,
        ];
        // The method name alone is the key: two routes with the same name throw here, even if
        // their verbs differ.
        routes = all.ToDictionary(route => route.Method);
        Save();
    }

    public Reply Answer(Request request)
    {
        if (!routes.TryGetValue(request.Method, out var route) || route.Verb != request.Verb)
            return Reply.Json(new { error = "unknown method" }, 404);
        lock (gate)
        {
            try
            {
                if (route.NeedsKey && !IsKey(request.Query["key"])) throw new RefusalException("wrong key");
                return Faults.Apply(request.Method, () =>
                {
                    // Some answers hold queries over the records that run as the JSON is written,
                    // so the reply is built inside the lock too.
                    object answer = route.Answer(request);
                    Save();
                    return answer is byte[] bytes ? new(bytes) : Reply.Json(answer);
                });
            }
            catch (Exception error) when (error is RefusalException or JsonException)
            {
                return Reply.Json(new { error = error.Message }, route.IsBytes ? 400 : 200);
            }
        }
    }

    bool IsKey(string? given) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given ?? ""), Encoding.UTF8.GetBytes(key));

    void Save()
    {
        // Unchanged records are not written again. The saved bytes are updated after the write, so
        // a failed write is tried again at the next save.
        if (file == null || JsonSerializer.SerializeToUtf8Bytes(Records) is var contents && contents.SequenceEqual(saved)) return;
        new Folder(Path.GetDirectoryName(file)!).Replace(Path.GetFileName(file), contents);
        saved = contents;
    }
}
