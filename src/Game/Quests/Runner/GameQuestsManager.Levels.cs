using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.MatchGame;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

// The story's levels: their numbers, the way to the board, and what comes back.
public sealed partial class GameQuestsManager
{
    /// <summary>The configuration's record of the level that was last started or won.</summary>
    public QuestLevel? CurrentLevel { get; set; }

    /// <summary>Whoever calls has seen to it that the player has a life.</summary>
    public void StartMatch3(QuestLevel level)
    {
        if (level.IsDone) return;
        StartLevel(level.ID);
        if (LevelSource.Load(level.ID) != null)
        {
            GameQuestsSingleton.Instance.Play(EntryOf(level));
            return;
        }
        // The log has named the level that can't be read. It counts as won, or the story would end here.
        CompleteLevel();
        CheckUngivenStars();
        CompleteQuest();
        if (CurrentQuest is { State: QuestState.Started } quest) Tell(quest, null);
    }

    public void StartFirstPossibleMatch3Level()
    {
        if (FindFirstPossibleMatch3Level() is { } level) StartMatch3(level);
    }

    public void StartLevel(string id) => CurrentLevel = GetLevelFromConfig(id);

    /// <summary>What the board needs to play a level of the story.</summary>
    public LoadMatch3Game EntryOf(QuestLevel level) => GameQuestsSingleton.NewEntry(level.ID, QuestType.PlayLine) with
    {
        Number = GetLevelNumber(level.ID),
        Stars = level.Stars,
        ShowExitToTownButton = level.ExitToTownButton,
        ShowPlayNextLevelButton = level.PlayNextLevelButton && level.ID != config.Levels[^1].ID,
    };

    /// <summary>Pays and records what was won for the story. After its end nothing is won for it.</summary>
    public void HandleMatch3Result(Match3Result result)
    {
        if (CurrentPuzzle == null) return;
        foreach (var won in result.CompletedGames)
        {
            Player.Earn(Stock.Dust, won.GameCurrencyCount);
            Player.Earn(Stock.Stars, won.StarCount);
            StartLevel(won.LevelId);
            if (CurrentLevel == null) Log.Warning($"The won level '{won.LevelId}' is not among those still to play: it is paid, but not recorded");
            CompleteLevel();
        }
        CompleteQuest();
    }

    /// <summary>Null when all are won.</summary>
    public QuestLevel? FindFirstPossibleMatch3Level()
    {
        var open = CurrentPuzzle?.Quests.Where(quest => !IsQuestCompleteInCurrentPuzzle(quest.ID)) ?? [];
        var later = config.Puzzles.Where(puzzle => puzzle.Enable && !used.Has(puzzle.ID) && puzzle.ID != CurrentPuzzle?.ID);
        return (CurrentQuest is { State: not QuestState.Finished } quest ? quest.Levels.Find(level => !level.IsDone) : null)
            ?? open.SelectMany(quest => quest.Levels).FirstOrDefault(level => !level.IsDone)
            ?? later.SelectMany(puzzle => puzzle.Quests).SelectMany(quest => quest.Levels).FirstOrDefault(level => !future.Has(level.ID));
    }

    public bool IsLevelsComplete() => FindFirstPossibleMatch3Level() == null;

    /// <summary>The profile keeps it as its level. After the last one it is one more, so that what asks for a level stays open.</summary>
    public int GetFirstUncompletedLevel() =>
        Player.Level = FindFirstPossibleMatch3Level() is { } level ? GetLevelNumber(level.ID) : config.Levels.Count + 1;

    public int GetLevelNumber(string id)
    {
        int number = config.NumberOf(id);
        if (number == 0) Log.Error($"level with id '{id}' not found");
        return number;
    }

    /// <summary>Across quests and puzzles; empty after the last level.</summary>
    public string GetNextLevelId(string currentId)
    {
        int number = config.NumberOf(currentId);
        if (number > 0 && number < config.Levels.Count) return config.Levels[number].ID;
        Log.Error("next level not found");
        return "";
    }

    /// <summary>Null for a level of a finished quest or a completed puzzle.</summary>
    public QuestLevel? GetLevelFromConfig(string levelId) => config.Puzzles.Where(puzzle => !used.Has(puzzle.ID))
        .Select(puzzle => GetLevelFromPuzzle(puzzle, levelId)).FirstOrDefault(level => level != null);

    public QuestLevel? GetLevelFromPuzzle(Puzzle puzzle, string levelId) => puzzle.Quests.Where(quest => !IsQuestCompleteInCurrentPuzzle(quest.ID))
        .Select(quest => GetLevelFromQuest(quest, levelId)).FirstOrDefault(level => level != null);

    public QuestLevel? GetLevelFromQuest(PuzzleQuest quest, string levelId) => quest.GetLevel(levelId);
    public bool IsLevelFromPuzzle(Puzzle puzzle, string levelId) => puzzle.Quests.Exists(quest => quest.GetLevel(levelId) != null);
}
