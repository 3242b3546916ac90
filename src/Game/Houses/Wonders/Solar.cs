using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

/// <summary>The solar furnace needs all four master houses, and shows the sign of a missing connection while one of them sleeps.</summary>
public sealed class Solar(MapObject thing) : Base(thing)
{
    public const string Identifier = "b_solarMelting";

    static readonly ResourceType[] families = [ResourceType.Metal1, ResourceType.Mushroom1, ResourceType.Water1, ResourceType.Stone1];

    /// <summary>A master house has begun or ended to work.</summary>
    public static void CheckSolar(Map map)
    {
        if (!map.Owner.IsVisited && map.Objects.FindExistingObject(Identifier)?.Building is Solar solar)
            solar.IsCutOff = families.Any(family => family.GetMaxLevel(map.Objects.GetMaxLevel) == 1);
    }

    public override void OnStart() => CheckSolar(MapObject.Map);
}
