using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>Takes the reward for a new rank.</summary>
public sealed class TakeRank : IBotStep
{
    public bool Act(PlayerBot bot) => DialogsManager.IsWindowActive("RankUpWindow") && bot.TryPress("ui_take");
}
