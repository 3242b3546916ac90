using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Events;

/// <summary>A way through some points, with round turns.</summary>
sealed class WindingWay : Component, IDrawn, IPainted
{
    const float Width = 12, Edge = 2, TurnRadius = 34;

    static readonly SKColor ground = new(0xE9, 0xCE, 0xA2), rim = new(0xC9, 0xA0, 0x6E);

    readonly List<SKPoint[]> stretches = [];
    readonly SKPaint paint = new() { IsAntialias = true, IsStroke = true, PathEffect = SKPathEffect.CreateCorner(TurnRadius) };
    SKPath? path;

    public void Add(params Vector2[] points) => stretches.Add(Array.ConvertAll(points, point => new SKPoint(point.X, point.Y)));

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        path ??= Join();
        (paint.Color, paint.StrokeWidth) = (rim.Faded(alpha), Width + 2 * Edge);
        canvas.DrawPath(path, paint);
        (paint.Color, paint.StrokeWidth) = (ground.Faded(alpha), Width);
        canvas.DrawPath(path, paint);
    }

    SKPath Join()
    {
        using var builder = new SKPathBuilder();
        foreach (var stretch in stretches) builder.AddPoly(stretch, close: false);
        return builder.Detach();
    }

    protected override void OnDestroyed()
    {
        path?.Dispose();
        paint.Dispose();
    }
}
