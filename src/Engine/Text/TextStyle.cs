namespace SparkVale.Engine;

/// <summary>Bold is for reading, Black for titles, keys and numbers.</summary>
public enum Weight : byte { Bold, Black }

/// <summary>Where the origin lies: at the upper edge of the lines, amid them or at their lower edge.</summary>
public enum Edge : byte { Middle, Top, Bottom }

/// <summary>How words look: dark on parchment, or white with an edge of some colour on pictures.</summary>
/// <param name="Shade">Below the edge; without it the edge's own colour.</param>
public readonly record struct Ink(SKColor Color, SKColor? Edge = null, SKColor? Shade = null)
{
    public static readonly Ink Dark = new(new(0x3A, 0x27, 0x40)), Light = new(SKColors.White, new(0x2B, 0x1B, 0x3D));
}

/// <summary>An arch for words on a ribbon, which rises from both ends to its middle.</summary>
public readonly record struct Arch(float Half, float Rise);

/// <summary>How a text is set.</summary>
public readonly record struct TextStyle(float Size, Ink Ink)
{
    /// <summary>By itself edged words are Black and others Bold.</summary>
    public Weight? Weight { get; init; }

    public SKTextAlign Align { get; init; } = SKTextAlign.Center;
    public Edge From { get; init; }

    /// <summary>Longer texts break into lines, and once there are too many, become smaller. 0: all the room there is.</summary>
    public float Width { get; init; }

    public int Lines { get; init; } = 1;
    public Arch? Arch { get; init; }

    /// <summary>The text holds marks, see <see cref="Markup"/>.</summary>
    public bool IsRich { get; init; }
}
