using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>What a routine waits for before it goes on.</summary>
public readonly struct Wait
{
    internal double Time { get; private init; }
    internal bool IsReal { get; private init; }
    internal Func<bool>? Condition { get; private init; }
    internal Routine? Other { get; private init; }

    public static Wait Frame => default;
    public static Wait Seconds(float seconds) => new() { Time = seconds };
    public static Wait RealSeconds(float seconds) => new() { Time = seconds, IsReal = true };

    /// <summary>Asked in each frame, from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };

    /// <summary>Until the other has ended or was stopped.</summary>
    public static Wait For(Routine other) => new() { Other = other };
}

/// <summary>Work that takes many frames, written as if it took none.</summary>
public sealed class Routine
{
    internal Routine(Component owner, IEnumerator<Wait> steps) => (Owner, Steps) = (owner, steps);

    internal Component Owner { get; }
    internal IEnumerator<Wait> Steps { get; }
    internal Wait Waits { get; set; }
    internal double Passed { get; set; }

    public bool IsRunning { get; internal set; } = true;

    /// <summary>It takes no further step and calls nobody any more.</summary>
    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Steps.Dispose();
    }
}

/// <summary>The running routines. One ends with its owner's sleep.</summary>
public sealed class Routines(Clock clock)
{
    readonly List<Routine> running = [];

    /// <summary>The first step is taken here and now.</summary>
    public Routine Start(Component owner, IEnumerable<Wait> steps)
    {
        var routine = new Routine(owner, steps.GetEnumerator());
        GoOn(routine);
        if (routine.IsRunning) running.Add(routine);
        return routine;
    }

    public void StopAll(Component owner)
    {
        foreach (var routine in running.ToArray())
            if (routine.Owner == owner) routine.Stop();
    }

    internal void Advance()
    {
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var routine = running[i];
            if (routine.IsRunning && !routine.Owner.IsAwake) routine.Stop();
            if (!routine.IsRunning) continue;
            routine.Passed += routine.Waits.IsReal ? clock.RealDelta : clock.Delta;
            if (HasCome(routine)) GoOn(routine);
        }
        running.RemoveAll(static routine => !routine.IsRunning);
    }

    static bool HasCome(Routine routine)
    {
        var waits = routine.Waits;
        try { return routine.Passed >= waits.Time && waits.Condition?.Invoke() != false && waits.Other?.IsRunning != true; }
        catch (Exception exception)
        {
            Log.Error(exception);
            routine.Stop();
            return false;
        }
    }

    static void GoOn(Routine routine)
    {
        try
        {
            if (routine.Steps.MoveNext()) (routine.Waits, routine.Passed) = (routine.Steps.Current, 0);
            else routine.IsRunning = false;
        }
        catch (Exception exception)
        {
            Log.Error(exception);
            routine.IsRunning = false;
        }
    }
}
