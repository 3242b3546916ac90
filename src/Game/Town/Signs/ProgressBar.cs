using SparkVale.Engine;
using SparkVale.TownMap.MapObjectBehaviours;

namespace SparkVale.TownMap.Signs;

/// <summary>A bar with a countdown that its owner keeps up to date, as a laboratory does while it crafts.</summary>
public sealed class ProgressBar() : Sign("ProgressBar", Room, SignOrder.Bar)
{
    internal static readonly SKSize Room = new(164, 32);
    internal static readonly SKRect Box = new(-82, -14, 82, 14);

    int timeLeft, totalTime;

    /// <summary>In seconds.</summary>
    public void SetProgress(int timeLeft, int totalTime) => (this.timeLeft, this.totalTime) = (timeLeft, totalTime);

    protected override void Build(Node node) =>
        node.Bar(Box, () => totalTime > 0 ? 1 - (float)timeLeft / totalTime : 0, "violet", WorkBar.Time(() => timeLeft));
}

static class WorkBar
{
    /// <summary>How far a work is, and how long it still takes.</summary>
    /// <param name="left">The seconds to show, if they are to be rounded.</param>
    public static void Countdown(this Node on, SKRect box, TimedWork work, string colour, Func<double>? left = null) => on.Bar(box,
        () => work.Work is { Total: > 0 } time ? 1 - (float)(work.TimeLeft / time.Total) : 1, colour, Time(left ?? (() => work.TimeLeft)));

    public static Words Time(Func<double> left) => new(NumberText.Of(() => (int)left(), Misc.Countdown));
}
