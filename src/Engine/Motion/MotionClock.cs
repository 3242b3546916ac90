using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>What a motion has to do or to say at a certain time.</summary>
enum Moment : byte { Begin, Part, Sound, Event, Reach, Arrival, Report, End, Call }

readonly record struct Due(Moment What, Playing? Playing, int Number = 0, int Item = 0, Action? Call = null);

/// <summary>A time line and all that is due on it.</summary>
sealed class MotionClock
{
    readonly PriorityQueue<Due, (double Time, int Order)> due = new();
    int order;

    /// <summary>Seconds. While something is being done: the time for which it was due, not that of the frame.</summary>
    public double Now { get; private set; }

    public void At(double time, Due what) => due.Enqueue(what, (time, order++));

    /// <summary>Does all that is due, in its order; that may make more due.</summary>
    public void Advance(float seconds, Action<Due, double> act)
    {
        double end = Now + seconds;
        while (due.TryPeek(out var next, out var when) && when.Time <= end)
        {
            due.Dequeue();
            Now = Math.Max(Now, when.Time);
            try { act(next, when.Time); }
            catch (Exception exception) { Log.Error(exception); }
        }
        Now = end;
    }
}
