using SparkVale.Engine;

namespace SparkVale.Game.Player;

/// <summary>
/// The time by which a profile counts, in seconds since 1970: taken once from the device or the server, and from then on the
/// time that really passed. Whoever turns the device's clock back while the game runs changes nothing.
/// </summary>
public sealed class GameTime(Clock clock)
{
    /// <summary>While a computer sleeps, only its wall clock goes on. Less than this is the difference between two good clocks.</summary>
    const double Slept = 10;

    DateTime start;
    double began;

    public double RealTime => (start - DateTime.UnixEpoch).TotalSeconds + Passed;

    /// <summary>By the clock on the player's wall, who may travel or put it to summer time: since local midnight of 1970-01-01.</summary>
    public double LocalTime => (start.AddSeconds(Passed).ToLocalTime() - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Seconds by which the device's clock has been put back since this time was taken from it.</summary>
    public double AheadOfDevice => RealTime - OnDevice(clock) is var ahead and > Slept ? ahead : 0;

    double Passed => clock.Now - began;

    public static double OnDevice(Clock clock) => (clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <exception cref="ArgumentOutOfRangeException">No calendar has this time, which a server may have sent.</exception>
    public void Begin(double utc) => (start, began) = (DateTime.UnixEpoch.AddSeconds(utc), clock.Now);

    /// <summary>Takes the hours into account that the computer slept.</summary>
    public void CatchUp()
    {
        if (OnDevice(clock) > RealTime + Slept) Begin(OnDevice(clock));
    }
}
