using static SparkVale.MatchGame.BonusActivityModel;
using static SparkVale.MatchGame.GameFieldDescription;
using Panel = SparkVale.MatchGame.TutorialGameStepElementHighlightedObjectType;

namespace SparkVale.MatchGame;

/// <summary>
/// The lesson inside a level: which step is shown at which turn, and which cells the player may touch meanwhile. It also answers what
/// the level has switched on.
/// </summary>
public sealed class TutorialController(GameControllerBase game)
{
    readonly Queue<TutorialStepDescription> steps = new();
    TutorialDescription description = new();
    TutorialStepDescription[] lesson = [];
    List<StarMonitorSettingsDescription> monitors = [];
    int turn = -1;

    /// <summary>The step that is shown now.</summary>
    public TutorialStepDescription? CurrentStep { get; private set; }

    /// <summary>The last panel that the step lights up, the free swap's key aside.</summary>
    public Panel StepType => TypeOf(CurrentStep);

    public event Action? OnStepChanged;

    public void Prepare(TutorialDescription? description)
    {
        this.description = description ?? new();
        monitors = [.. (this.description.m_Monitors ?? []).Where(monitor => !game.Player.HasLearnt(monitor.m_Dialog?.m_LocalizationId ?? ""))];
        lesson = Array.ConvertAll(this.description.m_Steps ?? [], OnBoard);
        // Its steps build on one another, so whoever has not seen the end begins anew.
        if (lesson.Length > 0 && game.Player.HasLearnt(Term(lesson[^1]))) lesson = [];
    }

    /// <summary>A cell that does not exist is neither lit nor pointed at.</summary>
    static TutorialStepDescription OnBoard(TutorialStepDescription step) => step with
    {
        m_HighlightedCells = Array.FindAll(step.m_HighlightedCells ?? [], cell => IsOnBoard(cell.m_CellRow, cell.m_CellColumn)),
        m_SingleArrows = Array.FindAll(step.m_SingleArrows ?? [], arrow => IsOnBoard(arrow.m_RowToPoint, arrow.m_ColumnToPoint)),
        m_DoubleArrows = Array.FindAll(step.m_DoubleArrows ?? [],
            arrow => IsOnBoard(arrow.m_FirstElementY, arrow.m_FirstElementX) && IsOnBoard(arrow.m_SecondElementY, arrow.m_SecondElementX)),
    };

    /// <summary>A turn is over, or the level has just begun: the steps of the next one.</summary>
    public void TryUpdate()
    {
        if (CurrentStep == null || !CanBeDone(CurrentStep)) ShowNext(); // it came up while the board still moved, or waited for it
        if (CurrentStep != null) return;
        foreach (var monitor in monitors)
        {
            if (monitor.m_GameStepId > game.CurrentTurn || ScriptableStarMonitor.GetMonitorStep(game, monitor) is not { } step) continue;
            monitors.Remove(monitor);
            turn = game.CurrentTurn; // the steps of this turn give way to it
            Show(step);
            return;
        }
        if (turn == game.CurrentTurn) return; // the hammer ends no turn
        turn = game.CurrentTurn;
        foreach (var step in lesson)
            if (step.m_GameStepId == turn.ToString()) steps.Enqueue(step);
        ShowNext();
    }

    /// <summary>What cannot be done, as the board has turned out, is left out.</summary>
    void ShowNext()
    {
        TutorialStepDescription? next;
        while (steps.TryDequeue(out next) && !CanBeDone(next)) { }
        if (next != null || CurrentStep != null) Show(next);
    }

    /// <summary>The player has done something, or has read it.</summary>
    public void FinishTutorialStep()
    {
        if (CurrentStep == null) return;
        Learn(CurrentStep);
        if (game.MatchLogic.IsActive && steps.TryPeek(out var next) && !CanBeDone(next)) Show(null); // it may need what this move makes
        else ShowNext();
    }

    /// <summary>The player wants none of this lesson, now or at another try.</summary>
    public void Skip()
    {
        if (CurrentStep == null) return;
        Learn(CurrentStep);
        Array.ForEach(lesson, Learn);
        Clear();
    }

    /// <summary>A step is known by its words, so one without any comes again.</summary>
    void Learn(TutorialStepDescription step)
    {
        if (Term(step) is not "" and var term) game.Player.Learn(term);
    }

    /// <summary>Ends the lesson for this level. Starting boosters that have waited for its end come now.</summary>
    public void Clear()
    {
        lesson = [];
        steps.Clear();
        monitors.Clear();
        if (CurrentStep != null) Show(null);
        game.StepsToCreateBonuses = game.CurrentTurn;
        game.MatchLogic.ActivateStartBonus();
    }

    public void OnFadeClick()
    {
        if (CurrentStep is { m_PressToContinue: true }) FinishTutorialStep();
    }

    /// <summary>While a step is shown, only its own cells take part.</summary>
    public bool IsClickAllowedForCell(CellView cell) => CurrentStep is not { } step || !step.m_PressToContinue && IsActive(step, cell);

    /// <summary>Whether the swap that it shows is one, or the super chip or the hammer that it speaks of is there.</summary>
    bool CanBeDone(TutorialStepDescription step)
    {
        if (step.m_PressToContinue) return true;
        if (TypeOf(step) == Panel.BombBonus && game.BonusController.BombBonus is { IsOffered: true, Count: > 0 }) return true;
        var moves = game.PossibleMatchController;
        return step.m_DoubleArrows is { Length: > 0 } ? moves.Moves().Exists(move => IsActive(step, move.From) && IsActive(step, move.To))
            : Array.Exists(game.GameFieldController.Cells, cell => IsActive(step, cell) && moves.CanBeSetOff(cell));
    }

    static Panel TypeOf(TutorialStepDescription? step) =>
        (step?.m_HighlightedObjects ?? []).LastOrDefault(panel => panel is not (Panel.SwapBonus or Panel.None), Panel.None);

    static string Term(TutorialStepDescription step) => step.m_Dialog?.m_LocalizationId ?? "";

    static bool IsActive(TutorialStepDescription step, CellView cell) => Array.Exists(step.m_HighlightedCells ?? [],
        light => light.m_CellType == HighlightedCellType.Active && light.m_CellRow == cell.Row && light.m_CellColumn == cell.Column);

    void Show(TutorialStepDescription? step)
    {
        CurrentStep = step;
        game.SwapElementsController.CancelClick();
        OnStepChanged?.Invoke();
    }

    public bool IsBonusAvailable(BonusType type) => Find(type)?.m_IsActive ?? false;
    public static bool IsBonusAvailable(GameFieldDescription level, BonusType type) => Find(level.m_Tutorial, type)?.m_IsActive ?? false;
    public bool IsRestoringBonusEveryLaunch(BonusType type) => Find(type)?.m_RestoreEveryLaunch ?? false;
    public bool IsStartingBonusInTutorial(BonusType type) => Find(type)?.m_ShowTutorial ?? false;
    public string? GetStartingBonusTutorialTerm(BonusType type) => Find(type)?.m_TutorialLocalizationKey;

    /// <summary>Whether the level earns dust.</summary>
    public bool IsCalculatePoints => Find(BonusType.Points)?.m_IsActive ?? true;

    TutorialBonusActivityDescription? Find(BonusType type) => Find(description, type);

    static TutorialBonusActivityDescription? Find(TutorialDescription? description, BonusType type) =>
        Array.Find(description?.m_GlobalSettings?.m_BonusesActivity ?? [], entry => entry.m_BonusType == type);
}
