using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>A hit on a cell. With a visual state, the tasks that show it wait there until a blast's wave reaches the cell.</summary>
public readonly record struct KillEnemyParams(CellView Cell, VisualState? VisualState);

/// <summary>One square of the board: what stands in it, how it takes a hit, and the queue of hits that have still to be seen.</summary>
public sealed class CellView(GameControllerBase game, int row, int column)
{
    readonly List<VisualState> waiting = [], playing = [];

    /// <summary>What waits for a wave without being a hit on the cell.</summary>
    VisualState? other;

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

    /// <summary>The player has chosen it with a click.</summary>
    public void OnSelect()
    {
        Log.Info($"Cell: {this} celected");
        game.SelectElementController.Select(this);
    }

    public void OnDeselect()
    {
        game.SelectElementController.Deselect();
        Log.Info($"Cell: {this} deselected");
    }

    /// <summary>Clears the cell after a match, a blast or a booster; blockers above it have had their say already.</summary>
    public void EmptyCell(bool isSaveVisualStates) => Hit(isSaveVisualStates);

    /// <summary>The hammer strikes the cell. Only what is named here takes it otherwise than any other hit.</summary>
    public void BombEmptyCell(bool isSaveVisualStates)
    {
        switch (ElementView)
        {
            case GameElementBeeView or GameElementCrystalBallView or GameElementMultilevelStoneView:
            case GameElementBearView or GameElementWeightView or BonusStarElementView:
                Hit(isSaveVisualStates, isWhole: true);
                break;
            case GameElementLampView:
                Hit(isSaveVisualStates, reachesCarpet: true);
                break;
            case GameElementSecretsBoxView or GameElementSandBankView or GameElementPearlBankView:
                Hit(isSaveVisualStates, reachesCarpet: false);
                break;
            default:
                Hit(isSaveVisualStates);
                break;
        }
    }

    /// <param name="isWhole">What stands there goes, whatever it thinks of it.</param>
    /// <param name="reachesCarpet">Else the carpet is hit when nothing is left above it, or what is left lets hits through.</param>
    void Hit(bool isSaveVisualStates, bool isWhole = false, bool? reachesCarpet = null)
    {
        if (IsHole) return;
        var state = isSaveVisualStates ? AddVisualState() : null;
        var hit = new KillEnemyParams(this, state);
        var view = ElementView;
        bool isGone = view != null && (isWhole || view.TryKill(hit));
        var carpet = reachesCarpet ?? (view == null || isGone || view.ElementModel.CanDestroyElementUnder) ? TryKillCarpet() : null;
        if (isGone) view!.LeaveCell(hit);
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

    /// <summary>Whether a wave will bring anything to be seen here.</summary>
    public bool HasVisualStates => waiting.Count > 0 || other != null;

    public TaskBase? TryKillCarpet() => CarpetView?.TryKill(this);

    public void ForgetVisualStates()
    {
        waiting.Clear();
        playing.Clear();
        other = null;
    }

    /// <summary>Lets a task wait with the first step that a wave has still to play here; false when there is none.</summary>
    public bool CheckingTasksInVisualState(TaskBase task)
    {
        OldestVisualState?.Add(task);
        return waiting.Count > 0;
    }

    /// <summary>Lets a task wait for the next wave, though nothing has hit the cell so far.</summary>
    public void AddOtherTasks(TaskBase task) => (other ??= new(this)).Add(task);

    /// <summary>What waits besides joins the first step.</summary>
    public void TasksInVisual()
    {
        if (other == null) return;
        if (waiting.Count == 0) waiting.Add(other);
        else waiting[0].Join(other);
        other = null;
    }

    /// <summary>What waits may be seen, one step after the other.</summary>
    /// <param name="isOneByOne">Only the next step, as a wave has come; else all of them.</param>
    public void PlayVisualStates(bool isOneByOne)
    {
        bool isPlaying = playing.Count > 0;
        for (int left = isOneByOne ? Math.Min(1, waiting.Count) : waiting.Count; left > 0; left--)
        {
            playing.Add(waiting[0]);
            waiting.RemoveAt(0);
        }
        if (!isPlaying) PlayFirst();
    }

    /// <summary>What plays now runs out; what was to follow it waits for another wave.</summary>
    public void StopPlayingVisualStates()
    {
        waiting.AddRange(playing);
        playing.Clear();
    }

    internal void PlayNextVisualState(VisualState ended)
    {
        if (playing.Count == 0 || playing[0] != ended)
        {
            waiting.Remove(ended); // it was stopped, and has run out
            return;
        }
        playing.RemoveAt(0);
        PlayFirst();
    }

    void PlayFirst()
    {
        while (playing.Count > 0 && playing[0].Start(game.TaskManager)) playing.RemoveAt(0);
    }

    public override string ToString() => $"r{row}c{column}";
}
