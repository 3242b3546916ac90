using System.Runtime.InteropServices;

namespace TownArt;

/// <summary>Splits the frames of a thing into what stands still and what moves, so that only the small part is kept many times.</summary>
public static class Loops
{
    /// <summary>Pixels by which the moving part overlaps the still one: no seam shows at any zoom.</summary>
    const int Overlap = 8;

    public static (Sprite Still, Sprite[] Loop) Split(Sprite[] frames)
    {
        var first = frames[0].Image;
        var info = new SKImageInfo(first.Width, first.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        uint[][] all = [.. frames.Select(frame => Pixels(frame.Image))];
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
        return (Keep(all[0], i => !moves[i]), [.. all.Select(frame => Keep(frame, i => near[i]))]);

        Sprite Keep(uint[] pixels, Func<int, bool> stays)
        {
            uint[] kept = [.. pixels.Select((pixel, i) => stays(i) ? pixel : 0)];
            return frames[0] with { Image = SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes(kept.AsSpan())), Shadow = null };
        }
    }

    static uint[] Pixels(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan()).ToArray();
    }
}
