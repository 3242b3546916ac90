/*
 * Paints working buildings and their loose parts as simple solids, with one table entry for each
 * plan. Laboratory, Academy and Storehouse start from Cottage and differ in skin, roof colour and
 * what they add. The goods, the tower's top and the lit runes use the coordinates of the building
 * they belong to, so they fit when laid over it. The level matters only to LifeTree and Goods, the
 * two entries that set Levels.
 */
namespace TownArt;

/// <summary>The test town's buildings that do something. A part that moves or comes and goes is a plan of the same size as its building.</summary>
public static class WorkingHouses
{
    public static readonly Plan[] All =
    [
        new("life-tree", 2, 2, 2.6f, LifeTree, Levels: 4),
        new("laboratory", 2, 2, 2.4f, Laboratory),
        new("academy", 2, 2, 2.2f, Academy),
        new("storehouse", 2, 2, 2, Storehouse),
        new("storehouse-goods", 2, 2, 2, Goods, Levels: 3),
        new("wind-wheel", 1, 1, 2.2f, WindWheel),
        new("sun-furnace", 1, 1, 1.6f, SunFurnace),
        new("wonder-tower", 2, 2, 1.4f, TowerBase),
        new("wonder-tower-top", 2, 2, 3.4f, TowerTop),
        new("rune-stone", 1, 1, 1.4f, RuneStone),
        new("runes-lit", 1, 1, 1.4f, (a, _) => Runes(a, Hex(0xBFFFF4))),
        new("swamp", 2, 2, 1, Swamp),
        new("peg", 1, 1, 1, Peg),
    ];

    static readonly SKColor rock = Hex(0xB9AEBE), leaves = Hex(0x6DB24C), violet = Hex(0x9A7AD0), wall = Hex(0xF7E6C8), mire = Hex(0x4F7F68);

    /// <summary>Bare at its first level, with more boughs at each further one.</summary>
    static void LifeTree(Art a, int level)
    {
        a.Turn(1, 1, 0, t => (.62f, t * .12f), Skins.Stones(rock));
        a.Turn(1, 1, .12f, t => (.22f - .26f * t + .12f * t * t, t * 1.1f), Skins.Plain(Plank));
        (float Aside, float Z, float Radius)[] boughs = [(0, 1.3f, 34), (-.3f, 1.1f, 26), (.3f, 1.1f, 26), (-.16f, 1.6f, 26), (.16f, 1.6f, 26)];
        // Take gets -1, 1, 3 and 5 at levels 1 to 4, and a count below zero yields nothing, hence
        // the bare trunk. The middle bough comes first and the others in pairs, so each level
        // stays symmetrical.
        foreach (var (aside, z, radius) in boughs.Take(2 * level - 3)) a.Ball(Iso.P(1 + aside, 1 - aside, z), radius, leaves);
    }

    /// <summary>
    /// The parameter wall hides the colour field of that name. The roof's middle is about (.95,
    /// .88), from (.35 + 1.55) / 2 and (.35 + 1.4) / 2, and its tip is at .76 + .5 = 1.26; callers
    /// place their ornaments by these numbers.
    /// </summary>
    static void Cottage(Art a, Skin wall, SKColor roof)
    {
        var (left, right) = a.Box(.35f, .35f, 1.55f, 1.4f, 0, .76f, wall, footing: true);
        a.Door(left, .6f, .32f, .54f, Teal);
        a.Window(right, .52f, .3f, .26f, .28f);
        a.Hip(.35f, .35f, 1.55f, 1.4f, .76f, .5f, Skins.Tiles(roof));
    }

    static void Laboratory(Art a, int level)
    {
        Cottage(a, Skins.Stones(rock), Teal);
        a.Turn(.95f, .88f, 1.16f, t => (.09f + .03f * Sin(t * 25), t * .45f), Skins.Plain(Gold));
        a.Ball(Iso.P(.95f, .88f, 1.72f), 15, violet);
    }

    static void Academy(Art a, int level)
    {
        Cottage(a, Skins.Plaster(wall), violet);
        a.Ball(Iso.P(.95f, .88f, 1.34f), 10, Gold);
    }

