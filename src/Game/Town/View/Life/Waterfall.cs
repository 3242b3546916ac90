using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>The step in the river beside the mill: lines of water run down it, foam boils at its foot, and rings drift away.</summary>
static class Waterfall
{
    /// <summary>The middle of its foot, in points of the land.</summary>
    public static readonly Vector2 Place = Ground.OfCell(6.6f, 41) + new Vector2(0, 22);

    const int Lines = 60, Puffs = 39, Circles = 7;

    /// <summary>Seconds in which a line runs down, and in which the glints on the lip change places.</summary>
    const float Flow = 0.5f, Flicker = 0.1f;

    /// <summary>A ring spreads once in each round, up to so many seconds after its start: so every one to four seconds.</summary>
    const float Round = 2.5f, Late = 1.5f;

    const int Glints = 10;

    /// <summary>In units of its picture: from its middle to one bank, from the foot up to the lip, and downstream.</summary>
    static readonly Vector2 bank = new(-108, 63), lip = new(-11, -39), downstream = new(43, 25);

    /// <summary>The stretches between the rocks, from -1 at one bank to 1 at the other.</summary>
    static readonly (float From, float To)[] gaps = [(-0.8f, -0.46f), (-0.46f, -0.12f), (0.4f, 0.8f)];

    public static void Draw(Painter painter, float time)
    {
        var world = painter.Place;
        var place = painter.Place = Ground.Put(Place) * world;
        for (int i = 0; i < Circles; i++)
        {
            var (at, age) = Next(i, time / Round, salt: 10);
            float since = age * Round - Late * Stirs.Chance((int)(time / Round + Stirs.Chance(i, 10)), i + 12);
            Stirs.Ripple(painter, at + downstream * (0.6f + since * 0.6f), since, 0.75f);
        }
        for (int i = 0; i < Lines; i++)
        {
            var (at, age) = Next(i, time / Flow, salt: 20);
            at += new Vector2(lip.X * (1 - age) * (1 - age), lip.Y * (1 - age * age));
            painter.Place = new Matrix3x2(0.3f, 0, 0.7f * (1 - age), 0.6f + 1.3f * age, at.X, at.Y) * place;
            painter.Put("droplet", SKColors.White.Faded(0.85f * Math.Min(1, 2 - 4 * Math.Abs(age - 0.5f))));
        }
        float swing = Math.Clamp(6 * Math.Abs(1 - time / Flicker % 2) - 3, 0, 1);
        for (int i = 0; i < Glints; i++)
        {
            var at = bank * float.Lerp(gaps[i % gaps.Length].From, gaps[i % gaps.Length].To, Stirs.Chance(i, 40)) + lip;
            painter.Place = new Matrix3x2(0.3f, 0, 0, 0.5f, at.X, at.Y) * place;
            painter.Put("droplet", SKColors.White.Faded(0.8f * (i % 2 == 0 ? swing : 1 - swing)));
        }
        painter.Place = place;
        for (int i = 0; i < Puffs; i++)
        {
            var (at, age) = Next(i, time / 1.1f, salt: 30);
            float swell = MathF.Sin(age * MathF.PI);
            painter.Put("smoke", at + downstream * age * 0.45f - new Vector2(0, 5 * swell), 0.16f + 0.26f * swell,
                new SKColor(0xF0, 0xFF, 0xFF).Faded(0.85f * swell));
        }
        for (int i = 0; i < gaps.Length; i++)
        {
            painter.Place = Matrix3x2.CreateTranslation(bank * (gaps[i].From + gaps[i].To) / 2) * place;
            Stirs.Spray(painter, time + i * 7.3f, 0.9f, SKColors.White);
        }
        painter.Place = world;
    }

    /// <summary>Where on the foot something is in its present round, and how far through that round.</summary>
    static (Vector2 At, float Age) Next(int i, float rounds, int salt)
    {
        float life = rounds + Stirs.Chance(i, salt);
        var (from, to) = gaps[i % gaps.Length];
        return (bank * float.Lerp(from, to, Stirs.Chance(i + (int)life * Lines, salt + 1)), life % 1);
    }
}
