/*
 * Paints a carousel at one moment of its turn, keeping the depth right by the order of painting.
 * Draw lays the stage, the shadows, the animals behind the drum, the drum, those in front of it,
 * and last the roof, which covers the upper ends of the poles. Angles go round the axis at (X, Y):
 * On turns radius, angle and height into a place, and Near tells front from back. The phase moves
 * the animals and their shadows, while the curse and the restored mood change mirrors, bulbs and
 * glow.
 */
namespace TownArt;

/// <summary>Six painted animals go round under a striped roof. Half a turn brings the same picture again.</summary>
public static class MerryGoRound
{
    const float X = 1, Y = 1, Floor = .17f, Eaves = 1.30f, Rim = .82f, Track = .59f, Peak = .74f;

    /// <summary>
    /// Must stay even: colours alternate by field number, so with an odd count the last field and
    /// the first would match side by side.
    /// </summary>
    const int Fields = 16;
    const float Field = Tau / Fields;

    static readonly Action<Art, V3, float, float, float>[] riders = [Rider.Sheep, Rider.Carp, Rider.Pigeon];

    /// <summary>
    /// Shared by the tent's solid and by its stripes, so that both follow one slope.
    /// </summary>
    static readonly Func<float, (float r, float z)> tent = Profile.Cone(Rim, Peak, .45f);

    static V3 On(float r, float g, float z) => new(X + r * Cos(g), Y + r * Sin(g), z);

    /// <summary>Above 0 on the near side.</summary>
    static float Near(float g) => Cos(g) + Sin(g);

    public static void Draw(Art a, int level)
    {
        Stage(a);
        // No phase counts as 0. From 0 to 1 the animals go round by PI: place 3 then stands at
        // .30, where place 0 began, and both are of kind 0, so the loop closes.
        float turned = .30f - (a.Phase ?? 0) * PI;
        var places = Enumerable.Range(0, 6).Select(i => (Kind: i % 3, G: turned + i * Tau / 6)).OrderBy(place => Near(place.G)).ToArray();
        foreach (var place in places)
        {
            var p = Iso.P(On(Track, place.G, Floor));
            a.Dab(p + new SKPoint(3, 1), 19, Plum.Fade(.22f), 10);
        }
        foreach (var place in places.Where(place => Near(place.G) < 0)) Ride(place.Kind, place.G);
        Drum(a);
        foreach (var place in places.Where(place => Near(place.G) >= 0)) Ride(place.Kind, place.G);
        Roof(a);

        void Ride(int kind, float g)
        {
            // The bob follows g * 2, so it too repeats after half a turn, and the kind shifts it
            // to keep neighbours out of step. It stays between .30 and .40 above the floor.
            float up = (.35f + .05f * Sin(g * 2 + kind * 2.1f));
            // The heading is the tangent towards smaller g, the way the phase turns them.
            riders[kind](a, On(Track, g, Floor + up), g - PI / 2, Floor, Eaves + .02f);
        }
    }

    static void Stage(Art a)
    {
        var skirt = Hex(0x3F8FA8);
        a.Turn(X, Y, 0, t => (.80f, t * .05f), Skins.Plain(Plank));
        var side = a.Turn(X, Y, .04f, t => (.77f, t * .10f), Skins.Plain(skirt));
        for (int i = 0; i < 40; i++)
        {
            float g = i * Tau / 40;
            if (Near(g) < -.1f) continue;
            a.Dab(Iso.P(On(.775f, g, .09f)), i % 2 == 0 ? 4.4f : 2.6f, i % 2 == 0 ? Gold : Parchment, i % 2 == 0 ? 4f : 2.4f);
        }
        a.Turn(X, Y, .13f, t => (.80f, t * .04f), Skins.Plain(Parchment));
        var top = Iso.P(X, Y, Floor);
        // A flat circle of radius r shows as an ellipse of r * 122 by r * 71 pixels. The dark one
        // is .015 larger than the light one, which leaves a thin rim.
        a.Dab(top, .80f * 122, Hue.Line(Plank), .80f * 71);
        a.Dab(top, .785f * 122, Hue.Lit(Parchment, .9f), .785f * 71);
        using var floor = Flat.Disc(top.X, top.Y, .74f * 122, .74f * 71);
        a.Fill(floor, Hue.Lit(Hex(0xD9AC78), .88f));
        a.Line(floor, Hue.Line(Plank).Fade(.6f), 1.4f);
        a.Within(floor, () =>
        {
            for (int i = 0; i < 24; i++)
            {
                using var joint = new Pen();
                joint.MoveTo(top);
                // Runs past the floor's radius of .74 and is cut by the clip, so no joint stops
                // short of the edge.
                joint.LineTo(Iso.P(On(.8f, i * Tau / 24, Floor)));
                a.Line(joint, Hue.Line(Plank).Fade(.4f), 1.4f);
            }
        });
    }