    static void Storehouse(Art a, int level) => Cottage(a, Skins.Planks(Plank), Rose);

    /// <summary>
    /// Each level paints a single crate, at x = .4, 1.35 or 1.65, in front of the wall that ends at
    /// y = 1.4.
    /// </summary>
    static void Goods(Art a, int level) => a.Crate(level == 1 ? .4f : .75f + .3f * level, 1.6f, 0, .26f);

    static void WindWheel(Art a, int level)
    {
        a.Turn(.5f, .5f, 0, t => (.3f - .18f * t, t * 1.2f), Skins.Planks(Plank));
        var hub = Iso.P(.5f, .5f, 1.2f);
        // Four sails, at .4, 1.97, 3.54 and 5.11; the next would be 6.68, past the limit. The
        // angles are on the screen and not in the cell, so the wheel faces the viewer.
        for (float turn = .4f; turn < 6; turn += MathF.PI / 2)
        {
            using var sail = Flat.Spline([(hub.X, hub.Y), (hub.X + 44 * Cos(turn), hub.Y + 44 * Sin(turn))]);
            a.Line(sail, Parchment, 11);
        }
        a.Ball(hub, 7, Rose);
    }

    static void SunFurnace(Art a, int level)
    {
        a.Turn(.5f, .5f, 0, t => (.4f - .2f * t * t, t * .55f), Skins.Bricks(Rose));
        a.Ball(Iso.P(.5f, .5f, .8f), 21, Gold);
    }

    static void TowerBase(Art a, int level) => a.Turn(1, 1, 0, t => (.62f - .14f * t, t * .6f), Skins.Stones(rock));

    static void TowerTop(Art a, int level)
    {
        // Begins at 1.25 while the base ends at .6, so there is a gap between the two.
        a.Turn(1, 1, 1.25f, t => (.42f, t * .55f), Skins.Stones(rock), cast: false);
        a.Turn(1, 1, 1.8f, t => (.54f * (1 - t), t * .75f), Skins.Tiles(violet), cast: false);
    }

    static void RuneStone(Art a, int level)
    {
        a.Block(.1f, .38f, 0, .9f, .62f, .8f, rock);
        Runes(a, Hex(0x5B4A70));
    }

    static void Runes(Art a, SKColor colour)
    {
        for (int i = 0; i < 4; i++)
        {
            // i * 2 % 3 runs 0, 2, 1, 0, so the side strokes start at .34, .54, .44 and .34. All
            // strokes lie on the stone's face at y = .62, between z = .2 and .62.
            float x = .2f + .17f * i, notch = .34f + .1f * (i * 2 % 3);
            Stroke(Iso.P(x, .62f, .2f), Iso.P(x, .62f, .62f));
            Stroke(Iso.P(x, .62f, notch), Iso.P(x + .09f, .62f, notch + (i % 2 == 0 ? .12f : -.12f)));
        }

        void Stroke(SKPoint from, SKPoint to)
        {
            using var stroke = Flat.Spline([(from.X, from.Y), (to.X, to.Y)]);
            a.Line(stroke, colour, 2.6f);
        }
    }

    static void Swamp(Art a, int level)
    {
        a.Turn(1, 1, 0, t => (.88f * (1 - t), t * .02f), Skins.Plain(mire), cast: false);
        // Listed from far to near, by rising x + y, as later tufts cover earlier ones.
        foreach (var (x, y) in new[] { (.5f, .7f), (1.3f, .5f), (.8f, 1.4f), (1.4f, 1.2f) })
            a.Turn(x, y, .02f, t => (.13f * Cos(t * 1.5f), .12f * Sin(t * 1.5f)), Skins.Plain(leaves), cast: false);
    }

    static void Peg(Art a, int level)
    {
        a.Turn(.5f, .5f, 0, t => (.05f, t * .5f), Skins.Plain(Plank));
        a.Ball(Iso.P(.5f, .5f, .55f), 8, Rose);
    }
}
