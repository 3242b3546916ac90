/*
 * Paints five decorations by stacking solids from the ground up, on a plot whose middle is (1, 1).
 * The table pairs each name with its painter, and a painter gives Turn a profile from t to
 * (radius, height), the height counted from the z passed before it. What is painted later covers
 * what came before, so the order of calls matters. Balloon and FlyingShip share Envelope, which
 * expects their top near z = .32.
 */
namespace TownArt;

/// <summary>What stands only in the test town. Add a line to <see cref="All"/>, and name it in that town's objects.json.</summary>
public static class Wonders
{
    public static readonly Plan[] All =
    [
        new("sphere-hill", 2, 2, 1.5f, SphereHill),
        new("sphere", 2, 2, 2.2f, Sphere),
        new("mystery-statue", 2, 2, 2.4f, Statue),
        new("moored-balloon", 2, 2, 3, Balloon),
        new("flying-ship", 2, 2, 3, FlyingShip),
    ];

    static readonly SKColor grass = Hex(0x7FB551), rock = Hex(0xB9AEBE), crystal = Hex(0x9A7AD0);

    static void SphereHill(Art a, int level)
    {
        a.Turn(1, 1, 0, t => (.86f * Cos(t * 1.4f), .55f * Sin(t * 1.4f)), Skins.Plain(grass));
        a.Ball(Iso.P(1, 1, .68f), 17, crystal);
    }

    static void Sphere(Art a, int level)
    {
        a.Turn(1, 1, 0, t => (.70f, t * .14f), Skins.Stones(rock));
        a.Turn(1, 1, .14f, t => (.36f - .16f * Sin(t * 3), t * .52f), Skins.Plain(Gold));
        a.Ball(Iso.P(1, 1, 1.08f), 46, crystal);
        a.Glow(Iso.P(1, 1, 1.08f), 70, crystal);
    }

    static void Statue(Art a, int level)
    {
        a.Block(.5f, .5f, 0, 1.5f, 1.5f, .3f, rock);
        a.Turn(1, 1, .3f, t => (.36f - .22f * t + .05f * Sin(t * 8), t * 1.1f), Skins.Plain(crystal));
        a.Ball(Iso.P(1, 1, 1.55f), 17, crystal);
    }

    static void Balloon(Art a, int level)
    {
        a.Turn(1, 1, 0, t => (.22f + .06f * t, t * .32f), Skins.Planks(Plank));
        Envelope(a, Rose);
    }

    static void FlyingShip(Art a, int level)
    {
        a.Block(.72f, .3f, 0, 1.28f, 1.7f, .34f, Plank);
        a.Crate(.86f, .45f, .34f, .26f);
        Envelope(a, Teal);
    }

    static void Envelope(Art a, SKColor cloth)
    {
        foreach (float aside in new[] { -.17f, .17f })
        {
            // x gains what y loses, which moves a rope sideways at equal depth. Its upper end, .24
            // from the axis at z = .95, lies inside the envelope, which is about .50 in radius
            // there and is painted afterwards, so the end is hidden.
            SKPoint from = Iso.P(1 + aside, 1 - aside, .32f), to = Iso.P(1 + aside, 1 - aside, .95f);
            using var rope = Flat.Spline([(from.X, from.Y), (to.X, to.Y)]);
            a.Line(rope, Hue.Line(Plank), 2);
        }
        a.Turn(1, 1, .8f, t => (.62f * Sin(.3f + t * 2.8f), .62f * (1 - Cos(t * 3.1f))), Skins.Ribs(cloth, 10, Parchment));
    }
}
