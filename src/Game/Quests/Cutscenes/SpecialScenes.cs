using System.Numerics;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Cutscenes;

/// <summary>A scene that a story names by its id, and that ends with a close look at one map object.</summary>
public abstract class SpecialScene : AbstractRewardScene
{
    /// <summary>The nearest view in which a house is still seen whole.</summary>
    protected const float Near = 2.4f;

    protected const float FlightTime = 1;

    protected static void SwitchCreature() => GameQuestsSingleton.Instance.QuestObjects.Citizens.SwitchCreature(true);

    /// <summary>Builds it, in place of another if there is one, and flies there.</summary>
    /// <param name="then">Called in the frame of the change, even if the town lacks that kind.</param>
    protected IEnumerable<Wait> Raise(string id, MapObject? old = null, Action? then = null)
    {
        var kind = FindObject(id);
        yield return Wait.Until(() => Town.Picture.IsReady(kind?.Levels.SelectMany(level => level.Frames) ?? []));
        Map.Objects.CancelMovingAndSelection();
        if (kind != null) old?.Destroy.Done();
        var built = kind == null ? null : old == null ? Map.AddObject(kind, forceBuild: true)
            : Map.Objects.AddObject(kind, old.X, old.Y, forceBuild: true);
        Commit();
        then?.Invoke();
        if (built != null) yield return Wait.For(Town.Camera.ZoomTo(Near, built.Middle, FlightTime));
    }
}

/// <summary>A magic sphere rises on a hill.</summary>
public sealed class BuildSphereScene : SpecialScene
{
    public const string Id = "s01", Building = "b_magicSphere_hill";

    protected override IEnumerable<Wait> Play() => Raise(Building);
}

/// <summary>The sphere takes the place of its hill.</summary>
public sealed class ReplaceSphereCutscene : SpecialScene
{
    public const string Id = "s02", Building = "b_magicSphere";

    protected override IEnumerable<Wait> Play() =>
        Raise(Building, Map.Objects.FindExistingObject(BuildSphereScene.Building), then: SwitchCreature);
}

/// <summary>The clouds around the statue clear.</summary>
public sealed class RemoveStatueClouds : SpecialScene
{
    public const string Id = "s03", Building = "b_mysteryStatue";

    const float Farther = 0.6f;

    /// <summary>From the statue's cell to the middle of the view.</summary>
    static readonly Vector2 aside = new(-2, 2.5f);

    protected override IEnumerable<Wait> Play()
    {
        var thing = Map.Objects.FindExistingObject(Building);
        var flight = thing == null ? null : Town.Camera.ZoomTo(Near + Farther, Map.Cell2WorldPosition(thing.X, thing.Y) + aside, FlightTime);
        SwitchCreature();
        if (thing?.Building is not CrystalStatue statue) yield break;
        yield return Wait.For(flight!);
        statue.RemoveClouds();
        Commit();
        yield return Wait.Seconds(CrystalStatue.ClearingTime);
    }
}

/// <summary>The flying ship leaves its mooring for the place of the current quest's reward. Nothing can be built where it was moored.</summary>
public static class MoveFlyingShip
{
    public const string Building = "b_flyingShip_balloon";

    public static void Run(Action? callback)
    {
        var reward = GameQuestsSingleton.Instance.QuestsManager.CurrentQuest?.Reward ?? new();
        var balloon = AbstractRewardScene.Map.Objects.FindExistingObject(Building);
        new CreateBuildingScene(reward.BuildingInfo, reward.CleanPositions, reward.DoFillCleanedCells)
            .Run(new(Middle: callback, Final: () => CloseMooring(balloon)));
    }

    static void CloseMooring(MapObject? balloon)
    {
        if (balloon != null) AbstractRewardScene.MakeCellsUnavailable(balloon);
    }
}
