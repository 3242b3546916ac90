using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Bertram greets the player in the sleeping town. The clouds close, and behind them it becomes the evening of the feast.</summary>
public sealed class MapIntro : Base
{
    public override int TutorialAnalyticsId => 20;

    public override Hold[] Held => [TownHolds.Selection, TownHolds.LocationKeys, TownHolds.Askers];

    protected override Tutorial.Type Next => Tutorial.Type.MapFlashback;

    protected internal override IEnumerable<Wait> Run()
    {
        if (!MapFlashback.CanLookBack) yield break;
        using var stage = ClearStage();
        var isFeastReady = Town.Prepare(TownContent.NiceTown);
        isFeastReady(); // its pictures are read while he speaks
        using (HoldHands()) yield return WaitForTown();
        yield return Wait.Until(static () => !MessageBox.Visible); // who has lost their save is told so first
        using var hands = HoldHands();

        SendPassedStepToAnalytics(10);
        yield return PlayDialog(Line(CitizenName.Councillor, Step("20.10")));

        yield return Wait.Answer(done => Game.Synchronizer.cloudsTransition!.CloudsIn(done));
        yield return Wait.Until(isFeastReady);
        Town.Map.Arrangement.LoadTownFlashback();
    }

    /// <summary>However it ends, the clouds part again: a frame later, when the flashback runs, as that decides where the camera flies.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Tween.Delay(0, () =>
        {
            if (!Game.Synchronizer.IsSynchronizing) Game.Synchronizer.cloudsTransition!.CloudsOut(null);
        }).RealTime.Start();
    }
}
