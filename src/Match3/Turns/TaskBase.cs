namespace SparkVale.MatchGame;

/// <summary>
/// One animated change. <see cref="Settle"/> does what is left to do on the board: once, when its batch starts, in the order in
/// which the tasks were added. <see cref="Run"/> then shows it, knows the outcome and decides nothing.
/// </summary>
public abstract class TaskBase(GameControllerBase game) : ICueOwner
{
    protected readonly GameControllerBase game = game;
    Cue? cue;

    /// <summary>Set when a cell's queue starts this task instead of the batch.</summary>
    internal VisualState? State { get; set; }

    /// <summary>The batch it was started with; 0 while it is only collected.</summary>
    internal int Batch { get; set; }

    internal bool IsRemoved { get; set; }

    public bool IsTaskCompleted { get; private set; }

    protected internal abstract void Run();

    protected internal virtual void Settle() { }

    protected void Show(Cue cue)
    {
        this.cue = cue;
        game.Stage.Play(cue);
    }

    /// <summary>The rules need not wait for it any longer. Only the first report counts.</summary>
    protected void OnTaskCompleted()
    {
        if (IsTaskCompleted) return;
        IsTaskCompleted = true;
        game.TaskManager.NotifyForCompletedTask(this);
        State?.TaskCompleted();
    }

    /// <summary>Ends also what is seen of it.</summary>
    internal void ForceStop()
    {
        IsTaskCompleted = true;
        if (cue is { IsOver: false }) cue.Cut(game.Stage);
    }

    /// <summary>Another task shows more than this one. If it has not begun, it never will, unless a wave has still to come to it.</summary>
    internal void GiveWay()
    {
        if (State == null) game.TaskManager.RemoveTask(this);
    }

    /// <summary>At its progress point the board goes on, unless something is still on its way to its cell.</summary>
    public virtual void OnMark(Cue cue, Mark mark)
    {
        if (mark.Kind == MarkKind.Progress && !cue.Moves) OnTaskCompleted();
    }

    public virtual void OnDone(Cue cue) => OnTaskCompleted();
}
