namespace SparkVale.Engine;

/// <summary>Bold is for body text, Black for titles, buttons and numbers.</summary>
public enum Weight : byte { Bold, Black }

/// <summary>The vertical anchor of a text: the middle, the top or the bottom of its lines.</summary>
public enum Edge : byte { Middle, Top, Bottom }

/// <summary>The colours of a text: dark on parchment, or white with a coloured outline on pictures.</summary>
/// <param name="Shade">The shadow below the outline; by default the outline's colour.</param>
public readonly record struct Ink(SKColor Color, SKColor? Edge = null, SKColor? Shade = null)
{
    public static readonly Ink Dark = new(new(0x3A, 0x27, 0x40)), Light = new(SKColors.White, new(0x2B, 0x1B, 0x3D));
}

/// <summary>Bends a text along a ribbon: half its width, and how far its middle rises.</summary>
public readonly record struct Arch(float Half, float Rise);

/// <summary>The size, colours and layout of a text.</summary>
public readonly record struct TextStyle(float Size, Ink Ink)
{
    /// <summary>By default outlined text is Black, and other text Bold.</summary>
    public Weight? Weight { get; init; }

    public SKTextAlign Align { get; init; } = SKTextAlign.Center;
    public Edge From { get; init; }

    /// <summary>The available width; 0 for no limit. A longer text breaks into at most <see cref="Lines"/> lines, and then shrinks.</summary>
    public float Width { get; init; }

    public int Lines { get; init; } = 1;
    public Arch? Arch { get; init; }

    /// <summary>The text contains tags, see <see cref="Markup"/>.</summary>
    public bool IsRich { get; init; }
}
