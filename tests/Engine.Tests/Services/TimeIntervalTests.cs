/*
 * Checks that a daily count survives within its day and starts anew after it. The scene reads the
 * time from a field of the test, which moves the clock by setting it, while a fresh context over a
 * temporary folder holds the stored values. Load decides about the reset, and PlusOneView then
 * raises the count.
 */
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Services;

public sealed class TimeIntervalTests : IDisposable
{
    readonly TempFolder home = new();
    DateTime now = new(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    public TimeIntervalTests() => FreshContext.Begin(files: home.Files);

    public void Dispose() => home.Dispose();

    class Videos : TimeInterval
    {
        public int Seen { get; private set; }
        public override int GetCurrent => Seen;
        public override bool Check() => false;
        public override void ResetParam() => Seen = current = 0;
        public override void Save(int curr) => Seen = curr;
    }

    sealed class Offers : Videos;

    [Fact]
    public void Every_count_begins_anew_once_a_day()
    {
        var scene = new Scene(() => now);
        // Both load one after the other, so the reset of the first must not use up the new day for
        // the second.
        Videos[] counts = [scene.Root.Add(new Videos()), scene.Root.Add(new Offers())];

        void Load(double hoursLater, int seenThen)
        {
            now = now.AddHours(hoursLater);
            foreach (var count in counts) count.Load();
            Assert.All(counts, count => Assert.Equal(seenThen, count.Seen));
            foreach (var count in counts) count.PlusOneView();
        }

        Load(0, seenThen: 0);
        // The date has changed, but only 23 hours have passed. The next two make 25 and bring the
        // reset.
        Load(23, seenThen: 1);
        Load(2, seenThen: 0);
        Load(1, seenThen: 1);
        Load(-24 * 400, seenThen: 0); // the clock was a year ahead
        Load(1, seenThen: 1);

        Prefs.Platform.Set("lastTotalDayVisit", $"{long.MaxValue}"); // a number, but no date
        Load(1, seenThen: 0);
    }

    [Fact]
    public void What_is_counted_after_a_clear_stays()
    {
        var count = new Scene(() => now).Root.Add(new Videos());
        count.Clear();
        count.PlusOneView();
        // This is the first Load, so Clear must have begun the day already.
        count.Load();
        Assert.Equal(1, count.Seen);
    }
}
