/*
 * Presses "ui_take" while the daily bonus window is active, otherwise returns false.
 */
using SparkVale.Engine;
using SparkVale.Game.Daily;

namespace SparkVale.Harness;

public sealed class TakeDailyBonus : IBotStep
{
    public bool Act(PlayerBot bot) => DialogsManager.IsWindowActive(DailyBonusWindow.WindowName) && bot.TryPress("ui_take");
}
