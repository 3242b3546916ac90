namespace SparkVale.MatchGame;

/// <summary>
/// Collects tasks and runs them as batches. No answer of the stage ever continues the rules: it only counts down.
/// <see cref="TryClose"/>, called by the turn's loop, notices that the batch is over.
/// </summary>
public sealed class TaskManager
{
    readonly Queue<TaskBase> ready = new();
    List<TaskBase> accumulated = [];
    List<TaskBase> running = [];
    int open, shown;
    bool isStarting;

    public int Batches { get; private set; }

    /// <summary>How often a batch waited for hits that no wave would ever reach. Tests expect 0.</summary>
    public int Strandings { get; private set; }

    public IReadOnlyList<TaskBase> AccumulatedTasks => accumulated;

    /// <param name="firstTask">Before all that have been collected so far.</param>
    public void AddTask(TaskBase task, bool firstTask = false) => accumulated.Insert(firstTask ? 0 : accumulated.Count, task);

    /// <summary>Takes a task out of the batch that has not started yet, and out of its cell's queue.</summary>
    public void RemoveTask(TaskBase task) => task.IsRemoved |= task.Batch == 0;

    /// <summary>Starts what has been collected. True when all of it is over already.</summary>
    public bool ProcessTask()
    {
        if (running.Count > 0) throw new InvalidOperationException("A batch is still running.");
        (accumulated, running) = (running, accumulated);
        if (running.Count == 0) return true;
        Batches++;
        open = 0;
        foreach (var task in running)
            if (!task.IsRemoved) task.Settle();
        foreach (var task in running)
        {
            if (task.IsRemoved) continue;
            task.Batch = Batches;
            open++;
            if (task.State == null) ready.Enqueue(task);
        }
        StartReady();
        return TryClose();
    }

    /// <summary>True when no batch runs. Closes the batch when its last task has reported.</summary>
    public bool TryClose()
    {
        while (open > 0 && shown == 0) FreeStranded();
        if (open > 0) return false;
        running.Clear();
        return true;
    }

    /// <summary>Starts a task now, or right after the one that is just being started.</summary>
    internal void Start(TaskBase task)
    {
        ready.Enqueue(task);
        StartReady();
    }

    internal void NotifyForCompletedTask(TaskBase task)
    {
        if (task.Batch != Batches || task.IsRemoved) return;
        open--;
        shown--;
    }

    /// <summary>Leaving the level: no cue of the running batch is answered any more.</summary>
    public void ForceClean()
    {
        accumulated.Clear();
        ready.Clear();
        foreach (var task in running) task.ForceStop();
        running.Clear();
        open = shown = 0;
    }

    void FreeStranded()
    {
        Strandings++;
        int before = open;
        foreach (var task in running)
            if (task is { IsRemoved: false, IsTaskCompleted: false }) task.State?.Free();
        if (shown == 0 && open == before) open = 0;
    }

    void StartReady()
    {
        if (isStarting) return;
        isStarting = true;
        try
        {
            while (ready.TryDequeue(out var task))
            {
                if (task.Batch == Batches && !task.IsRemoved) shown++;
                task.Run();
            }
        }
        finally
        {
            isStarting = false;
        }
    }

    /// <summary>What the running batch still waits for.</summary>
    public override string ToString() => string.Join(", ", running
        .Where(task => task is { IsRemoved: false, IsTaskCompleted: false })
        .Select(task => task.GetType().Name + (task.State == null ? "" : $" in {task.State}")));
}
