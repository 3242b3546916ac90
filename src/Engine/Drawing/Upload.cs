namespace SparkVale.Engine;

/// <summary>A decoded image on its way into a texture. It goes a strip in each frame: all at once would hold one up.</summary>
sealed class Upload(SKImage decoded, SKSurface texture) : IDisposable
{
    /// <summary>A strip has at least so many pixels, and more where the image would else take more than so many frames.</summary>
    const int LeastPixels = 400_000, MostStrips = 8;

    readonly int rows = Math.Max(LeastPixels / decoded.Width, decoded.Height / MostStrips) + 1;
    int top;

    public bool IsDone => top == decoded.Height;

    public void SendStrip()
    {
        var strip = new SKRectI(0, top, decoded.Width, Math.Min(top + rows, decoded.Height));
        using var all = decoded.PeekPixels();
        using var pixels = all.ExtractSubset(strip);
        using var image = SKImage.FromPixels(pixels); // borrowed: Skia copies them as it is told to draw
        using var copy = new SKPaint { BlendMode = SKBlendMode.Src };
        texture.Canvas.DrawImage(image, strip, default(SKSamplingOptions), copy);
        top = strip.Bottom;
    }

    /// <summary>Sends what is left at once.</summary>
    public SKImage Finish()
    {
        while (!IsDone) SendStrip();
        return texture.Snapshot();
    }

    public void Dispose()
    {
        texture.Dispose();
        decoded.Dispose();
    }
}
