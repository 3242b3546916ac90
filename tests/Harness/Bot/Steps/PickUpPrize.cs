/*
 * Works only in the town while touches are unlocked, and clicks the first prize area that is
 * reachable, passing over covered ones.
 */
using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>Clicks on a prize that lies in sight.</summary>
public sealed class PickUpPrize : IBotStep
{
    public bool Act(PlayerBot bot) => bot.Game.Screen == null && bot.Game.Game.Town.Prizes is { All.Count: > 0 } prizes && TouchLocker.IsOpen
        && bot.TryClick(prizes.Node.GetInChildren<TouchArea>().Select(area => Clickable.Of(bot.Game.Scene, area))
            .FirstOrDefault(found => found != null));
}
