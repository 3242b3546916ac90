using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap;

/// <summary>The pond, around its middle: lilies drift, one of them hops now and then, flies dance, and Augusta comes up for a look.</summary>
static class Pound
{
    /// <summary>A lily hops once in each round, up to <see cref="Late"/> seconds after its start: so every three to six seconds.</summary>
    const float Round = 4.5f, Late = 1.5f;

    const int Circles = 3, Flies = 5;
    const float CircleGap = 0.4f, Drift = 12;

    /// <summary>Seconds between her visits, and for a frame. She stays up for a while, and blinks once.</summary>
    const float Visits = 11, CarpFrame = 0.16f;

    /// <summary>While Bertram speaks of her, the part of a visit in which she is up is repeated.</summary>
    const float Surfaced = 0.8f, Stays = 2.4f;

    static readonly string[] carp = [.. "0123333333334333333335670".Select(frame => $"carp_home_{frame}")];
    static readonly Vector2 home = new(-6, 24);

    static readonly (string Picture, Vector2 At, float Size)[] flowers =
    [
        ("lily-pad", new(38, -36), 0.7f), ("lily", new(-66, -28), 0.95f), ("lily", new(62, -22), 1), ("lily-pad", new(-76, -8), 0.65f),
        ("lily-pad", new(60, 0), 0.8f),
    ];

    public static void Draw(Painter painter, float time)
    {
        int round = (int)(time / Round), hopping = (int)(Stirs.Chance(round, 5) * flowers.Length);
        float since = time % Round - Late * Stirs.Chance(round, 6);
        for (int i = 0; i < Circles; i++) Stirs.Ripple(painter, PlaceOf(hopping, time), since - i * CircleGap, 0.72f, i == 0 ? 1 : 0.75f);
        DrawFlowers(painter, time, hopping, since is > 0 and < 1 ? 4 * MathF.Sin(since * 3 * MathF.PI) * (1 - since) : 0);

        float visit = TownHolds.Carp.IsHeld ? Surfaced + time % Stays : time % Visits;
        for (float start = 0; start < carp.Length * CarpFrame; start += 2 * CircleGap) Stirs.Ripple(painter, home, (visit - start) / 2, 1.1f);
        if ((int)(visit / CarpFrame) is var frame && frame < carp.Length)
            painter.Put(carp[frame], home + new Vector2(0, MathF.Sin(visit * 3)), 0.8f, SKColors.White);

        for (int i = 0; i < Flies; i++)
        {
            float own = time * (0.5f + 0.3f * Stirs.Chance(i, 7)) + i * 2.1f;
            var at = new Vector2(92 * MathF.Sin(own * 0.7f) + 10 * MathF.Sin(own * 4.3f),
                -44 + 24 * MathF.Sin(own * 1.1f) + 6 * MathF.Cos(own * 5.1f));
            painter.Put("spark", at, 0.6f, new SKColor(0xFF, 0xF0, 0x9A).Faded(0.65f + 0.35f * MathF.Sin(own * 7)));
        }
    }

    public static void DrawFlowers(Painter painter, float time, int hopping = 0, float hop = 0)
    {
        for (int i = 0; i < flowers.Length; i++)
            painter.Put(flowers[i].Picture, PlaceOf(i, time) - new Vector2(0, i == hopping ? hop : 0), flowers[i].Size, SKColors.White);
    }

    /// <summary>Each drifts from side to side in ten to fourteen seconds.</summary>
    static Vector2 PlaceOf(int flower, float time) =>
        flowers[flower].At + new Vector2(Drift * MathF.Sin(time * MathF.PI / (10 + flower) + flower * 2), 0);
}
