using System.Numerics;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;

namespace SparkVale.Game.Cutscenes;

/// <summary>
/// A house wakes, or something new rises where the ground is cleared for it. What stands there trembles and fades into a light; then the
/// town changes in one frame, and the new building comes out of the light, stretches, and its prizes fall.
/// </summary>
/// <param name="cleanPositions">The cells whose map objects go.</param>
/// <param name="doFillCleanedCells">Nothing can be built on what is left of their ground.</param>
public sealed class CreateBuildingScene(BuildingDescription description, IReadOnlyList<Vector2> cleanPositions, bool doFillCleanedCells)
    : AbstractRewardScene
{
    /// <summary>Seconds from the moment the building stands until its prizes leap out of it, for which these lie, and until the scene ends.</summary>
    const float PrizesWait = 0.4f, PrizesLie = 1.7f, Afterglow = 3;

    protected override IEnumerable<Wait> Play()
    {
        using var held = Holds.Of(TouchLocker.Lock("reward building"), Town.Prizes.KeepClickable("reward building"));
        Map.Objects.CancelMovingAndSelection();
        var (place, kind) = (description.Position, description.Id == "" ? null : FindObject(description.Id));
        var raised = description.IsUpgrade ? Map.Objects.FindExistingObject(description.Id) : null;
        // What the player has put there is theirs: it steps aside.
        MapObject[] cleared = [.. cleanPositions.Select(cell => Map.Cells[(int)cell.X, (int)cell.Y]).OfType<MapObject>()
            .Where(thing => thing != raised && !thing.Kind.Moveable).Distinct()];
        var squeeze = SqueezeRewardWindow(Map.Cell2WorldPosition(place.X + 1, place.Y + 1));
        if (kind == null && cleared.Length == 0)
        {
            yield return Wait.Run(squeeze);
            yield break;
        }

        var level = raised?.GetNextLevel() ?? kind?.GetLevel(description.Level);
        yield return Wait.Until(() => Town.Picture.IsReady(level?.Frames ?? []));
        var middle = (raised ?? cleared.FirstOrDefault()) is { } first ? SpotOf(first)
            : Spot.In(Town.Land, Ground.OfCell(place.X + kind!.Columns / 2f, place.Y + kind.Rows / 2f));
        MapObject[] fading = raised != null && cleanPositions.Count == 0 ? [raised] : cleared;
        Node[] stirring = [.. fading.Select(Town.Things.NodeOf)];
        Motions.Play("CreateBuildingScene.Stir", [middle, stirring]);
        yield return Wait.Run(squeeze);
        foreach (var thing in fading) FadeBuilding(thing, 1, 0);
        yield return Wait.Seconds(FadeTime);

        var earlier = Town.Prizes.All.ToArray();
        foreach (var node in stirring) Motions.TakeBack(node);
        var building = DoBuildingMagic(kind, raised, cleared);
        foreach (var prize in Town.Prizes.All.Except(earlier)) prize.AutoCollectTime = PrizesLie;
        Town.Prizes.HoldBack(PrizesWait);
        if (building is { Kind.NeedSalute: true }) Town.Things.ShowSalute(building, BuildDoneEffect.EffectType.Build);
        Node[] risen = building == null ? [] : [Town.Things.NodeOf(building)];
        Motions.Play("CreateBuildingScene.Wake", [building == null ? middle : SpotOf(building), risen]);
        TellMiddle();
        yield return Wait.Seconds(Afterglow);
    }

    /// <summary>All of the change, in one call.</summary>
    MapObject? DoBuildingMagic(MapObjectKind? kind, MapObject? raised, MapObject[] cleared)
    {
        foreach (var thing in cleared) Remove(thing);
        var cell = ((int)description.Position.X, (int)description.Position.Y);
        var building = raised ?? (kind == null ? null : BuildReward(kind, cell, description.Level));
        if (raised != null) Raise(raised);
        if (doFillCleanedCells) Array.ForEach(cleared, MakeCellsUnavailable);
        if (building != null && description.PremiumCoinsCount > 0)
            Town.Prizes.Create(new Coins(description.PremiumCoinsCount) { AutoCollectTime = PrizesLie }, building);
        return building;
    }

    /// <summary>The story's work takes no time. It comes on top of one that the player has paid for.</summary>
    static void Raise(MapObject building)
    {
        if (building.Upgrade.Upgrading) building.Upgrade.Done();
        building.Upgrade.Upgrade(makeInvisible: true);
        if (building.Upgrade.Upgrading) building.Upgrade.Done(makeInvisible: true);
        FadeBuilding(building, 0, 1);
    }
}
