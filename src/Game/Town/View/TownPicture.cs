using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>
/// Draws the town: the land, what lies flat, all shadows, then what stands, from back to front. What goes where is worked out
/// only when something has changed.
/// </summary>
public sealed class TownPicture(Map map) : Component, IFrame, IDrawn
{
    /// <summary>Plants that have three looks, so that a wood is not one tree many times.</summary>
    static readonly HashSet<string> varied = ["tree", "tree-dark", "tree-gold", "tree-blossom", "fir", "bush"];

    /// <summary>Cursed things so small that the grass around them lives.</summary>
    static readonly HashSet<string> small = ["d_lantern_broken", "d_bench_broken"];

    static readonly SKColor closed = new(0xBC, 0xB0, 0xCC);

    readonly record struct Piece(Picture Picture, Vector2 At, SKRect Box, int Depth = 0, MapObject? Thing = null, float Size = 1);

    readonly List<Piece> flat = [], shadows = [], standing = [];
    int version = -1;
    float time;

    public void OnFrame(float seconds) => time += seconds;

    public void Draw(Painter painter)
    {
        if (version != map.Version) Arrange(painter.Pictures);
        var world = Node.World;
        Matrix3x2.Invert(world, out var back);
        var view = Scene.View;
        var (from, to) = (Vector2.Transform(new(view.Left, view.Top), back), Vector2.Transform(new(view.Right, view.Bottom), back));
        var seen = new SKRect(from.X, from.Y, to.X, to.Y);

        painter.BeginTogether();
        foreach (var piece in flat) Put(painter, piece, world, seen);
        painter.EndTogether();
        painter.BeginTogether();
        foreach (var piece in shadows) Put(painter, piece, world, seen);
        painter.EndTogether();
        foreach (var piece in standing) Put(painter, piece, world, seen);
    }

    static void Put(Painter painter, in Piece piece, in Matrix3x2 world, SKRect seen)
    {
        if (!piece.Box.IntersectsWith(seen)) return;
        painter.Place = new Matrix3x2(piece.Size, 0, 0, piece.Size, piece.At.X, piece.At.Y) * world;
        painter.Put(piece.Picture, piece.Thing is { IsInClosedLocation: true } ? closed : SKColors.White);
    }

    void Arrange(Pictures pictures)
    {
        version = map.Version;
        flat.Clear();
        shadows.Clear();
        standing.Clear();
        for (int column = 0; column < 6; column++)
            for (int row = 0; row < 3; row++) Lay($"land/{column}-{row}", default);

        var things = map.Objects.MapObjects;
        foreach (var thing in things)
            if (thing.CurrentLevel.Frames is [var look, ..] && look.EndsWith(":cursed") && !small.Contains(thing.Identifier)) Wither(thing);
        foreach (var thing in things)
            if (thing.Kind.Road) Lay(Buildings.Road.PictureAt(map, thing.X, thing.Y), Plane.OfCell(thing.X, thing.Y));
        Lay("mosaic", Plane.OfCell(43, 55));
        Lay("bridge", Plane.OfCell(4, 49));

        Stand("gate", 39, 79, 241, null);
        foreach (var thing in things)
            if (!thing.Kind.Road && thing.CurrentLevel.Frames is { Length: > 0 } frames)
                Stand(Variant(frames[thing.CurrentSprite], thing.X, thing.Y), thing.X, thing.Y, thing.Depth, thing);
        standing.Sort(static (one, other) => other.Depth.CompareTo(one.Depth));

        void Lay(string name, Vector2 at, float size = 1) => flat.Add(Of(pictures[name], at, size: size));

        void Wither(MapObject thing)
        {
            int most = Math.Max(thing.Kind.Columns, thing.Kind.Rows), least = Math.Min(thing.Kind.Columns, thing.Kind.Rows), size = Math.Clamp(most / 2, 1, 3);
            var middle = Plane.OfCell(thing.X + (thing.Kind.Columns - 1) / 2f, thing.Y + (thing.Kind.Rows - 1) / 2f);
            Lay($"blight-{size}", middle, 0.35f + 0.65f * MathF.Sqrt(least / 2f / size));
        }

        void Stand(string name, int x, int y, int depth, MapObject? thing)
        {
            var at = Plane.OfCell(x, y);
            standing.Add(Of(pictures[name], at, depth, thing));
            if (pictures.Has(name + "/shadow")) shadows.Add(Of(pictures[name + "/shadow"], at));
        }
    }

    static Piece Of(Picture picture, Vector2 at, int depth = 0, MapObject? thing = null, float size = 1)
    {
        var box = SKRect.Create(at.X + (picture.Offset[0] - picture.Pivot[0]) * size, at.Y + (picture.Offset[1] - picture.Pivot[1]) * size,
            picture.Rect[2] / picture.Scale * size, picture.Rect[3] / picture.Scale * size);
        return new(picture, at, box, depth, thing, size);
    }

    static string Variant(string picture, int x, int y) =>
        varied.Contains(picture) && (x * 7 + y * 13) % 3 is var growth and > 0 ? $"{picture}~{growth}" : picture;
}
