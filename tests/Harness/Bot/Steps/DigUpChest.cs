using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>Digs when the jigsaw that stands open is whole.</summary>
public sealed class DigUpChest : IBotStep
{
    public bool Act(PlayerBot bot) =>
        DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName) && !Tutorial.IsTutorialActive(Tutorial.Type.PuzzleCompleted)
        && bot.TryPress(DialogsManager.Get<PuzzleWindowUGUI>().DigButton);
}
