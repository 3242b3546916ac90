using SparkVale.Adapters;
using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>One level, from the window with its goals to the way back to the town.</summary>
public sealed class GameController : GameControllerBase
{
    /// <summary>After so many in one level the board is no longer asked to settle by itself.</summary>
    const int MostFaults = 5;

    readonly RandomSource guesses;
    int bonusTurn, turnLeftView, faults;
    bool isContinuing, isGivenUp, isStuck, isResultSent, hasTakenLife, isLossCounted, hasResigned, hasLeft;
    Action? afterPhase;

    public LoadMatch3Game MatchParams { get; }

    /// <summary>With it and the same moves the level goes the same way again.</summary>
    public ulong Seed { get; }

    /// <summary>Names the level in analytics, where a downloaded one is told from the one that ships with the game.</summary>
    public string LevelID { get; }

    /// <summary>Names this run of the level in analytics.</summary>
    public string LevelSessionID { get; init; } = "";

    /// <summary>The level's moves, with those that were bought.</summary>
    public int Turns { get; private set; }

    public bool IsLevelWin { get; private set; }

    /// <summary>Lives that this level has cost.</summary>
    public int UsedLives { get; private set; }

    /// <summary>What the player loses by giving up now. All that speak of a loss ask here.</summary>
    public LevelLoss AtStake
    {
        get
        {
            if (IsZeroTurn || IsLevelWin || hasResigned || hasLeft) return LevelLoss.None;
            var life = hasTakenLife && Player.IsLifeMissing ? LevelLoss.Life : LevelLoss.None;
            return isLossCounted && MatchParams is { QuestType: QuestType.Finisher or QuestType.GameEvent, LevelIndex: not 1 } && !IsTooLate
                ? life | LevelLoss.Chain : life;
        }
    }

    /// <summary>
    /// A fault has cut a turn short, and whoever shows the board shows it anew as it is; then it settles with the next call of
    /// <see cref="Continue"/>. Where nobody listens, as in tests, faults go on to the caller.
    /// </summary>
    public event Action? Recovered;

    /// <summary>The counter of moves shows another number.</summary>
    public event Action<int>? OnTurnAction;

    public GameController(
        LoadMatch3Game matchParams, GameFieldDescription level, IBoardStage stage, IDialogAdapter dialogs, IPlayerAdapter player, ulong seed)
        : base(stage, dialogs, player, seed)
    {
        (MatchParams, Seed) = (matchParams, seed);
        LevelID = level.FileName ?? matchParams.LevelPath;
        guesses = new(~seed);
        var settings = level.m_levelSettings ?? new();
        HasTurnsLimit = settings is { m_Type: LevelType.TurnsLimit, m_Turns: > 0 };
        Turns = turnLeftView = HasTurnsLimit ? Math.Min(settings.m_Turns, GameConfig.MostTurns) : 0;
        StepsToCreateBonuses = settings._introBonuses;
        IntroductoryBonusesController.MostEffectiveBonus = settings.m_MostEffectiveIntroBonus;
        TutorialController.Prepare(level.m_Tutorial);
        TargetController.OnCompleted += OnTargetsCompleted;
        GameFieldController.LoadLevel(level);
        BonusController.Prepare();
    }

    public override int TurnsLeftLogic => isGivenUp || !HasTurnsLimit ? 0 : Math.Max(0, Turns + bonusTurn - CurrentTurn);
    public override bool IsTurnFinish => isGivenUp || HasTurnsLimit && Turns + bonusTurn <= CurrentTurn;

    public override int TurnLeftView
    {
        get => turnLeftView;
        set
        {
            turnLeftView = value;
            OnTurnAction?.Invoke(value);
        }
    }

    public bool IsZeroTurn => CurrentTurn == 0;

    /// <summary>Whether the player may act on the board.</summary>
    public bool IsReady => !SwapElementsController.IsLocked;

