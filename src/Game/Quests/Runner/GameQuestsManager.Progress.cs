using SparkVale.Foundation;

namespace SparkVale.Quests;

// The progress as the profile keeps it, and what can be asked of it.
public sealed partial class GameQuestsManager
{
    const string StateKey = "__state", FutureKey = "__future", CurrentKey = "__current", FinisherKey = "__finisher";
    const string PuzzleKey = "__puzzle", QuestKey = "__quest", QuestStateKey = "__qstate", BuiltKey = "__built", Done = "1";
    const int PuzzleIdLength = 5;

    /// <summary>The completed puzzles by their ids, beside the two tables below and the puzzle's state.</summary>
    Table used = [];

    /// <summary>Of the current puzzle: its finished quests and won levels by their ids, and the quest that was taken.</summary>
    Table? record;

    /// <summary>Won levels of puzzles that have not begun.</summary>
    Table future = [];

    bool hasRenewedStory;

    /// <summary>Reads the player's profile; whatever was read before is forgotten. No event is raised until the next tick.</summary>
    public void LoadUsed()
    {
        used = Player.UsedQuests;
        (future, record) = (used.Get(FutureKey, new Table()), used[CurrentKey] as Table);
        CurrentState = PuzzleState.NotFullfilled;
        CurrentPuzzle = null;
        CurrentQuest = null;
        CurrentLevel = null;
        LastCompletedQuest = null;
        (isFinishDialogDue, AreSingleOnLoadActionsExecuted) = (false, false);
        config.LoadDataFromCache();
        IsMainGameCompleteNew = config.IsEmpty;
        if (config.IsEmpty) return; // the progress waits for a story that can be read

        if (record == null && Player.Finisher.IsFinisherStarted)
        {
            // New puzzles wait until the player has agreed to leave the night rounds for them.
            config.OverwritingFromResourcesToCache();
            IsMainGameCompleteNew = true;
        }
        else if (record == null) FindPuzzle();
        else if (FindSavedPuzzle(record) is { } puzzle) Resume(puzzle.Copy(), record);
        else
        {
            Log.Error($"The story has no puzzle '{record.GetText(PuzzleKey)}': it goes on with the next one");
            // Its won levels count in whichever puzzle has them now.
            foreach (var level in config.Levels.Where(level => record.Has(level.ID))) future[level.ID] = Done;
            used.Remove(CurrentKey);
            FindPuzzle();
        }
        if (!used.Has(StateKey)) SaveUsed();
    }

    /// <summary>
    /// A puzzle whose first quest has not been taken yet is played from the freshest story. So is the finisher's, and one that the copy
    /// lacks: the profile may have come from another device.
    /// </summary>
    Puzzle? FindSavedPuzzle(Table saved)
    {
        string id = saved.GetText(PuzzleKey);
        if (config.GetPuzzleById(id) is not { Quests: [var first, ..] }
            || !hasRenewedStory && (id == "fin00" || !(saved.Has(first.ID) || saved.GetText(QuestKey) == first.ID)))
        {
            hasRenewedStory = true;
            config.OverwritingFromResourcesToCache();
        }
        return config.GetPuzzleById(id);
    }

    void Resume(Puzzle puzzle, Table saved)
    {
        CurrentPuzzle = puzzle;
        puzzle.Sort();
        foreach (var quest in puzzle.Quests)
        {
            if (saved.Has(quest.ID)) quest.State = QuestState.Finished;
            foreach (var level in quest.Levels.Where(level => saved.Has(level.ID))) level.Complete();
        }
        var state = (PuzzleState)used.GetInt(StateKey);
        if (state is >= PuzzleState.NeedDigging and <= PuzzleState.CompletedWithNoComics) CurrentState = state;
        if (state != PuzzleState.Started) return;

        // Without its quest the puzzle is not started, and the next tick chooses one.
        CurrentQuest = puzzle.GetQuest(saved.GetText(QuestKey));
        if (CurrentQuest == null) Log.Error($"{puzzle.ID} has no quest '{saved.GetText(QuestKey)}': the story goes on with the next one");
        if (CurrentQuest is not { State: not QuestState.Finished } taken) return;
        CurrentState = PuzzleState.Started;
        taken.State = !taken.IsDone ? QuestState.Started
            : saved.GetInt(QuestStateKey) >= (int)QuestState.Rewarded ? QuestState.Rewarded : QuestState.Completed;
    }

