using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// The text of a control: a term, shown in the player's language; a string without letters, such as "3"; a function that is asked in
/// each frame; or <see cref="Plain"/> text.
/// </summary>
public readonly struct Words
{
    readonly string plain = "";
    readonly object?[] values = [];
    readonly Func<string>? live;

    public Words(Func<string> text) => live = text;

    /// <param name="values">For the places in the term's text.</param>
    public Words(string term, params object?[] values) => (plain, this.values) = (term, values);

    /// <summary>Shown as it stands, never looked up as a term: for names of players. Within rich text see <see cref="Markup.Escape"/>.</summary>
    public static Words Plain(string text) => new(text) { IsPlain = true };

    public static implicit operator Words(string term) => new(term);

    bool IsPlain { get; init; }
    bool IsTerm => !IsPlain && plain.Any(char.IsLetter);

    /// <param name="room">Points that it may take; a longer text becomes smaller.</param>
    internal Label Label(float size, Ink ink, float room, SKTextAlign align = SKTextAlign.Center, int lines = 1)
    {
        var style = new TextStyle(size, ink) { Width = room, Align = align, Lines = lines };
        if (live != null) return new(live, style);
        return IsTerm ? new Label("", style).Say(plain, values) : new(plain, style);
    }

    internal float Width(float size) =>
        Lettering.Width(live?.Invoke() ?? (IsTerm ? Context.Current.Find<Terms>()?.Translate(plain, values) ?? plain : plain), size);
}
