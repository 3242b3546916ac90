using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Harness;

/// <summary>Digs when the jigsaw that stands open is whole.</summary>
public sealed class DigUpChest : IBotStep
{
    public bool Act(PlayerBot bot) =>
        DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName) && bot.IsLeftAlone()
        && bot.TryPress(DialogsManager.Get<PuzzleWindowUGUI>().DigButton);
}