    public void SaveUsed()
    {
        if (config.IsEmpty) return;
        used[FutureKey] = future;
        if (record != null) used[CurrentKey] = record;
        used[StateKey] = (int)(CurrentState == PuzzleState.NeedApprove ? PuzzleState.NotFullfilled : CurrentState);
        Player.UsedQuests = used;
        GetFirstUncompletedLevel();
    }

    /// <summary>Forgets all progress. The story begins anew when the town is next loaded.</summary>
    public void Reset()
    {
        Player.UsedQuests = [];
        LoadUsed();
        IsMapLoaded = false;
    }

    void FillPuzzleWithFutureCompletedLevels()
    {
        foreach (var level in CurrentPuzzle!.Quests.SelectMany(quest => quest.Levels).Where(level => future.Has(level.ID)))
        {
            record![level.ID] = future.GetText(level.ID, Done);
            future.Remove(level.ID);
            level.Complete();
        }
    }

    /// <summary>Records <see cref="CurrentLevel"/> as won.</summary>
    public void CompleteLevel()
    {
        if (CurrentLevel is not { ID: var id }) return;
        if (CurrentPuzzle == null || !IsLevelFromPuzzle(CurrentPuzzle, id)) future[id] = Done;
        else
        {
            record![id] = Done;
            GetLevelFromPuzzle(CurrentPuzzle, id)?.Complete();
        }
    }

    /// <summary>Records so many levels as won, and pays nothing. Their quests then follow each other without the board.</summary>
    public void CompleteFirstLevels(int count)
    {
        foreach (var level in config.Levels.Take(count))
        {
            CurrentLevel = level;
            CompleteLevel();
        }
        SaveUsed();
    }

    /// <summary>The building of the current puzzle's reward stands.</summary>
    public bool IsPuzzleRewardBuilt => record?.Has(BuiltKey) == true;

    /// <summary>Call it in the frame in which that building is built.</summary>
    public void NotePuzzleRewardBuilt()
    {
        record?[BuiltKey] = Done;
        SaveUsed();
    }

    // Questions

    /// <summary>True for no id: what asks for no puzzle has it.</summary>
    public bool IsPuzzleComplete(string? id) => string.IsNullOrEmpty(id) || used.Has(id);

    /// <summary>True for no id, a finished quest and a won level.</summary>
    public bool IsQuestCompleteInCurrentPuzzle(string? id) => string.IsNullOrEmpty(id) || record?.Has(id) == true;

    public string GetPuzzleOfQuest(string questId) => questId[..Math.Min(PuzzleIdLength, questId.Length)];

    /// <summary>How often a quest has been finished. All quests of a completed puzzle count as finished.</summary>
    public int GetQuestCompleteTotalCount(string? id)
    {
        if (string.IsNullOrEmpty(id))
        {
            Log.Error("Somehow got a quest with empty id");
            return 0;
        }
        string puzzle = GetPuzzleOfQuest(id);
        int before = used.Has(puzzle) ? used.GetInt(puzzle, 1)
            : puzzle.StartsWith("fin", StringComparison.Ordinal) && used[FinisherKey] is Table rounds ? rounds.GetInt(id) : 0;
        return before + (record?.Has(id) == true ? 1 : 0);
    }

    /// <param name="withPuzzle">Counts only the quests that give a jigsaw piece.</param>
    public int GetMaxQuestPieces(bool withPuzzle) => Pieces(withPuzzle).Count();

    /// <summary>A quest counts from its finish dialog on, when its piece has flown.</summary>
    public int GetCompleteQuestPieces(bool withPuzzle) =>
        Pieces(withPuzzle).Count(quest => record?.Has(quest.ID) == true || quest.State == QuestState.FinalDialog);

    public int GetPiecesWithPuzzle() => CurrentPuzzle?.Quests.Count(quest => quest.RewardPuzzlePiece) ?? 0;
    public bool HasPuzzleReward() => GetPiecesWithPuzzle() > 0;

    IEnumerable<PuzzleQuest> Pieces(bool withPuzzle) =>
        ((CurrentPuzzle ?? LastCompletedPuzzle)?.Quests ?? []).Where(quest => quest.Enable && (quest.RewardPuzzlePiece || !withPuzzle));
}
