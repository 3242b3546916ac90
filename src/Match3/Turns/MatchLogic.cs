namespace SparkVale.MatchGame;

/// <summary>Plays the phases of a turn, one after another, as far as the stage allows.</summary>
public sealed class MatchLogic(GameControllerBase game)
{
    /// <summary>Seconds in which the player can look at the new board before a lesson, or the first move, may begin.</summary>
    const float FirstLook = 0.2f;

    /// <summary>Seconds in which the player can see what the last move has done, before a window covers it: half a second on their clock.</summary>
    const float LastLook = 0.55f;

    readonly Script script = new(game.TaskManager);

    /// <summary>The board has settled after a move or a booster.</summary>
    bool isTurnOver;

    /// <summary>Whether something is going on; the player waits until it is over.</summary>
    public bool IsActive => !script.IsOver;

    public void Turn(CellView from, CellView to, Direction direction) => Begin(PlayTurn(new(game, from, to, direction)));
    public void DoubleClickCell(CellView cell) => Begin(PlayAndSettle(new DoubleSelectLogic(game, cell)));
    public void BombActivate(CellView cell) => Begin(PlayAndSettle(new BombBonusLogic(game, cell)));
    public void SwapByBonus(CellView from, CellView to) => Begin(PlayAndSettle(new SwapBonusLogic(game, from, to)));
    public void StartLevel() => Begin(PlayAndCheck(null));
    public void StartLesson() => Begin(LookAndLearn());

    /// <summary>The starting boosters come now, if their move has come; a turn that is going on ends with them anyway.</summary>
    public void ActivateStartBonus()
    {
        if (game.SwapElementsController.IsLocked) return;
        Begin(PlayAndCheck(null));
        game.Continue();
    }

    public void ActivateAdditionalStepsBonus(bool first, bool second) =>
        Begin(PlayAndCheck(new ActivateAdditionalStepsBonusLogic(game, first, second)));

    public void FinishGame() => Begin(new MagicTimeLogic(game).Play());

    /// <summary>Whatever has happened: things fall, match and find their peace.</summary>
    public void StartFallElements() => Begin(SettleBoard());

    /// <summary>True when nothing is left to do.</summary>
    public bool Continue()
    {
        if (!script.Continue()) return false;
        if (isTurnOver) game.TestAdapter?.OnTurnFinish();
        isTurnOver = false;
        return true;
    }

    public void Clear()
    {
        script.Clear();
        isTurnOver = false;
    }

    void Begin(IEnumerator<Step> phase)
    {
        game.SwapElementsController.CancelClick();
        game.MatchHelperController.Pause();
        script.Begin(PlayAndRest(phase));
    }

    /// <summary>When the level is decided, a window comes: the board finds its peace first.</summary>
    IEnumerator<Step> PlayAndRest(IEnumerator<Step> phase)
    {
        yield return new(phase);
        if (!IsDecided) yield break;
        game.TaskManager.AddTask(new CatchUpTask(game, CatchUpTask.Rest));
        yield return Step.RunTasks;
        game.TaskManager.AddTask(new PauseTask(game, LastLook));
        yield return Step.RunTasks;
    }

    IEnumerator<Step> PlayTurn(TurnPlayerLogic turn)
    {
        yield return turn;
        if (turn.IsTurnMade) yield return new(SettleBoard());
    }

    IEnumerator<Step> PlayAndSettle(BasePartLogic phase)
    {
        yield return phase;
        yield return new(SettleBoard());
    }

    /// <summary>No turn, so the board stays as it is, unless it has left the player without a move.</summary>
    IEnumerator<Step> PlayAndCheck(BasePartLogic? phase)
    {
        if (phase != null) yield return phase;
        yield return new(PlaceStartBonus());
        if (!game.PossibleMatchController.HasPossibleMatches()) yield return new AutoMatchLogic(game);
        UpdateLesson();
    }

    IEnumerator<Step> SettleBoard()
    {
        yield return new AutoMatchLogic(game);
        if (AreStartBonusesDue) yield return new(PlayAndCheck(null));
        else UpdateLesson();
        isTurnOver = true;
    }

    IEnumerator<Step> LookAndLearn()
    {
        game.TaskManager.AddTask(new PauseTask(game, FirstLook));
        yield return Step.RunTasks;
        UpdateLesson();
    }

    void UpdateLesson()
    {
        if (game.State == GameState.Playing && !IsDecided) game.TutorialController.TryUpdate();
    }

    /// <summary>The level is won, or out of moves.</summary>
    bool IsDecided => game.IsTurnFinish || game.TargetController.IsLogicStatesTargetsCompleted;

    bool AreStartBonusesDue => game.StepsToCreateBonuses <= game.CurrentTurn && game.IntroductoryBonusesController.IsAnyBonusActive;

    /// <summary>Starting boosters come at the move that the level names, once.</summary>
    IEnumerator<Step> PlaceStartBonus()
    {
        if (!AreStartBonusesDue) yield break;
        var bonuses = game.IntroductoryBonusesController;
        yield return new ActivateStartBonusLogic(game, bonuses.IsFirstBonusActive, bonuses.IsSecondBonusActive, bonuses.IsThirdBonusActive);
        bonuses.ClearingSelectedBonuses();
    }
}
