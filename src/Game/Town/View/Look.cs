using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>How a thing looks until the town changes: its picture, its sway in the wind, and its moving parts.</summary>
sealed record Look(Picture Picture, bool IsMirrored = false)
{
    const float LoopRate = 15;

    /// <summary>Units of the pictures that smoke may rise above a roof, or drift beside it.</summary>
    const float Reach = 130;

    /// <summary>In the town's plane: how far the wind leans a treetop over, and how far it swings about that.</summary>
    const float Lean = 0.06f, Swing = 0.075f;

    /// <summary>The height of a small tree, in units of the pictures. A bush bends no more than that.</summary>
    const float SmallTree = 140;

    /// <summary>Units of the pictures for one of the town's plane, and how many of them a treetop gets in all.</summary>
    const float Unit = Ground.Unit / Ground.PictureSize, Gust = (Lean + Swing) * Unit;

    /// <summary>Seconds by which it is ahead of its neighbours.</summary>
    public float Phase { get; init; }

    public bool Sways { get; init; }

    /// <summary>Frames that are drawn over the picture, one after the other.</summary>
    public Picture[] Loop { get; init; } = [];

    public (MapObjectSharedLevels Part, Vector2 At)[] Parts { get; init; } = [];

    /// <summary>All that it may paint, in units of the pictures.</summary>
    public SKRect Box
    {
        get
        {
            float left = Picture.Offset[0] - Picture.Pivot[0], width = Picture.Rect[2] / Picture.Scale;
            float more = Parts.Length > 0 ? Reach : Sways ? Gust : 0;
            var box = SKRect.Create(IsMirrored ? -left - width : left, Picture.Offset[1] - Picture.Pivot[1], width, Picture.Rect[3] / Picture.Scale);
            return SKRect.Inflate(box, more, more);
        }
    }

    /// <summary>The same with the shared levels that are active on a map object.</summary>
    public Look With(MapObject thing, string name, Pictures pictures)
    {
        var active = Array.FindAll(thing.Kind.SharedLevels, part => part.IsActive(thing));
        if (active.Length == 0) return this;
        Picture[] loop = !active.Any(part => part.Shows == Stir.Loop) ? []
            : [.. Enumerable.InfiniteSequence(0, 1).Select(i => $"{name}/loop_{i}").TakeWhile(pictures.Has).Select(frame => pictures[frame])];
        return this with
        {
            Picture = loop.Length > 0 ? pictures[name + "/still"] : Picture,
            Loop = loop,
            Parts = [.. active.Select(part => (part, Ground.OfPart(thing.Kind, part.At) / Ground.PictureSize))],
        };
    }

    /// <summary>Draws it at a place of the painter's present coordinates, which it leaves changed.</summary>
    public void Draw(Painter painter, Vector2 at, float size, float time, SKColor tint)
    {
        time += Phase;
        // The foot stays where it is.
        float lean = Sways ? size * Unit * (Lean + Swing * MathF.Cos(time)) / Math.Max(Picture.Size[1], SmallTree) : 0;
        float foot = Picture.Size[1] - Picture.Pivot[1];
        var place = painter.Place = new Matrix3x2(IsMirrored ? -size : size, 0, -lean, size, at.X + lean * foot, at.Y) * painter.Place;
        painter.Put(Picture, tint);
        if (Parts.Length == 0) return;
        if (Loop.Length > 0) painter.Put(Loop[(int)(time * LoopRate) % Loop.Length], tint);
        float alpha = painter.Alpha;
        painter.Alpha *= tint.Alpha / 255f;
        foreach (var (part, where) in Parts)
        {
            painter.Place = Matrix3x2.CreateTranslation(where) * place;
            time += 1.7f; // two chimneys never puff in step
            if (part.Shows == Stir.Smoke) Stirs.Smoke(painter, time, part.Size, part.Colour);
            else if (part.Shows == Stir.Pennant) Stirs.Pennant(painter, time, part.Size, part.Colour);
            else if (part.Shows == Stir.Spray) Stirs.Spray(painter, time, part.Size, part.Colour);
            else if (part.Shows == Stir.Pond) Pound.Draw(painter, time);
        }
        painter.Alpha = alpha;
    }
}
