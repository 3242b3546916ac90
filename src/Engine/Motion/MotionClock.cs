using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>The kinds of event that a motion schedules.</summary>
enum Moment : byte { Begin, Part, Sound, Event, Reach, Arrival, Report, End, Call }

readonly record struct Due(Moment What, Playing? Playing, int Number = 0, int Item = 0, Action? Call = null);

/// <summary>A timeline with its scheduled events.</summary>
sealed class MotionClock
{
    readonly PriorityQueue<Due, (double Time, int Order)> due = new();
    int order;

    /// <summary>In seconds. While an event is handled, this is the time for which it was due, not that of the frame.</summary>
    public double Now { get; private set; }

    public void At(double time, Due what) => due.Enqueue(what, (time, order++));

    /// <summary>Handles all events that are due in order, including those that are scheduled meanwhile.</summary>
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
