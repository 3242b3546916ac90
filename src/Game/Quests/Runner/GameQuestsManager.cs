using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>
/// Runs the story: which puzzle and quest are current, and every step between their states. It shows nothing. The town hears its
/// events, plays dialogs and reward scenes, and calls the next step when they have ended.
/// </summary>
public sealed partial class GameQuestsManager(GameQuestsConfig config) : IStory
{
    bool isFinishDialogDue;
    PuzzleQuest? lastCompletedQuest;

    public GameQuestsConfig Config => config;

    /// <summary>A copy of the configuration's puzzle, which carries the progress. Null after the last one.</summary>
    public Puzzle? CurrentPuzzle { get; private set; }

    /// <summary>Null between two quests, until the next <see cref="Update"/>.</summary>
    public PuzzleQuest? CurrentQuest { get; private set; }

    public PuzzleState CurrentState { get; private set; } = PuzzleState.NeedApprove;

    /// <summary>Others can only clear it: a quest that they set is ignored.</summary>
    public PuzzleQuest? LastCompletedQuest
    {
        get => lastCompletedQuest;
        set => lastCompletedQuest = value == null ? null : lastCompletedQuest;
    }

    /// <summary>The last puzzle of the story, which is counted when none is current.</summary>
    public Puzzle? LastCompletedPuzzle => config.IsEmpty ? null : config.Puzzles[^1];

    public bool IsMainGameComplete => CurrentPuzzle == null;

    /// <summary>No puzzle was left to start, and none is looked for until <see cref="StopFinisherAndStartNewPuzzle"/>.</summary>
    public bool IsMainGameCompleteNew { get; private set; }

    /// <summary>The story moves only while the player's own town stands and they are not leaving it.</summary>
    public bool IsMapLoaded { get; set; }

    /// <summary>Cleared each time the town is loaded, so that the next <see cref="Update"/> tells it where the story stands.</summary>
    public bool AreSingleOnLoadActionsExecuted { get; set; }

    /// <summary>Told at each change, and at each arrival in town. While the quest waits to be taken, the action takes it.</summary>
    public event Action<PuzzleQuest, Action?>? QuestStateChangedCallback;

    /// <summary>The reward has been shown. Whoever plays the finish dialog calls the action when it has ended, and nobody else.</summary>
    public event Action<PuzzleQuest, Action>? QuestRewardedCallback;

    /// <summary>Told at each change, and at each arrival in town.</summary>
    public event Action<PuzzleState>? PuzzleStateChangedCallback;

    /// <summary>
    /// Shows what follows a chest, the reward's building and the picture story, and then calls the action. It is called again at the next
    /// arrival if the game was closed meanwhile. A puzzle without pieces has no chest, and comes here at once.
    /// </summary>
    public Action<Puzzle, Action> ShowPuzzleEnd { get; set; } = (_, done) => done();

    static GameState Player => State.Player;

    /// <summary>The tick, once in each frame.</summary>
    public void Update()
    {
        if (!IsMapLoaded) return;
        bool hasArrived = !AreSingleOnLoadActionsExecuted;
        AreSingleOnLoadActionsExecuted = true;
        if (hasArrived) Arrive();
        else if (isFinishDialogDue) AskForFinishDialog();
        Choose();
        if (CurrentQuest?.State is QuestState.Completed or QuestState.Rewarded)
        {
            ChangeCurrentQuestState(CurrentQuest.State == QuestState.Completed ? QuestState.Rewarding : QuestState.FinalDialog);
            ContinueRewarding();
            SaveUsed();
        }
        if (!hasArrived) return;
        if (CurrentState is PuzzleState.DiggedAndRewarded or PuzzleState.ReadComics) CheckRewardBuilding(CurrentPuzzle!);
        else CompleteRecipe();
        Tutorial.LaunchTutorialsOnTownLoad();
    }

    /// <summary>Whatever was being shown has gone with the last town, so it is asked for again.</summary>
    void Arrive()
    {
        CheckUngivenStars();
        if (CurrentQuest is { } quest) Tell(quest, quest.State == QuestState.WaitingDialog ? ApproveQuest : null);
        Log.Guard(PuzzleStateChangedCallback, CurrentState);
        if (CurrentQuest?.State == QuestState.Rewarding) ContinueRewarding();
        isFinishDialogDue = CurrentQuest?.State == QuestState.FinalDialog;
    }

