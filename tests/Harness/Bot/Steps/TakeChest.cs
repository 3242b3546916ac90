using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Harness;

/// <summary>Takes what a chest has laid out.</summary>
public sealed class TakeChest : IBotStep
{
    public bool Act(PlayerBot bot) => DialogsManager.IsWindowActive(ChestRewardWindow.WindowName) && bot.TryPress("ui_take");
}
