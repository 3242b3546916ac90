/*
 * Paints the sky of a backdrop from its Hour: the gradient, the glow, then stars or sunbeams, and
 * last the disc of the sun or moon. Whether hour.Stars is above zero decides between night and day
 * throughout. Vista calls Paint before its hills, which then cover the lower sky, and Bunting
 * after the whole landscape, so that the pennants hang in front.
 */
using StoryArt;
using static GlazeKit.Brush;

namespace BackdropArt;

/// <summary>The sky of a backdrop, and what hangs in it.</summary>
public static class Heavens
{
    const float Horizon = 470;

    public static void Paint(SKCanvas c, Hour hour, SKRect area)
    {
        var (x, y) = (hour.Sun.X, hour.Sun.Y);
        c.DrawPaint(Down(-60, Horizon, hour.Sky));
        c.Shine(x, y, hour.Stars > 0 ? 300 : 560, hour.Glow, hour.Stars > 0 ? 0.4f : 0.75f);
        if (hour.Stars > 0) Stars(c, hour, area);
        else
            for (int i = 0; i < 12; i++)
                c.At(x, y, 1, i * 30 + 8, () => c.DrawPath(Path("M0,0 L900,-70 L900,60Z"),
                    Along(0, 0, 800, 0, hour.Glow.Fade(0.14f), hour.Glow.Fade(0)).Mode(SKBlendMode.Screen)));
        var disc = Circle(x, y, hour.Wane > 0 ? 32 : 44);
        // A second circle bites the crescent out: the smaller its shift to the left, the thinner
        // the moon. Wane 0.8 shifts it by 13.2, Wane 0.5 by 27; Wane 0 leaves the disc whole.
        if (hour.Wane > 0) disc = disc.Without(Circle(x - 46 * (1 - hour.Wane) - 4, y - 7, 29));
        c.Halo(disc, hour.Glow.Fade(0.8f), 4, 12);
        c.DrawPath(disc, Fill(Hex(0xFFF8E4)).Blur(hour.Stars > 0 ? 0.5f : 4));
        if (hour.Stars == 0) return;
        c.Within(disc, () =>
        {
            foreach (var (dx, dy, r) in new[] { (-14f, -12f, 10f), (16, 8, 13), (-10, 22, 7), (14, -24, 5) })
                c.DrawCircle(x + dx, y + dy, r, Fill(hour.Glow.Fade(0.35f)).Blur(1.5f));
        });
    }

    static void Stars(SKCanvas c, Hour hour, SKRect area)
    {
        // Seeded with the number of stars, so an hour gets the same sky on each run, and another
        // number deals them all anew.
        var random = new Random(hour.Stars);
        for (int i = 0; i < hour.Stars; i++)
        {
            float x = area.Left + random.NextSingle() * area.Width, y = area.Top + random.NextSingle() * (Horizon - area.Top);
            // Stars fade over the last 220 units above the horizon: at y = 360 the factor is 110 /
            // 220, one half.
            var light = Hex(0xFFF6E0).Fade((0.35f + 0.6f * random.NextSingle()) * Min(1, (Horizon - y) / 220));
            if (i % 14 == 0) c.Twinkle(x, y, 4 + random.Next(4), light);
            else c.DrawCircle(x, y, 0.6f + random.NextSingle() * 0.9f, Fill(light));
        }
    }

    /// <summary>Pennants on a string across both upper corners.</summary>
    public static void Bunting(SKCanvas c, Hour hour) => c.Dim(hour.Light, () =>
    {
        SKColor[] cloths = [Rose, Honey, Sky, Parchment, Leaf];
        int count = 0;
        foreach (var cord in new[] { Path("M-280,60 C0,190 300,110 470,-170"), Path("M810,-170 C980,110 1280,190 1560,60") })
        {
            c.DrawPath(cord, Line(Timber.Mix(hour.Haze, 0.4f), 1.6f));
            cord.Walk(36, (at, way) => c.At(at.X, at.Y, 1, way * 0.8f, () =>
                c.DrawPath(Path("M-12,0 L12,0 L0,30Z"), Fill(cloths[count++ % cloths.Length].Mix(hour.Haze, 0.3f)))), 0.5f);
        }
    });
}
