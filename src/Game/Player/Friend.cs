using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Somebody whom the player knows from a social service, or the bot, who is everybody's friend.</summary>
public sealed class Friend(string serviceId, string id)
{
    const string BotService = "bot";

    public string serviceId { get; } = serviceId;

    /// <summary>On that service.</summary>
    public string id { get; } = id;

    /// <summary>Null until the server has found their profile.</summary>
    public string? gameId { get; set; }

    public string? name { get => field ?? (IsBot ? Terms.Text("bot_name") : null); set; }
    public int level { get; set; }
    public string? imageUrl { get; set; }

    /// <summary>Once it has been downloaded. It is never stored.</summary>
    public SKImage? image { get; set; }

    public bool IsBot => serviceId == BotService;

    public static Friend Bot() => new(BotService, "0") { gameId = "6325587836665856", level = 50 };

    public Table ToHashtable() =>
        new() { ["serviceid"] = serviceId, ["id"] = id, ["gameid"] = gameId, ["name"] = name, ["imageurl"] = imageUrl, ["level"] = level };

    /// <summary>The bot's name is always that of the game's language.</summary>
    public static Friend FromHashtable(Table stored)
    {
        var friend = new Friend(stored.GetText("serviceid"), stored.GetText("id"))
        {
            gameId = stored["gameid"] as string,
            imageUrl = stored["imageurl"] as string,
            level = stored.GetInt("level"),
        };
        if (!friend.IsBot) friend.name = stored["name"] as string;
        return friend;
    }
}
