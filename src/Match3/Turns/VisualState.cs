namespace SparkVale.MatchGame;

/// <summary>One step of a cell's hit animation: its tasks play together, the next step starts when all have reported.</summary>
public sealed class VisualState(CellView cell)
{
    int open, started;

    public List<TaskBase> Tasks { get; } = new(2);

    public void Add(TaskBase? task)
    {
        if (task is not { State: null }) return;
        task.State = this;
        Tasks.Add(task);
    }

    /// <summary>Takes over what waits in another step.</summary>
    internal void Join(VisualState other)
    {
        foreach (var task in other.Tasks) task.State = this;
        Tasks.AddRange(other.Tasks);
    }

    /// <summary>True when it is over already.</summary>
    internal bool Start(TaskManager manager)
    {
        open++; // tasks that answer at once cannot end the step before all have started
        while (started < Tasks.Count)
        {
            var task = Tasks[started++];
            if (task.IsRemoved) continue;
            open++;
            manager.Start(task);
        }
        return --open == 0;
    }

    internal void Free()
    {
        cell.TasksInVisual();
        cell.PlayVisualStates(isOneByOne: true);
    }

    internal void TaskCompleted()
    {
        if (--open == 0) cell.PlayNextVisualState(this);
    }

    public override string ToString() => $"{cell} ({open} open)";
}
