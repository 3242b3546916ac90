using System.Runtime.InteropServices;

namespace TownArt;

/// <summary>Splits the frames of a thing into what stands still and what moves, so that only the small part is kept many times.</summary>
public static class Loops
{
    /// <summary>Pixels by which the moving part overlaps the still one: no seam shows at any zoom.</summary>
    const int Overlap = 8;

    /// <summary>The first frame as it is, what stands still in all, and what moves in each. Whole frames are large, so each is let go at once.</summary>
    public static (Sprite Whole, Sprite Still, IEnumerable<Sprite> Loop) Split(int frames, Func<int, Sprite> paint)
    {
        var whole = paint(0);
        var info = new SKImageInfo(whole.Image.Width, whole.Image.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        uint[][] all = [Pixels(whole.Image), .. Enumerable.Range(1, frames - 1).AsParallel().AsOrdered().Select(i =>
        {
            using var frame = paint(i);
            return Pixels(frame.Image);
        })];
        bool[] moves = new bool[all[0].Length], near = new bool[moves.Length];
        foreach (uint[] frame in all)
            for (int i = 0; i < moves.Length; i++) moves[i] |= frame[i] != all[0][i];
        for (int i = 0; i < moves.Length; i++)
        {
            if (!moves[i]) continue;
            // Only solid pixels overlap: a glow that is drawn twice would show.
            near[i] = true;
            for (int y = -Overlap; y <= Overlap; y++)
                for (int x = -Overlap; x <= Overlap; x++)
                    if (i + y * info.Width + x is var other and >= 0 && other < near.Length && all[0][other] >> 24 > 200) near[other] = true;
        }
        return (whole, Keep(all[0], i => !moves[i]), all.Select(frame => Keep(frame, i => near[i])));

        Sprite Keep(uint[] pixels, Func<int, bool> stays)
        {
            uint[] kept = [.. pixels.Select((pixel, i) => stays(i) ? pixel : 0)];
            return whole with { Image = SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes(kept.AsSpan())), Shadow = null };
        }
    }

    static uint[] Pixels(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan()).ToArray();
    }
}