    /// <summary>The drum in the middle, with mirrors in golden frames.</summary>
    static void Drum(Art a)
    {
        a.Turn(X, Y, Floor, t => (.25f - .03f * t, t * .10f), Skins.Plain(Gold), cast: false);
        // Ends at .17 + .09 + 1.05 = 1.31, just above the eaves, so no gap shows under the roof.
        a.Turn(X, Y, Floor + .09f, t => (.20f, t * 1.05f), Skins.Plain(Cream), cast: false);
        for (int i = 0; i < 8; i++)
        {
            float g = i * Tau / 8 + .39f;
            if (Near(g) < .3f) continue;
            var p = Iso.P(On(.205f, g, Floor + .40f));
            // Near is at most the square root of 2, so this runs up to 1 and narrows a mirror as
            // it turns from the eye: .92 at g = .39, but .38 at g = 1.96.
            float wide = Near(g) / 1.42f;
            a.Dab(p, 7.6f * wide, Hue.Line(Honey), 21);
            a.Dab(p, 6.6f * wide, Gold, 19.8f);
            a.Dab(p, 4.4f * wide, a.Cursed ? Hex(0x6A5A80) : Hex(0xA9E0EC), 16.6f);
            a.Dab(p - new SKPoint(1, 6), 1.5f * wide, SKColors.White.Fade(.8f), 6);
        }
    }

    static void Roof(Art a)
    {
        var under = Iso.P(X, Y, Eaves);
        a.Dab(under, Rim * 122, Hue.Line(Rose), Rim * 71);
        a.Turn(X, Y, Eaves, tent, Stripes);
        // The valance: a scallop for each field, and a bulb between two
        for (int i = 0; i < Fields; i++)
        {
            float g0 = i * Field, g1 = g0 + Field;
            if (Near(g0) + Near(g1) < -.9f) continue;
            var c = ColourOf(i);
            using var scallop = new Pen();
            scallop.MoveTo(Iso.P(On(Rim, g0, Eaves + .015f)));
            scallop.LineTo(Iso.P(On(Rim, g1, Eaves + .015f)));
            scallop.LineTo(Iso.P(On(Rim, g1, Eaves - .06f)));
            scallop.CubicTo(Iso.P(On(Rim, g1 - .08f, Eaves - .17f)), Iso.P(On(Rim, g0 + .08f, Eaves - .17f)), Iso.P(On(Rim, g0, Eaves - .06f)));
            scallop.Close();
            float k = .5f + .28f * Sin(g0 - PI / 4);
            a.Line(scallop, Hue.Line(c), 2.6f);
            a.Fill(scallop, Hue.Lit(c, k));
        }
        using (var hem = new Pen())
        {
            for (int i = 0; i <= 40; i++)
            {
                // An arc of .62 PI to each side of PI / 4, the nearest direction, so a little more
                // than the front half. Near is about -.52 at its ends, close to the limit for the
                // bulbs below.
                var p = Iso.P(On(Rim, PI / 4 + (i / 20f - 1) * PI * .62f, Eaves + .01f));
                if (i == 0) hem.MoveTo(p);
                else hem.LineTo(p);
            }
            a.Line(hem, Hue.Line(Honey), 5.4f);
            a.Line(hem, Gold, 3);
        }
        for (int i = 0; i < Fields; i++)
        {
            float g = i * Field;
            if (Near(g) < -.55f) continue;
            var p = Iso.P(On(Rim + .01f, g, Eaves - .02f));
            a.Ball(p, 3.4f, a.Cursed ? Hex(0x8A7A98) : Hex(0xFFE28A));
            if (a.Mood == Mood.Restored) a.Glow(p, 17, Hex(0xFFD060), .6f);
        }
        a.Turn(X, Y, Eaves + Peak - .04f, t => (.07f + .03f * Sin(t * PI), t * .10f), Skins.Plain(Gold), cast: false);
        a.Ball(Iso.P(X, Y, Eaves + Peak + .12f), 7, Gold);
        if (a.Mood != Mood.Restored) return;
        a.Glow(Iso.P(X, Y, Floor + .35f), 110, Honey, .32f);
    }

    /// <summary>Fields that narrow towards the top; the far ones first, as the tent is hollow and shows a little of them.</summary>
    static Skin Stripes => (a, s) =>
    {
        a.Wash(s, Parchment);
        a.Within(s.Edge, () =>
        {
            foreach (int i in Enumerable.Range(0, Fields).OrderBy(i => Near((i + .5f) * Field)))
            {
                const int Steps = 12;
                using var cloth = new Pen();
                // Up one seam and down the other, 13 points on each, so that the sides follow the
                // tent's curve.
                cloth.AddPoly([.. Enumerable.Range(0, Steps + 1).Select(j => Slope(i * Field, j)),
                    .. Enumerable.Range(0, Steps + 1).Select(j => Slope((i + 1) * Field, Steps - j))]);
                // The sine is 0 straight in front, so the light runs across the tent, from .32 at
                // one side to .92 at the other.
                a.Fill(cloth, Hue.Lit(ColourOf(i), .62f + .30f * Sin((i + .5f) * Field - PI / 4)));

                static SKPoint Slope(float g, int step)
                {
                    var (r, z) = tent(step / (float)Steps);
                    return Iso.P(On(r, g, Eaves + z));
                }
            }
        });
    };

    static SKColor ColourOf(int field) => field % 2 == 0 ? Rose : Parchment;
}
