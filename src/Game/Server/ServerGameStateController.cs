using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Game.Server.ServerUtils;

namespace SparkVale.Game.Server;

/// <summary>Mirrors the player's profile on the server, and fetches those of other players.</summary>
public sealed class ServerGameStateController(ServerIO server)
{
    static readonly Wording wording = Wording.Of("ServerGameStateController");

    public void GetGameState(string gameId, Action<ServerModels.GameState> done, Action<ServerException> failed) =>
        server.Ask(new("load", new() { ["id"] = gameId, ["guestid"] = State.GameID }) { Wording = wording },
            ServerModels.GameState.Read, done, failed);

    /// <summary>Nobody learns whether it has arrived: the next save sends everything again.</summary>
    /// <param name="resourceIds">The gifts of friends that have been used.</param>
    public void SaveGameState(Table? profile, IEnumerable<string>? resourceIds = null)
    {
        if (!server.IsConfigured) return;
        var player = State.Player;
        var parameters = WithServices(new()
        {
            ["id"] = State.GameID,
            ["deviceid"] = State.DeviceID,
            ["name"] = player.Name,
            ["level"] = Text(player.Level),
            ["helpgiven"] = Text(player.HelpGiven),
            ["helpreceived"] = Text(player.HelpReceived),
            ["language"] = Context.Current.Get<Terms>().Language[..2].ToLowerInvariant(),
        });
        string resources = resourceIds == null ? "" : "&resources=" + EscapeURL(string.Join(',', resourceIds));
        server.Upload(State.GameID, new("save", parameters) { Form = FormOf(profile) + resources });
    }

    internal static string FormOf(Table? profile) => profile == null ? "empty=true" : "state=" + EscapeURL(ProfileText.Write(profile));

    /// <summary>Adds the linked accounts. None takes the place of a parameter that says whose profile this is.</summary>
    internal static Table WithServices(Table parameters)
    {
        foreach (var (service, userName) in State.Player.ConnectedServices)
            if (!parameters.Has(service)) parameters[service] = userName;
        return parameters;
    }
}
