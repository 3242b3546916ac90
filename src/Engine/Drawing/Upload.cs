namespace SparkVale.Engine;

/// <summary>Room for a sheet on the GPU. Disposing frees it, unless it has become an image.</summary>
public interface ITexture : IDisposable
{
    /// <summary>Copies whole rows of the decoded image.</summary>
    void Write(SKPixmap decoded, int top, int rows);

    /// <summary>Once all rows are written.</summary>
    SKImage ToImage(bool hasMipmaps);
}

/// <summary>A decoded image on its way into a texture. It goes a strip in each frame: all at once would hold one up.</summary>
sealed class Upload(SKImage decoded, Func<SKImageInfo, ITexture> makeTexture) : IDisposable
{
    ITexture? texture;
    int top;

    public int Pixels => decoded.Width * decoded.Height;
    public bool IsDone => top == decoded.Height;

    /// <param name="size">In pixels.</param>
    public void SendStrip(int size)
    {
        int rows = Math.Min(size / decoded.Width + 1, decoded.Height - top);
        using var pixels = decoded.PeekPixels();
        (texture ??= makeTexture(decoded.Info)).Write(pixels, top, rows);
        top += rows;
    }

    /// <summary>Sends what is left at once.</summary>
    public SKImage Finish(bool hasMipmaps)
    {
        if (!IsDone) SendStrip(Pixels);
        return texture!.ToImage(hasMipmaps);
    }

    public void Dispose()
    {
        texture?.Dispose();
        _ = Task.Run(decoded.Dispose); // giving so much memory back takes a millisecond
    }
}
