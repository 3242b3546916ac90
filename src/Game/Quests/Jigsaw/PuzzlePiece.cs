using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>A cell of the jigsaw around its node: its outline on the board, or a bevelled piece with its part of the picture.</summary>
public sealed class PuzzlePiece(PuzzleContentController jigsaw, JigsawShape shape, bool isFound) : Component, IDrawn, IPainted
{
    const float Bevel = 1.6f, BevelWidth = 3, BevelAlpha = 0.6f, OutlineWidth = 2, OutlineAlpha = 0.4f;

    /// <summary>A piece is plain card until the picture is there.</summary>
    static readonly SKColor card = new(0x93, 0xBE, 0x5A);

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SKPath outline = shape.Outline();
    readonly SKPaint fill = new(), line = new() { IsAntialias = true, IsStroke = true, StrokeWidth = isFound ? BevelWidth : OutlineWidth };

    public bool IsFound => isFound;

    SKRect IPainted.Box => SKRect.Inflate(outline.Bounds, OutlineWidth, OutlineWidth);

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        if (!isFound)
        {
            Stroke(canvas, Kit.Heading.Faded(OutlineAlpha * alpha), shift: 0);
            return;
        }
        canvas.ClipPath(outline, antialias: true);
        fill.Color = card.Faded(alpha);
        if (jigsaw.Screenshot is not { } picture) canvas.DrawPaint(fill);
        else canvas.DrawImage(picture, SKRect.Create(new(-shape.Cell.MidX, -shape.Cell.MidY), jigsaw.Size), smooth, fill);
        Stroke(canvas, SKColors.White.Faded(BevelAlpha * alpha), Bevel);
        Stroke(canvas, Kit.Plum.Faded(BevelAlpha * alpha), -Bevel);
    }

    void Stroke(SKCanvas canvas, SKColor color, float shift)
    {
        line.Color = color;
        canvas.Translate(shift, shift);
        canvas.DrawPath(outline, line);
        canvas.Translate(-shift, -shift);
    }

    protected override void OnDestroyed()
    {
        outline.Dispose();
        fill.Dispose();
        line.Dispose();
    }
}
