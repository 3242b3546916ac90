namespace SparkVale.Engine;

/// <summary>A component that gives its node one of the colours of the motion book. Shards and sparks on that node take the colour.</summary>
public interface IColoured { string Colour { get; } }

/// <summary>A colour in three shades: light, middle, deep.</summary>
sealed record Glaze(string Name, int Index, SKColor[] Shades);

/// <summary>A fixed colour, or one of the three shades of the node's own colour.</summary>
readonly record struct Shade(SKColor Colour, int Own = -1)
{
    static readonly string[] names = ["light", "middle", "deep"];

    public static Shade Parse(string? text)
    {
        if (text == null) return new(SKColors.White);
        int own = Array.IndexOf(names, text);
        return own >= 0 ? new(default, own) : new(SKColor.Parse(text));
    }

    public SKColor Of(Glaze glaze) => Own < 0 ? Colour : glaze.Shades[Own];

    /// <summary>The colour at a share from 0 to 1 of a gradient.</summary>
    public static SKColor Mix(Shade[] gradient, Glaze glaze, float share)
    {
        Span<SKColor> colours = stackalloc SKColor[gradient.Length];
        for (int i = 0; i < colours.Length; i++) colours[i] = gradient[i].Of(glaze);
        return Gradient.At(colours, share);
    }
}

/// <summary>Alternative pictures. {colour} in a name is replaced by the name of the colour.</summary>
sealed class Variants(string[] names, MotionBook book)
{
    readonly Picture?[] found = new Picture?[names.Length * book.Colours.Count];

    public int Count => names.Length;

    /// <summary>There are no gold pictures: the yellow ones stand in for them.</summary>
    public static string Name(string name, string colour) => name.Replace("{colour}", colour == "gold" ? "yellow" : colour);

    public Picture Find(Pictures pictures, int which, Glaze glaze) =>
        found[which + names.Length * glaze.Index] ??= pictures[Name(names[which], glaze.Name)];
}
