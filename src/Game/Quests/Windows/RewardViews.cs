using System.Numerics;
using SparkVale.TownMap;

namespace SparkVale.Quests;

public static class RewardViews
{
    /// <summary>Where the camera looks for a reward, in the town's plane.</summary>
    /// <param name="isFromBuilding">The cell counts from the reward's building. If that is missing, the camera looks at the origin.</param>
    public static Vector2 ViewOf(this Town town, TownRewardDescription reward, Vector2 cell, bool isFromBuilding) =>
        !isFromBuilding ? Map.Cell2WorldPosition(cell.X, cell.Y)
        : town.Map.Objects.FindExistingObject(reward.BuildingInfo.Id) is { } building
            ? Map.Cell2WorldPosition(building.X + cell.X, building.Y + cell.Y)
        : default;
}
