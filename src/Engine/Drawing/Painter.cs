using System.Numerics;
using System.Runtime.InteropServices;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>How a picture is blended with what is below it.</summary>
public enum Blend : byte
{
    Normal,

    /// <summary>The picture's silhouette in the colour of the tint: for flashes and shades.</summary>
    Flat,

    /// <summary>Additive blending: for glows and sparks.</summary>
    Add,
}

/// <summary>How strongly pictures are overlaid with their own silhouette in warm white and in a dark shade, from 0 to 1.</summary>
/// <param name="Tint">Multiplies their colours.</param>
public readonly record struct Light(float White, float Dark, SKColor? Tint = null)
{
    static readonly SKColor white = new(0xFF, 0xFA, 0xE8), dark = new(0x14, 0x0A, 0x28);

    internal SKColor WhiteTint => white.Faded(Math.Max(0, White));
    internal SKColor DarkTint => dark.Faded(Math.Max(0, Dark));

    internal Light With(float white, float dark, SKColor? tint) => new(Math.Max(White, white), Math.Max(Dark, dark), tint ?? Tint);
}

/// <summary>Something that draws directly on the canvas, between the batches of pictures, such as text.</summary>
public interface IPainted
{
    /// <summary>The bounds of what it draws, in its own coordinates.</summary>
    SKRect Box => new(-1e5f, -1e5f, 1e5f, 1e5f);

    /// <summary>While its box stays, it paints the same, and at such a cost that a picture of it pays: see <see cref="Stills"/>.</summary>
    bool IsStill => false;

    void Paint(SKCanvas canvas, float alpha);
}

/// <summary>
/// Draws pictures and text in order, in few draw calls. Pictures of one sheet are batched as long as nothing between them overlaps the
/// later one; text is put off until something must be drawn over it. Between <see cref="BeginTogether"/> and <see cref="EndTogether"/>
/// all pictures of a sheet are batched, whatever their order.
/// </summary>
public sealed class Painter(Pictures pictures, Stills? stills = null) : IDisposable
{
    /// <summary>Indices have 16 bits.</summary>
    const int MostQuads = 1 << 14;

    /// <summary>A fault whose message changes in each frame must not fill the log.</summary>
    const int MostFaults = 100;

    readonly Quads quads = new();
    readonly List<Batch> open = [], spare = [];
    readonly List<(IPainted What, Matrix3x2 Place, float Alpha, SKRect Box)> late = [];
    readonly HashSet<(Type Source, string Message)> faults = [];
    SKCanvas canvas = null!;

    /// <summary>The part of the canvas that can be seen. Pictures beyond it are left out.</summary>
    SKRect seen;

    int together;
    bool isGathering;

    public Pictures Pictures => pictures;

    /// <summary>The transform from the coordinates of what is being drawn to those of the canvas.</summary>
    public Matrix3x2 Place { get; set; }

    /// <summary>The opacity of what is being drawn.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Applies to all pictures that are drawn while it is set.</summary>
    public Light Light { get; set; }

    public void Draw(SKCanvas canvas, Action<Painter> frame)
    {
        (this.canvas, seen) = (canvas, canvas.LocalClipBounds);
        pictures.ContinueUploads();
        frame(this);
        Flush();
        stills?.EndFrame();
    }

    /// <summary>An exception costs only the rest of this component's pictures: its open batches are closed, and the frame goes on.</summary>
    internal void DrawGuarded(IDrawn drawn)
    {
        var (depth, light) = (together, Light);
        try { drawn.Draw(this); }
        catch (Exception exception)
        {
            LogOnce(drawn, exception);
            while (together > depth) EndTogether();
            Light = light;
        }
    }

    void LogOnce(object source, Exception exception)
    {
        if (faults.Count < MostFaults && faults.Add((source.GetType(), exception.Message))) Log.Error(exception);
    }

    public void Put(string name, SKColor? tint = null, Blend blend = Blend.Normal) => Put(pictures[name], tint, blend);

