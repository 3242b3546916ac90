/*
 * Paints a moon of radius 104 about (0, 0) and, in a separate call, the puff of its snoring, also
 * about (0, 0), so the caller places both. Draw works from back to front: halo, disc, cap, woollen
 * band over the cap's lower edge, bobble at its tip. Form takes a shape with either a paint or a
 * painter for its surface; Face and Stripes are such painters.
 */
using static GlazeKit.Brush;

namespace TownArt;

/// <summary>What stands in the sky while the town falls asleep: a full moon in a nightcap, and a puff of its snoring, which is the same in every language.</summary>
public static class SleepingMoon
{
    static readonly SKColor cream = Hex(0xFFF4C8), butter = Hex(0xF6C873), lines = Hex(0x8A4A3A), wool = Hex(0xFFF8F0), seam = Hex(0x3A2270);
    static readonly Clay chalk = new() { Puff = 0.6f, Gloss = 0, Sheen = 0.2f, Shade = 0.45f };

    public static void Draw(SKCanvas c)
    {
        var disc = Circle(0, 0, 104);
        c.Halo(disc, cream.Fade(0.5f), 12, 20);
        c.Form(disc, Hex(0xB8763E), chalk, Face, shadow: 0);
        c.Form(Path("M-92,-52 C-84,-130 -6,-176 66,-156 C120,-140 152,-92 158,-36 C136,-62 118,-78 92,-82 L84,-60 Z"), seam, Clay.Cloth, Stripes);
        c.Form(Path("M-94,-44 Q-14,-94 84,-62").Thick(30), seam, Clay.Cloth, Fill(wool));
        c.Form(Circle(158, -26, 21), seam, chalk, Fill(wool));
    }

    public static void Snore(SKCanvas c) =>
        c.Form(Path("M-15,18 C-29,18 -30,-1 -17,-2 C-18,-22 8,-25 12,-9 C26,-12 29,18 13,18 Z"), seam, Clay.Candy, Fill(cream), shadow: 0, line: 2);

    static void Face(SKCanvas c)
    {
        // DrawPaint fills the whole clip, so this painter has to run clipped to the disc, as
        // Stripes has to be clipped to the cap.
        c.DrawPaint(Along(-70, -70, 80, 90, cream, cream, butter));
        foreach (var (x, y, r) in new[] { (-78, -12, 9), (80, -22, 11), (52, 72, 9), (-44, 76, 7) }) c.DrawCircle(x, y, r, Fill(butter.Fade(0.55f)));
        foreach (int side in new[] { -1, 1 })
        {
            c.DrawCircle(side * 60, 34, 17, Fill(Hex(0xF0807A).Fade(0.5f)).Blur(7));
            // A curve sags by half of its control point's 20, so each lid hangs 10 deep, like a
            // closed eye. The side mirrors the place, and for the brow below also the tilt.
            c.DrawPath(Path("M-19,0 Q0,20 19,0").Moved(side * 40, 0), Line(lines, 5.5f));
            c.DrawPath(Path("M-13,0 Q0,-7 13,0").Moved(side * 42, -22, side * 9), Line(lines.Fade(0.45f), 3.5f));
        }
        c.DrawPath(Path("M-7,27 Q0,33 7,27"), Line(lines.Fade(0.6f), 3.5f));
        c.DrawOval(2, 56, 10, 12, Fill(lines));
        c.DrawOval(2, 62, 6, 4.5f, Fill(Hex(0xF0807A)));
    }

    static void Stripes(SKCanvas c)
    {
        c.DrawPaint(Fill(Hex(0x7C92E6)));
        string[] stripes = ["M-90,-92 Q0,-128 84,-84", "M-40,-156 Q50,-146 92,-86", "M86,-160 Q112,-120 102,-80", "M150,-104 L122,-70"];
        foreach (string stripe in stripes) c.DrawPath(Path(stripe), Line(wool, 13));
    }
}
