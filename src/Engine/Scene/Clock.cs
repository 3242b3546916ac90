using System.Runtime.CompilerServices;

namespace SparkVale.Engine;

/// <summary>The time of a running game. Only <see cref="Scene.Advance"/> moves it, so that a test can play an hour at once.</summary>
/// <param name="wall">Gives the date and time in UTC.</param>
/// <param name="zone">By default that of the device.</param>
public sealed class Clock(Func<DateTime> wall, TimeZoneInfo? zone = null)
{
    /// <summary>The most seconds that one frame counts for movement, so that nothing jumps after a long frame.</summary>
    const double LongestStep = 0.1;

    /// <summary>
    /// Whoever adds up seconds in a float begins anew after so many, which is three hours. The sum of days is so large that a frame's
    /// seconds no longer change it, and what it moves would stand still. Whatever swings once in 2π seconds notices nothing.
    /// </summary>
    public const float Round = 1719 * MathF.Tau;

    readonly Hold scaleHold = new("time scale");
    readonly List<StrongBox<float>> heldScales = [];

    /// <summary>Real seconds since the start.</summary>
    public double Now { get; private set; }

    public long Frame { get; private set; }

    /// <summary>The standard time scale, set once at the start. To change it for a while, use <see cref="HoldScale"/>.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>The time scale in force: that of the newest token that is still held, else the standard one.</summary>
    public float CurrentScale => heldScales.Count > 0 ? heldScales[^1].Value : Scale;

    /// <summary>This frame's seconds of game time: <see cref="RealDelta"/> times the time scale.</summary>
    public float Delta { get; private set; }

    /// <summary>This frame's real seconds, at most 0.1.</summary>
    public float RealDelta { get; private set; }

    /// <summary>This frame's real seconds, without a limit.</summary>
    public double FullDelta { get; private set; }

    public DateTime UtcNow => wall();
    public DateTime LocalNow => LocalIn(0);

    TimeZoneInfo Zone => zone ?? TimeZoneInfo.Local;

    /// <summary>What the clock on the wall will show in so many seconds.</summary>
    public DateTime LocalIn(double seconds) => TimeZoneInfo.ConvertTimeFromUtc(wall().AddSeconds(seconds), Zone);

    /// <summary>Until the clock on the wall shows this. Summer time may begin or end meanwhile.</summary>
    public double SecondsUntil(DateTime local) =>
        (local - Zone.GetUtcOffset(DateTime.SpecifyKind(local, DateTimeKind.Unspecified)) - wall()).TotalSeconds;

    /// <summary>Runs game time at another scale, 0 for a pause, until the token is given back.</summary>
    public IDisposable HoldScale(float scale, string reason)
    {
        var held = new StrongBox<float>(scale);
        heldScales.Add(held);
        return scaleHold.Take(reason, released: () => heldScales.Remove(held));
    }

    internal void Advance(double seconds)
    {
        Frame++;
        Now += FullDelta = seconds;
        RealDelta = (float)Math.Min(seconds, LongestStep);
        Delta = RealDelta * CurrentScale;
    }
}
