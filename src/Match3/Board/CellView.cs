namespace SparkVale.MatchGame;

/// <summary>A hit on a cell. With a visual state, the tasks that show it wait there until a blast's wave reaches the cell.</summary>
public readonly record struct KillEnemyParams(CellView Cell, VisualState? VisualState);

/// <summary>One square of the board: what stands in it, how it takes a hit, and the queue of hits that have still to be seen.</summary>
public sealed class CellView(GameControllerBase game, int row, int column)
{
    readonly List<VisualState> waiting = [], playing = [];

    public int Row => row;
    public int Column => column;
    public int Index { get; } = row * GameFieldController.Columns + column;
    public bool IsHole { get; set; }

    public GameElementBaseView? ElementView
    {
        get;
        set => (field, Element) = (value, value?.ElementModel);
    }

    public CarpetView? CarpetView { get; set; }

    /// <summary>How many chains hold it.</summary>
    public int Chains { get; set; }

    public GameElementBase? Element { get; private set; }
    public bool IsCellEmpty => ElementView == null;

    /// <summary>Whether what stands here may be dragged onto the other cell; not the same the other way round.</summary>
    public bool CanSwapWith(CellView other) =>
        !other.IsHole && Element is { CanSelectable: true } element && element.CanSwapWith(other.Element ?? GameElementEmpty.Instance);

    /// <summary>Clears the cell after a match, a blast or a booster; blockers above it have had their say already.</summary>
    public void EmptyCell(bool isSaveVisualStates)
    {
        if (IsHole) return;
        var state = isSaveVisualStates ? AddVisualState() : null;
        var hit = new KillEnemyParams(this, state);
        TaskBase? carpet = null;
        if (ElementView is not { } view) carpet = TryKillCarpet();
        else if (view.TryKill(hit))
        {
            carpet = TryKillCarpet();
            ElementView = null;
            view.Kill(hit);
        }
        else if (view.ElementModel.CanDestroyElementUnder) carpet = TryKillCarpet();
        state?.Add(carpet); // last, so that the carpet goes after what stood on it
        if (state is { Tasks.Count: 0 }) waiting.Remove(state);
    }

    /// <summary>Takes out what is there, whatever it thinks of it. Its picture is the caller's.</summary>
    public GameElementBaseView? ForceCleanElementInCell()
    {
        var view = ElementView;
        if (view != null) game.GameFieldControllerStats.DeleteFromStatistic(view.ElementModel.StatisticKey);
        ElementView = null;
        return view;
    }

    public VisualState AddVisualState()
    {
        var state = new VisualState(this);
        waiting.Add(state);
        return state;
    }

    /// <summary>The first and the last of the steps that wait for a wave.</summary>
    public VisualState? OldestVisualState => waiting.Count > 0 ? waiting[0] : null;
    public VisualState? NewestVisualState => waiting.Count > 0 ? waiting[^1] : null;

    /// <summary>The hammer strikes what is in the cell, and the carpet below unless something covers it.</summary>
    public void BombEmptyCell(bool isSaveVisualStates)
    {
        var state = isSaveVisualStates ? AddVisualState() : null;
        var carpet = ElementView is LayeredElementView or GameElementSandBankView or GameElementGunView or GameElementPearlBankView
            ? null : TryKillCarpet();
        ElementView?.KillByBomb(new(this, state));
        state?.Add(carpet);
        if (state is { Tasks.Count: 0 }) waiting.Remove(state);
    }

    public TaskBase? TryKillCarpet() => CarpetView?.TryKill(this);

    public void ForgetVisualStates()
    {
        waiting.Clear();
        playing.Clear();
    }

    /// <summary>A wave has come: the next waiting step may play.</summary>
    public void PlayVisualStates()
    {
        if (waiting.Count == 0) return;
        playing.Add(waiting[0]);
        waiting.RemoveAt(0);
        if (playing.Count == 1) PlayFirst();
    }

    internal void PlayNextVisualState()
    {
        playing.RemoveAt(0);
        PlayFirst();
    }

    void PlayFirst()
    {
        while (playing.Count > 0 && playing[0].Start(game.TaskManager)) playing.RemoveAt(0);
    }

    public override string ToString() => $"r{row}c{column}";
}
