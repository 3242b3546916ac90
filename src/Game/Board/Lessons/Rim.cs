using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>A line around the cells that are meant. Those that touch are framed as one.</summary>
/// <param name="cells">On the canvas.</param>
sealed class Rim(IReadOnlyList<SKRect> cells) : Component, IDrawn, IPainted
{
    /// <summary>One over the other: a shine, an edge, and the line itself.</summary>
    static readonly (SKColor Colour, float Width)[] lines =
        [(new(0xFF, 0xD8, 0x80, 70), 13), (new(0x7A, 0x3E, 0x1E, 200), 6.6f), (new(0xFF, 0xE9, 0xA0), 4.2f)];

    readonly SKPath shape = Spotlight.Together(cells);
    readonly SKPaint paint = new() { Style = SKPaintStyle.Stroke, IsAntialias = true };

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        foreach (var (colour, width) in lines)
        {
            (paint.Color, paint.StrokeWidth) = (colour.WithAlpha((byte)(colour.Alpha * alpha)), width);
            canvas.DrawPath(shape, paint);
        }
    }

    protected override void OnDestroyed()
    {
        paint.Dispose();
        shape.Dispose();
    }
}
