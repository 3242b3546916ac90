using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>Reads the values of a reply. One of another kind counts as absent.</summary>
public static class ReplyValues
{
    const int LongestName = 32;

    public static string? TextOrNull(this Table reply, string key) => reply[key] as string;

    /// <summary>Without its fraction.</summary>
    public static int? WholeOrNull(this Table reply, string key) =>
        reply[key] is double number and >= int.MinValue and <= int.MaxValue ? (int)number : null;

    /// <summary>Somebody's name as a label may show it: short, on one line, and without the brackets of markup.</summary>
    public static string? NameOrNull(this Table reply, string key) =>
        reply[key] is string name ? string.Concat(name.EnumerateRunes().Where(IsHarmless).Take(LongestName)).Trim() : null;

    static bool IsHarmless(Rune letter) => letter.Value is not ('<' or '>') && !Rune.IsControl(letter);
}
