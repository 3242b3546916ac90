using static GlazeKit.Brush;
using static GlazeKit.Matter;

namespace BoardArt;

/// <summary>
/// New looks for the chips: 0 is the bare glaze, 1 has woken up, 2 sleeps under a nightcap, and each further level is another needlework.
/// Body, hue and brightness stay, so a player never has to learn the colours anew; gold and glow stay with the super chips.
/// </summary>
public static class Skins
{
    /// <summary>The part of a chip that wears something: the disc of the sun, the front petal of the tulip, else all of it.</summary>
    static SKPath Cloth(Tint t) =>
        t == Tint.Yellow ? Chips.Disc : t == Tint.Red ? Chips.FrontPetal : t == Tint.Green ? Chips.Blade.Moved(-1, 1, 42) : t.Sign;

    static SKColor Thread(Tint t) =>
        t == Tint.White ? Hex(0x9A7AD0) : t == Tint.Yellow ? Hex(0xC8601A) : t == Tint.Black ? Hex(0xD8B8FF) : t.Light.Mix(White, 0.55f);

    public static void Chip(SKCanvas c, Tint t, int level)
    {
        t.Chip(c);
        if (level is 1 or 2) Face(c, t, isAsleep: level == 2);
        if (level == 2) Nightcap(c, t);
        if (level > 2) Needlework(c, t, level);
    }

    static void Face(SKCanvas c, Tint t, bool isAsleep)
    {
        var (x, y, size) = t == Tint.Blue ? (0, 10, 1.05f) : t == Tint.Red ? (0, 7, 1) : t == Tint.Black ? (-11, 11, 0.7f) : (0, 1, 0.95f);
        SKColor ink = t == Tint.Black ? Chips.Moonlight : t.Edge.Dusk(0.6f);
        c.At(x, y, size, 0, () =>
        {
            foreach (int side in new[] { -1, 1 })
            {
                c.DrawOval(side * 13, 5.5f, 4.2f, 2.8f, Fill(Hex(t == Tint.Red ? 0xFFC8B8u : 0xFF8A9Au).Fade(0.75f)).Blur(0.7f));
                if (isAsleep) c.DrawPath(Path("M-4.2,-2 Q0,3.4 4.2,-2").Moved(side * 8, 0), Line(ink, 2.5f));
                else Eye(c, side * 7.6f, ink);
            }
            if (isAsleep) c.DrawOval(0, 8, 2.2f, 2.6f, Fill(ink));
            else c.DrawPath(Path("M-4.6,6 Q0,11.6 4.6,6"), Line(ink, 2.3f));
        });
    }

    static void Eye(SKCanvas c, float x, SKColor ink)
    {
        c.DrawOval(x, -2.4f, 3.7f, 4.9f, Fill(ink));
        c.DrawCircle(x - 1.1f, -4.2f, 1.6f, Fill(White));
    }

    /// <summary>In the chip's own hue, and askew.</summary>
    static void Nightcap(SKCanvas c, Tint t) => c.At(t == Tint.Blue ? 2 : 1, t == Tint.Blue ? -12 : -15, 0.95f, 10, () =>
    {
        var cap = Path("M-17,0 C-16,-14 -7,-22 5,-21 C16,-20 24,-11 26,0 C22,-5 18,-8 15,-8 L17,0Z").Soft(0.6f);
        c.Solid(cap, t == Tint.Yellow ? Hex(0xF29A28) : t.Mid, Felt, p =>
        {
            for (int i = -1; i < 3; i++) p.DrawLine(i * 11 - 8, 2, i * 11 + 2, -24, Line(White.Fade(0.8f), 4));
        }, null, 0, 2.4f);
        c.Solid(Box(-19, -4, 38, 8, 4), Hex(0xFFF6E6), Felt, shadow: 1.2f, line: 2.2f);
        c.Solid(Circle(26, 3, 4.6f), Hex(0xFFF6E6), Felt, shadow: 1, line: 2.2f);
    });

    static void Needlework(SKCanvas c, Tint t, int level)
    {
        SKPath cloth = Cloth(t), hem = cloth.Grown(t == Tint.Yellow ? -3.4f : -4.6f);
        SKColor thread = Thread(t);
        c.Within(cloth, () =>
        {
            switch (level)
            {
                case 3: // a knitted border
                    for (int i = 0; i < 2; i++)
                        for (int x = -8; x < 8; x++)
                            c.DrawPath(Path("M-3.6,-2.6 L0,2.6 L3.6,-2.6").Moved(x * 7.2f, 9 + i * 6), Line(thread.Fade(0.8f), 2.1f));
                    foreach (float y in new[] { 3.4f, 20.5f }) c.DrawLine(-40, y, 40, y, Line(thread.Fade(0.8f), 1.8f));
                    break;
                case 4: // lace
                    float strength = t == Tint.Black ? 0.42f : t == Tint.Yellow ? 0.32f : 0.60f;
                    var lace = Build(b => cloth.Walk(7.6f, (p, _) => b.AddCircle(p.X, p.Y, 6.2f)));
                    c.DrawPath(lace, Fill(thread.Fade(strength)));
                    cloth.Grown(-3.4f).Walk(7.4f, (p, _) => c.DrawCircle(p.X, p.Y, 1.1f, Fill(t.Deep.Fade(0.85f))));
                    break;
                default: // pearls
                    c.DrawPath(hem, Line(thread.Fade(0.85f), 1.3f));
                    hem.Walk(8.2f, (p, _) =>
                    {
                        c.DrawCircle(p.X + 0.5f, p.Y + 0.9f, 2.4f, Fill(t.Edge.Fade(0.6f)));
                        c.DrawCircle(p.X, p.Y, 2.2f, Around(p.X - 0.9f, p.Y - 1, 3.6f, White, Hex(0xFFF2F4), Hex(0xE0BEE0)));
                    });
                    break;
            }
        });
    }
}
