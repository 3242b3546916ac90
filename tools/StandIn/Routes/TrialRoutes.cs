/*
 * Runs a single trial held in the records: files are uploaded, a start gives the trial its name
 * and key, and the game then asks for the offer and fetches the files. A null key means that no
 * trial is on offer. Each start makes a new key from the time and a running number, so a game with
 * an older key is told to discard it.
 */
using System.Text.Json;

namespace SparkVale.StandIn;

/// <summary>One trial at a time, which everybody who asks joins.</summary>
static class TrialRoutes
{
    public static Route[] Of(Records records, Func<DateTime> clock) =>
    [
        new("GET", "get_ab_test_status", request => new { status = request["ab_id"] == records.Trial.Key ? "ACTIVE" : "DISCARD" }),
        new("GET", "check_ab_testing", request => Json.TryParse(request["filters"]) is Table
            ? new { result = Offer(records.Trial) } : throw new RefusalException("bad filters")),
        new("GET", "load_ab_file", request => records.Trial.Files.ElementAtOrDefault(request.Number("id"))?.Contents
            ?? throw new RefusalException("unknown file"), IsBytes: true),

        new("PUT", "test/trial/file", request =>
        {
            // A file's id is its position in this list, both in the offer and in load_ab_file, so
            // the order must not change during a trial.
            records.Trial.Files.Add(new(request["type"], request["name"], request.Body));
            return new { files = records.Trial.Files.Count };
        }),
        new("GET", "test/trial/start", request =>
        {
            (records.Trial.Name, records.Trial.Key) = (request["name"], $"{clock().Ticks:x}-{++records.TrialsStarted}");
            return new { };
        }),
        new("GET", "test/trial/discard", _ =>
        {
            // The files go with the name and key. The count of starts is in the records and runs
            // on.
            records.Trial = new();
            return new { };
        }),
    ];

    /// <summary>The list of files is JSON inside a text.</summary>
    static object Offer(Trial trial) => trial.Key == null ? new { key = "none" } : new
    {
        key = "complete",
        ab_key = trial.Key,
        ab_name = trial.Name,
        files = JsonSerializer.Serialize(trial.Files.Index()
            .ToDictionary(file => file.Index, file => new { type = file.Item.Type, name = file.Item.Name })),
    };
}
