using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Cutscenes;

/// <summary>The haze lifts from a location: clouds rise from its houses, and they stir in their sleep.</summary>
public sealed class OpenLocationScene(LocationNumber locationId) : AbstractRewardScene
{
    /// <summary>Columns from which a map object is large enough to give off clouds.</summary>
    const int Large = 4;

    protected override IEnumerable<Wait> Play()
    {
        if (!GameLocationsManager.OpensInTurn((int)locationId))
        {
            Log.Error($"There is no location {(int)locationId} to open");
            yield break;
        }
        var locations = GameQuestsSingleton.Instance.GameLocationsManager;
        var part = locations.GetDarknessPart(locationId);
        yield return Wait.Run(SqueezeRewardWindow(Map.Cell2WorldPosition(part.X, part.Y)));
        if (locationId <= locations.CurrentLocationId) yield break; // a reward never closes anything
        Town.Darkness.UnselectLocation();
        locations.OpenLocation(locationId);
        Commit();
        MapObject[] sleepers = [.. Map.Objects.MapObjects.Where(thing => thing.LocationId == part.Id && thing.Kind.Columns >= Large)
            .OrderBy(thing => thing.Depth)];
        Spot[] clouds = [Spot.In(Town.Land, Ground.OfCell(part.X, part.Y)), .. sleepers.Select(SpotOf)];
        Motions.Play("DarknessPart.Hide", [clouds, sleepers.Select(Town.Things.NodeOf).ToArray()]);
    }
}
