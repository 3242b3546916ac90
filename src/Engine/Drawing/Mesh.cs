using System.Runtime.InteropServices;

namespace SparkVale.Engine;

/// <summary>
/// Draws textured triangles without garbage. SkiaSharp would make two objects for each mesh and takes only whole arrays, so its native
/// library is called directly, with the three calls that it makes itself.
/// </summary>
static class Mesh
{
    const string Library = "libSkiaSharp";

    public static void Draw(SKCanvas canvas, ReadOnlySpan<SKPoint> corners, ReadOnlySpan<SKPoint> texels, ReadOnlySpan<SKColor> tints,
        ReadOnlySpan<ushort> indices, SKPaint paint)
    {
        nint mesh = MakeCopy(SKVertexMode.Triangles, corners.Length, in corners[0], in texels[0], in tints[0], indices.Length, in indices[0]);
        DrawVertices(canvas.Handle, mesh, SKBlendMode.Modulate, paint.Handle);
        Unref(mesh);
        GC.KeepAlive(canvas);
        GC.KeepAlive(paint);
    }

    [DllImport(Library, EntryPoint = "sk_vertices_make_copy", CallingConvention = CallingConvention.Cdecl)]
    static extern nint MakeCopy(
        SKVertexMode mode, int count, in SKPoint corners, in SKPoint texels, in SKColor tints, int indexCount, in ushort indices);

    [DllImport(Library, EntryPoint = "sk_canvas_draw_vertices", CallingConvention = CallingConvention.Cdecl)]
    static extern void DrawVertices(nint canvas, nint mesh, SKBlendMode mode, nint paint);

    [DllImport(Library, EntryPoint = "sk_vertices_unref", CallingConvention = CallingConvention.Cdecl)]
    static extern void Unref(nint mesh);
}
