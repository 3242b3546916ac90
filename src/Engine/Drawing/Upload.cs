namespace SparkVale.Engine;

/// <summary>Room for a sheet on the GPU. Disposing frees it, unless it has become an image.</summary>
public interface ITexture : IDisposable
{
    /// <summary>Copies whole rows of the decoded image.</summary>
    void Write(SKPixmap decoded, int top, int rows);

    /// <summary>Once all rows are written.</summary>
    SKImage ToImage();
}

/// <summary>A decoded image on its way into a texture. It goes a strip in each frame: all at once would hold one up.</summary>
sealed class Upload(SKImage decoded, Func<SKImageInfo, ITexture> makeTexture) : IDisposable
{
    /// <summary>A strip has at least so many pixels, and more where the image would else take more than so many frames.</summary>
    const int LeastPixels = 400_000, MostStrips = 4;

    readonly int rowsInStrip = Math.Max(LeastPixels / decoded.Width, decoded.Height / MostStrips) + 1;
    ITexture? texture;
    int top;

    public bool IsDone => top == decoded.Height;

    public void SendStrip()
    {
        int rows = Math.Min(rowsInStrip, decoded.Height - top);
        using var pixels = decoded.PeekPixels();
        (texture ??= makeTexture(decoded.Info)).Write(pixels, top, rows);
        top += rows;
    }

    /// <summary>Sends what is left at once.</summary>
    public SKImage Finish()
    {
        while (!IsDone) SendStrip();
        return texture!.ToImage();
    }

    public void Dispose()
    {
        texture?.Dispose();
        decoded.Dispose();
    }
}
