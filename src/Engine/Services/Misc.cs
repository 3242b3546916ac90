using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Formats times, counts and colours for display, and makes random choices that no rule depends on.</summary>
public static class Misc
{
    const int Minute = 60, Hour = 3600, Day = 86_400;

    /// <summary>For looks only. No rule draws from it, so a level stays the same whatever is shown.</summary>
    static RandomSource Random => Context.Current.Get(static () => new RandomSource(Entropy.NewSeed()));

    static Terms Terms => Context.Current.Get<Terms>();

    /// <summary>Rounds to a step that grows with the time.</summary>
    /// <param name="byDays">From a day on, to whole days.</param>
    public static int RoundTime(int seconds, bool byDays)
    {
        int step = seconds switch
        {
            < Minute => 1,
            <= 5 * Minute => Minute,
            < Hour => 5 * Minute,
            >= Day when byDays => Day,
            _ => Hour,
        };
        return step * (int)MathF.Round((float)seconds / step);
    }

    public static int RoundTo5Or0(int toRound) => toRound - toRound % 5 + (toRound % 5 < 3 ? 0 : 5);

    /// <summary>The two largest units: days and hours, hours and minutes, or minutes and seconds.</summary>
    public static string LeftTimeWithHourToString(float seconds)
    {
        var time = Time(seconds);
        var (large, small) = time.Days > 0 ? (time.Days, time.Hours) : time.Hours > 0 ? (time.Hours, time.Minutes) : (time.Minutes, time.Seconds);
        return $"{large:D2}:{small:D2}";
    }

    /// <summary>Minutes and seconds of the last hour.</summary>
    public static string LeftTimeToString(float seconds) => $"{Time(seconds).Minutes:D2}:{Time(seconds).Seconds:D2}";

    /// <summary>A countdown: as 04:59, and in hours and minutes with their units while there are hours.</summary>
    public static string Countdown(int seconds) => seconds < Hour ? LeftTimeToString(seconds) : GetTime(seconds);

    /// <summary>One or two numbers with their units.</summary>
    public static string GetTime(float seconds)
    {
        var (large, unit, small, smallUnit) = Split(seconds);
        return smallUnit == "" ? $"{large}{TranslateTime(unit)}" : $"{large}{TranslateTime(unit)} {small:D2}{TranslateTime(smallUnit)}";
    }

    /// <summary>As <see cref="GetTime"/>, but numbers and units are separate items, and a second number of 0 is left out.</summary>
    public static List<string> LeftTimeToStringList(float seconds)
    {
        var (large, unit, small, smallUnit) = Split(seconds);
        List<string> texts = [$"{large}", TranslateTime(unit)];
        if (small > 0) texts.AddRange([unit == "term_M" ? $"{small:D2}" : $"{small}", TranslateTime(smallUnit)]);
        return texts;
    }

    public static string TranslateTime(string term) => Terms.Translate(term);

    public static string CountToString(int count) => count switch
    {
        <= 9_999 => $"{count}",
        <= 999_999 => string.Create(Terms.Culture, $"{count / 1e3f:0.00}k"),
        <= 999_999_999 => string.Create(Terms.Culture, $"{count / 1e6f:0.00}m"),
        _ => string.Create(Terms.Culture, $"{count / 1e9f:0.00}B"),
    };

    public static T GetRandom<T>(IReadOnlyList<T> list) => list[Random.Next(list.Count)];

    public static void Shuffle<T>(IList<T> list) => Random.Shuffle(list);

    public static bool RandomBool() => Random.Next(2) == 1;

    /// <summary>A colour from six hex digits, without a leading #.</summary>
    public static SKColor HexToColor(string hex) => new(Convert.ToUInt32(hex[..6], 16) | 0xFF000000);

    /// <summary>The Roman numeral of a prestige rank, taken from the start of its title.</summary>
    public static string GetPrestigeRankRomanNumber(int rank) => Terms.Translate($"leaderboards_prestige_category{rank}").Split(' ')[0];

    /// <summary>The title without that numeral.</summary>
    public static string GetPrestigeRankName(int rank) => Terms.Translate($"leaderboards_prestige_category{rank}").Split(' ', 2)[^1];

    /// <summary>The translated name of a quest's location: "loc03q02" is played in "loc03".</summary>
    public static string GetQuestLocationName(string questId) => Terms.Translate(questId.Split('q')[0] + "_name");

    public static bool IsQuestFinisher(string questName) => questName.StartsWith("fin", StringComparison.Ordinal);

    static TimeSpan Time(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));

    static (int Large, string Unit, int Small, string SmallUnit) Split(float seconds) => (int)MathF.Ceiling(seconds) switch
    {
        < Minute and var s => (s, "term_S", 0, ""),
        < Hour and var s => (s / Minute, "term_M", s % Minute, "term_S"),
        < Day and var s => (s / Hour, "term_H", s % Hour / Minute, "term_M"),
        var s => (s / Day, "term_D", s % Day / Hour, "term_H"),
    };
}