    /// <summary>Puts the picture's pivot at the origin.</summary>
    public void Put(Picture picture, SKColor? tint = null, Blend blend = Blend.Normal) =>
        Add(picture, picture.Source, picture.Target, tint ?? SKColors.White, blend);

    /// <summary>Draws a part of the picture. Both boxes are in points; <paramref name="part"/> counts from the picture's upper left.</summary>
    public void Slice(Picture picture, SKRect part, SKRect target, SKColor? tint = null, Blend blend = Blend.Normal)
    {
        float x = picture.Rect[0] - picture.Offset[0] * picture.Scale, y = picture.Rect[1] - picture.Offset[1] * picture.Scale, s = picture.Scale;
        Add(picture, new(x + part.Left * s, y + part.Top * s, x + part.Right * s, y + part.Bottom * s), target, tint ?? SKColors.White, blend);
    }

    /// <summary>Stretches the picture to fill a box, keeping its edges unscaled (nine-slice). Its shadow reaches beyond the box.</summary>
    public void Fill(string name, SKRect box, SKColor? tint = null, Blend blend = Blend.Normal) => Fill(pictures[name], box, tint, blend);

    public void Fill(Picture p, SKRect box, SKColor? tint = null, Blend blend = Blend.Normal)
    {
        var nine = p.Nine ?? throw new InvalidOperationException($"A picture of {p.File} cannot be stretched");
        Span<float> u = stackalloc float[4], v = stackalloc float[4], x = stackalloc float[4], y = stackalloc float[4];
        Cut(p, nine, 0, box.Left, box.Right, u, x);
        Cut(p, nine, 1, box.Top, box.Bottom, v, y);
        for (int j = 0; j < 3; j++)
            for (int i = 0; i < 3; i++)
                if (x[i + 1] > x[i] && y[j + 1] > y[j])
                    Add(p, new(u[i], v[j], End(i, u, x), End(j, v, y)), new(x[i], y[j], x[i + 1], y[j + 1]), tint ?? SKColors.White, blend);

        // With mipmaps, a middle squeezed into a thin line would pick up colours from around it: only a piece of it is used.
        float End(int part, Span<float> pixels, Span<float> points)
        {
            float seen = (points[2] - points[1]) * p.Scale;
            return part == 1 && pixels[2] - pixels[1] > 2 * seen ? pixels[1] + seen : pixels[part + 1];
        }
    }

    /// <summary>
    /// The four cutting lines along an axis, in pixels of the sheet and in points. In a box too small for both edges, they shrink in
    /// proportion.
    /// </summary>
    static void Cut(Picture p, float[] nine, int axis, float from, float to, Span<float> pixels, Span<float> points)
    {
        float start = p.Rect[axis], length = p.Rect[axis + 2], offset = p.Offset[axis], size = p.Size[axis], near = nine[axis], far = nine[axis + 2];
        float squeeze = Math.Min(1, (to - from) / Math.Max(1, near + far));
        pixels[0] = start;
        pixels[1] = start + (near - offset) * p.Scale;
        pixels[2] = start + (size - far - offset) * p.Scale;
        pixels[3] = start + length;
        points[0] = from + offset;
        points[1] = from + near * squeeze;
        points[2] = to - far * squeeze;
        points[3] = to + offset + length / p.Scale - size;
    }

    /// <summary>Draws a node and its children at this point of the drawing order: see <see cref="Node.IsDrawnApart"/>.</summary>
    public void Put(Node thing)
    {
        var (place, alpha) = (Place, Alpha);
        thing.Draw(this, alpha);
        (Place, Alpha) = (place, alpha);
    }

    /// <summary>Draws a text, with its inline pictures, at the origin.</summary>
    public void Write(TextLayout layout)
    {
        var place = Place;
        foreach (var (name, middle, height) in layout.Pictures)
        {
            if (!pictures.Has(name) || !layout.IsWritten(middle)) continue;
            var picture = pictures[name];
            float scale = height / picture.Size[1];
            Place = Matrix3x2.CreateTranslation(picture.Pivot[0] - picture.Size[0] / 2, picture.Pivot[1] - picture.Size[1] / 2)
                * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(middle) * place;
            Put(picture);
        }
        Place = place;
        Paint(layout);
    }

