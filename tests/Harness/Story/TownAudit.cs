/*
 * Replays the rewards of finished quests and completed puzzles, in the order of the story's
 * config, to work out what the town must hold, then compares that with the map, the collections
 * and the player's stars. Letters are checked during the replay; buildings and the open location
 * only after it, since later rewards can still change them.
 */
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>Compares the town with what the finished quests and puzzles have promised.</summary>
public static class TownAudit
{
    /// <summary>Call it when the town is at rest, and the story waits for a level.</summary>
    /// <exception cref="InvalidOperationException">A house, a letter, a quarter or a star is missing, or was given twice.</exception>
    public static void Check(Map map)
    {
        var story = GameQuestsSingleton.Instance.QuestsManager;
        var collections = GameQuestsSingleton.Instance.GameCollectionsManager;
        // The level due for each building ID.
        var levels = new Dictionary<string, int>();
        int location = (int)LocationNumber.Second;
        foreach (var puzzle in story.Config.Puzzles)
        {
            foreach (var quest in puzzle.Quests)
            {
                // Unfinished quests are looked at too, since their letters must not have been
                // given yet.
                bool isFinished = story.GetQuestCompleteTotalCount(quest.ID) > 0;
                if (quest.Reward.CollectionItemId is not "" and var letter)
                    Expect(letter, collections.GetSingleItem(letter)!.Count, isFinished ? 1 : 0);
                if (!isFinished) continue;
                // The furthest location counts, so a later quest with a lower one closes nothing.
                location = Math.Max(location, quest.Reward.Location);
                Give(quest.Reward.BuildingInfo);
            }
            if (story.IsPuzzleComplete(puzzle.ID)) Give(puzzle.Reward.BuildingInfo);
        }
        foreach (var (id, level) in levels)
        {
            Expect($"the number of {id}", map.Objects.GetBuildingCount(id), 1);
            Expect($"the level of {id}", map.Objects.GetMaxLevel(id), level);
        }
        // An answer may be assembled more than once, and each time is due one building.
        foreach (var answer in collections.CurrentCollectionCompositeItems)
            Expect($"the number of {answer.BuildingReward.Id}", map.Objects.GetBuildingCount(answer.BuildingReward.Id), answer.Count);
        Expect("the last open location", map.Owner.OpenLocation, location);
        // Without a current quest, no stars may be left.
        Expect("the number of stars", State.Player.QuestStars, story.CurrentQuest?.DoneLevelsCount ?? 0);

        void Give(BuildingDescription building)
        {
            // A plain reward sets the level, an upgrade adds one: level 1 and two upgrades make 3.
            // An upgrade of a building not given before counts from 0.
            if (building.Id != "") levels[building.Id] = building.IsUpgrade ? levels.GetValueOrDefault(building.Id) + 1 : building.Level;
        }
    }

    static void Expect(string what, int found, int due)
    {
        if (found != due) throw new InvalidOperationException($"By the story {what} should be {due}, but it is {found}");
    }
}
