namespace SparkVale.Engine;

/// <summary>The running routines of a scene. A routine is stopped at the moment its owner is disabled or destroyed.</summary>
public sealed class Routines(Clock clock)
{
    readonly List<Routine> running = [];

    /// <summary>Starts a routine and takes its first step inside this call.</summary>
    /// <param name="rescue">Called when an exception has ended the routine, after it has given back what it held. Not when it is stopped.</param>
    public Routine Start(Component owner, IEnumerable<Wait> steps, Action? rescue = null)
    {
        var routine = new Routine(owner, steps, rescue);
        running.Add(routine); // before the first step, which may already stop all routines of the owner
        routine.Advance(0, 0);
        return routine;
    }

    public void StopAll(Component owner)
    {
        for (int i = 0, count = running.Count; i < count; i++)
            if (running[i].Owner == owner) running[i].Stop();
    }

    /// <summary>Routines that are started meanwhile take their second step in the next frame.</summary>
    internal void Advance()
    {
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var routine = running[i];
            if (!routine.Owner.IsAwake) routine.Stop(); // it was started on a disabled owner
            if (routine.IsRunning) routine.Advance(clock.Delta, clock.RealDelta);
        }
        running.RemoveAll(static routine => !routine.IsRunning);
    }
}
