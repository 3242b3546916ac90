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
    protected IEnumerable<Wait> Raise(string id, MapObject? old)
    {
        if (FindObject(id) is not { } kind) yield break;
        yield return Wait.Until(() => Town.Picture.IsReady(kind.Levels.SelectMany(level => level.Frames)));
        Map.Objects.CancelMovingAndSelection();
        var built = Town.Swap(old, () =>
        {
            old?.Destroy.Done();
            return BuildReward(kind, old == null ? null : (old.X, old.Y));
        });
        Commit();
        if (built != null) yield return Wait.For(Town.Camera.ZoomTo(Near, built.Middle, FlightTime));
    }
}

/// <summary>A magic sphere rises on a hill.</summary>
public sealed class BuildSphereScene : SpecialScene
{
    public const string Id = "s01", Building = "b_magicSphere_hill";

    protected override IEnumerable<Wait> Play() => Raise(Building, null);
}

/// <summary>The sphere takes the place of its hill.</summary>
public sealed class ReplaceSphereCutscene : SpecialScene
{
    public const string Id = "s02", Building = "b_magicSphere";

    protected override IEnumerable<Wait> Play()
    {
        SwitchCreature();
        return Raise(Building, Map.Objects.FindExistingObject(BuildSphereScene.Building));
    }
}

/// <summary>The clouds around the statue clear.</summary>
public sealed class RemoveStatueClouds : SpecialScene
{
    public const string Id = "s03", Building = "b_mysteryStatue";

    const float Farther = 0.6f;

    static readonly Vector2 Head = new(0, 1);

    protected override IEnumerable<Wait> Play()
    {
        SwitchCreature();
        if (Map.Objects.FindExistingObject(Building) is not { Building: CrystalStatue statue } thing) yield break;
        yield return Wait.For(Town.Camera.ZoomTo(Near + Farther, thing.Middle + Head, FlightTime));
        statue.RemoveClouds();
        Commit();
        yield return Wait.Seconds(CrystalStatue.ClearingTime);
    }
}

/// <summary>The flying ship leaves its mooring for the reward's place. Nothing can be built where it was moored.</summary>
public sealed class MoveFlyingShip(TownRewardDescription reward)
    : CreateBuildingScene(reward.BuildingInfo, reward.CleanPositions, reward.DoFillCleanedCells)
{
    public const string Building = "b_flyingShip_balloon";

    /// <summary>With the reward of the current quest.</summary>
    public static void Run(Action? callback) =>
        new MoveFlyingShip(GameQuestsSingleton.Instance.QuestsManager.CurrentQuest?.Reward ?? new()).Run(new SceneCalls(Middle: callback));

    protected override MapObject? DoBuildingMagic(MapObjectKind? kind, MapObject? raised, MapObject[] cleared)
    {
        var balloon = Map.Objects.FindExistingObject(Building);
        var built = base.DoBuildingMagic(kind, raised, cleared);
        if (balloon != null) MakeCellsUnavailable(balloon);
        return built;
    }
}
