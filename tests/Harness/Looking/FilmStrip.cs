/*
 * Collects pictures with captions, then lays them out row by row under a title and writes the
 * whole as one PNG through Easel.Save. The strip owns the added images until Dispose, so a caller
 * adds first, saves next and disposes last. The first image sets the cell size for the rest.
 */
using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>Frames of one size side by side in one picture, each with a caption.</summary>
public sealed class FilmStrip(string title, int columns) : IDisposable
{
    const int Top = 26, Foot = 18, Gap = 4;

    static readonly SKColor ground = new(0x1C, 0x14, 0x2A), letters = new(0xFF, 0xF3, 0xDC);

    readonly List<(SKImage Image, string Caption)> frames = [];

    /// <param name="image">It belongs to the strip from now on.</param>
    public void Add(SKImage image, string caption) => frames.Add((image, caption));

    /// <inheritdoc cref="Easel.Save"/>
    public string Save(string name)
    {
        // Rows are rounded up: 7 frames in 3 columns give (7 + 2) / 3 = 3. If no frame was added,
        // frames[0] throws.
        int across = frames[0].Image.Width + Gap, down = frames[0].Image.Height + Foot + Gap, rows = (frames.Count + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * across + Gap, Top + rows * down + Gap));
        using var font = Lettering.Of(Weight.Black).Font(12);
        using var ink = new SKPaint { Color = letters, IsAntialias = true };
        var canvas = surface.Canvas;
        canvas.Clear(ground);
        canvas.DrawText(title, Gap + 2, Top - 8, SKTextAlign.Left, font, ink);
        foreach (var (i, (image, caption)) in frames.Index())
        {
            canvas.Save();
            canvas.Translate(Gap + i % columns * across, Top + i / columns * down);
            // A caption wider than its image is cut off here instead of running into the next
            // cell.
            canvas.ClipRect(SKRect.Create(image.Width, image.Height + Foot));
            canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
            canvas.DrawText(caption, 3, image.Height + Foot - 5, SKTextAlign.Left, font, ink);
            canvas.Restore();
        }
        using var whole = surface.Snapshot();
        return Easel.Save(whole, name);
    }

    public void Dispose()
    {
        foreach (var (image, _) in frames) image.Dispose();
    }
}
