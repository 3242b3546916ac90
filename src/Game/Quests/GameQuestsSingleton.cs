using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Quests;

/// <summary>The door to the story and the managers around it. It ticks the story, and leads to the board and back.</summary>
/// <param name="goToBoard">Starts a level behind the suitcase.</param>
public sealed class GameQuestsSingleton(GameQuestsManager story, Action<LoadMatch3Game> goToBoard) : Component, IFrame
{
    public static GameQuestsSingleton Instance => Context.Current.Get<GameQuestsSingleton>();

    /// <summary>For records, static scenes and all else that no feature makes. What one makes gets the story by its constructor.</summary>
    public GameQuestsManager QuestsManager => story;
    public GameCollectionsManager GameCollectionsManager => Context.Current.Get<GameCollectionsManager>();
    public GameAchievementManager AchievementManager => Context.Current.Get<GameAchievementManager>();
    public GameLocationsManager GameLocationsManager => Context.Current.Get<GameLocationsManager>();
    public QuestObjectsController QuestObjects => Context.Current.Get<QuestObjectsController>();

    /// <summary>Who takes the results of levels that are not the story's. They are called once for a result, before it is deleted.</summary>
    public Dictionary<QuestType, Action<Match3Result>> ResultTakers { get; } = [];

    /// <summary>For chains that can end by themselves: whether the levels won before this one can still lead to something.</summary>
    public Dictionary<QuestType, Func<LoadMatch3Game, bool>> OpenChains { get; } = [];

    /// <summary>A level with the player's chip skins, for the caller to fill in the rest.</summary>
    public static LoadMatch3Game NewEntry(string level, QuestType type) => new()
    {
        LevelPath = level,
        QuestType = type,
        ElementLevels = Enum.GetValues<ItemLevel.ElementKey>()
            .ToDictionary(key => Enum.Parse<Color>($"{key}"), State.Player.ElementLevels.GetLevelByKey),
    };

    /// <summary>The level that follows a won one without a way through the town; null when it can't be read.</summary>
    public LoadMatch3Game? NextEntry(LoadMatch3Game won) =>
        story.GetLevelFromConfig(story.GetNextLevelId(won.LevelPath)) is { } next && LevelSource.Load(next.ID) != null ? story.EntryOf(next) : null;

    public void Play(LoadMatch3Game entry) => goToBoard(entry);

    /// <summary>Hands what the board has left to whoever it is for.</summary>
    /// <returns>Null when there was nothing new.</returns>
    public Match3Result? GetResult()
    {
        Match3Result? taken = null;
        Match3Result.Take(result =>
        {
            taken = result;
            if (result.QuestType is not (QuestType.Finisher or QuestType.GameEvent)) story.HandleMatch3Result(result);
            else ResultTakers.GetValueOrDefault(result.QuestType)?.Invoke(result);
        });
        return taken;
    }

    public void OnFrame(float seconds) => story.Update();
}
