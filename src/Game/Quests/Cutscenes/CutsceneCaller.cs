using SparkVale.Quests;
using SparkVale.TownMap;
using static SparkVale.Quests.PuzzleQuestRewardDescription;

namespace SparkVale.Game.Cutscenes;

/// <summary>Picks the scene for a reward, and plays it in the town. Every callback comes exactly once: see <see cref="SceneCalls"/>.</summary>
public static class CutsceneCaller
{
    /// <summary>The reward of a quest, of whichever type.</summary>
    /// <param name="notePaid">See <see cref="SceneCalls.NotePaid"/>.</param>
    public static void Run(PuzzleQuest quest, Action? callback, Action? notePaid = null)
    {
        var reward = quest.Reward;
        var (x, y) = ((int)quest.ScrollPosition.X, (int)quest.ScrollPosition.Y);
        var scene = reward.Type switch
        {
            RewardType.Decoration => new DropDecorationScrollScene(x, y),
            RewardType.Collection => new DropCollectionScrollScene(reward.CollectionItemId, x, y),
            RewardType.Location => new OpenLocationScene((LocationNumber)Math.Clamp(reward.Location, 0, byte.MaxValue)),
            RewardType.Custom => SceneOf(reward.BuildingInfo.Id),
            _ => SceneOf(reward),
        };
        scene.Run(new(notePaid, callback));
    }

    /// <summary>A special scene by its id; any other id puts that kind of map object into the player's hand.</summary>
    public static void Run(string id, Action? callback) => SceneOf(id).Run(new(Middle: callback));

    public static void Run(PuzzleQuestRewardDescription reward, Action? callback) => SceneOf(reward).Run(new(Middle: callback));

    /// <summary>The reward of the current puzzle. It is built once: if the game was closed afterwards, only the callbacks come.</summary>
    public static void Run(PuzzleRewardDescription reward, Action? middleCallback, Action? finalCallback)
    {
        var story = GameQuestsSingleton.Instance.QuestsManager;
        var scene = story.IsPuzzleRewardBuilt ? new CreateBuildingScene(new(), [], false) : SceneOf(reward);
        scene.Run(new(story.NotePuzzleRewardBuilt, middleCallback, finalCallback));
    }

    /// <summary>A collection's reward, at its own place. Cleared cells stay free.</summary>
    public static void Run(CollectionCompositeItemDescription reward, Action? middleCallback, Action? finalCallback) =>
        new CreateBuildingScene(reward.BuildingReward, reward.IsCleanTerritory ? reward.CleanTerritoryPositions : [], doFillCleanedCells: false)
            .Run(new(null, middleCallback, finalCallback));

    public static void Run(string collectionItemId, int scrollPositionX, int scrollPositionY, Action? callback) =>
        new DropCollectionScrollScene(collectionItemId, scrollPositionX, scrollPositionY).Run(new(Middle: callback));

    /// <summary>The scroll that tells of a new decoration. It looks the same for every decoration and amount.</summary>
    public static void Run(BuildingDescription buildingDescription, int scrollAmount, int scrollPositionX, int scrollPositionY, Action? callback) =>
        new DropDecorationScrollScene(scrollPositionX, scrollPositionY).Run(new(Middle: callback));

    public static void Run(LocationNumber locationId, Action? callback) => new OpenLocationScene(locationId).Run(new(Middle: callback));

    /// <summary>Whoever calls has seen to the price.</summary>
    public static void Run(MapObjectKind? newObjectTemplate, MapObject? buildingToReplace, Action? middleCallback, Action? finalCallback) =>
        new ReplacementScene(newObjectTemplate, buildingToReplace).Run(new(null, middleCallback, finalCallback));

    /// <summary>Each kind replaces the map object with the same index, for nothing.</summary>
    public static void Restore(IReadOnlyList<MapObjectKind?> newObjectTemplates, IReadOnlyList<MapObject> buildingToReplaces,
        Action? callback = null) => new RenewalScene(newObjectTemplates, buildingToReplaces).Run(new(Final: callback));

    static CreateBuildingScene SceneOf(TownRewardDescription reward) =>
        new(reward.BuildingInfo, reward.CleanPositions, reward.DoFillCleanedCells);

    static AbstractRewardScene SceneOf(string id) => id switch
    {
        BuildSphereScene.Id => new BuildSphereScene(),
        ReplaceSphereCutscene.Id => new ReplaceSphereCutscene(),
        RemoveStatueClouds.Id => new RemoveStatueClouds(),
        _ => new BuildByIdScene(id),
    };
}
