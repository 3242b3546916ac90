using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>Night over the whole screen, except for a few places. Those that touch become one.</summary>
/// <param name="lit">On the canvas.</param>
public sealed class Spotlight(IReadOnlyList<SKRect> lit) : Component, IDrawn, IPainted
{
    /// <summary>As round as the corners of the tray at its largest, or the light would fall on its border.</summary>
    const float Corner = 30;

    /// <summary>Of the night that the path draws, around the light.</summary>
    const float Margin = 4;

    static readonly SKColor plum = new(0x2B, 0x1B, 0x3D);

    readonly SKPaint paint = new()
    {
        Shader = SKShader.CreateRadialGradient(new(640, 340), 780, [plum.WithAlpha(115), plum.WithAlpha(214)], SKShaderTileMode.Clamp),
        IsAntialias = true,
    };

    /// <summary>The edges of the light, and no more: Skia works out each pixel of such a path on the main thread.</summary>
    readonly SKPath night = Night(lit);

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        paint.Color = SKColors.Black.WithAlpha((byte)(255 * alpha));
        var around = SKRect.Inflate(night.Bounds, -Margin / 2, -Margin / 2);
        canvas.Save();
        canvas.ClipRect(around);
        canvas.DrawPath(night, paint);
        canvas.Restore();
        canvas.ClipRect(around, SKClipOperation.Difference);
        canvas.DrawPaint(paint);
    }

    protected override void OnDestroyed()
    {
        paint.Dispose();
        night.Dispose();
    }

    static SKPath Night(IReadOnlyList<SKRect> lit)
    {
        using var windows = Together(lit);
        using var all = Box(SKRect.Inflate(windows.Bounds, Margin, Margin));
        return all.Op(windows, SKPathOp.Difference);
    }

    /// <summary>The shape of all these places, with round corners. Two that only meet at a corner are joined there.</summary>
    public static SKPath Together(IReadOnlyList<SKRect> places)
    {
        var together = new SKPath();
        foreach (var part in places.Select(Box).Concat(Meetings(places).Select(Neck)))
        {
            using var one = part;
            using var before = together;
            together = before.Op(one, SKPathOp.Union);
        }
        using var round = new SKPaint { PathEffect = SKPathEffect.CreateCorner(Corner) };
        var shape = round.GetFillPath(together);
        shape.FillType = SKPathFillType.EvenOdd; // a cell in their midst stays dark
        together.Dispose();
        return shape;
    }

    /// <summary>Corners at which two places meet aslant, and no other is.</summary>
    static IEnumerable<SKPoint> Meetings(IReadOnlyList<SKRect> places)
    {
        const float Near = 1;
        return from left in places
               from right in places
               where Math.Abs(left.Right - right.Left) < Near
                   && (Math.Abs(left.Top - right.Bottom) < Near || Math.Abs(left.Bottom - right.Top) < Near)
               let corner = new SKPoint(left.Right, right.Top < left.Top ? left.Top : left.Bottom)
               where places.Count(place => SKRect.Inflate(place, Near, Near).Contains(corner)) == 2
               select corner;
    }

    static SKPath Neck(SKPoint corner)
    {
        const float Half = 0.6f * Corner;
        using var builder = new SKPathBuilder();
        builder.MoveTo(corner.X - Half, corner.Y);
        builder.LineTo(corner.X, corner.Y - Half);
        builder.LineTo(corner.X + Half, corner.Y);
        builder.LineTo(corner.X, corner.Y + Half);
        builder.Close();
        return builder.Detach();
    }

    static SKPath Box(SKRect box)
    {
        using var builder = new SKPathBuilder();
        builder.AddRect(box);
        return builder.Detach();
    }
}
