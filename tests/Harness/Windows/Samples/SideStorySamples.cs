/*
 * Shows the event window and the finisher windows at different points of progress. Progress is
 * written straight into the player's state, and the windows are then shown from it. EachRound
 * serves both finisher windows by changing only the current round.
 */
using SparkVale.Engine;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

sealed class SideStorySamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(EventWindow.WindowName, "begun", _ => OpenEvent(won: 2)),
        new(EventWindow.WindowName, "won", _ => OpenEvent(won: 6)),
        new(FinisherWindowUGUI.WindowName, "begun", _ =>
        {
            State.Player.Finisher.AddCompleteLevel("round1", "night1");
            DialogsManager.Show<FinisherWindowUGUI>();
        })
        { Prepare = NoStory, Variants = _ => EachRound<FinisherWindowUGUI>() },
        new(FinisherRewardWindow.WindowName, "", _ => DialogsManager.Show<FinisherRewardWindow>())
        { Variants = _ => EachRound<FinisherRewardWindow>() },
    ];

    /// <summary>A story without a level left, or the window would offer the way back to it.</summary>
    static void NoStory(PlayedGame game) => game.OverrideContent("default_quests.json",
        BuiltInStory.Replace("\"scrollPictureId\"", "\"enable\": false, \"scrollPictureId\""));

    /// <summary>
    /// NoStory puts "enable": false in front of each scrollPictureId key in this text, which
    /// switches off the entries holding one. The replacement is literal, so it depends on how the
    /// key is written in the content.
    /// </summary>
    static string BuiltInStory => File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "default_quests.json"));

    static void OpenEvent(int won)
    {
        var events = BaseGameConfig.LoadInGame(GameEventsConfig.Name, data => new GameEventsConfig(data)).Events;
        // Takes the first event that has not ended by the game's own clock; with none left, First
        // throws.
        var model = events.First(each => each.EndDate > GameEventController.Instance.Now);
        // Take gives fewer levels if the event has fewer than asked for, so won is an upper limit.
        foreach (string level in model.EventLevels.Take(won)) State.Player.Events.AddCompleteLevel(model.EventId, level);
        DialogsManager.Get<EventWindow>().Init(model);
        DialogsManager.Show<EventWindow>();
    }

    static IEnumerable<string> EachRound<T>() where T : GameWindow
    {
        foreach (var round in BaseGameConfig.LoadInGame(GameFinisherConfig.Name, data => new GameFinisherConfig(data)).Finishers)
        {
            // The windows are given no round of their own, so the current one is set in the
            // player's state before each Show.
            State.Player.Finisher.CurrentPlayFinisherId = round.FinisherId;
            DialogsManager.Show<T>();
            yield return round.FinisherId;
        }
    }
}
