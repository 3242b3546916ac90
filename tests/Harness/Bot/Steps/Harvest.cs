using SparkVale.TownMap.Buildings;

namespace SparkVale.Harness;

/// <summary>A helpful bot clicks on the bubble of a ripe garden.</summary>
public sealed class Harvest : IBotStep
{
    public bool Act(PlayerBot bot) => bot.IsHelpful && bot.Game.IsTownAtRest && !bot.Game.IsStoryWaiting
        && bot.TryClickInformer(bot.Game.Game.Town.Map.Objects.MapObjects
            .FirstOrDefault(thing => thing.Building is PrizeBuilding { Informer: not null }));
}