    public void Paint(IPainted what)
    {
        if (together > 0) Gather();
        late.Add((what, Place, Alpha, Batch.Box(what.Box, Place)));
    }

    bool IsPainted(SKRect box)
    {
        foreach (ref readonly var painted in CollectionsMarshal.AsSpan(late))
            if (painted.Box.IntersectsWith(box)) return true;
        return false;
    }

    public void BeginTogether() => together++;

    /// <summary>Flushes what came before the first picture of a group, so that the group lies over it.</summary>
    void Gather()
    {
        if (!isGathering) Flush();
        isGathering = true;
    }

    public void EndTogether()
    {
        if (--together > 0 || !isGathering) return;
        isGathering = false;
        // Flashes and added light come last.
        for (var blend = Blend.Normal; blend < Blend.Add; blend++)
            foreach (var batch in open)
                if (batch.Blend == blend) quads.Draw(canvas, batch);
        Flush();
    }

    internal void Clip(Matrix3x2 place, SKRect box)
    {
        Flush();
        canvas.Save();
        var before = canvas.TotalMatrix;
        canvas.Concat(place.ToMatrix());
        canvas.ClipRect(box, antialias: true);
        canvas.SetMatrix(before);
    }

    internal void Unclip()
    {
        Flush();
        canvas.Restore();
    }

    void Add(Picture picture, SKRect source, SKRect target, SKColor tint, Blend blend)
    {
        tint = (Light.Tint is { } light ? tint.Times(light) : tint).Faded(Alpha);
        if (tint.Alpha == 0) return;
        var sheet = pictures.Sheet(picture);
        var box = Batch.Box(target, Place);
        if (!box.IntersectsWith(seen)) return;
        if (together > 0) Gather();
        else if (IsPainted(box)) Flush();
        For(sheet, blend, box).Add(source, target, Place, tint, box);
        if (Light == default || blend != Blend.Normal) return;
        float alpha = tint.Alpha / 255f;
        if (Light.White > 0) For(sheet, Blend.Flat, box).Add(source, target, Place, Light.WhiteTint.Faded(alpha), box);
        if (Light.Dark > 0) For(sheet, Blend.Flat, box).Add(source, target, Place, Light.DarkTint.Faded(alpha), box);
    }

    /// <summary>The earliest batch in which it lies over all that it overlaps: that leaves most room for the pictures to come.</summary>
    Batch For(Sheet sheet, Blend blend, SKRect box)
    {
        Batch? earliest = null;
        for (int i = open.Count - 1; i >= 0; i--)
        {
            if (open[i].Sheet == sheet && open[i].Blend == blend && open[i].Count < MostQuads) earliest = open[i];
            if (together == 0 && i > 0 && open[i].Touches(box)) break;
        }
        if (earliest != null) return earliest;
        var next = spare.Count > 0 ? spare[^1] : new Batch();
        if (spare.Count > 0) spare.RemoveAt(spare.Count - 1);
        (next.Sheet, next.Blend) = (sheet, blend);
        open.Add(next);
        return next;
    }

    void Flush()
    {
        foreach (var batch in open) quads.Draw(canvas, batch);
        spare.AddRange(open);
        open.Clear();
        foreach (var (what, place, alpha, _) in late)
        {
            int saved = canvas.Save();
            if (what is TextLayout) canvas.SetMatrix(TextPlace.Snap(place, canvas.TotalMatrix));
            else canvas.Concat(place.ToMatrix());
            try
            {
                if (stills == null || alpha < 1 || !what.IsStill || !stills.TryDraw(canvas, what)) what.Paint(canvas, alpha);
            }
            catch (Exception exception) { LogOnce(what, exception); }
            canvas.RestoreToCount(saved);
        }
        late.Clear();
    }

    public void Dispose()
    {
        stills?.Dispose();
        pictures.Dispose();
    }
}
