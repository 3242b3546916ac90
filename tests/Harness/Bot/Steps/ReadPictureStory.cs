/*
 * Presses the comics window's own button, and returns false while that can't be clicked yet.
 */
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Harness;

/// <summary>Goes on from a picture story.</summary>
public sealed class ReadPictureStory : IBotStep
{
    public bool Act(PlayerBot bot) => DialogsManager.IsWindowActive(ComicsWindowUGUI.WindowName)
        && bot.TryPress(DialogsManager.Get<ComicsWindowUGUI>().ComicsButton);
}
