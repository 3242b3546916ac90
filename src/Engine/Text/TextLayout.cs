using System.Numerics;

namespace SparkVale.Engine;

/// <summary>A text that is shaped and broken into lines once, and drawn in many frames.</summary>
public sealed class TextLayout : IPainted, IDisposable
{
    /// <summary>The line spacing, as a multiple of the font size.</summary>
    const float Leading = 1.3f;

    /// <summary>The height of an inline picture, as a multiple of the font size.</summary>
    const float PictureSize = 1.25f;

    readonly record struct Look(SKColor Color, SKColor? Edge, SKColor? Shade, float Size, Weight Weight);

    readonly TextStyle style;
    readonly Mark[]? marks;
    readonly float[] reach;
    readonly List<(int Start, int End)> lines;
    readonly float scale, pitch;
    readonly List<(Look Look, SKTextBlob Words, SKPaint Fill, SKPaint? Edge)> parts = [];

    /// <summary>The left edge of the first character that is not drawn yet, and the middle of its line.</summary>
    Vector2? pen;

    /// <summary>The characters that are shown, without marks; U+FFFC stands for a picture.</summary>
    public string Shown { get; }

    /// <summary>The part of its size to which the text has shrunk to fit its room.</summary>
    public float Scale => scale;

    public int LineCount => lines.Count;
    public SKSize Size { get; }
    public SKRect Box { get; private set; }
    public bool IsStill => pen == null && parts.Count > 0;

    /// <summary>The inline pictures.</summary>
    internal (string Name, Vector2 Middle, float Height)[] Pictures { get; }

    public TextLayout(string text, in TextStyle style)
    {
        this.style = style;
        (Shown, marks) = style.IsRich ? Markup.Read(text) : (text, null);
        reach = new float[Shown.Length + 1];
        var letters = Shape();
        var breaks = new Lines(Shown, reach);
        (lines, scale) = breaks.Fit(style.Width > 0 ? style.Width : float.MaxValue, style.Lines, style.Size);
        pitch = Leading * scale * Math.Max(style.Size, marks?.Max(mark => mark.Size) ?? 0);
        Size = new(scale * lines.Max(breaks.Width), pitch * lines.Count);
        Pictures = marks == null ? [] : [.. Enumerable.Range(0, Shown.Length).Where(i => marks[i].Picture != null)
            .Select(i => (marks[i].Picture!, Middle(i), LookOf(i).Size * scale * PictureSize))];
        Build(letters);
    }

    /// <summary>The centre of a shown character, in the label's coordinates.</summary>
    public Vector2 Middle(int character)
    {
        int line = Math.Max(0, lines.FindIndex(line => character <= line.End));
        return new(Left(line) + scale * ((reach[character] + reach[character + 1]) / 2 - reach[lines[line].Start]), Line(line));
    }

    /// <summary>Draws only so many characters from now on, each in the place that it has in the whole text.</summary>
    public void WriteUpTo(int count) => pen = count >= Shown.Length ? null : Start(count);

    /// <summary>The middle of a character's left edge; zero for one that cannot be seen.</summary>
    public Vector2 GetLetterPosition(int character) => IsVisible(character) ? Start(character) : default;

    /// <summary>The next character that can be seen, or the given one when there is none.</summary>
    public int FindNextCharIndex(int character)
    {
        for (int next = character + 1; next < Shown.Length; next++) if (IsVisible(next)) return next;
        return character;
    }

    /// <summary>From the left edge of the first character to the right edge of the last one.</summary>
    public float GetWordSize(int first, int last) => Vector2.Distance(Start(first), Start(last) + new Vector2(Width(last), 0));

    bool IsVisible(int character) => character >= 0 && character < Shown.Length && !char.IsWhiteSpace(Shown[character]);

    float Width(int character) => scale * (reach[character + 1] - reach[character]);

    Vector2 Start(int character) => Middle(character) - new Vector2(Width(character) / 2, 0);

    internal bool IsWritten(Vector2 point) => pen is not { } at || point.Y < at.Y - pitch / 2 || point.Y < at.Y + pitch / 2 && point.X < at.X;

    /// <summary>Where the middle of a line's capitals lies.</summary>
    float Line(int line) => pitch * (line + 0.5f) - style.From switch { Edge.Top => 0, Edge.Bottom => 1, _ => 0.5f } * pitch * lines.Count;

    float Left(int line) => -scale * (reach[lines[line].End] - reach[lines[line].Start])
        * style.Align switch { SKTextAlign.Left => 0, SKTextAlign.Right => 1, _ => 0.5f };

    Look LookOf(int character)
    {
        var mark = marks?[character] ?? default;
        var edge = mark.IsEdged ? style.Ink.Edge ?? Ink.Light.Edge : style.Ink.Edge;
        var weight = mark.IsBlack ? Weight.Black : style.Weight ?? (edge == null ? Weight.Bold : Weight.Black);
        return new(mark.Color ?? style.Ink.Color, edge, style.Ink.Shade ?? edge, mark.Size ?? style.Size, weight);
    }

