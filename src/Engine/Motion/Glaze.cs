namespace SparkVale.Engine;

/// <summary>A thing that has one of the colours of the motion book: its shards and sparks take it.</summary>
public interface IColoured { string Colour { get; } }

/// <summary>A colour in three shades: light, middle, deep.</summary>
sealed record Glaze(string Name, int Index, SKColor[] Shades);

/// <summary>A colour as such, or a shade of the thing's own.</summary>
readonly record struct Shade(SKColor Colour, int Own = -1)
{
    static readonly string[] names = ["light", "middle", "deep"];

    public static Shade Parse(string? text) =>
        text == null ? new(SKColors.White) : Array.IndexOf(names, text) is >= 0 and var own ? new(default, own) : new(SKColor.Parse(text));

    public SKColor Of(Glaze glaze) => Own < 0 ? Colour : glaze.Shades[Own];
}

/// <summary>Pictures that take turns, with {colour} in their names where there is one for each colour.</summary>
sealed class Variants(string[] names, MotionBook book)
{
    readonly Picture?[] found = new Picture?[names.Length * book.Colours.Count];

    public int Count => names.Length;

    /// <summary>What has no colour of its own takes that of its tints, or else the yellow one.</summary>
    public static string Name(string name, string colour) => name.Replace("{colour}", colour == "gold" ? "yellow" : colour);

    public Picture Find(Pictures pictures, int which, Glaze glaze) =>
        found[which + names.Length * glaze.Index] ??= pictures[Name(names[which], glaze.Name)];
}
