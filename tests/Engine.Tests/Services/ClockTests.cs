/*
 * Checks that Clock counts real hours to a time on the wall, with a time zone made by hand so that
 * the zone of the machine does not matter.
 */
namespace SparkVale.Engine.Tests.Services;

public sealed class ClockTests
{
    /// <summary>One hour ahead of UTC, and two in summer.</summary>
    static readonly TimeZoneInfo zone = TimeZoneInfo.CreateCustomTimeZone("home", TimeSpan.FromHours(1), "home", "winter", "summer",
    [
        TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, 2, 0, 0), 3, 5, DayOfWeek.Sunday),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, 3, 0, 0), 10, 5, DayOfWeek.Sunday)),
    ]);

    /// <summary>
    /// In March, 13:00 to midnight of the next day is 35 hours on the wall, less the one skipped,
    /// so 34. In October, 14:00 gives 34 and the repeated hour makes 35.
    /// </summary>
    [Theory]
    [InlineData("2026-03-28T12:00Z", "2026-03-30T00:00", 34)]
    [InlineData("2026-10-24T12:00Z", "2026-10-26T00:00", 35)]
    [InlineData("2026-06-01T12:00Z", "2026-06-03T00:00", 34)]
    public void The_way_to_an_hour_on_the_wall_knows_of_summer_time(string now, string then, double hours)
    {
        var clock = new Clock(() => DateTime.Parse(now).ToUniversalTime(), zone);
        Assert.Equal(hours * 3600, clock.SecondsUntil(DateTime.Parse(then)));
        Assert.Equal(DateTime.Parse(then), clock.LocalIn(hours * 3600));
    }
}
