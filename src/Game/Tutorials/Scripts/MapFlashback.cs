using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Tutorials.Scripts;

/// <summary>The evening of the feast: Silas comes, and the town falls asleep. If it sleeps already, only Bertram's plea is left.</summary>
public sealed class MapFlashback : Curse
{
    public override int TutorialAnalyticsId => 20;

    public override Hold[] Held => [TownHolds.Selection, TownHolds.LocationKeys, TownHolds.Askers];

    /// <summary>Looking back replaces the whole town, so it is only for a player who has woken nothing yet.</summary>
    public static bool CanLookBack =>
        Story.CurrentPuzzle is { ID: "loc00", Quests: [var first, ..] } && first.State <= QuestState.Started
        && !Story.IsQuestCompleteInCurrentPuzzle(first.ID);

    protected override Tutorial.Type Next => Tutorial.Type.FirstQuestNew;

    protected internal override IEnumerable<Wait> Run()
    {
        if (!CanLookBack) yield break;
        using var stage = Holds.Of(ClearStage(), HoldHands());
        bool isFeast = !IsTownCursed;
        if (isFeast) SetFeast();
        else FallAsleepAtOnce();
        yield return WaitForTown();

        if (isFeast)
        {
            SendPassedStepToAnalytics(20);
            yield return Scene(Line(CitizenName.Councillor, Step("20.20")));

            yield return Wait.Run(WarlockEnters(appearing: () => SendPassedStepToAnalytics(30)));
            SendPassedStepToAnalytics(40);
            yield return Scene(Line(CitizenName.Councillor, Step("20.30")));
            yield return Scene(Line(CitizenName.Warlock, Step("20.40"))); // alone: Bertram is in the cellar

            yield return Wait.Run(DarkCaseAnimation());
        }

        var square = Locations.GetDarknessPart(LocationNumber.Second);
        SendPassedStepToAnalytics(50);
        yield return Scene(
            Line(CitizenName.Councillor, Step("20.50"), Over(square.X, square.Y, zoom: 5)),
            Line(CitizenName.Councillor, Step("20.60")),
            Line(CitizenName.Councillor, Step("20.70")));
        FlyTo(46, 70, zoom: 5);

        static Wait Scene(params DialogMessage[] lines) => PlayDialog(DialogType.CutScene, showSkip: false, lines);
    }

    /// <summary>Also when it was skipped, the player is left in the sleeping town.</summary>
    protected internal override void Complete()
    {
        if (CanLookBack && Town.Map.Loaded) FallAsleepAtOnce();
        base.Complete();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!HasCome && Game.Synchronizer.IsInTown) SoundController.SwitchSoundEnvirounmentToTown();
    }
}
