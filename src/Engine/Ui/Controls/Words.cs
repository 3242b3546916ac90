using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>What stands on a control: a term, in the player's language, or what somebody tells in each frame.</summary>
public readonly struct Words
{
    readonly Func<string> text;

    public Words(Func<string> text) => this.text = text;
    public Words(string term) => text = () => Context.Current.Find<Terms>()?[term] ?? term;
    public static implicit operator Words(string term) => new(term);

    /// <param name="room">Points that it may take; a longer text becomes smaller.</param>
    internal Label Label(float size, Ink ink, float room, SKTextAlign align = SKTextAlign.Center, int lines = 1) => new(text, size, ink);

    internal float Width(float size) => text().Length * size * 0.55f;
}
