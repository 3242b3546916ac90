using SparkVale.TownMap.Buildings;

namespace SparkVale.Harness;

/// <summary>Clicks on the bubble of a ripe garden. Nothing in the story needs that, so only a bot that is given this step does it.</summary>
public sealed class Harvest : IBotStep
{
    public bool Act(PlayerBot bot) => bot.Game.IsTownAtRest && !bot.Game.IsStoryWaiting
        && bot.TryClickInformer(bot.Game.Game.Town.Map.Objects.MapObjects.FirstOrDefault(thing => thing.Building is PrizeBuilding { Informer: not null }));
}
