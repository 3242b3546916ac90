using SparkVale.Engine;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;

namespace SparkVale.Harness;

/// <summary>In the window of an event or a night round: plays its next level, or takes its reward.</summary>
public sealed class PlaySideStory : IBotStep
{
    static readonly string[] windows = [EventWindow.WindowName, FinisherWindowUGUI.WindowName, FinisherRewardWindow.WindowName];
    static readonly string[] answers = ["ui_play", "ui_event_open_chest", "ui_take"];

    public bool Act(PlayerBot bot) => windows.Any(DialogsManager.IsWindowActive) && answers.Any(term => bot.TryPress(term));
}
