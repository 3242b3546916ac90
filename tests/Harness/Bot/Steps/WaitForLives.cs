using SparkVale.Game.Player;

namespace SparkVale.Harness;

/// <summary>Without a life, in the town, the player goes away until all are back.</summary>
public sealed class WaitForLives : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (bot.Game.Screen != null || !State.Player.EnergyState.IsEnergyOver()) return false;
        bot.Game.Skip(TimeSpan.FromSeconds(GameConfig.MaxLifeCount * GameConfig.LifeRestoreTime));
        return true;
    }
}