    Letter[] Shape()
    {
        var letters = new List<Letter>(Shown.Length);
        for (int start = 0, end; start < Shown.Length; start = end)
        {
            for (end = start + 1; end < Shown.Length && marks?[end] == marks?[start];) end++;
            var look = LookOf(start);
            if (Shown[start] == Markup.Picture)
            {
                end = start + 1;
                reach[end] = look.Size * PictureSize;
                continue;
            }
            foreach (var letter in Lettering.Of(look.Weight).Shape(Shown, start, end - start))
            {
                if (Shown[letter.Index] == '\n') continue;
                letters.Add(letter);
                reach[letter.Index + 1] += letter.Width * look.Size;
            }
        }
        for (int i = 0; i < Shown.Length; i++) reach[i + 1] += reach[i];
        return [.. letters];
    }

    /// <summary>Collects the letters of each look, so that they are drawn by one call.</summary>
    void Build(Letter[] letters)
    {
        List<(Look Look, SKTextBlobBuilder Words)> builders = [];
        int next = 0;
        for (int line = 0; line < lines.Count; line++)
        {
            var (start, stop) = lines[line];
            while (next < letters.Length && letters[next].Index < start) next++; // the blank at which the line broke
            for (int end; next < letters.Length && letters[next].Index < stop; next = end)
            {
                var look = LookOf(letters[next].Index);
                for (end = next + 1; end < letters.Length && letters[end].Index < stop && LookOf(letters[end].Index) == look;) end++;
                int known = builders.FindIndex(builder => builder.Look == look);
                if (known < 0) builders.Add((look, new()));
                Add(builders[known < 0 ? ^1 : known].Words, look, line, letters.AsSpan(next, end - next));
            }
        }
        foreach (var (look, builder) in builders)
        {
            if (builder.Build() is { } words)
            {
                parts.Add((look, words, Fill(look), look.Edge == null ? null : Outline(look)));
                Box = Box.IsEmpty ? words.Bounds : SKRect.Union(Box, words.Bounds);
            }
            builder.Dispose();
        }
        Box = SKRect.Inflate(Box, 1 + pitch * 0.12f, 1 + pitch * 0.12f); // their edges
    }

    void Add(SKTextBlobBuilder builder, Look look, int line, ReadOnlySpan<Letter> letters)
    {
        using var font = Lettering.Of(look.Weight).Font(look.Size * scale);
        float start = Left(line) - scale * reach[lines[line].Start], foot = Foot(line);
        var glyphs = new ushort[letters.Length];
        var starts = new float[letters.Length];
        for (int i = 0; i < letters.Length; i++) (glyphs[i], starts[i]) = (letters[i].Glyph, start + scale * reach[letters[i].Index]);
        if (style.Arch is not { } arch)
        {
            builder.AddHorizontalRun(glyphs, font, starts, foot);
            return;
        }
        var bent = new SKRotationScaleMatrix[letters.Length];
        for (int i = 0; i < letters.Length; i++) bent[i] = Bend(arch, starts[i], letters[i].Width * look.Size * scale / 2, foot);
        builder.AddRotationScaleRun(glyphs, font, bent);
    }

    static SKRotationScaleMatrix Bend(Arch arch, float x, float half, float foot)
    {
        float part = (x + half) / arch.Half;
        var (sin, cos) = MathF.SinCos(MathF.Atan(2 * arch.Rise * part / arch.Half));
        return new(cos, sin, x + half - half * cos, foot - arch.Rise * (1 - part * part) - half * sin);
    }

    /// <summary>The baseline of a line.</summary>
    float Foot(int line) => Line(line) + style.Size * scale * Lettering.Capital / 2;

    /// <summary>Outlined text has a gradient in each line, a little warmer towards the baseline.</summary>
    SKPaint Fill(Look look)
    {
        var paint = new SKPaint { IsAntialias = true };
        if (look.Edge == null) return paint;
        float middle = Line(0), capital = look.Size * scale * Lettering.Capital / pitch;
        var warm = new SKColor(look.Color.Red, (byte)(look.Color.Green * 0.93f), (byte)(look.Color.Blue * 0.84f));
        paint.Shader = SKShader.CreateLinearGradient(new(0, middle - pitch / 2), new(0, middle + pitch / 2),
            [look.Color, warm], [0.5f - capital / 2, 0.5f + capital / 2], SKShaderTileMode.Repeat);
        return paint;
    }

    SKPaint Outline(Look look) => new()
    {
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeJoin = SKStrokeJoin.Round,
        StrokeWidth = 1.6f + look.Size * scale * 0.11f,
    };

    public void Paint(SKCanvas canvas, float alpha)
    {
        if (pen is { } at)
        {
            canvas.ClipRect(new(at.X, at.Y - pitch / 2, Box.Right, Box.Bottom), SKClipOperation.Difference);
            canvas.ClipRect(new(Box.Left, at.Y + pitch / 2, Box.Right, Box.Bottom), SKClipOperation.Difference);
        }
        foreach (var (look, words, _, edge) in parts)
        {
            if (edge == null) continue;
            edge.Color = look.Shade!.Value.Faded(alpha);
            canvas.DrawText(words, 0, look.Size * scale * 0.07f, edge);
            edge.Color = look.Edge!.Value.Faded(alpha);
            canvas.DrawText(words, 0, 0, edge);
        }
        foreach (var (look, words, fill, _) in parts)
        {
            fill.Color = look.Color.Faded(alpha);
            canvas.DrawText(words, 0, 0, fill);
        }
    }

    public void Dispose()
    {
        foreach (var (_, words, fill, edge) in parts)
        {
            words.Dispose();
            fill.Shader?.Dispose();
            fill.Dispose();
            edge?.Dispose();
        }
    }
}