    void Choose()
    {
        if (CurrentState >= PuzzleState.NeedDigging && CurrentPuzzle is { } dug)
        {
            CurrentQuest = dug.Quests[^1];
            if (CurrentQuest.State != QuestState.Finished) ChangeCurrentQuestState(QuestState.Finished);
        }
        if (CurrentState != PuzzleState.NotFullfilled) return;
        if (CurrentPuzzle == null && !IsMainGameCompleteNew) FindPuzzle();
        if (CurrentPuzzle != null && CurrentQuest is null or { State: QuestState.Finished }) FindQuest();
        if (CurrentState != PuzzleState.NotFullfilled || CurrentQuest == null || QuestStateChangedCallback == null) return;
        ChangeCurrentPuzzleState(PuzzleState.NeedApprove);
        Tell(CurrentQuest, ApproveQuest);
        SaveUsed();
    }

    // From puzzle to puzzle

    public void FindPuzzle()
    {
        if (CurrentState is PuzzleState.NeedDigging or PuzzleState.DiggedAndRewarded) return;
        record = null;
        CurrentPuzzle = null;
        CurrentQuest = null;
        if (CurrentState != PuzzleState.NotFullfilled) ChangeCurrentPuzzleState(PuzzleState.NotFullfilled);
        config.OverwritingFromResourcesToCache();
        CurrentPuzzle = FindNewPuzzle();
        IsMainGameCompleteNew = CurrentPuzzle == null;
        if (CurrentPuzzle != null)
        {
            record = new() { [PuzzleKey] = CurrentPuzzle.ID };
            FillPuzzleWithFutureCompletedLevels();
            CurrentPuzzle.Sort();
        }
        SaveUsed();
    }

    public Puzzle? FindNewPuzzle() => config.Puzzles.Find(puzzle => puzzle.Enable && !used.Has(puzzle.ID))?.Copy();

    public void CompletePuzzle()
    {
        if (CurrentPuzzle is not { } puzzle) return;
        ChangeCurrentPuzzleState(HasPuzzleReward() ? PuzzleState.NeedDigging : PuzzleState.DiggedAndRewarded);
        SaveUsed();
        if (!HasPuzzleReward()) CheckRewardBuilding(puzzle);
        else Tutorial.StartTutorial(Tutorial.Type.PuzzleCompleted);
    }

    /// <summary>Call it in the frame in which the chest is credited.</summary>
    public void CompleteDiggingAndRewarding()
    {
        if (CurrentState != PuzzleState.NeedDigging) return;
        ChangeCurrentPuzzleState(PuzzleState.DiggedAndRewarded);
        SaveUsed();
    }

    public void ReadComics()
    {
        if (CurrentState != PuzzleState.DiggedAndRewarded) return;
        ChangeCurrentPuzzleState(CurrentPuzzle is { CutsceneID.Length: > 0 } ? PuzzleState.ReadComics : PuzzleState.CompletedWithNoComics);
        SaveUsed();
    }

    /// <summary>Closes the puzzle, and offers the first quest of the next.</summary>
    public void CompleteRecipe()
    {
        if (CurrentState is not (PuzzleState.ReadComics or PuzzleState.CompletedWithNoComics)) return;
        if (CurrentPuzzle != null) used[CurrentPuzzle.ID] = Done;
        used.Remove(CurrentKey);
        FindPuzzle();
        Update();
    }

    public void CheckRewardBuilding(Puzzle puzzle) => ShowPuzzleEnd(puzzle, () =>
    {
        if (CurrentPuzzle != puzzle) return;
        ReadComics();
        CompleteRecipe();
    });

    /// <summary>An update has brought new puzzles to a player who had finished the story.</summary>
    public void StopFinisherAndStartNewPuzzle()
    {
        Player.Finisher.IsFinisherStarted = false;
        if (CurrentPuzzle == null) FindPuzzle(); // else it would begin the running one anew
    }

    // From quest to quest

    public void FindQuest()
    {
        if (CurrentState is PuzzleState.NeedDigging or PuzzleState.DiggedAndRewarded) return;
        CurrentQuest = null;
        if (CurrentPuzzle == null || record == null) return;
        record.Remove(QuestKey);
        CurrentQuest = CurrentPuzzle.Quests.Find(quest => !record.Has(quest.ID));
        Player.WasCurrentQuestRewarded = false;
        SaveUsed();
        if (CurrentQuest == null) CompletePuzzle();
    }

    /// <summary>The player takes the quest that is offered.</summary>
    public void ApproveQuest()
    {
        if (CurrentState != PuzzleState.NeedApprove || CurrentQuest is not { } quest) return;
        ChangeCurrentPuzzleState(PuzzleState.Started);
        ChangeCurrentQuestState(QuestState.Started);
        (record![QuestKey], record[QuestStateKey]) = (quest.ID, (int)quest.State);
        Analytics.SendCityAnalytic(CityEventCategory.Quest, new() { [quest.ID] = Analytics.QuestTaken });
        CompleteQuest();
    }

