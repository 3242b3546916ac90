using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>Light that runs with the river and the mill race, and a carp that looks out of the river now and then.</summary>
public sealed class TownWater
{
    /// <summary>Points a second.</summary>
    const float Speed = 46;

    /// <summary>The middle of the water in cells, from where it comes, and its half width.</summary>
    static readonly (float X, float Y)[]
        river = [(9.4f, 74), (8.9f, 64), (8.6f, 57), (7.4f, 50), (6.5f, 45), (6.6f, 41), (7.5f, 37), (8.8f, 33), (10.4f, 27), (12, 20)],
        race =
        [
            (6.4f, 47.5f), (9.4f, 45.4f), (11.6f, 43.6f), (12.15f, 41.5f), (12.15f, 39.5f), (12.1f, 37.2f), (11.4f, 35.4f), (9.4f, 33.4f), (9.6f, 30),
        ];

    static readonly Stream[] streams = [new(river, 2.3f, 130), new(race, 0.45f, 26)];

    /// <summary>Seconds between the carp's visits, and for one of its frames.</summary>
    const float Visits = 14, CarpFrame = 0.16f;

    static readonly string[] carp = [.. "01233334455443670".Select(frame => $"carp_look_{frame}")];

    /// <summary>The cells at which it comes up, one after the other.</summary>
    static readonly (float X, float Y)[] haunts = [(6.5f, 45), (7.5f, 37)];

    /// <summary>The surface lies a little below the meadow.</summary>
    static readonly Vector2 lower = new(0, 22);

    public void Draw(Painter painter, float time)
    {
        var (world, streak) = (painter.Place, painter.Pictures["fx-streak"]);
        foreach (var stream in streams)
            for (int i = 0; i < stream.Glints; i++)
            {
                // Each runs a short way, comes up and fades, and begins anew elsewhere.
                float life = time * (0.16f + 0.1f * Stirs.Chance(i, 3)) + Stirs.Chance(i, 1), age = life % 1;
                int turn = (int)life;
                float start = Stirs.Chance(i + turn * 31, 5) * stream.Length;
                float aside = (Stirs.Chance(i + turn * 17, 7) * 2 - 1) * stream.Width;
                var (at, way) = stream.At(start + age * Speed * 5, aside);
                float length = 0.45f + 0.7f * Stirs.Chance(i, 9);
                var along = way * length;
                painter.Place = new Matrix3x2(along.X, along.Y, -way.Y * 0.3f, way.X * 0.3f, at.X + lower.X, at.Y + lower.Y) * world;
                painter.Put(streak, new(0xFF, 0xFB, 0xE8, (byte)(190 * MathF.Sin(age * MathF.PI))));
            }
        painter.Place = world;
        DrawCarp(painter, time);
    }

    static void DrawCarp(Painter painter, float time)
    {
        var (x, y) = haunts[(int)(time / Visits) % haunts.Length];
        var (at, visit) = (Ground.OfCell(x, y) + lower, time % Visits);
        Stirs.Ripple(painter, at, visit / 2, 1.1f);
        Stirs.Ripple(painter, at, (visit - carp.Length * CarpFrame) / 2, 1.1f);
        if ((int)(visit / CarpFrame) is var frame && frame < carp.Length) painter.Put(carp[frame], at, Ground.PictureSize, SKColors.White);
    }

    sealed class Stream
    {
        const float Step = 24;
        readonly List<Vector2> places = [];

        public float Length => (places.Count - 2) * Step;

        /// <summary>In points, towards each side.</summary>
        public float Width { get; }

        public int Glints { get; }

        public Stream((float X, float Y)[] cells, float width, int glints)
        {
            (Width, Glints) = (width * 86, glints);
            Vector2[] bends = [.. cells.Select(cell => Ground.OfCell(cell.X, cell.Y))];
            var last = bends[0];
            places.Add(last);
            for (int i = 0; i + 1 < bends.Length; i++)
                for (float part = 0; part < 1; part += 0.002f)
                {
                    var next = Bend(bends[Math.Max(0, i - 1)], bends[i], bends[i + 1], bends[Math.Min(bends.Length - 1, i + 2)], part);
                    if (Vector2.Distance(next, last) < Step) continue;
                    places.Add(last = next);
                }
        }

        static Vector2 Bend(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
            0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t));

        public (Vector2 At, Vector2 Way) At(float along, float aside)
        {
            int i = Math.Clamp((int)(along / Step), 0, places.Count - 2);
            var way = Vector2.Normalize(places[i + 1] - places[i]);
            // Seen from above at an angle: what lies across the stream is as flat as the ground.
            return (Vector2.Lerp(places[i], places[i + 1], along / Step - i) + new Vector2(-way.Y, way.X * 0.58f) * aside * 0.5f, way);
        }
    }
}
