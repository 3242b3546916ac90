using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>The first jigsaw is whole: to its button, and there to the spade. It ends when the next chapter begins.</summary>
public sealed class PuzzleCompleted : Base
{
    public override int TutorialAnalyticsId => 90;

    protected override Tutorial.Type Next => Tutorial.Type.RestoreAllDecoration;

    static bool IsOpen => DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName);

    static bool NeedsDigging => Story.CurrentState == PuzzleState.NeedDigging;

    protected internal override IEnumerable<Wait> Run()
    {
        var hasNextBegun = Listen(Tutorial.Signal.QuestStartDialogStarted);
        while (NeedsDigging)
        {
            yield return Prompt(AskToOpen, whenever: () => IsHudReady, until: () => IsOpen || !NeedsDigging);
            yield return WaitAtMost(0.5f, () => !IsOpen);
            if (IsOpen) PointAt(DialogsManager.Get<PuzzleWindowUGUI>().DigButton, ArrowSide.Left);
            yield return Wait.Until(() => !IsOpen);
            Hush();
        }
        yield return Wait.Until(() => hasNextBegun() || Story.CurrentState == PuzzleState.Started || Story.IsMainGameComplete);
    }

    void AskToOpen()
    {
        SendPassedStepToAnalytics(10);
        PointAt(Hud.PuzzleKey, ArrowSide.Right);
        Say(Step("90.10"));
    }
}
