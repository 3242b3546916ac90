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
        game.Town.Map.Happened += (news, thing) =>
        {
            if (news == TownNews.WorkStarted) Remind(thing);
            if (news is TownNews.Built or TownNews.Upgraded or TownNews.WorkCancelled) Notifications.Instance.CancelNotification(Key(thing));
            if (news is TownNews.Placed or TownNews.Given or TownNews.Built or TownNews.Upgraded or TownNews.Removed or TownNews.Connected
                or TownNews.Disconnected)
                Count(thing.Map);
        };
    }

    /// <summary>A trial with prices of its own may have begun or ended.</summary>
    public void ProfileReady(GameState shown) => content.SetPrices(GameMapObjectsConfig.Instance);

    public void TownLoaded(Town town)
    {
        Count(town.Map);
        foreach (var thing in town.Map.Objects.MapObjects) Remind(thing);
    }

    static void Count(Map map)
    {
        if (!map.Loaded) return;
        var resources = State.Current.Resources;
        resources.UpdateStorages(map);
        resources.UpdateMaxCountBuildings(map);
        resources.UpgrateCountBuildings(map);
    }

    static string Key(MapObject thing) => "upgrade-" + thing.UniqueIdentifier;

    /// <summary>Of the end of its work, if it is being built or raised.</summary>
    static void Remind(MapObject thing)
    {
        if (thing.Upgrade is not { Upgrading: true, TimeLeft: > 0 }) return;
        string work = thing.CurrentLevel.Level > 0 ? "upgrade" : thing.Kind.Broken ? "restore" : "building";
        Notifications.Instance.LocalNotification(Key(thing), (int)thing.Upgrade.TimeLeft,
            Terms.Text($"notification_{work}_complete", new Term(thing.NameTerm)));
    }
}
