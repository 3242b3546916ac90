/*
 * Paints polylines as one band with a darker rim. Add collects the stretches, Draw hands the
 * component to the painter, and Paint fills two outlines that Shape works out once. Stretches must
 * be added before the first Paint, because the outlines are then kept until the component is
 * destroyed.
 */
using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Events;

/// <summary>A way through some points, with round turns.</summary>
sealed class WindingWay : Component, IDrawn, IPainted
{
    const float Width = 12, Edge = 2, TurnRadius = 34;

    static readonly SKColor ground = new(0xE9, 0xCE, 0xA2), rim = new(0xC9, 0xA0, 0x6E);

    readonly List<SKPoint[]> stretches = [];
    readonly SKPaint paint = new() { IsAntialias = true };

    /// <summary>As shapes to be filled: Skia keeps the pixels of those, but would work out a stroke with round turns in each frame.</summary>
    (SKPath Rim, SKPath Ground)? shapes;

    public void Add(params Vector2[] points) => stretches.Add(Array.ConvertAll(points, point => new SKPoint(point.X, point.Y)));

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        // The rim is 12 + 2 * 2 = 16 wide and the ground 12, so the ground, painted second, leaves
        // 2 of rim on either side.
        shapes ??= (Shape(Width + 2 * Edge), Shape(Width));
        paint.Color = rim.Faded(alpha);
        canvas.DrawPath(shapes.Value.Rim, paint);
        paint.Color = ground.Faded(alpha);
        canvas.DrawPath(shapes.Value.Ground, paint);
    }

    SKPath Shape(float width)
    {
        using var builder = new SKPathBuilder();
        foreach (var stretch in stretches) builder.AddPoly(stretch, close: false);
        using var line = builder.Detach();
        using var turns = SKPathEffect.CreateCorner(TurnRadius);
        using var pen = new SKPaint { IsStroke = true, StrokeWidth = width, PathEffect = turns };
        // The pen's path effect rounds the corners before the line is widened into an outline.
        return pen.GetFillPath(line, resScale: 3);
    }

    protected override void OnDestroyed()
    {
        shapes?.Rim.Dispose();
        shapes?.Ground.Dispose();
        paint.Dispose();
    }
}