    /// <summary>The event has ended, and a win would count for nothing.</summary>
    public bool IsTooLate => !IsLevelWin && !Player.IsChainOpen(MatchParams);

    /// <summary>Out of moves, and more would help: they do not on a board where no shuffle has found one.</summary>
    public bool CanBuyTurns => State == GameState.FinishGame && !IsLevelWin && !isStuck && !IsTooLate;

    /// <summary>Shows the goals; the player starts the level from there.</summary>
    public void Open()
    {
        TestAdapter?.OnLevelInit();
        Dialogs.ShowStartTargetsInfoDialog(() =>
        {
            if (State != GameState.Inited || MatchLogic.IsActive) return;
            TestAdapter?.StarBonusInit();
            afterPhase = StartGame;
            MatchLogic.StartLevel();
            Continue();
        });
    }

    void StartGame()
    {
        State = GameState.Playing;
        Player.Analytics?.SendStartEvent(this);
        MatchLogic.StartLesson();
        TestAdapter?.OnLevelStart();
    }

    public override bool Continue()
    {
        if (isContinuing) return false;
        isContinuing = true;
        try
        {
            while (MatchLogic.Continue())
                if (!CheckLevel()) return true;
            return false;
        }
        catch (Exception exception) when (Recovered != null)
        {
            Recover(exception);
            return false;
        }
        finally
        {
            isContinuing = false;
        }
    }

    /// <summary>A fault must not cost the player the level: the board goes on from where it stands.</summary>
    public void Recover(Exception fault)
    {
        Log.Error(fault);
        MatchLogic.Clear();
        TaskManager.ForceClean();
        BonusController.Clear();
        StarBonusController.FinishFlights();
        TargetController.FinishFlights();
        if (State != GameState.FinishGame) TurnLeftView = TurnsLeftLogic;
        foreach (var cell in GameFieldController.Cells) cell.ForgetVisualStates();
        Recovered?.Invoke();
        if (++faults <= MostFaults) MatchLogic.StartFallElements();
    }

    /// <summary>After the last phase: what comes next. False when it is the player's turn.</summary>
    bool CheckLevel()
    {
        if (afterPhase is { } next)
        {
            afterPhase = null;
            next();
            return true;
        }
        return State == GameState.Playing && EndLevel();
    }

    public override void MakeTurn()
    {
        if (IsZeroTurn)
        {
            IntroductoryBonusesController.SaveBonusSettings();
            int lives = Player.GetGameLife();
            Player.ChangeGameLife(1);
            hasTakenLife = Player.GetGameLife() < lives;
            // Whoever plays for their last life keeps what they have won before, also when another one comes back meanwhile.
            isLossCounted = Player.GetGameLife() > 0 && Player.IsLifeCounted;
        }
        CurrentTurn++;
        if (!HasTurnsLimit) return;
        turnLeftView--;
        OnTurnAction?.Invoke(TurnsLeftLogic);
    }

    public override void AddBonusLogicTurn(int turns) => bonusTurn += turns;
    public override void DecTurnsTime(int turns) => OnTurnAction?.Invoke(TurnsLeftLogic - turns);

    public override void GiveUpTurns(bool isForGood = false)
    {
        (isGivenUp, isStuck) = (true, isForGood);
        TurnLeftView = 0;
    }

    /// <summary>Moves were bought, perhaps with boosters that come along.</summary>
    public void BuyTurns(int turns, bool first = false, bool second = false)
    {
        if (!CanBuyTurns) return;
        Turns += turns;
        isGivenUp = false;
        State = GameState.Playing;
        TurnLeftView = TurnsLeftLogic;
        MatchLogic.ActivateAdditionalStepsBonus(first, second);
        Continue();
    }

    /// <summary>The goals are reached, perhaps in the middle of a turn: from here on nothing can take the win away.</summary>
    void OnTargetsCompleted()
    {
        if (isResultSent) return;
        isResultSent = IsLevelWin = true;
        Dialogs.HideAllWindows();
        IntroductoryBonusesController.SaveBonusSettings();
        SendLevelResult();
        if (hasTakenLife) Player.ChangeGameLife(-1);
    }

