/*
 * Draws the groove picture and over it a fan of triangles textured with the full ring. Draw clamps
 * the part, has Cut rebuild the fan only when the part or the opacity has changed, and sets the
 * sheet before it hands itself to the painter, because Paint uses both.
 */
namespace SparkVale.Engine;

/// <summary>A round progress bar, filled clockwise from the top: a sector cut out of the picture of the full ring.</summary>
public sealed class Ring(Func<float> part) : Component, IDrawn, IPainted
{
    const int Steps = 48;

    Sheet? sheet;
    SKVertices? fan;
    (float Part, byte Alpha) drawn;

    public SKRect Box { get; private set; }

    public void Draw(Painter painter)
    {
        painter.Put("ui/ring");
        float filled = Math.Clamp(part(), 0, 1);
        if (filled <= 0) return;
        var picture = painter.Pictures["ui/ring-fill"];
        var look = (filled, (byte)(painter.Alpha * 255));
        if (fan == null || drawn != look) Cut(picture, drawn = look);
        sheet = painter.Pictures.Sheet(picture.File);
        painter.Paint(this);
    }

    void Cut(Picture picture, (float Part, byte Alpha) look)
    {
        Box = picture.Target;
        float radius = Box.Width / 2;
        // Each step has three corners; the first is left at its default of (0, 0), the centre.
        var places = new SKPoint[(Steps + 1) * 3];
        for (int i = 0; i <= Steps; i++)
        {
            places[i * 3 + 1] = At(i);
            places[i * 3 + 2] = At(Math.Min(Steps, i + 1));
        }
        var texels = Array.ConvertAll(places, at => new SKPoint(
            picture.Source.Left + (at.X - picture.Target.Left) * picture.Scale, picture.Source.Top + (at.Y - picture.Target.Top) * picture.Scale));
        var tints = new SKColor[places.Length];
        // Paint ignores its alpha argument, so the opacity has to be in the tints.
        Array.Fill(tints, SKColors.White.WithAlpha(look.Alpha));
        fan?.Dispose();
        fan = SKVertices.CreateCopy(SKVertexMode.Triangles, places, texels, tints);

        SKPoint At(int step)
        {
            // Step 0 is the top. With a part of 0.25 the last step is a quarter turn, which gives
            // (radius, 0), the right.
            var (sin, cos) = MathF.SinCos(MathF.Tau * look.Part * step / Steps);
            return new(sin * radius, -cos * radius);
        }
    }

    public void Paint(SKCanvas canvas, float alpha) => canvas.DrawVertices(fan!, SKBlendMode.Modulate, sheet!.Paint(Blend.Normal));

    protected override void OnDestroyed() => fan?.Dispose();
}
