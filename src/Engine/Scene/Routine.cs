using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// A script that takes many frames: an iterator of waits, and the stack of the children it has called. However it ends, the
/// <c>using</c> and <c>finally</c> blocks of all of them run, the innermost first.
/// </summary>
public sealed class Routine
{
    /// <summary>A loop whose waits are all over at once would freeze the game: after this many steps in a frame it fails instead.</summary>
    const int MostStepsInFrame = 10_000;

    readonly Stack<(IEnumerator<Wait> Steps, Action? Rescue)> calls = new();
    Wait wait;
    double waited;
    bool isStepping, isStopped;

    internal Routine(Component owner, IEnumerable<Wait> steps, Action? rescue)
    {
        Owner = owner;
        calls.Push((steps.GetEnumerator(), rescue));
    }

    internal Component Owner { get; }

    public bool IsRunning => !isStopped && calls.Count > 0;

    /// <summary>
    /// Ends the routine and its children, and gives back what they hold. Called from inside the routine's own step, that step
    /// runs on to its next <c>yield</c>, and everything is given back there.
    /// </summary>
    public void Stop()
    {
        if (!IsRunning) return;
        isStopped = true;
        if (!isStepping) Unwind();
    }

    /// <summary>Counts the frame's time, and takes steps if the wait is over.</summary>
    internal void Advance(float seconds, float realSeconds)
    {
        waited += wait.IsReal ? realSeconds : seconds;
        if (waited < wait.Time) return;
        isStepping = true;
        for (int steps = 0; IsRunning; steps++)
        {
            try
            {
                if (steps >= MostStepsInFrame) throw new InvalidOperationException($"A routine of {Owner.GetType().Name} never waits");
                if (!TryStep()) break;
            }
            catch (Exception exception)
            {
                Log.Error(exception);
                Fail(canBeRescued: steps <= MostStepsInFrame);
            }
        }
        isStepping = false;
        if (isStopped) Unwind();
    }

    /// <returns>False when the routine has to wait for a later frame.</returns>
    bool TryStep()
    {
        if (wait.Condition?.Invoke() == false) return false;
        (wait, waited) = (default, 0);
        if (isStopped) return false; // by its own condition
        var steps = calls.Peek().Steps;
        if (!steps.MoveNext()) EndCall();
        else if (steps.Current is { Child: { } child, Rescue: var rescue }) calls.Push((child.GetEnumerator(), rescue));
        else return (wait = steps.Current).Condition != null;
        return true;
    }

    /// <summary>Ends the calls up to the nearest one that has a rescue, and calls that.</summary>
    void Fail(bool canBeRescued)
    {
        wait = default;
        while (calls.Count > 0)
        {
            if (EndCall() is not { } rescue || isStopped || !canBeRescued && calls.Count > 0) continue;
            Log.Guard(rescue);
            return;
        }
    }

    void Unwind()
    {
        Log.Guard(wait.Cancel);
        wait = default;
        while (calls.Count > 0) EndCall();
    }

    /// <returns>The rescue of the call that has ended.</returns>
    Action? EndCall()
    {
        var (steps, rescue) = calls.Pop();
        Log.Guard(static it => it.Dispose(), steps);
        return rescue;
    }
}
