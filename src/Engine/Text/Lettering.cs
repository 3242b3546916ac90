using HarfBuzzSharp;

namespace SparkVale.Engine;

/// <summary>One weight of the game's typeface. HarfBuzz shapes the text, for kerning; Skia draws it.</summary>
public sealed class Lettering
{
    /// <summary>The height of a capital, as a fraction of the font size.</summary>
    public const float Capital = 0.664f;

    static readonly Lettering bold = new("ValeRound-Bold.ttf"), black = new("ValeRound-Black.ttf");

    public static Lettering Of(Weight weight) => weight == Weight.Black ? black : bold;

    readonly SKTypeface typeface;
    readonly HarfBuzzSharp.Font shaper;
    readonly float em;

    Lettering(string name)
    {
        string file = Path.Combine(AppContext.BaseDirectory, "fonts", name);
        // HarfBuzz itself would lose the letters of a path that Windows' code page lacks, and say nothing.
        using var data = SKData.CreateCopy(File.ReadAllBytes(file));
        typeface = SKTypeface.FromData(data) ?? throw new FileNotFoundException("No typeface", file);
        var face = new Face(new Blob(data.Data, (int)data.Size, MemoryMode.Duplicate), 0);
        em = face.UnitsPerEm;
        shaper = new(face);
        shaper.SetFunctionsOpenType();
        shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
    }

    /// <summary>The width of a text set in one line.</summary>
    public static float Width(string text, float size, Weight weight = Weight.Bold)
    {
        float width = 0;
        foreach (var letter in Of(weight).Shape(text, 0, text.Length)) width += letter.Width;
        return width * size;
    }

    internal SKFont Font(float size) => new(typeface, size) { Subpixel = true, Hinting = SKFontHinting.None };

    /// <summary>Shapes a range of a text. Widths are fractions of the font size.</summary>
    internal Letter[] Shape(string text, int start, int length)
    {
        using var buffer = new HarfBuzzSharp.Buffer { Direction = Direction.LeftToRight };
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        lock (shaper) shaper.Shape(buffer);
        var glyphs = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var letters = new Letter[glyphs.Length];
        for (int i = 0; i < letters.Length; i++) letters[i] = new((ushort)glyphs[i].Codepoint, (int)glyphs[i].Cluster, places[i].XAdvance / em);
        return letters;
    }
}

/// <param name="Index">Of the character that it shows, in the text.</param>
readonly record struct Letter(ushort Glyph, int Index, float Width);
