using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>Keeps the player's books in step with the town: the room for resources, the counts of buildings, the reminders of works.</summary>
public sealed class TownBooksFeature : IFeature
{
    TownContent content = null!;

    public void Install(Main game)
    {
        content = game.Town.Map.Content;
        var reminders = Notifications.Instance;
        game.Town.Map.Happened += (news, thing) =>
        {
            string Key() => "upgrade-" + thing.UniqueIdentifier;
            if (news == TownNews.WorkStarted && thing.Upgrade.Upgrading)
                reminders.LocalNotification(Key(), (int)thing.Upgrade.TimeLeft, Reminder(thing));
            if (news is TownNews.Built or TownNews.Upgraded or TownNews.WorkCancelled) reminders.CancelNotification(Key());
            if (news is TownNews.Placed or TownNews.Built or TownNews.Upgraded or TownNews.Removed or TownNews.Connected or TownNews.Disconnected)
                Count(thing.Map);
        };
    }

    /// <summary>A trial with prices of its own may have begun or ended.</summary>
    public void ProfileReady(GameState shown) => content.SetPrices(GameMapObjectsConfig.Instance);

    public void TownLoaded(Town town) => Count(town.Map);

    static void Count(Map map)
    {
        if (!map.Loaded) return;
        var resources = State.Current.Resources;
        resources.UpdateStorages(map);
        resources.UpdateMaxCountBuildings(map);
        resources.UpgrateCountBuildings(map);
    }

    static string Reminder(MapObject thing) => Terms.Text(
        $"notification_{(thing.CurrentLevel.Level > 0 ? "upgrade" : thing.Kind.Broken ? "restore" : "building")}_complete",
        new Term(thing.NameTerm));
}
