using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>A short description of the profile beside it: who the player is, and with which networks they are linked.</summary>
public static class LocalGameStateController
{
    const string Key = "GameState", NoName = "uninitialized";

    /// <param name="Id">Empty before the first save.</param>
    /// <param name="Name">Empty when the player has none.</param>
    /// <param name="Resources">The gifts of friends.</param>
    /// <param name="Guests">Who has visited the player.</param>
    public sealed record LocalGameStateData(string Id, string Name, Table ConnectedServices, List<object?> Resources, List<object?> Guests);

    public static LocalGameStateData GetGameState()
    {
        var header = Json.TryParse(Prefs.Platform.Get(Key, "")) as Table ?? [];
        string name = header.GetText("name");
        if (name.Equals(NoName, StringComparison.OrdinalIgnoreCase)) name = "";
        return new(header.GetText("id"), name, header.Get<Table?>("services", null) ?? [],
            header.Get<List<object?>>("resources", []), header.Get<List<object?>>("guests", []));
    }

    /// <summary>The next player gets a new game id.</summary>
    public static void Clear() => Prefs.Platform.Set(Key, "");

    public static void SaveGameState()
    {
        var player = State.Player;
        string header = Json.Write(new Table
        {
            ["id"] = State.GameID,
            ["deviceid"] = State.DeviceID,
            ["name"] = player.Name,
            ["level"] = Text(player.Level),
            ["helpgiven"] = Text(player.HelpGiven),
            ["helpreceived"] = Text(player.HelpReceived),
            ["language"] = Context.Current.Find<Terms>()?.Language[..2] ?? "",
            ["services"] = player.ConnectedServices,
            ["resources"] = "",
            ["guests"] = new List<object?>(),
            ["time"] = "1516183760", // the form wants one, and nobody reads it
        });
        if (Prefs.Platform.Get(Key, "") != header) Prefs.Platform.Set(Key, header);

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }
}
