using System.Numerics;
using System.Runtime.InteropServices;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>
/// Draws the town: the land, what lies flat, all shadows, then what stands, from back to front, with the people among it.
/// What goes where is worked out only when something has changed.
/// </summary>
public sealed class TownPicture(Map map, TownThings things, TownVeil veil) : Component, IFrame, IDrawn
{
    /// <summary>How much is seen of what will hide the thing in hand, both behind that thing and over it, and the seconds in which it fades.</summary>
    const float SeeThrough = 0.4f, ClearingTime = 0.2f;

    static readonly (int Right, int Up)[] neighbours = [(0, 0), (1, 0), (0, 1), (1, 1), (2, 0), (0, 2)];

    readonly record struct Piece(Look Look, Vector2 At, SKRect Box, float Depth, MapObject? Thing, float Size);

    readonly List<Piece> land = [], blight = [], flat = [], shadows = [], standing = [];
    readonly Dictionary<MapObject, Look> looks = [];
    readonly List<(float Depth, Node Node)> walking = [];
    readonly TownWater water = new();
    readonly TownStreets streets = new(map, things, veil);
    readonly MovingMarks marks = new(map.Objects);
    (int, int) version;
    Pictures? drawnFrom;

    /// <summary>Where the thing in hand would stand, and how far what rises before that place has become see-through.</summary>
    (Vector2 At, float Part) clearing;

    /// <summary>All its pictures have been read. Those that are missing are left out until they are there.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Whoever walks through the town: each child stands on its place, and is drawn before what is behind it.</summary>
    public Node People { get; } = new("People") { IsDrawnApart = true };

    /// <summary>Dust and light on the ground, below all that stands.</summary>
    public Node Under { get; } = new("Under") { IsDrawnApart = true };

    protected override void OnCreated()
    {
        Node.Add(Under);
        Node.Add(People);
    }

    public void OnFrame(float seconds)
    {
        marks.Advance(seconds);
        streets.Advance(seconds);
        var held = map.Objects.MovingObject is { Move: { Moving: true, Placeable: true } } thing ? thing : null;
        if (held != null) clearing.At = Ground.OfCell(held.Move.X + (held.Kind.Columns - 1) / 2f, held.Move.Y + (held.Kind.Rows - 1) / 2f);
        clearing.Part = Math.Clamp(clearing.Part + (held != null ? seconds : -seconds) / ClearingTime, 0, 1);
    }

    /// <summary>Begins to read the pictures that are missing, and says whether all are there. True in a town that is never drawn.</summary>
    public bool IsReady(IEnumerable<string> looks)
    {
        bool isReady = true;
        foreach (string name in looks.Select(look => look.TrimEnd('|')).SelectMany(look => (string[])[look, look + "/shadow"]))
            if (drawnFrom?.Has(name) == true && !drawnFrom.Load(drawnFrom[name])) isReady = false;
        return isReady;
    }

    /// <summary>It is known that there is no such picture.</summary>
    public bool Lacks(string picture) => drawnFrom?.Has(picture) == false;

    /// <summary>Gives the map objects and their nodes their pictures, if anything has changed. Drawing does so by itself.</summary>
    public void Refresh()
    {
        if (drawnFrom != null && (!IsComplete || version != (map.Version, things.Version))) Arrange(drawnFrom);
    }

