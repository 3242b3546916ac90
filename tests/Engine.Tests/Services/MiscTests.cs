/*
 * Checks the small helpers of Misc for rounding, texts and chance. The constructor writes a table
 * of terms to a temporary directory and adds it to the context, since unit letters and names are
 * looked up there; Dispose deletes the directory again.
 */
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Services;

public sealed class MiscTests : SceneTest
{
    readonly string terms = Directory.CreateTempSubdirectory("terms-").FullName;

    public MiscTests()
    {
        File.WriteAllLines(Path.Combine(terms, "en.csv"),
            ["term,en", "term_S,s", "term_M,m", "term_H,h", "term_D,d", "loc03_name,Mill Bank", "leaderboards_prestige_category4,IV Neighbour"]);
        Context.Current.Add(new Terms(terms));
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(terms, recursive: true);
    }

    /// <summary>
    /// Up to a minute nothing is rounded; 90 s, midway between one and two minutes, goes up. With
    /// byDays, 25 hours become one day.
    /// </summary>
    [Theory]
    [InlineData(59, false, 59)]
    [InlineData(90, false, 120)]
    [InlineData(300, false, 300)]
    [InlineData(301, false, 300)]
    [InlineData(3_599, false, 3_600)]
    [InlineData(90_000, true, 86_400)]
    [InlineData(90_000, false, 90_000)]
    public void Times_are_rounded_the_more_the_longer_they_are(int seconds, bool byDays, int rounded) =>
        Assert.Equal(rounded, Misc.RoundTime(seconds, byDays));

    /// <summary>
    /// The clock forms drop a fraction, while the forms with units round it up, so 59.2 becomes 1m
    /// 00s. 3,725 s is 1 h 2 min 5 s: one clock form shows hours and minutes, the other minutes and
    /// seconds without the hours. The list leaves out parts that are zero.
    /// </summary>
    [Theory]
    [InlineData(59, "00:59", "00:59", "59s", "59 s")]
    [InlineData(59.2f, "00:59", "00:59", "1m 00s", "1 m")]
    [InlineData(61, "01:01", "01:01", "1m 01s", "1 m 01 s")]
    [InlineData(3_600, "01:00", "00:00", "1h 00m", "1 h")]
    [InlineData(3_725, "01:02", "02:05", "1h 02m", "1 h 2 m")]
    [InlineData(90_061, "01:01", "01:01", "1d 01h", "1 d 1 h")]
    public void Times_are_shown_in_their_two_largest_units(float seconds, string withHours, string minutes, string withUnits, string inParts)
    {
        Assert.Equal((withHours, minutes, withUnits),
            (Misc.LeftTimeWithHourToString(seconds), Misc.LeftTimeToString(seconds), Misc.GetTime(seconds)));
        Assert.Equal(inParts, string.Join(' ', Misc.LeftTimeToStringList(seconds)));
    }

    [Fact]
    public void Counts_colours_and_names_have_their_forms()
    {
        Assert.Equal(["9999", "10.00k", "12.35k", "1.00m", "2.00B"],
            new[] { 9_999, 10_000, 12_345, 1_000_000, 2_000_000_000 }.Select(Misc.CountToString));
        Assert.Equal([10, 15, 15], new[] { 12, 13, 15 }.Select(Misc.RoundTo5Or0));
        Assert.Equal(new SKColor(255, 128, 0), Misc.HexToColor("FF8000"));
        // The place comes from the term loc03_name, so only the part before the q counts. The rank
        // is the first word of its term.
        Assert.Equal(("Mill Bank", "IV"), (Misc.GetQuestLocationName("loc03q02"), Misc.GetPrestigeRankRomanNumber(4)));
        Assert.Equal((true, false), (Misc.IsQuestFinisher("fin01q01"), Misc.IsQuestFinisher("loc01q01")));
    }

    [Fact]
    public void Chance_reaches_every_item_and_a_shuffle_loses_none()
    {
        int[] all = [.. Enumerable.Range(0, 12)], shuffled = [.. all];
        Misc.Shuffle(shuffled);
        Assert.NotEqual(all, shuffled);
        Assert.Equal(all, shuffled.Order());
        // Twelve items with two sides of the coin make 24 pairs, and a thousand draws are ample to
        // see them all.
        Assert.Equal(24, Enumerable.Range(0, 1000).Select(_ => (Misc.GetRandom(all), Misc.RandomBool())).Distinct().Count());
    }
}
