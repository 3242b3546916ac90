namespace SparkVale.Engine;

/// <summary>
/// Builds the pictures and texts of a screen. Each becomes a node of its own, with its origin in its centre, so that it can be animated.
/// </summary>
public static class Kit
{
    /// <summary>The colours of text on parchment, of headings, and of the outlines of white text.</summary>
    public static readonly SKColor Dark = Engine.Ink.Dark.Color, Heading = new(0x8A, 0x4A, 0x3A),
        Plum = Engine.Ink.Light.Edge!.Value, DarkRose = new(0x6E, 0x1C, 0x3A);

    public static Sprite Put(this Node on, string picture, float x, float y, float size = 1) =>
        on.Add(new Node(picture, x, y) { Scale = new(size, size) }).Add(new Sprite(picture));

    /// <summary>A picture that is stretched to fill the box.</summary>
    public static Panel Fill(this Node on, string picture, SKRect box) =>
        on.Add(new Node(picture, box.MidX, box.MidY)).Add(new Panel(picture, Around(box.Width, box.Height)));

    public static Panel Fill(this Node on, string picture, float x, float y, float width, float height) =>
        on.Fill(picture, SKRect.Create(x, y, width, height));

    /// <summary>A dark label, for parchment.</summary>
    /// <param name="room">The available width in points; a longer text shrinks.</param>
    public static Label Ink(this Node on, Words words, float x, float y, float size, float room, SKTextAlign align = SKTextAlign.Center,
        SKColor? color = null, int lines = 1) => on.Write(words, x, y, size, new Ink(color ?? Dark), room, align, lines);

    /// <summary>A white label with a dark outline, for pictures and buttons.</summary>
    public static Label Edged(this Node on, Words words, float x, float y, float size, float room,
        SKColor edge, SKTextAlign align = SKTextAlign.Center)
    {
        var label = on.Write(words, x, y, size, new Ink(SKColors.White, edge), room, align, 1);
        label.Weight = Weight.Black; // also when a disabled button takes the outline away
        return label;
    }

    static Label Write(this Node on, Words words, float x, float y, float size, Ink ink, float room, SKTextAlign align, int lines) =>
        on.Add(new Node("words", x, y)).Add(words.Label(size, ink, room, align, lines));

    /// <summary>A box centred on the origin.</summary>
    public static SKRect Around(float width, float height) => new(-width / 2, -height / 2, width / 2, height / 2);
}
