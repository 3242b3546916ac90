using SparkVale.Game.Player;
using SparkVale.TownMap.MapObjectBehaviours;

namespace SparkVale.TownMap;

/// <summary>What the map objects mean for a profile's <see cref="Resources"/>: room in store, and the counts of buildings.</summary>
public static class TownResources
{
    const string Storage = "b_storage", Windpower = "b_windPower";

    /// <summary>Buildings that a wind power plant allows, unless its kind says otherwise.</summary>
    const int AddBuildingsCount = 3;

    /// <returns>How full each storage is, from 0 to 1: they fill one after the other, in the order of the map.</returns>
    public static Dictionary<MapObject, double> UpdateStorages(this Resources resources, Map map)
    {
        MapObject[] storages =
            [.. Standing(map).Where(thing => thing is { Identifier: Storage or Connectable.MainHouse, CurrentLevel.Storage: not null })];
        double[] shares =
            resources.UpdateStorages([.. storages.Select(RoomOf)], map.Objects.GetMaxLevel);
        return storages.Zip(shares).ToDictionary();
    }

    static Resources.Storage RoomOf(MapObject thing) =>
        thing.CurrentLevel.Storage!.Of(thing.Instance) with { ShowsFilling = thing.Kind.Data.Has("fillingStages") };

    /// <summary>How many of its filling stages a storage shows; none while it is being raised.</summary>
    public static int StagesShown(MapObject storage, double share, int stages) =>
        storage.Upgrade.Upgrading ? 0 : Math.Min(stages, (int)Math.Round(share * (stages + 1)));

    public static void UpdateMaxCountBuildings(this Resources resources, Map map) => resources.MaxCountBuildings = Standing(map)
        .Where(thing => thing.Identifier == Windpower && (!thing.Kind.IsNeedRoadConnect || thing.Connect.IsWork))
        .Sum(thing => thing.Kind.Data.GetInt("addBuildingsCount", AddBuildingsCount));

    public static void UpgrateCountBuildings(this Resources resources, Map map) =>
        resources.CountBuildings = Standing(map).Count(thing => !thing.Kind.IsDecoration && !thing.IsBrokenNow);

    /// <summary>Without what is still in the player's hand.</summary>
    static IEnumerable<MapObject> Standing(Map map) => map.Objects.MapObjects.Where(thing => !thing.NewCreated);
}
