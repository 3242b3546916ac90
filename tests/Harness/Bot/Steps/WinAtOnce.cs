using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>
/// The quick way through a level: its goals are reached as by the console's command. Result, windows and payment are the game's own.
/// No move is made, so the level brings its star but no dust.
/// </summary>
public sealed class WinAtOnce : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (!bot.IsQuick || bot.Game.Screen is not { Game: { IsReady: true } level } || !TouchLocker.IsOpen) return false;
        level.ForceWinMatchGame();
        bot.Game.Advance();
        return true;
    }
}
