using System.Text.RegularExpressions;
using SparkVale.Foundation;
using static SparkVale.Game.Server.ABTestingData;

namespace SparkVale.Game.Server;

/// <summary>
/// Asks whether the player's trial goes on, or whether they join one, and fetches its files. A trial is joined whole or not at all.
/// </summary>
public sealed partial class ServerABTestingController(ServerIO server)
{
    sealed record TrialFile(string Id, string Place)
    {
        public byte[] Contents { get; set; } = [];
    }

    sealed record Trial(string? Key, string? Name, TrialFile[] Files);

    /// <summary>More than the game has levels and configurations.</summary>
    const int MostFiles = 256;

    /// <summary>Those who wait for the running check.</summary>
    Action? onComplete;

    static ABTestingData Data => Instance;

    /// <param name="done">Called once, also after a failure, which changes nothing.</param>
    public void CheckUserIsTester(Action done)
    {
        bool isRunning = onComplete != null;
        onComplete += done;
        if (isRunning) return;
        Data.LeaveOutdatedTrial();
        Data.GetTestingData();
        if (!Data.IsAbTester) AskForTrial();
        else server.Ask(new("get_ab_test_status", new() { ["ab_id"] = Data.AbTestId }), reply => reply.GetText("status") == "DISCARD", isDiscarded =>
        {
            if (isDiscarded)
            {
                Data.LeaveTrial();
                AskForTrial();
                return;
            }
            Log.Info("User is ab tester");
            Complete();
        }, _ => Complete());
    }

    void AskForTrial() =>
        server.Ask(new("check_ab_testing", new() { ["filters"] = ServerUtils.AsciiJson(Data.TestingData.GetData()) }), ReadTrial,
            trial => Download(trial, next: 0), _ => Complete());

    /// <summary>For a player who joins none, a trial without a key and without files.</summary>
    Trial ReadTrial(Table reply)
    {
        if (reply["result"] is not Table result) throw new ServerErrorException("no result");
        if (result.GetText("key") != "complete")
        {
            Log.Info($"No trial: {result.NameOrNull("key")}");
            return new(null, null, []);
        }
        if (Json.TryParse(result.TextOrNull("files")) is not Table { Count: <= MostFiles } files)
            throw new ServerErrorException("the trial lacks its files");
        // Files without a key are used until the next version, and the next check asks for a trial again.
        string? abKey = result.GetText("ab_key") is { Length: > 0 } key ? key : null;
        var all = files.Select(file => new TrialFile((string)file.Key, PlaceOf(file.Value as Table)));
        return new(abKey, result.TextOrNull("ab_name"), [.. all.Where(file => IsRead(file.Place))]);
    }

    static string PlaceOf(Table? file) =>
        file?["type"] is string type && file["name"] is string name && PlainName().IsMatch(type) && PlainName().IsMatch(name)
        ? $"{FolderOf(type)}/{name}" : throw new ServerErrorException("a file of the trial has no proper type and name");

    void Download(Trial trial, int next)
    {
        if (next == trial.Files.Length)
        {
            Join(trial);
            Complete();
            return;
        }
        var file = trial.Files[next];
        server.Fetch(new("load_ab_file", new() { ["id"] = file.Id }),
            body => file.Contents = body.Length > 0 ? body : throw new ServerErrorException(""),
            _ => Download(trial, next + 1), _ => Complete());
    }

    void Join(Trial trial)
    {
        var written = new List<string>();
        try
        {
            foreach (var file in trial.Files)
            {
                Context.Current.Get<IFiles>().Replace(file.Place, file.Contents);
                Log.Info(file.Place);
                written.Add(file.Place);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning(error.Message);
            written.ForEach(Delete);
            return;
        }
        if (trial.Key != null) Data.AddUserData(FilterType.AbTestId, trial.Key);
        if (trial.Name != null) Data.AddUserData(FilterType.AbTestName, trial.Name);
        Data.AddUserData(FilterType.LastDateEntryGame, Now);
    }

    void Complete()
    {
        var waiting = onComplete;
        onComplete = null;
        Log.Guard(waiting);
    }

    /// <summary>One plain name, which leads to no other folder and is no device on any system.</summary>
    [GeneratedRegex(@"\A(?!(con|prn|aux|nul|com\d|lpt\d) *(\.|\z))[\w .-]{1,64}(?<![ .])\z", RegexOptions.IgnoreCase)]
    private static partial Regex PlainName();
}
