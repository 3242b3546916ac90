using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>A second camera over the last opened location. On request it draws land, map objects and people into a picture, without signs.</summary>
public sealed class ScreenshotTaker(Town town) : Component, IDrawn, IPainted
{
    /// <summary>From the camera's nearest zoom (0) to its farthest (1).</summary>
    const float Zoom = 0.5f;

    const float MostPixels = 2048;

    (Action<SKImage> OnTaken, SKSize Size)? wanted;
    Pictures pictures = null!;

    public static ScreenshotTaker Instance => Context.Current.Get<ScreenshotTaker>();

    /// <summary>The cell at which it looks.</summary>
    Location Place => town.Map.Content.Plan.Locations.Where(location => location.Id <= town.Owner.OpenLocation).MaxBy(location => location.Id)
        ?? town.Map.Content.Plan.Locations[0];

    /// <summary>Takes one picture when the town is next drawn with all its pictures. A later request replaces one that still waits.</summary>
    /// <param name="callback">The picture is theirs to dispose of.</param>
    /// <param name="textureSize">In points of the canvas; the picture has as many pixels as the screen has for them.</param>
    public void SetCapture(Action<SKImage> callback, SKSize textureSize) => wanted = (callback, textureSize);

    /// <summary>The largest centred part of a frame that has the wanted shape.</summary>
    public static SKRect Region(SKSize frame, SKSize shape) => SKRect.Create(frame).AspectFit(shape);

    /// <summary>Where a cell is in a picture of that size, from its upper left corner.</summary>
    public Vector2 PlaceOf(Vector2 cell, SKSize size)
    {
        var (seen, at) = (Seen(size), town.Land.ToWorld(Ground.OfCell(cell.X, cell.Y)));
        return new Vector2(at.X - seen.Left, at.Y - seen.Top) * (size.Width / seen.Width);
    }

    public void Draw(Painter painter)
    {
        if (wanted == null || !town.Picture.IsComplete) return;
        pictures = painter.Pictures;
        painter.Paint(this);
    }

    /// <summary>Only here is it known where the town's atlases are: on the window's GPU, or in memory.</summary>
    public void Paint(SKCanvas canvas, float alpha)
    {
        if (canvas is SKNoDrawCanvas || wanted is not var (onTaken, size)) return;
        wanted = null;
        float sharpness = Math.Min(Math.Max(1, canvas.TotalMatrix.ScaleX), MostPixels / Math.Max(size.Width, size.Height));
        var pixels = new SKImageInfo((int)(size.Width * sharpness), (int)(size.Height * sharpness), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = canvas.Context is { } card ? SKSurface.Create(card, budgeted: false, pixels) : SKSurface.Create(pixels);
        if (surface == null)
        {
            Log.Error("ScrennshotTaker.cs: can't create texture");
            return;
        }
        DrawTown(surface.Canvas, Seen(size), pixels.Width);
        onTaken(surface.Snapshot());
    }

    /// <summary>What this camera sees, in the coordinates of the canvas. It may lie far outside the window.</summary>
    SKRect Seen(SKSize shape)
    {
        var (region, place) = (Region(Scene.Size, shape), Place);
        float zoom = float.Lerp(town.Camera.PinchMin, town.Camera.PinchMax, Zoom);
        var half = new Vector2(region.Width, region.Height) * (zoom / Scene.Size.Height);
        var middle = Ground.OfWorld(MapPanZoom.KeepOnLand(Map.Cell2WorldPosition(place.X, place.Y), half));
        var (from, to) = (town.Land.ToWorld(middle - half * Ground.Unit), town.Land.ToWorld(middle + half * Ground.Unit));
        return new(from.X, from.Y, to.X, to.Y);
    }

    void DrawTown(SKCanvas canvas, SKRect seen, int width)
    {
        var view = Scene.View;
        Scene.View = seen; // the town leaves out what is not in view
        try
        {
            canvas.Clear(Kit.Plum);
            canvas.Scale(width / seen.Width);
            canvas.Translate(-seen.Left, -seen.Top);
            new Painter(pictures).Draw(canvas, painter =>
            {
                painter.Place = town.Land.World;
                town.Picture.Draw(painter);
                painter.Put(town.Veil.Node);
                painter.Put(town.Node.Find("Light")!);
            });
        }
        finally
        {
            Scene.View = view;
        }
    }

    protected override void OnDisabled() => wanted = null;
}
