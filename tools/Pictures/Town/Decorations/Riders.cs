/*
 * Paints one carved animal on a brass pole, seen from any heading. Sheep, Carp and Pigeon each
 * make a Rider and queue pieces through helpers that end in Part; nothing shows until Paint sorts
 * the queue by depth and runs it, so Paint comes last, and once, as the queue is not emptied. Way
 * and At turn the animal's own ahead, aside and up into the scene. The painting is put off, but a
 * piece's depth, and whether a spot faces the viewer, are settled when it is queued.
 */
namespace TownArt;

/// <summary>
/// The animals of the merry-go-round, turned from wood and painted. They are made of solid parts and not of one side view, as they are seen
/// from all around: <c>Ahead</c> runs from tail to head, <c>Aside</c> to the one side, <c>Up</c> to the back.
/// </summary>
public sealed class Rider(Art a, V3 middle, float heading)
{
    /// <summary>How large they are beside their numbers, and the pixels for a ball whose radius is one cell.</summary>
    const float Size = 1.14f, Ball = 122 * Size;

    readonly List<(float Depth, Action Paint)> parts = [];

    readonly V3 ahead = new(Cos(heading), Sin(heading), 0), aside = new(-Sin(heading), Cos(heading), 0);

    /// <summary>
    /// An offset without the middle, so it serves as a direction too; Size is already in it.
    /// </summary>
    V3 Way(float f, float s, float u) => (ahead * f + aside * s + new V3(0, 0, u)) * Size;

    V3 At(float f, float s, float u) => middle + Way(f, s, u);

    /// <summary>Parts are painted from the far one to the near one; <paramref name="nearer"/> helps what lies upon another.</summary>
    void Part(V3 at, Action paint, float nearer = 0) => parts.Add((at.Dot(Iso.Eye) + nearer, paint));

    void Paint()
    {
        // Smallest depth first, so the nearest lands on top. OrderBy is stable: pieces of equal
        // depth keep the order in which they were queued.
        foreach (var (_, paint) in parts.OrderBy(part => part.Depth)) paint();
    }

    /// <summary>A plump body stretched over balls.</summary>
    void Body(SKColor c, float nearer, params (float F, float S, float U, float R)[] balls)
    {
        // The whole piece gets one depth, from the average of its balls, so a long one sorts by
        // its middle. At least one ball is needed, as their count divides. This local hides the
        // rider's own middle, which At still uses.
        var middle = balls.Aggregate(default(V3), (sum, ball) => sum + At(ball.F, ball.S, ball.U)) * (1f / balls.Length);
        Part(middle, () =>
        {
            using var path = Hull.Path([.. balls.SelectMany(ball => Circle(At(ball.F, ball.S, ball.U), ball.R))]);
            a.Volume(path, c, 3.2f, 1.1f);
        }, nearer);
    }

    /// <summary>
    /// A ball looks round from everywhere, so its outline is a plain circle on the screen: a radius
    /// of .125 gives .125 * 122 * 1.14, about 17 pixels.
    /// </summary>
    static IEnumerable<SKPoint> Circle(V3 at, float r) => Enumerable.Range(0, 20)
        .Select(i => Iso.P(at) + new SKPoint(r * Ball * Cos(i * Tau / 20), r * Ball * Sin(i * Tau / 20)));

    /// <summary>Something thin: a fin, a beak.</summary>
    void Sheet(SKColor c, float nearer, params (float F, float S, float U)[] corners)
    {
        var middle = corners.Aggregate(default(V3), (sum, p) => sum + At(p.F, p.S, p.U)) * (1f / corners.Length);
        Part(middle, () =>
        {
            using var path = Flat.Poly([.. corners.Select(p => Iso.P(At(p.F, p.S, p.U))).Select(p => (p.X, p.Y))]);
            // The dark line reaches 1.1 pixels further out than the coloured one, which leaves an
            // outline. The coloured line keeps the sheet visible when it is seen edge on and the
            // fill has hardly any area.
            a.Line(path, Hue.Line(c), 4.4f);
            a.Line(path, c, 2.2f);
            a.Fill(path, c);
        }, nearer);
    }

    /// <summary>A spot on a ball, if it looks this way.</summary>
    void Spot((float F, float S, float U, float R) ball, V3 way, Action<SKPoint> paint)
    {
        // The way counts ahead, aside and up, and may have any length but zero: Unit takes out
        // both that length and Size, which is why the radius is scaled again below.
        var outward = Way(way.X, way.Y, way.Z).Unit();
        if (outward.Dot(Iso.Eye) < .12f) return;
        var at = At(ball.F, ball.S, ball.U) + outward * (ball.R * Size);
        Part(at, () => paint(Iso.P(at)), .09f);
    }

