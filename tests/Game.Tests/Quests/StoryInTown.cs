using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Quests;

/// <summary>The whole game, with levels that are won without a visit to the board.</summary>
public abstract class StoryInTown : PlayedGame
{
    protected static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    protected static PopupQuestTouch Popup => GameQuestsSingleton.Instance.QuestObjects.GetCurrentQuestObject()!.PopupQuestTouchInstance;

    protected Map Map => Game.Town.Map;

    protected MapObject? Find(string identifier) => Map.Objects.FindExistingObject(identifier);

    /// <summary>Plays all that the story has to show before its next level.</summary>
    protected void PlayOn() => new PlayerBot(this).PlayUntil(() => IsTownAtRest && !IsStoryWaiting);

    protected PuzzleQuest WinLevels()
    {
        var quest = Story.CurrentQuest!;
        foreach (var level in quest.Levels)
        {
            Story.StartLevel(level.ID);
            Story.CompleteLevel();
        }
        Story.CheckUngivenStars();
        Story.CompleteQuest();
        Advance();
        return quest;
    }

    /// <summary>Starts in the test town, with another reward for its first quest: the next quest lacks the building that this one raises.</summary>
    protected void StartWithReward(string reward)
    {
        Errors.Allow("quest object for quest tst00q01");
        this.UseTestTown(story => story.Replace("""{"type": 4, "id": "s01", "pinch": 4}""", reward));
        Start();
        PlayOn();
    }
}
