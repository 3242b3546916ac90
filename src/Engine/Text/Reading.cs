namespace SparkVale.Engine;

/// <summary>How long a text stays that goes by itself.</summary>
public static class Reading
{
    const float WordsPerSecond = 150 / 60f;

    /// <param name="least">Seconds for which even a short text stays.</param>
    public static float Time(string text, float least = 0) => Math.Max(least, Words(text) / WordsPerSecond);

    static int Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Count(static word => word.Any(char.IsLetterOrDigit));
}