    /// <summary>True when the level is won or out of moves.</summary>
    bool EndLevel()
    {
        if (TargetController.IsLogicStatesTargetsCompleted)
        {
            State = GameState.FinishGame;
            BonusController.Clear();
            OnTargetsCompleted();
            Dialogs.ShowWinGameDialog(() =>
            {
                if (MatchLogic.IsActive || hasLeft) return;
                TestAdapter?.OnLevelComplite();
                afterPhase = FinishGame;
                StarBonusController.OffStarBonus();
                MatchLogic.FinishGame();
                Continue();
            });
            Stage.Play(new(null, "VictoryInM3") { Sound = "VictoryInM3" });
            Player.Analytics?.SendCompleteEvent(this);
            return true;
        }
        if (!IsTurnFinish) return false;
        State = GameState.FinishGame;
        BonusController.Clear();
        Dialogs.ShowLoseGameDialog();
        Stage.Play(new(null, "DefeatInM3") { Sound = "DefeatInM3" });
        Player.Analytics?.SendFailEvent(this);
        return true;
    }

    void FinishGame()
    {
        TestAdapter?.OnLevelFinish();
        Dialogs.ShowFinalDialog(OnBackToTownClick);
        Player.Analytics?.SendFinishLevelEvent(this);
    }

    /// <summary>
    /// The level's dust; below zero when the level does not count points. While it still goes on, what moves left over may bring is guessed.
    /// </summary>
    public int GetGameCurrencyCount()
    {
        if (!TutorialController.IsCalculatePoints) return -1;
        int points = ScoreController.Points;
        if (MatchLogic.IsActive)
            for (int i = TurnsLeftLogic; i > 0; i--)
                points += GameConfig.GetSuperCellCost(GameConfig.SuperCellsTypes[guesses.Next(GameConfig.SuperCellsTypes.Length)]);
        return points;
    }

    /// <summary>Hands over how the level stands now; a later result replaces an earlier one.</summary>
    public void SendLevelResult() => Player.SendLevelResult(new()
    {
        LevelId = MatchParams.LevelPath,
        Result = IsLevelWin ? 1 : 0,
        GameCurrencyCount = Math.Max(0, GetGameCurrencyCount()),
        StarCount = MatchParams.Stars,
    }, MatchParams.QuestType, UsedLives, MatchParams.EventId);

    /// <summary>The player gives up. After a move that is a loss, which counts once.</summary>
    public void DecrementPlayerEnergy()
    {
        if (isLossCounted && !hasResigned) UsedLives++;
        hasResigned = true;
    }

    public void OnBackToTownClick()
    {
        if (hasLeft) return;
        SendLevelResult();
        Leave();
        Player.BackToTown();
    }

    /// <summary>The program ends in the middle of the level.</summary>
    public void Quit()
    {
        if (hasLeft) return;
        if (!isResultSent)
        {
            DecrementPlayerEnergy();
            SendLevelResult();
        }
        Leave();
    }

    /// <summary>A fault ends the program in the middle of the level: the player gets back the life that it has taken.</summary>
    public void CutOff()
    {
        if (AtStake.HasFlag(LevelLoss.Life)) Player.ChangeGameLife(-1);
        Leave();
    }

    /// <summary>Ends the level where it stands. No answer of the stage finds anything any more.</summary>
    public void Leave()
    {
        hasLeft = true;
        State = GameState.Inited;
        afterPhase = null;
        MatchLogic.Clear();
        TaskManager.ForceClean();
    }

    /// <summary>For the console and the dress rehearsal: wins at once, as if with the last move.</summary>
    public void ForceWinMatchGame()
    {
        TargetController.ForceCompleteTargets();
        CurrentTurn = Math.Max(CurrentTurn, Turns + bonusTurn);
        Continue();
    }
}
