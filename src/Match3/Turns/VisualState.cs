namespace SparkVale.MatchGame;

/// <summary>One step of a cell's hit animation: its tasks play together, the next step starts when all have reported.</summary>
public sealed class VisualState(CellView cell)
{
    int open;

    public List<TaskBase> Tasks { get; } = new(2);

    public void Add(TaskBase? task)
    {
        if (task is not { State: null }) return;
        task.State = this;
        Tasks.Add(task);
    }

    /// <summary>True when it is over already.</summary>
    internal bool Start(TaskManager manager)
    {
        // One more than there are, so that tasks which answer at once cannot end the step before all have started.
        open = 1 + Tasks.Count(task => !task.IsRemoved);
        foreach (var task in Tasks)
            if (!task.IsRemoved) manager.Start(task);
        return --open == 0;
    }

    internal void Free() => cell.PlayVisualStates();

    internal void TaskCompleted()
    {
        if (--open == 0) cell.PlayNextVisualState();
    }

    public override string ToString() => $"{cell} ({open} open)";
}
