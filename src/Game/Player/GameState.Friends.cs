using System.Globalization;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

// What the header tells of other players: who was here, and what friends have sent.
public sealed partial class GameState
{
    /// <param name="time">Seconds.</param>
    public sealed record Guest(string gameid, double time, int level);

    /// <param name="id">Of the gift.</param>
    /// <param name="gameId">Of the friend who gives it.</param>
    public sealed record FriendsResources(string id, string gameId, IReadOnlyDictionary<ResourceType, int> resources, int count)
    {
        /// <summary>The next save tells the server.</summary>
        public bool consumed { get; set; }

        public Friend? friend { get; set; }
    }

    public Guest[] guests { get; private set; } = [];
    public FriendsResources[] friendsResources { get; private set; } = [];

    void ReadFriends(LocalGameStateController.LocalGameStateData header)
    {
        if (header.Resources.Count > 0) friendsResources = [.. header.Resources.OfType<Table>().Select(ReadGift).OfType<FriendsResources>()];
        guests = [.. header.Guests.OfType<Table>().Select(ReadGuest).OfType<Guest>()];
    }

    static FriendsResources? ReadGift(Table gift) => gift["id"] is not string id || gift["friend"] is not string friend ? null
        : new(id, friend, ReadResources(gift["resources"] as Table ?? []), gift.GetInt("count"));

    static Dictionary<ResourceType, int> ReadResources(Table resources)
    {
        var counts = new Dictionary<ResourceType, int>();
        foreach (var (key, count) in resources)
            if (count is double && int.TryParse(key as string, CultureInfo.InvariantCulture, out int type))
                counts[(ResourceType)type] = resources.GetInt(key);
        return counts;
    }

    static Guest? ReadGuest(Table guest) => guest["guest"] is string gameId && guest["time"] is string time
        && double.TryParse(time, CultureInfo.InvariantCulture, out double seconds) ? new(gameId, seconds, guest.GetInt("level")) : null;

    /// <summary>Null when no friend has sent anything.</summary>
    string[]? ConsumedResources() =>
        friendsResources.Length == 0 ? null : [.. friendsResources.Where(gift => gift.consumed).Select(gift => gift.id)];
}
