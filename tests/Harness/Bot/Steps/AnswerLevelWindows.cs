using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>Begins the level, buys nothing, and goes back to the town afterwards.</summary>
public sealed class AnswerLevelWindows : IBotStep
{
    static readonly string[] answers = ["ui_play", "ui_m3_to_town", "ui_tap_to_continue", "ui_m3_give_up", "ui_m3_give_up_sure", "ui_m3_push_no"];

    public bool Act(PlayerBot bot) => bot.Game.Screen != null && DialogsManager.IsAnyWindowActive() && answers.Any(term => bot.TryPress(term));
}
