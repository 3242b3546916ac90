using System.Numerics;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;

namespace SparkVale.Game.Cutscenes;

/// <summary>
/// A house wakes, or something new rises where the ground is cleared for it. What stands there stirs and turns white; under the flash the
/// town changes in one frame; then the new building stretches, rockets rise and its prizes fall.
/// </summary>
/// <param name="cleanPositions">The cells whose map objects go.</param>
/// <param name="doFillCleanedCells">Nothing can be built on what is left of their ground.</param>
public class CreateBuildingScene(BuildingDescription description, IReadOnlyList<Vector2> cleanPositions, bool doFillCleanedCells)
    : AbstractRewardScene
{
    /// <summary>Seconds from the moment the building stands until the scene ends, and for which its prizes lie.</summary>
    const float Afterglow = 3, PrizesLie = 1.7f;

    protected override IEnumerable<Wait> Play()
    {
        using var held = Holds.Of(TouchLocker.Lock("reward building"), Town.Prizes.KeepClickable("reward building"));
        Map.Objects.CancelMovingAndSelection();
        var (place, kind) = (description.Position, description.Id == "" ? null : FindObject(description.Id));
        yield return Wait.Run(SqueezeRewardWindow(Map.Cell2WorldPosition(place.X + 1, place.Y + 1)));

        var raised = description.IsUpgrade ? Map.Objects.FindExistingObject(description.Id) : null;
        // What the player has put there is theirs: it steps aside.
        MapObject[] cleared = [.. cleanPositions.Select(cell => Map.Cells[(int)cell.X, (int)cell.Y]).OfType<MapObject>()
            .Where(thing => thing != raised && !thing.Kind.Moveable).Distinct()];
        MapObject[] old = raised == null ? cleared : [raised, .. cleared];
        if (kind == null && old.Length == 0) yield break;

        var level = raised?.GetNextLevel() ?? kind?.GetLevel(description.Level);
        yield return Wait.Until(() => Town.Picture.IsReady(level?.Frames ?? []));
        var middle = old.Length > 0 ? SpotOf(old[0]) : Spot.In(Town.Land, Ground.OfCell(place.X + kind!.Columns / 2f, place.Y + kind.Rows / 2f));
        Node[] stirring = [.. old.Select(Town.Things.NodeOf)];
        yield return Wait.Answer(done => Motions.Play("CreateBuildingScene.Stir", [middle, stirring]).OnReport(done));

        var earlier = Town.Prizes.All.ToArray();
        using (Town.Prizes.HoldBack("reward building"))
        {
            foreach (var node in stirring) Motions.TakeBack(node);
            var building = DoBuildingMagic(kind, raised, cleared);
            Commit();
            Node[] risen = building == null ? [] : [Town.Things.NodeOf(building)];
            if (building is { Kind.NeedSalute: true }) Town.Things.ShowSalute(building, BuildDoneEffect.EffectType.Build);
            yield return Wait.Answer(done => Motions.Play("CreateBuildingScene.Wake", [building == null ? middle : SpotOf(building), risen])
                .OnReport(done));
        }
        foreach (var prize in Town.Prizes.All.Except(earlier)) prize.AutoCollectTime = PrizesLie;
        TellMiddle();
        yield return Wait.Seconds(Afterglow);
    }

    /// <summary>All of the change, in one call.</summary>
    protected virtual MapObject? DoBuildingMagic(MapObjectKind? kind, MapObject? raised, MapObject[] cleared)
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
        building.Alpha = 1;
    }
}
