using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>The bot plays with what it earns, so it leaves the starter pack where it is.</summary>
public sealed class DeclineStarterPack : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (DialogsManager.GetActiveWindow() is not { Node.Name: "StarterPackWindow", CloseKey: { AttachedButton.IsReachable: true } close })
            return false;
        bot.Game.Click(close.Node.WorldPosition);
        return true;
    }
}
