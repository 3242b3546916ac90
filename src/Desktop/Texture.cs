using SparkVale.Engine;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>
/// A texture of OpenGL that is filled piece by piece and then handed to Skia. Skia itself takes an image only whole, and works out its
/// mipmaps on the main thread; here the GPU makes them.
/// </summary>
sealed unsafe class Texture : ITexture
{
    /// <summary>OpenGL's own numbers.</summary>
    const uint Texture2D = 0x0DE1, Rgba8 = 0x8058, Rgba = 0x1908, Bgra = 0x80E1, Bytes = 0x1401, MinFilter = 0x2801, Trilinear = 0x2703;

    readonly GRContext gpu;
    readonly SKImageInfo image;
    uint name;

    /// <param name="image">Of four bytes a pixel.</param>
    public Texture(GRContext gpu, SKImageInfo image)
    {
        (this.gpu, this.image) = (gpu, image);
        fixed (uint* made = &name) ((delegate* unmanaged<int, uint*, void>)Find("glGenTextures"))(1, made);
        Bind();
        // First, so that the driver leaves room for the mipmaps.
        ((delegate* unmanaged<uint, uint, uint, void>)Find("glTexParameteri"))(Texture2D, MinFilter, Trilinear);
        ((delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, nint, void>)Find("glTexImage2D"))(
            Texture2D, 0, Rgba8, image.Width, image.Height, 0, Order, Bytes, 0);
    }

    uint Order => image.ColorType == SKColorType.Bgra8888 ? Bgra : Rgba;

    public void Write(SKPixmap decoded, int top, int rows)
    {
        Bind();
        ((delegate* unmanaged<uint, int, int, int, int, int, uint, uint, nint, void>)Find("glTexSubImage2D"))(
            Texture2D, 0, 0, top, image.Width, rows, Order, Bytes, decoded.GetPixels(0, top));
    }

    public SKImage ToImage(bool hasMipmaps)
    {
        Bind();
        if (hasMipmaps) ((delegate* unmanaged<uint, void>)Find("glGenerateMipmap"))(Texture2D);
        using var texture = new GRBackendTexture(image.Width, image.Height, hasMipmaps, new GRGlTextureInfo(Texture2D, name, Rgba8));
        var adopted = SKImage.FromAdoptedTexture(gpu, texture, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, image.AlphaType)
            ?? throw new InvalidOperationException($"Skia does not take a texture of {image.Width} x {image.Height}");
        name = 0;
        return adopted;
    }

    public void Dispose()
    {
        fixed (uint* own = &name) ((delegate* unmanaged<int, uint*, void>)Find("glDeleteTextures"))(1, own); // 0 is ignored
    }

    /// <summary>Skia is told, as it counts on what it bound last.</summary>
    void Bind()
    {
        ((delegate* unmanaged<uint, uint, void>)Find("glBindTexture"))(Texture2D, name);
        gpu.ResetContext(GRGlBackendState.TextureBinding);
    }

    static nint Find(string function) => SDL_GL_GetProcAddress(function);
}
