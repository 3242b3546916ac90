namespace SparkVale.MatchGame;

/// <summary>What a phase or command waits for: the collected tasks, or another piece of the turn.</summary>
public readonly record struct Step(IEnumerator<Step>? Inner)
{
    public static Step RunTasks => default;
}

/// <summary>Drives phases and commands as one loop, however deep they call each other and however fast the stage answers.</summary>
public sealed class Script(TaskManager tasks)
{
    readonly Stack<IEnumerator<Step>> steps = new();

    public bool IsOver => steps.Count == 0;

    public void Begin(IEnumerator<Step> phase) => steps.Push(phase);

    /// <summary>Goes on as far as the stage allows; true when nothing is left to do.</summary>
    public bool Continue()
    {
        if (!tasks.TryClose()) return false;
        while (steps.TryPeek(out var top))
        {
            if (!top.MoveNext()) steps.Pop();
            else if (top.Current.Inner is { } inner) steps.Push(inner);
            else if (!tasks.ProcessTask()) return false;
        }
        // A phase that leaves tasks behind would mix them into the next turn's first batch.
        return tasks.ProcessTask();
    }

    public void Clear() => steps.Clear();
}
