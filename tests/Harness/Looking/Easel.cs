using System.Collections.Concurrent;
using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>
/// Draws scenes on the processor. Each thread has its own painters, so tests draw side by side; the pixels of a sheet are decoded
/// once for the process, and only when a real picture needs them.
/// </summary>
public static class Easel
{
    static readonly ConcurrentDictionary<string, Lazy<SKBitmap>> sheets = [];

    static readonly ThreadLocal<Pictures> real = new(() => Open(path =>
        SKImage.FromBitmap(sheets.GetOrAdd(path, _ => new(() => Pictures.ReadBitmap(path))).Value)));

    static readonly ThreadLocal<Pictures> blank = new(() => Open(_ => SKImage.Create(new SKImageInfo(1, 1))));

    [ThreadStatic] static Painter? blind;

    /// <summary>This thread's pictures. Each sheet is there as soon as it is asked for. Don't dispose of them.</summary>
    public static Pictures Pictures => real.Value!;

    /// <summary>Runs all drawing code, and makes no pixel.</summary>
    public static void DrawNowhere(Scene scene)
    {
        using var nowhere = new SKNoDrawCanvas((int)Scene.Size.Width, (int)Scene.Size.Height);
        var painter = blind ?? new(blank.Value!);
        blind = null; // one that an exception leaves in the middle of a frame is not used again
        painter.Draw(nowhere, scene.Draw);
        blind = painter;
    }

    /// <summary>As <see cref="DrawNowhere"/>, with one atlas that is not read until the returned action is called.</summary>
    public static Action DrawWhileReading(Scene scene, string atlas)
    {
        var slow = new TaskCompletionSource<SKImage>();
        var pixel = SKImage.Create(new SKImageInfo(1, 1));
        var pictures = new Pictures(ShippedData.Folder("atlas"))
        {
            Decode = path => Path.GetFileName(path).StartsWith(atlas, StringComparison.Ordinal) ? slow.Task : Task.FromResult(pixel),
        };
        using var nowhere = new SKNoDrawCanvas((int)Scene.Size.Width, (int)Scene.Size.Height);
        new Painter(pictures).Draw(nowhere, scene.Draw);
        return () => slow.SetResult(pixel);
    }

    /// <param name="part">Of the canvas.</param>
    /// <param name="scale">Pixels for a point.</param>
    public static SKImage Draw(Scene scene, SKRect part, float scale = 1, SKColor? ground = null)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Round(part.Width * scale), (int)MathF.Round(part.Height * scale)));
        surface.Canvas.Clear(ground ?? SKColors.Black);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-part.Left, -part.Top);
        new Painter(Pictures).Draw(surface.Canvas, scene.Draw);
        return surface.Snapshot();
    }

    /// <summary>Writes a PNG, and returns its path.</summary>
    /// <param name="name">Without an ending. Unless it is a full path, it goes to artifacts/pictures.</param>
    public static string Save(SKImage image, string name)
    {
        string path = Path.Combine(Repository.Path("artifacts/pictures"), name + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var pixmap = image.PeekPixels();
        using var png = pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1))!;
        File.WriteAllBytes(path, png.ToArray());
        return path;
    }

    static Pictures Open(Func<string, SKImage> decode) => new(ShippedData.Folder("atlas")) { Decode = path => Task.FromResult(decode(path)) };
}