    void Eyes((float F, float S, float U, float R) head, float apart, float up, float size)
    {
        // Each eye is a spot of its own, so one can drop out while the other still shows.
        foreach (int side in new[] { -1, 1 })
            Spot(head, new(1, side * apart, up), p =>
            {
                a.Dab(p, size + .9f, Ink.Fade(.7f), size * 1.15f + .9f);
                a.Dab(p, size, SKColors.White, size * 1.15f);
                a.Dab(p + new SKPoint(0, .4f), size * .6f, Ink, size * .75f);
                a.Dab(p - new SKPoint(size * .25f, size * .4f), size * .24f, SKColors.White);
            });
    }

    /// <summary>A saddle cloth around the back, with a golden hem.</summary>
    void Saddle(float f, float width, float u, float r, SKColor c) => Part(At(f, 0, u + r), () =>
    {
        // Fifteen directions across the back, up to 7 * .19 = 1.33 radians to each side of
        // straight up. Those that look away are left out, so the cloth ends where the back curves
        // out of sight.
        V3[] over = [.. Enumerable.Range(-7, 15).Select(i => i * .19f).Select(g => Way(0, Sin(g), Cos(g))).Where(way => way.Dot(Iso.Eye) > -.02f)];
        SKPoint Edge(V3 way, float end) => Iso.P(At(f + end * width, 0, u) + way * r);
        using var cloth = new Pen();
        cloth.AddPoly([.. over.Select(way => Edge(way, -1)), .. over.Reverse().Select(way => Edge(way, 1))]);
        a.Line(cloth, Hue.Line(c), 4.2f);
        a.Line(cloth, Gold, 2.6f);
        a.Fill(cloth, Hue.Lit(c, .8f));
    }, .05f);

    /// <summary>The brass pole: what is below the animal, and what rises from its back.</summary>
    void Pole(float foot, float top, float back)
    {
        // The two lengths leave out what is inside the animal, between its middle and its back.
        // The lower one is pushed back by .5, to be painted before legs and body. Foot and top are
        // heights in the scene, so Size applies to back alone.
        Part(middle with { Z = foot }, () => Brass(foot, middle.Z), -.5f);
        Part(At(0, 0, back), () => Brass(middle.Z + back * Size, top), .04f);

        void Brass(float from, float to)
        {
            using var pole = new Pen();
            pole.MoveTo(Iso.P(middle with { Z = from }));
            pole.LineTo(Iso.P(middle with { Z = to }));
            a.Line(pole, Hue.Line(Honey), 4.6f);
            a.Line(pole, Honey, 2.8f);
            a.C.Save();
            a.C.Translate(-.6f, 0);
            a.Line(pole, Hex(0xFFF0B8), 1);
            a.C.Restore();
        }
    }

    /// <summary>One of those that are counted at night, with a cap for it.</summary>
    public static void Sheep(Art a, V3 middle, float heading, float foot, float top)
    {
        var on = new Rider(a, middle, heading);
        var (wool, dark, cap) = (Hex(0xFFF6E6), Hex(0x6B5674), Hex(0x6E86D6));
        on.Pole(foot, top, .13f);
        // Each leg is two balls, the lower one .03 further ahead. It ends (.17 + .022) * 1.14 =
        // .22 below the middle, so at the carousel's lowest lift of .30 the feet still clear the
        // floor.
        foreach (float f in new[] { -.09f, .10f })
            foreach (float s in new[] { -.06f, .06f }) on.Body(dark, -.05f, (f, s, -.08f, .024f), (f + .03f, s, -.17f, .022f));
        on.Part(on.At(-.01f, 0, 0), () =>
        {
            (float F, float S, float U, float R)[] puffs = [(-.13f, 0, .01f, .085f), (.11f, 0, .02f, .085f), (0, .06f, -.02f, .095f),
                (0, -.06f, -.02f, .095f), (-.06f, 0, .07f, .09f), (.06f, 0, .07f, .09f), (-.08f, .05f, -.03f, .08f), (-.08f, -.05f, -.03f, .08f),
                (.08f, .05f, -.03f, .08f), (.08f, -.05f, -.03f, .08f), (-.21f, 0, .05f, .035f)];
            // Puffs and not a hull, which would stretch over the hollows between the curls.
            using var cloud = Shapes.Puffs([.. puffs.Select(puff => (P: Iso.P(on.At(puff.F, puff.S, puff.U)), puff.R))
                .Select(puff => (puff.P.X, puff.P.Y, puff.R * Ball))]);
            a.Volume(cloud, wool, 3.6f, 1.2f);
        });
        on.Saddle(0, .06f, .0f, .155f, Rose);
        var head = (F: .21f, S: 0f, U: .085f, R: .078f);
        on.Body(dark, .03f, head, (.27f, 0, .045f, .056f));
        foreach (int s in new[] { -1, 1 }) on.Body(dark, 0, (.19f, s * .06f, .11f, .022f), (.17f, s * .115f, .085f, .018f));
        on.Eyes(head, .72f, .12f, 3.4f);
        // Three shrinking balls lead up and back to the cap's tip. The bobble after it gets the
        // larger push forward, .04 against .02, to lie upon that tip.
        on.Body(cap, .02f, (.18f, 0, .155f, .050f), (.13f, 0, .225f, .026f), (.09f, 0, .235f, .012f));
        on.Body(SKColors.White, .04f, (.065f, 0, .21f, .024f));
        on.Paint();
    }

