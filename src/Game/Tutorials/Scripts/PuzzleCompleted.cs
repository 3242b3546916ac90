/*
 * Follows the player through two prompts, first to the jigsaw's button and then to the dig button
 * inside its window, and then waits for the story to move on. The prompts watch the window and the
 * puzzle's state, so either passes by itself when there is nothing left to ask.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>The first jigsaw is whole: to its button, and there to the spade. It ends when the next chapter begins.</summary>
public sealed class PuzzleCompleted : Base
{
    public override int TutorialAnalyticsId => 90;

    public override Hold[] Held => [.. WindowKeys, TownHolds.HudAfterScenes];

    protected override Tutorial.Type Next => Tutorial.Type.RestoreAllDecoration;

    static bool IsOpen => DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName);

    static bool NeedsDigging => Story.CurrentState == PuzzleState.NeedDigging;

    protected internal override IEnumerable<Wait> Run()
    {
        // Taken before the prompts, so that a quest talk which starts during them still ends the
        // last wait.
        var hasNextBegun = Listen(Tutorial.Signal.QuestStartDialogStarted);
        using (TownHolds.Jigsaw.Take(Reason)) // the player is shown one way at a time
            yield return Prompt(AskToOpen, whenever: () => IsHudReady && !IsPanelIn, until: () => IsOpen || !NeedsDigging);
        var hasDug = Listen(Tutorial.Signal.PuzzleWindowDigButtonClicked);
        // Closing the window without digging ends this prompt too. If the window never opened
        // because no digging is needed, it is over at once.
        yield return Prompt(AskToDig, whenever: () => IsOpen, until: () => hasDug() || !IsOpen, hesitation: 0.5f);
        // The state covers a chapter that began without the signal, and a completed main game has
        // no next one to wait for.
        yield return Wait.Until(() => hasNextBegun() || Story.CurrentState == PuzzleState.Started || Story.IsMainGameComplete);
    }

    void AskToOpen()
    {
        SendPassedStepToAnalytics(10);
        PointAt(Hud.PuzzleKey, ArrowSide.Right);
        Say(Step("90.10"));
    }

    void AskToDig() => PointAt(DialogsManager.Get<PuzzleWindowUGUI>().DigButton, ArrowSide.Left);
}
