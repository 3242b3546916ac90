using System.Runtime.InteropServices;

namespace SparkVale.Engine;

/// <summary>
/// Keeps what is painted alike in frame after frame as a picture of its very pixels. An outlined text takes three costly draw calls,
/// its picture a cheap one.
/// </summary>
/// <param name="makeSurface">One of the same kind as the canvas; null if there is no room for it.</param>
public sealed class Stills(Func<SKSizeI, SKSurface?> makeSurface, TimeProvider time) : IDisposable
{
    /// <summary>For so long something must stand still. A time that counts its seconds is not worth a picture.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1.5);

    record struct Still(SKMatrix Matrix, SKRect Box, long Since, int Last, SKImage? Picture);

    readonly Dictionary<IPainted, Still> stills = new(ReferenceEqualityComparer.Instance);
    int frame, lastMade;

    /// <summary>When this frame began.</summary>
    long now = time.GetTimestamp();

    /// <summary>False if it has no picture yet. The canvas is left with another matrix.</summary>
    internal bool TryDraw(SKCanvas canvas, IPainted what)
    {
        var (matrix, box) = (canvas.TotalMatrix, what.Box);
        ref var still = ref CollectionsMarshal.GetValueRefOrAddDefault(stills, what, out _);
        if (still.Matrix != matrix || still.Box != box)
        {
            still.Picture?.Dispose();
            still = new(matrix, box, Since: now, Last: frame, Picture: null);
        }
        still.Last = frame;
        if (still.Picture == null && (time.GetElapsedTime(still.Since, now) < patience || lastMade == frame)) return false; // one new picture in a frame
        var pixels = SKRectI.Ceiling(matrix.MapRect(box), outwards: true);
        if ((still.Picture ??= Make(what, matrix, pixels)) is not { } picture) return false;
        canvas.ResetMatrix();
        canvas.DrawImage(picture, pixels, default(SKSamplingOptions));
        return true;
    }

    SKImage? Make(IPainted what, SKMatrix matrix, SKRectI pixels)
    {
        lastMade = frame;
        using var surface = makeSurface(pixels.Size);
        if (surface == null) return null;
        surface.Canvas.Clear();
        surface.Canvas.SetMatrix(matrix with { TransX = matrix.TransX - pixels.Left, TransY = matrix.TransY - pixels.Top });
        what.Paint(surface.Canvas, 1);
        return surface.Snapshot();
    }

    /// <summary>Frees the pictures of what was not drawn in this frame.</summary>
    internal void EndFrame()
    {
        foreach (var (what, still) in stills)
        {
            if (still.Last == frame) continue;
            still.Picture?.Dispose();
            stills.Remove(what);
        }
        frame++;
        now = time.GetTimestamp();
    }

    public void Dispose()
    {
        foreach (var still in stills.Values) still.Picture?.Dispose();
    }
}
