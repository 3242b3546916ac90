using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>
/// Smoke, pennants and spray, drawn around the painter's origin in the units of the town's pictures. Each is a function of the time
/// alone, so it costs nothing out of sight, and is in full swing when it comes into view.
/// </summary>
static class Stirs
{
    /// <summary>From 0 to below 1, always the same for the same numbers.</summary>
    public static float Chance(int i, int salt)
    {
        uint mixed = (uint)(i * 374761393 + salt * 668265263);
        mixed = (mixed ^ mixed >> 13) * 1274126177;
        return ((mixed ^ mixed >> 16) & 0xFFFF) / 65536f;
    }

    public static void Put(this Painter painter, string picture, Vector2 at, float size, SKColor tint, float turn = 0)
    {
        var place = painter.Place;
        var (sin, cos) = MathF.SinCos(turn);
        painter.Place = new Matrix3x2(cos * size, sin * size, -sin * size, cos * size, at.X, at.Y) * place;
        painter.Put(picture, tint);
        painter.Place = place;
    }

    /// <summary>Puffs rise, swell, and bend with the wind.</summary>
    public static void Smoke(Painter painter, float time, float size, SKColor colour)
    {
        const int Puffs = 11;
        const float Life = 4.6f, Rise = 112, Drift = 58;
        float born = time / Life * Puffs;
        for (int older = Puffs - 1; older >= 0; older--)
        {
            int puff = (int)born - older;
            float age = (born - puff) / Puffs, own = Chance(puff, 1);
            var at = new Vector2(Drift * age * age * (0.7f + 0.6f * own) + 9 * age * MathF.Sin(age * 6 + puff * 1.3f),
                -Rise * age * (1.2f - 0.2f * age));
            float alpha = Math.Min(1, age * 14) * (1 - age) * (1 - 0.4f * age);
            painter.Put("smoke", at * size, size * (0.2f + age * (0.75f + 0.4f * own)), colour.Faded(alpha * 0.9f), (own - 0.5f) * age * 2);
        }
    }

    /// <summary>A wave runs from the pole to the tails, strip by strip.</summary>
    public static void Pennant(Painter painter, float time, float size, SKColor colour)
    {
        const int Strips = 8;
        var (cloth, place) = (painter.Pictures["pennant"], painter.Place);
        var painted = SKRect.Create(cloth.Offset[0], cloth.Offset[1], cloth.Rect[2] / cloth.Scale, cloth.Rect[3] / cloth.Scale);
        float width = painted.Width / Strips;
        for (int i = 0; i < Strips; i++)
        {
            float left = painted.Left + i * width, from = Wave(i), slope = (Wave(i + 1) - from) / width;
            painter.Place = new Matrix3x2(size, slope * size, 0, size, (left - cloth.Pivot[0]) * size, (from - cloth.Pivot[1]) * size) * place;
            painter.Slice(cloth, new(left, painted.Top, left + width, painted.Bottom), new(0, painted.Top, width, painted.Bottom), colour);
        }
        painter.Place = place;

        float Wave(int strip) => strip * (0.55f * MathF.Sin(strip * 0.7f - time * 6) + 0.3f * MathF.Sin(time * 1.1f));
    }

    /// <summary>Drops leap up and fall back to the height that they came from.</summary>
    public static void Spray(Painter painter, float time, float size, SKColor colour)
    {
        const int Drops = 12;
        for (int i = 0; i < Drops; i++)
        {
            float life = time * 1.3f + i / (float)Drops, age = life % 1;
            int drop = (int)life * Drops + i;
            var at = new Vector2((Chance(drop, 2) - 0.5f) * (16 + 50 * age), -(14 + 18 * Chance(drop, 3)) * 4 * age * (1 - age));
            painter.Put("droplet", at * size, 0.28f + 0.26f * Chance(drop, 4), colour.Faded(Math.Min(1, 4 * (1 - age)) * 0.9f));
        }
    }

    /// <summary>A ring on water that grows and fades while its age goes from 0 to 1.</summary>
    public static void Ripple(Painter painter, Vector2 at, float age, float size, float alpha = 1)
    {
        if (age is > 0 and < 1) painter.Put("ripple", at, size * age, SKColors.White.Faded(alpha * (1 - age)));
    }
}
