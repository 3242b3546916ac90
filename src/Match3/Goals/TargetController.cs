namespace SparkVale.MatchGame;

/// <summary>The goals of the level, one or two.</summary>
public sealed class TargetController(GameControllerBase game)
{
    readonly HashSet<GameElementChipMovesView> flyingChips = [];
    TargetBase[] targets = [];

    public IReadOnlyList<TargetBase> Targets => targets;

    /// <summary>Raised when the last goal is reached for the rules.</summary>
    public event Action? OnCompleted;

    /// <summary>The level is won; what still flies may arrive later.</summary>
    public bool IsLogicStatesTargetsCompleted => Array.TrueForAll(targets, target => target.IsLogicComplete);

    public bool IsTargetsCompleted => Array.TrueForAll(targets, target => target.IsComplete);

    /// <summary>Nothing flies to a goal or to the moves any more.</summary>
    public bool AreVisualStatesUpdated => flyingChips.Count == 0 && Array.TrueForAll(targets, target => target.IsViewUpdated);

    public void InitializeController(IEnumerable<TargetDescription> descriptions) =>
        targets = [.. descriptions.Where(description => !description.IsNothing).Select(description => new TargetBase(description))];

    /// <summary>The first goal with this key that the rules have not seen reached.</summary>
    public TargetBase? FindOpenTarget(string key)
    {
        foreach (var target in targets)
            if (target.Key == key && !target.IsLogicComplete) return target;
        return null;
    }

    /// <summary>A hit counts for the goals with this key, also beyond what they ask. Nothing counts after the last turn.</summary>
    public void UpdateLogicStateTargets(string key)
    {
        if (game.State == GameState.FinishGame) return;
        bool wasWon = IsLogicStatesTargetsCompleted;
        ForEach(key, target => target.UpdateLogicTargetState());
        if (!wasWon && IsLogicStatesTargetsCompleted) OnCompleted?.Invoke();
    }

    /// <summary>Such a hit has arrived at its counter. For the eye only.</summary>
    public void UpdateViewStateTargets(string key)
    {
        if (game.State != GameState.FinishGame) ForEach(key, target => target.UpdateViewTargetBase());
    }

    /// <summary>A chip is on its way to the moves that it brings.</summary>
    public void AddChip(GameElementChipMovesView chip) => flyingChips.Add(chip);

    public void RemoveChip(GameElementChipMovesView chip) => flyingChips.Remove(chip);

    /// <summary>After a fault: whatever was on its way to a counter has arrived.</summary>
    public void FinishFlights()
    {
        flyingChips.Clear();
        foreach (var target in targets)
            while (!target.IsViewUpdated) target.UpdateViewTargetBase();
    }

    /// <summary>The goals with this key ask for one more.</summary>
    public void UpdatePenaltyTargetState(string key) => ForEach(key, target => target.UpdatePenaltyTargetState());

    public void ForceCompleteTargets()
    {
        foreach (var target in targets) target.ForceComplete();
        OnCompleted?.Invoke();
    }

    /// <summary>Whether a goal asks for the chip in this cell.</summary>
    public bool IsColorTarget(CellView cell) => cell.Element is GameElementColor chip
        && Array.Exists(targets, target => target.TargetType == TargetBase.Type.Color6 && target.Color == chip.Color);

    void ForEach(string key, Action<TargetBase> action)
    {
        foreach (var target in targets)
            if (target.Key == key) action(target);
    }
}
