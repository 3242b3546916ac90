/*
 * Collects the grey decorations once at the start and ends at once if there are none. Otherwise it
 * announces the present, flies to their middle, has the cutscene replace them, and then hands out
 * renown and a closing word. The same array serves for the flight and the replacement.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Ranks;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Tutorials.Scripts;

/// <summary>When the square's houses are awake, all grey decorations of the newest quarter bloom at once, as a present.</summary>
public sealed class RestoreAllDecoration : Base
{
    const string Broken = "MapObjectsBroken";

    public override int TutorialAnalyticsId => 100;

    public override Hold[] Held => [TownHolds.Key("remove"), TownHolds.Locations, TownHolds.LocationKeys];

    protected override Tutorial.Type Next => Tutorial.Type.NewLocationStart;

    protected internal override IEnumerable<Wait> Run()
    {
        MapObject[] broken = [.. Town.Map.Objects.MapObjects.Where(IsBroken)];
        if (broken.Length == 0) yield break;

        using var stage = Holds.Of(ClearStage(), HoldHands());
        yield return WaitForTown();
        yield return Wait.Seconds(1);

        SendPassedStepToAnalytics(10);
        yield return Tell(Step("100.10"), item: Award.PrestigeIcon);
        Hush();

        // The average of their middles: (10, 20) and (30, 40) give (20, 30). The flight is not
        // awaited, so the restoring starts during it.
        FlyTo(broken.Aggregate(Vector2.Zero, (sum, thing) => sum + thing.Middle) / broken.Length, zoom: 4.5f, seconds: 1.5f);
        SendPassedStepToAnalytics(20);
        // Keeps the order of broken, so each index pairs a grey object with its first upgrade,
        // which IsBroken has made sure exists.
        var restored = Array.ConvertAll(broken, thing => Town.Map.Content.FindObject(thing.Kind.PossibleUpgrades[0]));
        bool isRestored = false;
        CutsceneCaller.Restore(restored, broken, () => isRestored = true);
        yield return Wait.Seconds(3);
        // The callback sets the flag, so the scene lasts three seconds or until the restoring is
        // done, whichever is longer.
        yield return Wait.Until(() => isRestored);

        yield return Wait.Run(CollectRenown());

        SendPassedStepToAnalytics(30);
        yield return Tell(Step("100.30"));
        Hush();
        if (PrestigeRanksManager.IsRankUpDue) yield return Wait.Closed(RankUpWindow.ShowWindow()); // before the next talk begins
    }

    bool IsBroken(MapObject thing) => thing.LocationId == Town.Owner.OpenLocation
        && thing.Kind is { CollectionID: Broken, PossibleUpgrades.Length: > 0, IsAppearing: false };
}
