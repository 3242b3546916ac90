namespace TownArt;

/// <summary>The waterfall, and the small pictures that the game moves over houses and water.</summary>
public static class Stirring
{
    static readonly SKColor foam = Hex(0xF2FCFF);

    /// <summary>The step in the river that feeds the mill race. Its zero is the middle of its foot; the game lets the water run.</summary>
    public static Sprite Waterfall()
    {
        const float Half = 1.36f, High = .33f, Lip = -.13f;
        using var a = new Art(520, 360, new SKPoint(280, 210), seed: 3);
        using var rocks = new Art(520, 360, new SKPoint(280, 210), seed: 5);

        // The water above the step, in bands that fade into the river.
        for (float x = -1.3f; x < Lip; x += .03f)
        {
            float near = 1 - (Lip - x) / 1.2f, z = High * near * near;
            using var band = Band(x, z, Lip, High);
            a.Fill(band, Hex(0x5CC4E2).Mix(Hex(0xA8ECEE), near * near).Fade(.02f + .2f * near * near));
        }
        using var face = Band(Lip, High, 0, 0);
        a.Fill(face, Hex(0x3F9CCE));
        for (float y = -Half; y < Half; y += .022f)
        {
            using var line = new Pen();
            line.MoveTo(Iso.P(Lip - a.R(.02f, .22f), y, High - .01f));
            line.QuadTo(Iso.P(0, y, High + .02f), Iso.P(.02f, y, a.R(0, .14f)));
            a.Line(line, Hex(0x7FD4EA).Mix(foam, a.R(0, 1)).Fade(a.R(.25f, .8f)), a.R(1.4f, 3.2f));
        }
        for (int i = 0; i < 260; i++)
        {
            float away = Pow(a.R(0, 1), 2.6f), size = a.R(4, 9) * (1 - .6f * away);
            var p = Iso.P(.02f + away * .6f, a.R(-Half, Half));
            a.Dab(p + new SKPoint(0, 2), size, Hex(0x8FD4EA).Fade(.7f * (1 - away)), size * .55f);
            a.Dab(p, size, foam.Fade(.95f - .7f * away), size * .55f);
        }
        foreach (var (x, y, size) in new[]
        {
            (-.86f, -1.46f, .5f), (-.56f, -1.5f, .75f), (-.2f, -1.5f, 1.05f), (.06f, -1.44f, .6f), (.3f, -1.46f, .4f), (.06f, .2f, .72f),
            (-1f, 1.42f, .5f), (-.68f, 1.42f, .8f), (-.34f, 1.4f, 1f), (-.04f, 1.44f, 1.1f), (.22f, 1.5f, .55f),
        })
            Nature.Rock(rocks, x, y, size);
        rocks.Finish().Draw(a.C, 0, 0);
        return Plain(a, new(280, 210));

        static Pen Band(float x0, float z0, float x1, float z1)
        {
            var band = new Pen();
            band.AddPoly([Iso.P(x0, -Half, z0), Iso.P(x1, -Half, z1), Iso.P(x1, Half, z1), Iso.P(x0, Half, z0)]);
            return band;
        }
    }

    /// <summary>White, to be tinted; its zero is the top of the pole.</summary>
    public static Sprite Pennant()
    {
        using var a = new Art(60, 50, new SKPoint(8, 12));
        a.Pennant(default, SKColors.White, 1);
        return a.Finish(.8f, 0, 0);
    }

    public static Sprite Lily(bool blooms) => Light(44, 40, a => Fittings.Lily(a, default, 13, blooms));

    public static Sprite Ripple() => Light(110, 60, a =>
    {
        using var shade = Flat.Disc(0, 2, 48, 22);
        using var ring = Flat.Disc(0, 0, 48, 22);
        a.Line(shade, Hex(0x2E7FB8).Fade(.45f), 4);
        a.Line(ring, foam, 3);
    });

    public static Sprite Droplet() => Light(12, 12, a => a.Dab(default, 4, SKColors.White));

    /// <summary>One soft puff, lit from the upper left.</summary>
    public static Sprite Smoke() => Light(76, 76, a =>
    {
        using var k = new SKPaint { IsAntialias = true, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2.6f) };
        foreach (var (colour, lift, part) in new[] { (Hex(0xE2D2E4), 0f, 1f), (Hex(0xFFF9EE), -2.5f, .84f) })
        {
            k.Color = colour;
            foreach (var (x, y, r) in new[] { (0f, 0f, 18f), (-13, 5, 12), (13, 4, 13), (4, -11, 12), (-8, -8, 11) })
                a.C.DrawCircle(x + lift, y + lift, r * part, k);
        }
    });

    /// <summary>Around its middle, without outline or shade.</summary>
    static Sprite Light(float width, float height, Action<Art> draw)
    {
        var middle = new SKPoint(width / 2, height / 2);
        using var a = new Art(width, height, middle);
        draw(a);
        return Plain(a, middle);
    }

    static Sprite Plain(Art a, SKPoint origin) => new(a.C.Surface!.Snapshot(), null, origin, 1, 1);
}
