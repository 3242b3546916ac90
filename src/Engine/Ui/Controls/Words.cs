using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// What stands on a control: a term, in the player's language; something without letters, such as "3"; or what somebody tells in each frame.
/// </summary>
public readonly struct Words
{
    readonly string plain = "";
    readonly object?[] values = [];
    readonly Func<string>? live;

    public Words(Func<string> text) => live = text;

    /// <param name="values">For the places in the term's text.</param>
    public Words(string term, params object?[] values) => (plain, this.values) = (term, values);

    public static implicit operator Words(string term) => new(term);

    bool IsTerm => plain.Any(char.IsLetter);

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
