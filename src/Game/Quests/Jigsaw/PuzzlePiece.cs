using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>A cell of the jigsaw around its node: its outline on the board, or a piece with its part of the picture.</summary>
/// <param name="free">The edges of a found piece that are bevelled. Towards the pieces beside it there is only a line.</param>
public sealed class PuzzlePiece(PuzzleContentController jigsaw, JigsawShape shape, bool isFound, JigsawEdges free) : Component, IDrawn, IPainted
{
    const float Bevel = 1.6f, BevelWidth = 3, BevelAlpha = 0.6f, OutlineWidth = 2, OutlineAlpha = 0.4f;

    /// <summary>A piece is plain card until the picture is there.</summary>
    static readonly SKColor card = new(0x93, 0xBE, 0x5A);

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SKPath outline = shape.Outline(), bevel = shape.Outline(free);
    readonly SKPaint fill = new(), line = new() { IsAntialias = true, IsStroke = true };

    public bool IsFound => isFound;
    public JigsawShape Shape => shape;

    SKRect IPainted.Box => SKRect.Inflate(outline.Bounds, OutlineWidth, OutlineWidth);

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        if (!isFound)
        {
            Stroke(canvas, outline, OutlineWidth, Kit.Heading.Faded(OutlineAlpha * alpha));
            return;
        }
        canvas.ClipPath(outline, antialias: true);
        fill.Color = card.Faded(alpha);
        if (jigsaw.Screenshot is not { } picture) canvas.DrawPaint(fill);
        else canvas.DrawImage(picture, SKRect.Create(new(-shape.Cell.MidX, -shape.Cell.MidY), jigsaw.Size), smooth, fill);
        Stroke(canvas, outline, OutlineWidth, Kit.Plum.Faded(OutlineAlpha * alpha));
        Stroke(canvas, bevel, BevelWidth, SKColors.White.Faded(BevelAlpha * alpha), Bevel);
        Stroke(canvas, bevel, BevelWidth, Kit.Plum.Faded(BevelAlpha * alpha), -Bevel);
    }

    void Stroke(SKCanvas canvas, SKPath path, float width, SKColor color, float shift = 0)
    {
        (line.StrokeWidth, line.Color) = (width, color);
        canvas.Translate(shift, shift);
        canvas.DrawPath(path, line);
        canvas.Translate(-shift, -shift);
    }

    protected override void OnDestroyed()
    {
        outline.Dispose();
        bevel.Dispose();
        fill.Dispose();
        line.Dispose();
    }
}
