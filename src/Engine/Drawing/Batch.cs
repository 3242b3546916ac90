using System.Numerics;
using System.Runtime.InteropServices;

namespace SparkVale.Engine;

/// <summary>Pictures of one sheet that wait to be drawn by one call.</summary>
sealed class Batch
{
    const int MostSingly = 3;

    readonly List<SKPoint> corners = [], texels = [];
    readonly List<SKColor> tints = [];

    /// <summary>The bounds of each picture, on the canvas.</summary>
    readonly List<SKRect> boxes = [];

    /// <summary>Around all of them.</summary>
    SKRect bounds;

    public Sheet Sheet { get; set; } = null!;
    public Blend Blend { get; set; }
    public int Count => corners.Count / 4;

    /// <summary>Whether any of its pictures overlaps this box of the canvas.</summary>
    public bool Touches(SKRect place)
    {
        if (Count == 0 || !Overlap(bounds, place)) return false;
        var all = CollectionsMarshal.AsSpan(boxes);
        for (int i = all.Length - 1; i >= 0; i--)
            if (Overlap(all[i], place)) return true;
        return false;
    }

    static bool Overlap(in SKRect one, in SKRect other) =>
        one.Left < other.Right && other.Left < one.Right && one.Top < other.Bottom && other.Top < one.Bottom;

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
        bounds = Count == 0 ? box : SKRect.Union(bounds, box);
        boxes.Add(box);
        int start = corners.Count;
        CollectionsMarshal.SetCount(corners, start + 4);
        CollectionsMarshal.SetCount(texels, start + 4);
        CollectionsMarshal.SetCount(tints, start + 4);
        var c = CollectionsMarshal.AsSpan(corners)[start..];
        var t = CollectionsMarshal.AsSpan(texels)[start..];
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
        CollectionsMarshal.AsSpan(tints)[start..].Fill(tint);
    }

    /// <summary>A few upright pictures in their own colours cost less one by one than as a mesh. False if these are not such.</summary>
    public bool TryDrawSingly(SKCanvas canvas)
    {
        if (Count > MostSingly || Blend != Blend.Normal) return false;
        for (int i = 0; i < corners.Count; i += 4)
            if (tints[i] != SKColors.White || corners[i].Y != corners[i + 1].Y || corners[i].X != corners[i + 3].X
                || corners[i].X >= corners[i + 2].X || corners[i].Y >= corners[i + 2].Y) return false;
        for (int i = 0; i < corners.Count; i += 4) canvas.DrawImage(Sheet.Image, Between(texels, i), Between(corners, i), Sheet.Sampling);
        Clear();
        return true;

        static SKRect Between(List<SKPoint> points, int first) => new(points[first].X, points[first].Y, points[first + 2].X, points[first + 2].Y);
    }

    /// <summary>Draws what has been collected as one mesh.</summary>
    public void Empty(SKCanvas canvas, ushort[] indices)
    {
        Mesh.Draw(canvas, CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(texels), CollectionsMarshal.AsSpan(tints),
            indices.AsSpan(0, Count * 6), Sheet.Paint(Blend));
        Clear();
    }

    void Clear()
    {
        corners.Clear();
        texels.Clear();
        tints.Clear();
        boxes.Clear();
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
