namespace TownArt;

/// <summary>
/// A summer cloud seen from near, centred on (0, 0) and 440 wide: billows with smaller ones on their backs, honey where the sun falls
/// on them and lilac in their folds.
/// </summary>
public static class Cumulus
{
    const int Wide = 500, High = 300, Fine = 2, Children = 4;

    /// <summary>Units over which two billows melt into each other, and over which the outline fades.</summary>
    const float Melt = 3.5f, Fringe = 3;

    static readonly SKColor sun = Hex(0xFFFBEE), blush = Hex(0xFFE9E2), lilac = Hex(0xDCC4EC), fold = Hex(0xA898DC);

    readonly record struct Billow(float X, float Y, float Z, float Radius);

    /// <summary>At any width, and in the light of another hour: its colours are multiplied by the tint.</summary>
    public static void Draw(SKCanvas c, float width, int seed, SKColor tint)
    {
        using var light = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate) };
        c.SaveLayer(light);
        c.Scale(width / 440);
        Draw(c, seed);
        c.Restore();
    }

    public static void Draw(SKCanvas c, int seed)
    {
        var (heights, cover) = Model(Billows(new Random(seed)));
        using var bitmap = new SKBitmap(new SKImageInfo(Wide * Fine, High * Fine, SKColorType.Rgba8888, SKAlphaType.Premul));
        var pixels = new SKColor[cover.Length];
        for (int y = 0; y < High * Fine; y++)
            for (int x = 0; x < Wide * Fine; x++)
                if (cover[x, y] > 0) pixels[y * Wide * Fine + x] = ColourOf(Brightness(heights, x, y)).Fade(cover[x, y]);
        bitmap.Pixels = pixels;
        using var image = SKImage.FromBitmap(bitmap);
        c.DrawImage(image, SKRect.Create(-Wide / 2, -High / 2, Wide, High), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>A heap of large ones, and smaller ones along the back of each.</summary>
    static List<Billow> Billows(Random random)
    {
        float Any(float least, float most) => float.Lerp(least, most, random.NextSingle());
        List<Billow> all = [];
        for (int i = -3; i <= 3; i++) all.Add(new(i * 54 + Any(-8, 8), 46 + Any(-8, 8), Any(8, 30), 64 - Abs(i) * 7 + Any(-6, 4)));
        for (int i = -1; i <= 1; i++) all.Add(new(i * 84 + Any(-22, 22), Abs(i) * 26 - 34 + Any(-8, 12), Any(-14, 0), Any(62, 76) - Abs(i) * 10));
        return [.. all, .. all.SelectMany(parent => Enumerable.Range(0, Children).Select(child => On(parent, child)))];

        Billow On(Billow parent, int child)
        {
            float angle = -PI * (child + Any(0.2f, 0.8f)) / Children, aside = Any(0.78f, 1), reach = parent.Radius * 0.76f;
            return new(parent.X + Cos(angle) * aside * reach, parent.Y + Sin(angle) * aside * reach,
                parent.Z + Sqrt(1 - aside * aside) * reach, parent.Radius * Any(0.42f, 0.6f));
        }
    }

    /// <summary>For each pixel: how near the cloud comes to the eye, and how much of the pixel it covers.</summary>
    static (float[,] Heights, float[,] Cover) Model(List<Billow> billows)
    {
        float[,] heights = new float[Wide * Fine, High * Fine], cover = new float[Wide * Fine, High * Fine];
        foreach (var (middleX, middleY, z, radius) in billows)
            for (int y = Math.Max(0, Pixel(middleY - radius, High)); y < Math.Min(High * Fine, Pixel(middleY + radius, High) + 1); y++)
                for (int x = Math.Max(0, Pixel(middleX - radius, Wide)); x < Math.Min(Wide * Fine, Pixel(middleX + radius, Wide) + 1); x++)
                {
                    float away = float.Hypot((float)x / Fine - Wide / 2 - middleX, (float)y / Fine - High / 2 - middleY);
                    if (away >= radius) continue;
                    float inside = Min(1, (radius - away) / Fringe), own = z + Sqrt(radius * radius - away * away);
                    heights[x, y] += inside * inside * Exp(own / Melt);
                    cover[x, y] = Max(cover[x, y], inside);
                }
        for (int y = 0; y < High * Fine; y++)
            for (int x = 0; x < Wide * Fine; x++) heights[x, y] = Melt * Log(1 + heights[x, y]);
        return (heights, cover);

        static int Pixel(float place, int size) => (int)((place + size / 2) * Fine);
    }

    /// <summary>From 0 to 1: what faces the sun, less the shade of the billows that stand before it. The belly is darker.</summary>
    static float Brightness(float[,] heights, int x, int y)
    {
        float At(int across, int down) => heights[Math.Clamp(x + across, 0, Wide * Fine - 1), Math.Clamp(y + down, 0, High * Fine - 1)];
        float slopeX = (At(2, 0) - At(-2, 0)) * Fine / 4, slopeY = (At(0, 2) - At(0, -2)) * Fine / 4;
        float facing = (0.45f * slopeX + 0.7f * slopeY + 0.55f) / Sqrt(slopeX * slopeX + slopeY * slopeY + 1);
        float shade = 0;
        for (int step = 1; step <= 24; step++) shade += Math.Clamp((At(-2 * step, -3 * step) - At(0, 0) - 0.4f * step) / 22, 0, 1) / 24;
        return 0.82f + 0.36f * facing - 0.4f * shade - 0.8f * y / (High * Fine);
    }

    static SKColor ColourOf(float brightness) => brightness switch
    {
        < 0.42f => fold.Mix(lilac, Max(0, brightness / 0.42f)),
        < 0.72f => lilac.Mix(blush, (brightness - 0.42f) / 0.3f),
        _ => blush.Mix(sun, Min(1, (brightness - 0.72f) / 0.2f)),
    };
}