    public void Draw(Painter painter)
    {
        drawnFrom = painter.Pictures;
        Refresh();
        var world = painter.Place;
        Matrix3x2.Invert(world, out var back);
        var view = Scene.View;
        var (from, to) = (Vector2.Transform(new(view.Left, view.Top), back), Vector2.Transform(new(view.Right, view.Bottom), back));
        var seen = new SKRect(from.X, from.Y, to.X, to.Y);

        painter.BeginTogether();
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(land)) Put(painter, piece, world, seen);
        painter.Place = world;
        water.Draw(painter, things.Time);
        painter.EndTogether();
        painter.BeginTogether();
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(blight)) Put(painter, piece, world, seen);
        painter.Place = world;
        if (painter.Pictures.Load(painter.Pictures[Buildings.Road.Alone])) streets.Draw(painter, seen);
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(flat)) Put(painter, piece, world, seen);
        painter.EndTogether();
        painter.Place = world;
        Waterfall.Draw(painter, things.Time);
        painter.BeginTogether();
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(shadows))
            if (piece.Thing is { } thing && things.Find(thing) is { } its) painter.Put(its.Shadow.Node);
            else Put(painter, piece, world, seen);
        painter.EndTogether();

        painter.Place = world;
        marks.DrawSelection(painter);
        painter.Put(Under);

        int next = 0;
        SortPeople();
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(standing))
        {
            for (; next < walking.Count && walking[next].Depth > piece.Depth; next++) painter.Put(walking[next].Node);
            if (piece.Thing is not { Move.Moving: true }) Stand(piece, Hides(piece) ? float.Lerp(1, SeeThrough, clearing.Part) : 1);
        }
        for (; next < walking.Count; next++) painter.Put(walking[next].Node);
        painter.Place = world;
        marks.Draw(painter, things.Time);
        if (map.Objects.MovingObject is { Move.Moving: true } held && things.Find(held) is { } lifted)
        {
            lifted.Thing.Opacity = 1;
            painter.Put(lifted.Thing.Node);
        }
        if (clearing.Part == 0) return;
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(standing))
            if (Hides(piece)) Stand(piece, SeeThrough * clearing.Part);

        void Stand(in Piece piece, float opacity)
        {
            if (piece.Thing is { } thing && things.Find(thing) is { Thing: var its })
            {
                its.Opacity = opacity;
                painter.Put(its.Node);
            }
            else Put(painter, piece, world, seen, opacity);
        }
    }

    void Put(Painter painter, in Piece piece, in Matrix3x2 world, SKRect seen, float opacity = 1)
    {
        if (!piece.Box.IntersectsWith(seen)) return;
        painter.Place = world;
        piece.Look.Draw(painter, piece.At, piece.Size, things.Time, piece.Thing is { } thing ? veil.TintOf(thing, opacity) : SKColors.White);
    }

    /// <summary>A tree or another small thing stands before the place of the one in hand, and lets the player see it.</summary>
    bool Hides(in Piece piece) =>
        clearing.Part > 0 && piece.Thing is { Kind.Columns: <= 2, Move.Moving: false } && piece.At.Y > clearing.At.Y + Ground.Unit / 4
        && SKRect.Inflate(piece.Box, Ground.Unit / 4, Ground.Unit / 8).Contains(clearing.At.X, clearing.At.Y);

    void SortPeople()
    {
        walking.Clear();
        foreach (var node in People.Children)
            if (node.IsActive) walking.Add((DepthAt(node.Position), node));
        walking.Sort(static (one, other) => other.Depth.CompareTo(one.Depth));
    }

    /// <summary>
    /// As <see cref="MapObject.Depth"/>, for somebody who stands there. One number can't place a long map object against all its
    /// surroundings, so those next to the point have the last word.
    /// </summary>
    public float DepthAt(Vector2 point)
    {
        const float Hair = 0.01f;
        float depth = Ground.DepthAt(point);
        var (x, y) = Ground.CellAt(point);
        foreach (var (right, up) in neighbours)
            if (map.Cells[x - right, y - up] is { Kind.IsFlat: false } before) depth = Math.Max(depth, before.Depth + Hair);
        foreach (var (right, up) in neighbours)
            if (map.Cells[x + right, y + up] is { Kind.IsFlat: false } behind) depth = Math.Min(depth, behind.Depth - Hair);
        return depth;
    }

    void Arrange(Pictures pictures)
    {
        (version, IsComplete) = ((map.Version, things.Version), true);
        land.Clear();
        flat.Clear();
        shadows.Clear();
        standing.Clear();
        blight.Clear();
        looks.Clear();
        Add(land, "land/left", default);
        Add(land, "land/right", default);

        var all = map.Objects.MapObjects;
        foreach (var thing in all)
            if (thing.CurrentLevel is { IsCursed: true, Manner.IsSmall: false }) Wither(thing);
        streets.Arrange(pictures);
        Add(flat, "mosaic", Ground.OfCell(43, 55));
        Add(flat, "bridge", Ground.OfCell(4, 49));
        Add(flat, "waterfall", Waterfall.Place);

        Stand("gate", 39, 79, 241, null);
        foreach (var thing in all)
            if (!thing.Kind.Road && LookOf(thing, pictures) is { } look) Stand(look, thing.X, thing.Y, thing.Depth, thing);
        standing.Sort(static (one, other) => other.Depth.CompareTo(one.Depth));

        Look Add(List<Piece> to, string name, Vector2 at, MapObject? thing = null, float size = 1) =>
            Keep(to, new(pictures[name]), at, 0, thing, size);

        Look Keep(List<Piece> to, Look look, Vector2 at, float depth, MapObject? thing, float size)
        {
            size *= Ground.PictureSize;
            var box = look.Box;
            box = SKRect.Create(at.X + box.Left * size, at.Y + box.Top * size, box.Width * size, box.Height * size);
            if (pictures.Load(look.Picture) && Array.TrueForAll(look.Loop, pictures.Load)) to.Add(new(look, at, box, depth, thing, size));
            else IsComplete = false;
            return look;
        }

        void Wither(MapObject thing)
        {
            var (columns, rows) = (thing.Kind.Columns, thing.Kind.Rows);
            int size = Math.Clamp(Math.Max(columns, rows) / 2, 1, 3);
            var middle = Ground.OfCell(thing.X + (columns - 1) / 2f, thing.Y + (rows - 1) / 2f);
            Add(blight, $"blight-{size}", middle, size: 0.35f + 0.65f * MathF.Sqrt(Math.Min(columns, rows) / 2f / size));
        }

        void Stand(string name, int x, int y, int depth, MapObject? thing)
        {
            var at = Ground.OfCell(x, y);
            string plain = name.TrimEnd('|');
            var look = new Look(pictures[plain], IsMirrored: plain != name)
            {
                Phase = (x * 5 + y * 11) % 63 / 10f,
                Sways = thing is { CurrentLevel.Manner.Sways: true, IsInClosedLocation: false },
            };
            if (thing != null) looks[thing] = look;
            look = Keep(standing, thing == null ? look : look.With(thing, plain, pictures), at, depth, thing, 1);
            // The sun stays where it is when something is turned.
            var shadow = pictures.Has(plain + "/shadow") ? Add(shadows, plain + "/shadow", at, thing) : null;
            if (thing != null && things.Find(thing) is { } its) (its.Thing.Look, its.Shadow.Look) = (look, shadow);
        }
    }

    /// <summary>Null for what is never seen.</summary>
    static string? LookOf(MapObject thing, Pictures pictures)
    {
        if (thing.CurrentLevel.Frames is not { Length: > 0 } frames) return null;
        string look = frames[thing.CurrentSprite];
        if (thing.Upgrade.Upgrading && $"{look.Split(':')[0]}:scaffold" is var scaffold && pictures.Has(scaffold)) return scaffold;
        return (thing.X * 7 + thing.Y * 13) % 3 is var growth and > 0 && $"{look}~{growth}" is var grown && pictures.Has(grown) ? grown : look;
    }

    /// <summary>How far a thing rises above its own cell, in points.</summary>
    public float HeightOf(MapObject thing) => looks.TryGetValue(thing, out var look) ? look.Picture.Pivot[1] * Ground.PictureSize : 0;

    /// <summary>The same at a place beside the middle of its own cell, in points to the right.</summary>
    public float HeightOf(MapObject thing, float aside) => !looks.TryGetValue(thing, out var look) ? 0
        : look.Picture.HeightAt((look.IsMirrored ? -aside : aside) / Ground.PictureSize) * Ground.PictureSize;
}
