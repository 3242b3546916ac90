using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Tutorials.Scripts;

/// <summary>When the square's houses are awake, all its grey decorations bloom at once, as a present.</summary>
public sealed class RestoreAllDecoration : Base
{
    const string Broken = "MapObjectsBroken";
    const int Square = (int)LocationNumber.Second;

    public override int TutorialAnalyticsId => 100;

    protected override Tutorial.Type Next => Tutorial.Type.NewLocationStart;

    protected internal override IEnumerable<Wait> Run()
    {
        // Later quarters are the player's work.
        MapObject[] broken = Town.Owner.OpenLocation != Square ? [] : [.. Town.Map.Objects.MapObjects.Where(IsBroken)];
        if (broken.Length == 0) yield break;

        using var stage = Holds.Of(ClearStage(), HoldHands());
        yield return WaitForTown();
        yield return FlyTo(broken.Aggregate(Vector2.Zero, (sum, thing) => sum + thing.Middle) / broken.Length, zoom: 4.5f, seconds: 1.5f);

        SendPassedStepToAnalytics(10);
        yield return Tell(Step("100.10"), item: Award.PrestigeIcon);
        Hush();

        SendPassedStepToAnalytics(20);
        var restored = Array.ConvertAll(broken, thing => Town.Map.Content.FindObject(thing.Kind.PossibleUpgrades[0]));
        yield return Wait.Answer(done => CutsceneCaller.Restore(restored, broken, done));

        yield return Wait.Run(CollectRenown());

        SendPassedStepToAnalytics(30);
        yield return Tell(Step("100.30"));
    }

    static bool IsBroken(MapObject thing) =>
        thing is { LocationId: Square, Kind: { CollectionID: Broken, PossibleUpgrades.Length: > 0, IsAppearing: false } };
}
