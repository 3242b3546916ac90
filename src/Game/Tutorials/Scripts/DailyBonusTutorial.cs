using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Daily;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Bertram shows the heart pond, and Augusta gives her first present, when whoever has just woken up has had their say.</summary>
public sealed class DailyBonusTutorial : Base
{
    /// <summary>Seconds. The HUD may not come at all, as in a town that still waits for its intro.</summary>
    const float HudComes = 2;

    public override int TutorialAnalyticsId => 100; // never sent, as it reports no step

    public override Hold[] Held => [TownHolds.Carp];

    /// <summary>Between two quests as well, as the next one's talk follows at once.</summary>
    static bool IsStorySpeaking => Story is { CurrentPuzzle: not null, CurrentQuest: null or { IsTalkDue: true } };

    protected internal override IEnumerable<Wait> Run()
    {
        var daily = DailyController.Instance;
        daily.Init(isTutorial: true);
        if (daily.IsTake) yield break;

        var (zoom, position) = (0f, Vector2.Zero);
        yield return WaitForTown();
        using (HudAway()) // for the talks and the present as one
        {
            yield return Wait.Until(() => !IsStorySpeaking && IsCalm && !Hud.IsHudMoving);
            using var stage = ClearStage();
            (zoom, position) = (Town.Camera.GetPinch(), Town.Camera.GetPosition());
            yield return WaitForHud();
            yield return PlayDialog(Line(CitizenName.Councillor, Step("110.30"), Over(34, 59, zoom: 2.2f)));
            daily.ShowWindow();
            yield return Wait.Closed(DialogsManager.Get<DailyBonusWindow>());
        }

        using var hands = HoldHands();
        yield return WaitAtMost(HudComes, () => Hud.IsShown); // so that the bubble keeps clear of it
        yield return Tell(Step("110.40"));
        Hush();
        yield return FlyTo(position, zoom); // back to the house of which the story speaks next
    }
}
