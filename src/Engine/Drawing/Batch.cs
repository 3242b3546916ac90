using System.Numerics;
using System.Runtime.Intrinsics;

namespace SparkVale.Engine;

/// <summary>Pictures of one sheet that wait to be drawn by one call.</summary>
sealed class Batch
{
    const int MostSingly = 3;

    SKPoint[] corners = [], texels = [];
    SKColor[] tints = [];

    /// <summary>The bounds of each picture on the canvas, as left, top, -right, -bottom: so one comparison tells an overlap.</summary>
    Vector128<float>[] boxes = [];

    /// <summary>Around all of them, in the same form.</summary>
    Vector128<float> bounds;

    public Sheet Sheet { get; set; } = null!;
    public Blend Blend { get; set; }
    public int Count { get; private set; }

    /// <summary>Whether any of its pictures overlaps this box of the canvas.</summary>
    public bool Touches(SKRect place)
    {
        var limits = Vector128.Create(place.Right, place.Bottom, -place.Left, -place.Top);
        if (!Vector128.LessThanAll(bounds, limits)) return false;
        var all = boxes.AsSpan(0, Count);
        for (int i = all.Length - 1; i >= 0; i--)
            if (Vector128.LessThanAll(all[i], limits)) return true;
        return false;
    }

    public static SKRect Box(SKRect target, in Matrix3x2 place)
    {
        float x = place.M31 + target.Left * place.M11 + target.Top * place.M21, y = place.M32 + target.Left * place.M12 + target.Top * place.M22;
        float acrossX = target.Width * place.M11, acrossY = target.Width * place.M12;
        float downX = target.Height * place.M21, downY = target.Height * place.M22;
        return new(x + Math.Min(acrossX, 0) + Math.Min(downX, 0), y + Math.Min(acrossY, 0) + Math.Min(downY, 0),
            x + Math.Max(acrossX, 0) + Math.Max(downX, 0), y + Math.Max(acrossY, 0) + Math.Max(downY, 0));
    }

    public void Add(SKRect source, SKRect target, in Matrix3x2 place, SKColor tint, SKRect box)
    {
        if (Count == boxes.Length) Grow();
        var edges = boxes[Count] = Vector128.Create(box.Left, box.Top, -box.Right, -box.Bottom);
        bounds = Count == 0 ? edges : Vector128.MinNative(bounds, edges);
        int start = 4 * Count++;
        Span<SKPoint> c = corners.AsSpan(start, 4), t = texels.AsSpan(start, 4);
        float x = place.M31 + target.Left * place.M11 + target.Top * place.M21, y = place.M32 + target.Left * place.M12 + target.Top * place.M22;
        float acrossX = target.Width * place.M11, acrossY = target.Width * place.M12;
        float downX = target.Height * place.M21, downY = target.Height * place.M22;
        c[0] = new(x, y);
        c[1] = new(x + acrossX, y + acrossY);
        c[2] = new(x + acrossX + downX, y + acrossY + downY);
        c[3] = new(x + downX, y + downY);
        t[0] = new(source.Left, source.Top);
        t[1] = new(source.Right, source.Top);
        t[2] = new(source.Right, source.Bottom);
        t[3] = new(source.Left, source.Bottom);
        tints[start] = tints[start + 1] = tints[start + 2] = tints[start + 3] = tint;
    }

    void Grow()
    {
        Array.Resize(ref boxes, Math.Max(16, 2 * Count));
        Array.Resize(ref corners, 4 * boxes.Length);
        Array.Resize(ref texels, 4 * boxes.Length);
        Array.Resize(ref tints, 4 * boxes.Length);
    }

    /// <summary>A few upright pictures in their own colours cost less one by one than as a mesh. False if these are not such.</summary>
    public bool TryDrawSingly(SKCanvas canvas)
    {
        if (Count > MostSingly || Blend != Blend.Normal) return false;
        for (int i = 0; i < 4 * Count; i += 4)
            if (tints[i] != SKColors.White || corners[i].Y != corners[i + 1].Y || corners[i].X != corners[i + 3].X
                || corners[i].X >= corners[i + 2].X || corners[i].Y >= corners[i + 2].Y) return false;
        for (int i = 0; i < 4 * Count; i += 4) canvas.DrawImage(Sheet.Image, Between(texels, i), Between(corners, i), Sheet.Sampling);
        Count = 0;
        return true;

        static SKRect Between(SKPoint[] points, int first) => new(points[first].X, points[first].Y, points[first + 2].X, points[first + 2].Y);
    }

    /// <summary>Draws what has been collected as one mesh.</summary>
    public void Empty(SKCanvas canvas, ushort[] indices)
    {
        Mesh.Draw(canvas, corners.AsSpan(0, 4 * Count), texels, tints, indices.AsSpan(0, Count * 6), Sheet.Paint(Blend));
        Count = 0;
    }
}

/// <summary>Draws batches. All share one list of indices, which grows with the largest.</summary>
sealed class Quads
{
    static readonly int[] triangles = [0, 1, 2, 0, 2, 3];

    ushort[] indices = [];

    public void Draw(SKCanvas canvas, Batch batch)
    {
        if (batch.Count == 0 || batch.TryDrawSingly(canvas)) return;
        if (indices.Length < batch.Count * 6) indices = Indices((int)BitOperations.RoundUpToPowerOf2((uint)batch.Count));
        batch.Empty(canvas, indices);
    }

    static ushort[] Indices(int quads) => [.. Enumerable.Range(0, quads * 6).Select(i => (ushort)(i / 6 * 4 + triangles[i % 6]))];
}
