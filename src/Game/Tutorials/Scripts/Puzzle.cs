using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Quests;

namespace SparkVale.Tutorials.Scripts;

/// <summary>After the first quest: the jigsaw's button comes in alone, and Bertram says what the pieces are for.</summary>
public sealed class Puzzle : Base
{
    public override int TutorialAnalyticsId => 50;

    protected override Tutorial.Type Next => Tutorial.Type.SecondQuestNew;

    protected internal override IEnumerable<Wait> Run()
    {
        using var stage = ClearStage();
        yield return WaitForCalm();
        using var fence = OnlyTarget();
        yield return WaitForHud();

        SendPassedStepToAnalytics(10);
        yield return OfferButton(Hud[HudPlace.Puzzle], Step("50.10"), Tutorial.Signal.PuzzleWindowOpened);

        SendPassedStepToAnalytics(30);
        var jigsaw = DialogsManager.Get<PuzzleWindowUGUI>();
        yield return Tell(Step("50.20"));
        Hush();
        jigsaw.Hide();
        yield return Wait.Closed(jigsaw);
    }
}