    /// <summary>Augusta sat for it, and chose the pearls.</summary>
    public static void Carp(Art a, V3 middle, float heading, float foot, float top)
    {
        var on = new Rider(a, middle, heading);
        var (gold, fin) = (Hex(0xFFA63C), Hex(0xE8603A));
        on.Pole(foot, top, .12f);
        on.Sheet(fin, 0, (-.18f, 0, .01f), (-.29f, 0, .13f), (-.26f, 0, .01f), (-.28f, 0, -.10f));
        on.Sheet(fin, -.02f, (.08f, 0, .11f), (.02f, 0, .20f), (-.10f, 0, .16f), (-.14f, 0, .07f));
        on.Body(gold, 0, (.17f, 0, -.01f, .085f), (.07f, 0, 0, .125f), (-.07f, 0, 0, .10f), (-.20f, 0, .01f, .04f));
        on.Body(Hex(0xFFE9C4), .02f, (.13f, 0, -.072f, .05f), (.02f, 0, -.08f, .05f));
        foreach (int s in new[] { -1, 1 }) on.Sheet(fin, .05f * s, (.05f, s * .11f, -.04f), (-.06f, s * .19f, -.08f), (-.04f, s * .12f, -.02f));
        on.Saddle(-.05f, .055f, 0, .115f, Teal);
        for (int i = 0; i < 12; i++)
        {
            // Twelve directions around the body, leaning a little ahead. Spot drops those on the
            // far side, so the string seems to go round.
            float g = i * Tau / 12;
            on.Spot((.10f, 0, 0, .125f), new(.15f, Sin(g), Cos(g)), p => a.Ball(p, 2.1f, Hex(0xFFF8F0)));
        }
        // This ball is slightly larger than the .085 of the body's foremost one, which lifts the
        // eyes off the skin.
        on.Eyes((.17f, 0, .0f, .09f), .9f, .45f, 3.3f);
        on.Spot((.17f, 0, -.01f, .088f), new(1, 0, -.35f), p =>
        {
            a.Dab(p, 4.6f, fin, 3.6f);
            a.Dab(p, 2.6f, Hue.Line(fin), 1.6f);
        });
        on.Paint();
    }

    /// <summary>A member of the quorum.</summary>
    public static void Pigeon(Art a, V3 middle, float heading, float foot, float top)
    {
        var on = new Rider(a, middle, heading);
        var (grey, neck, wing) = (Hex(0x9C9BDE), Hex(0x4FB0A0), Hex(0xE4DDFA));
        on.Pole(foot, top, .10f);
        foreach (int s in new[] { -1, 1 }) on.Body(Honey, -.05f, (0, s * .04f, -.10f, .014f), (.04f, s * .04f, -.17f, .014f));
        on.Body(grey, -.03f, (-.18f, .03f, .03f, .03f), (-.18f, -.03f, .03f, .03f), (-.25f, .04f, .05f, .022f), (-.25f, -.04f, .05f, .022f));
        on.Body(grey, 0, (.09f, 0, -.01f, .115f), (-.06f, 0, 0, .10f), (-.18f, 0, .03f, .04f));
        foreach (int s in new[] { -1, 1 })
            on.Body(wing, .03f * s, (.03f, s * .085f, .01f, .055f), (-.10f, s * .08f, .02f, .045f), (-.20f, s * .05f, .045f, .018f));
        on.Saddle(.0f, .05f, 0, .115f, Honey);
        on.Body(neck, .01f, (.12f, 0, .06f, .075f), (.15f, 0, .15f, .055f));
        // Held in a variable so that the eyes sit on the very ball that is painted as the head;
        // move both together.
        var head = (F: .16f, S: 0f, U: .185f, R: .066f);
        on.Body(grey, .04f, head);
        on.Body(Amber, .03f, (.22f, 0, .18f, .022f), (.27f, 0, .165f, .010f));
        on.Eyes(head, .8f, .2f, 2.9f);
        on.Paint();
    }
}
