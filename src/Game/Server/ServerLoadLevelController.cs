using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>For the makers of the game: whole profiles, kept on the server under a name.</summary>
public sealed class ServerLoadLevelController(ServerIO server)
{
    static readonly Wording wording = Wording.Of("ServerLoadLevelController");

    string[] levelNames = [];

    /// <summary>Keeps the player's profile on the server under a name.</summary>
    public void SaveLevelToServer(string level) => SaveLevels(State.Player.Data, level);

    /// <summary>Puts the profile of that name in place of the player's. When it cannot be had, a message says so and nothing changes.</summary>
    /// <param name="onFetched">Called when a sound profile has come, and waits for the clouds.</param>
    /// <param name="onReplaced">Called behind them.</param>
    public void LoadLevel(string level, Action? onFetched = null, Action? onReplaced = null)
    {
        var screen = Context.Current.Get<ISynchronizer>();
        GetGameStateFromServer(level, profile =>
        {
            if (State.ReplaceProfile(profile, onReplaced)) onFetched?.Invoke();
            else screen.ShowFault(ServerFault.Server);
        }, error => screen.ShowFault(error.Fault));
    }

    /// <param name="done">Gets an empty table when the level has no profile.</param>
    public void GetGameStateFromServer(string level, Action<Table> done, Action<ServerException> failed) =>
        server.Ask(new("load_level", new() { ["level"] = level }) { Wording = wording },
            reply => ServerModels.ReadProfile(reply) ?? [], done, failed);

    /// <summary>The names that the last listing has brought. It starts the next one.</summary>
    public string[] GetLevelsName()
    {
        server.Fetch(new("load_levels", []) { Wording = wording, IsPatient = true }, ReadNames, names => levelNames = names ?? levelNames);
        return levelNames;
    }

    public void SaveLevels(Table? profile, string level) => server.Tell(
        new("save_levels", ServerGameStateController.WithServices(new() { ["id"] = State.GameID, ["level"] = level }))
        {
            Form = ServerGameStateController.FormOf(profile),
        });

    /// <summary>Names count even beside an error.</summary>
    string[]? ReadNames(byte[] body)
    {
        var reply = wording.Parse(body);
        if (reply["error"] != null) server.Report(wording.ErrorPrefix + reply.GetText("error"));
        return reply["result"] is List<object?> names ? [.. names.Where(name => name is string or double).Select(name => $"{name}")] : null;
    }
}
