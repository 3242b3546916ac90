/*
 * Reveals the jigsaw's button, waits in WaitAndHighlightPuzzleButton until the player opens the
 * window, explains it and then closes it again. The helper hides the button once it has been used,
 * so Run reveals it a second time after the cleared stage is released.
 */
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>After the first quest: the jigsaw's button comes in alone, and Bertram says what the pieces are for.</summary>
public sealed class Puzzle : Base
{
    public override int TutorialAnalyticsId => 50;

    public override Hold[] Held => [.. WindowKeys, TownHolds.Key("remove"), TownHolds.Locations, TownHolds.HudAfterScenes];

    protected override Tutorial.Type Next => Tutorial.Type.SecondQuestNew;

    protected internal override IEnumerable<Wait> Run()
    {
        var key = Hud[HudPlace.Puzzle];
        using (ClearStage())
        {
            yield return WaitForCalm();
            using var fence = OnlyTarget();
            yield return WaitForHud();
            yield return RevealNewHudElement(key);
            Say(Step("50.10"));
            yield return Wait.Run(WaitAndHighlightPuzzleButton(key));

            yield return Wait.Seconds(0.5f);
            yield return Tell(Step("50.20"));
            Hush();
            // The player opened this window, but the script closes it, and waits for that before
            // the stage is given back.
            var jigsaw = DialogsManager.Get<PuzzleWindowUGUI>();
            jigsaw.Hide();
            yield return Wait.Closed(jigsaw);
        }

        using var hands = HoldHands();
        yield return RevealNewHudElement(key); // with all the others
        yield return Wait.Seconds(0.3f);
    }

    IEnumerable<Wait> WaitAndHighlightPuzzleButton(HudElement key)
    {
        // Listening begins before the short pause, so that a window opened during it is not
        // missed.
        var hasOpened = Listen(Tutorial.Signal.PuzzleWindowOpened);
        yield return Wait.Seconds(0.225f);
        SendPassedStepToAnalytics(10);
        PointAt(key, ArrowSide.Top);
        yield return Wait.Until(hasOpened);
        SendPassedStepToAnalytics(30);
        Hush();
        HideHudElement(key);
    }
}
