using SparkVale.Engine;

namespace SparkVale.Game.Accounts;

/// <summary>What the player may type: printable ASCII, and the Cyrillic letters from А to я.</summary>
static class TypedText
{
    /// <summary>A field takes more than it keeps, so that what is removed from a pasted text costs no room.</summary>
    public const int RoomInField = 200;

    public static string Allowed(string text, int mostLetters) =>
        string.Concat(text.Where(letter => letter is (>= ' ' and <= '~') or (>= '\u0410' and <= '\u044F')).Take(mostLetters));

    /// <summary>The caret stays where it is unless something is taken out.</summary>
    public static void Keep(this TextField field, string text)
    {
        if (field.Text != text) field.Text = text;
    }
}