    /// <summary>Once all levels of the quest are won: completes, records or finishes it, as its state allows.</summary>
    public void CompleteQuest()
    {
        if (CurrentState == PuzzleState.Started && CurrentQuest is { IsDone: true } quest)
        {
            if (quest.State == QuestState.Started) ChangeCurrentQuestState(QuestState.Completed);
            record![QuestStateKey] = (int)quest.State;
            lastCompletedQuest = quest;
            ABTestingData.Instance.AddUserData(ABTestingData.FilterType.LastCompleteQuest, quest.ID);
            if (quest is { State: QuestState.Rewarded, ID: "loc00q03" }) Tutorial.StartTutorial(Tutorial.Type.DailyBonus);
            if (quest.State == QuestState.Finished) Finish(quest);
        }
        SaveUsed();
    }

    void Finish(PuzzleQuest quest)
    {
        record![quest.ID] = Done;
        if (quest.ID == "loc01q03") Tutorial.StartTutorial(Tutorial.Type.Decoration);
        ChangeCurrentPuzzleState(PuzzleState.NotFullfilled);
        CurrentQuest = null;
        if (HasPuzzleReward() && GetCompleteQuestPieces(withPuzzle: true) >= GetMaxQuestPieces(withPuzzle: true)) CompletePuzzle();
    }

    /// <summary>Passes over a reward that has nothing to show, or was given before the game was closed.</summary>
    public void ContinueRewarding()
    {
        if (CurrentQuest is not { HasReward: true, State: QuestState.Rewarding } || Player.WasCurrentQuestRewarded) OnPuzzleQuestRewarded();
    }

    /// <summary>The reward has been shown. The finish dialog is asked for in the next tick, when whoever called has ended.</summary>
    public void OnPuzzleQuestRewarded()
    {
        if (CurrentQuest is not { State: > QuestState.Started and < QuestState.Finished } quest) return;
        if (quest.State != QuestState.Rewarded) ChangeCurrentQuestState(QuestState.Rewarded);
        CompleteQuest();
        ChangeCurrentQuestState(QuestState.FinalDialog);
        Analytics.SendCityAnalytic(CityEventCategory.Quest, new() { [quest.ID] = Analytics.QuestCompleted });
        isFinishDialogDue = true;
    }

    void AskForFinishDialog()
    {
        isFinishDialogDue = false;
        if (CurrentQuest is not { State: QuestState.FinalDialog } quest) return;
        foreach (var call in Delegate.EnumerateInvocationList(QuestRewardedCallback)) Log.Guard(() => call(quest, End));

        void End()
        {
            if (CurrentQuest != quest || quest.State != QuestState.FinalDialog) return;
            Player.QuestStars = Math.Max(0, Player.QuestStars - quest.Levels.Count);
            ChangeCurrentQuestState(QuestState.Finished);
            Tutorial.Trigger(Tutorial.Signal.QuestCompleted);
            CompleteQuest();
        }
    }

    public void StartQuestRewardingFromConsole() => ChangeCurrentQuestState(QuestState.Rewarding);

    /// <summary>The player has at least a star for each level that is won for the quest.</summary>
    public void CheckUngivenStars()
    {
        if (CurrentState == PuzzleState.Started && CurrentQuest is { } quest) Player.QuestStars = Math.Max(Player.QuestStars, quest.DoneLevelsCount);
    }

    // States

    public void ChangeCurrentPuzzleState(PuzzleState newPuzzleState)
    {
        if (IsRepeated(CurrentState, newPuzzleState)) return;
        CurrentState = newPuzzleState;
        Log.Guard(PuzzleStateChangedCallback, newPuzzleState);
    }

    public void ChangeCurrentQuestState(QuestState newQuestState)
    {
        if (CurrentQuest is not { } quest || IsRepeated(quest.State, newQuestState)) return;
        quest.State = newQuestState;
        Tell(quest, null);
    }

    static bool IsRepeated<T>(T present, T next) where T : struct, Enum
    {
        if (present.Equals(next)) Log.Error($"Tried to set state {next} to current quest again");
        return present.Equals(next);
    }

    void Tell(PuzzleQuest quest, Action? take)
    {
        foreach (var call in Delegate.EnumerateInvocationList(QuestStateChangedCallback)) Log.Guard(() => call(quest, take));
    }

    string? IStory.CurrentQuestId => CurrentQuest?.ID;

    bool IStory.IsSpeaking => CurrentQuest is { IsTalkDue: true } or { State: QuestState.Rewarding };

    bool IStory.HasPuzzle(string puzzleId) => Config.GetPuzzleById(puzzleId) != null;

    (int First, int Last)? IStory.LevelsOf(string questId) =>
        Config.GetQuestById(questId) is { IsEmpty: false, Levels: var levels }
            ? (Config.NumberOf(levels[0].ID), Config.NumberOf(levels[^1].ID)) : null;
}
