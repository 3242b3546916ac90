using static GlazeKit.Brush;

namespace BoardArt;

/// <summary>
/// All rugs are turquoise, like the one that stands for the goal. Chips hide their middle, so the hem tells the layer, also in grey:
/// the last one has fringes, the second a golden hem, the third a dark one with golden corners.
/// </summary>
public static class Carpets
{
    static readonly (SKColor Field, SKColor Hem, SKColor Edge)[] layers =
        [(Hex(0x38BCB0), Hex(0x38BCB0), Hex(0x0A4450)), (Hex(0x2A9C98), Hex(0xFFDC70), Hex(0x0A3C48)), (Hex(0x2A9C98), Hex(0x106470), Hex(0x062630))];

    static readonly SKColor braid = Hex(0xFFDC70);

    static readonly SKPath cloth = Box(-37, -37, 74, 74, 5), knot = Path("M0,-4.6 L4.6,0 L0,4.6 L-4.6,0Z");

    public static void Carpet(SKCanvas c, int level)
    {
        var (field, _, edge) = layers[level - 1];
        c.DrawPath(cloth, Around(0, 0, 50, edge, field.Mix(edge, 0.9f), field.Mix(edge, 0.2f))); // dark behind the chip;
        c.Within(cloth, () =>
        {
            for (float i = -36; i < 37; i += 3) // weft and warp
            {
                c.DrawLine(-37, i, 37, i, Line(Shade.Fade(0.12f), 1));
                c.DrawLine(i, -37, i, 37, Line(White.Fade(0.08f), 1));
            }
        });
        Hem(c, level);
    }

    /// <summary>Drawn over a box, ice or sand that hides the rug: its corner, folded over, with fringes and a diamond for each layer.</summary>
    public static void Covered(SKCanvas c, int level) => c.At(-13, 13, 0.65f, 0, () => Flap(c, level));

    static void Flap(SKCanvas c, int level)
    {
        var (field, hem, edge) = layers[level - 1];
        var (cloth, thread) = (hem.Lit(0.1f), level switch { 1 => Hex(0xD8FFF0), 2 => field, _ => braid });
        var flap = Path("M-37,1 L-6,3 Q-3,3 -3,6 L-1,37 Q-28,33 -37,1Z");
        c.Shadow(flap.Moved(2, -3), 1, 2, 0.6f);
        foreach (var pen in new[] { Line(edge, 4.2f), Line(thread, 2.2f) })
            for (float along = 0; along < 30; along += 6)
            {
                c.DrawLine(-33 + along, 3, -32 + along, -4.5f, pen);
                c.DrawLine(-3, 33 - along, 4.5f, 32 - along, pen);
            }
        c.DrawPath(flap, Line(edge, 3));
        c.DrawPath(flap, Along(-4, 4, -28, 28, cloth.Lit(0.25f), cloth, cloth.Mix(edge, 0.6f)));
        c.Within(flap, () => c.DrawPath(Path("M-37,6 L-7.5,7.5 L-6,37"), IconArt.Prizes.Dashed(thread, 1.8f, 3, 2.5f)));
        (float X, float Y)[] knots = level switch { 1 => [(-17, 17)], 2 => [(-22, 14), (-14, 22)], _ => [(-25, 13), (-16, 16), (-13, 25)] };
        foreach (var (x, y) in knots) c.DrawPath(knot.Moved(x, y), Fill(thread));
    }

    static void Hem(SKCanvas c, int level)
    {
        var (field, hem, edge) = layers[level - 1];
        var inner = Box(-30.5f, -30.5f, 61, 61, level == 1 ? 2 : level == 2 ? 13 : 20);
        var band = cloth.Without(inner);
        c.DrawPath(band, Along(-30, -37, 30, 37, hem.Lit(0.2f), hem, hem.Dusk(0.06f)));
        c.Within(band, () =>
        {
            if (level == 1) // fringes at two ends
                for (float x = -33; x < 36; x += 6)
                    foreach (int end in new[] { -1, 1 }) c.DrawLine(x, end * 32.5f, x, end * 38, Line(Hex(0xB8F8E8), 2.4f));
            else if (level == 2) c.DrawPath(Box(-33.8f, -33.8f, 67.6f, 67.6f, 6), IconArt.Prizes.Dashed(edge.Fade(0.55f), 1.3f, 3, 3));
            else
                for (int corner = 0; corner < 4; corner++) c.DrawPath(knot.Moved(-29.5f, -29.5f).Moved(0, 0, corner * 90), Fill(braid));
        });
        if (level > 1) c.DrawPath(inner, level == 2 ? Line(edge, 1.2f) : Line(field.Lit(0.2f), 1.4f));
        c.DrawPath(cloth, Line(edge, 1.6f));
    }
}
