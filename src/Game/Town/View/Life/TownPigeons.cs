/*
 * Birds stand about on the town's ground and make way for the people on it. One component watches
 * the map's version and, when it changes, removes the birds whose host is gone or whose shared
 * level is inactive, then lands the missing flocks. Each bird is a node among the people, so both
 * lists of neighbours come from the same children. Its own component moves it from one point to
 * another in a set time, then chooses the next act. The birds of a map share one random source.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>Keeps a flock before each awake map object that has one among its shared levels. Its size is the number of birds.</summary>
public sealed class TownPigeons(Map map, Node people) : Component, IFrame
{
    readonly RandomSource random = new(11);
    readonly List<(MapObject Host, MapObjectSharedLevels Flock, Node Bird)> birds = [];
    int version = -1;

    public void OnFrame(float seconds)
    {
        if (version != map.Version) Gather();
    }

    void Gather()
    {
        version = map.Version;
        foreach (var (host, flock, bird) in birds)
            if (!host.IsAlive || !flock.IsActive(host)) bird.Destroy();
        birds.RemoveAll(kept => !kept.Bird.IsAlive);
        // A host with even one bird left gets no more, so a flock is not topped up, and a second
        // active flock on the same host stays away.
        foreach (var host in map.Objects.MapObjects)
            foreach (var flock in host.Kind.SharedLevels)
                if (flock.Shows == Stir.Pigeons && flock.IsActive(host) && !birds.Exists(kept => kept.Host == host)) Land(host, flock);
    }

    void Land(MapObject host, MapObjectSharedLevels flock)
    {
        var home = Ground.OfCell(host.X, host.Y) + Ground.OfPart(host.Kind, flock.At);
        for (int i = 0; i < flock.Size; i++)
            birds.Add((host, flock, people.Add(new Node("Pigeon") { Position = home }).Add(new Pigeon(map.Cells, people, home, random)).Node));
    }
}

/// <summary>Pecks, struts a few steps, and flutters out of people's way. It keeps near its home, on ground where nothing stands.</summary>
public sealed class Pigeon(MapCellsController cells, Node people, Vector2 home, RandomSource random) : Component, IFrame, IDrawn
{
    /// <summary>In points: how far it strays from home, how far it walks at once, and how near people and pigeons may come.</summary>
    const float Range = 210, Stroll = 70, Shy = 62, Wingspan = 40;

    const float WalkSpeed = 42, FlightSpeed = 230, FlightHeight = 70, Size = 2.1f;

    sealed record Act(string[] Frames, float FrameTime)
    {
        public Act(string name, float frameTime) : this([.. Enumerable.Range(0, 6).Select(i => $"pigeon_{name}_{i}")], frameTime) { }
    }

    static readonly Act walk = new("walk", 0.08f), peck = new("peck", 0.11f), fly = new("fly", 0.06f), stand = new(["pigeon_peck_0"], 1);

    Act act = stand;
    Vector2 from, to;
    float time, length;
    bool looksRight;

    public bool IsFlying => act == fly;

    protected override void OnCreated()
    {
        // Without a free place it starts at home, even if that is taken. The random length keeps
        // the birds from choosing in step.
        Node.Position = from = to = Find(home, Range) ?? home;
        (length, looksRight) = (random.NextFloat(), random.Next(2) == 0);
    }

    public void OnFrame(float seconds)
    {
        time += seconds;
        Node.Position = Vector2.Lerp(from, to, Math.Min(1, time / Math.Max(length, 0.01f)));
        // With 0 for its own kind, other pigeons never scare it up. If no refuge is found, it
        // carries on and looks again next frame.
        if (!IsFlying && (IsCrowded(Node.Position, ownKind: 0) || !IsFree(Node.Position)) && Find(home, Range) is { } safe)
            Go(fly, safe, FlightSpeed);
        else if (time >= length) Choose();
    }

    void Choose()
    {
        // A walk only follows a peck, and a peck always follows standing. Pecking lasts one to
        // three rounds of 6 * 0.11 = 0.66 seconds.
        if (act == peck && Find(Node.Position, Stroll) is { } crumb && Vector2.Distance(crumb, home) < Range) Go(walk, crumb, WalkSpeed);
        else if (act != stand && random.Next(3) == 0) Begin(stand, Node.Position, 0.4f + random.NextFloat());
        else Begin(peck, Node.Position, (1 + random.Next(3)) * peck.Frames.Length * peck.FrameTime);
    }

    void Go(Act how, Vector2 goal, float speed)
    {
        looksRight = goal.X > Node.Position.X;
        Begin(how, goal, 0.3f + Vector2.Distance(Node.Position, goal) / speed);
    }

    void Begin(Act next, Vector2 goal, float seconds)
    {
        // Starting from the present position lets a flight break off a walk without a jump.
        act = next;
        (from, to) = (Node.Position, goal);
        time = 0;
        length = seconds;
    }

    /// <summary>Null when a few tries find no room.</summary>
    Vector2? Find(Vector2 around, float radius)
    {
        for (int tries = 0; tries < 6; tries++)
        {
            var (sin, cos) = MathF.SinCos(random.NextFloat() * MathF.Tau);
            // The circle is flattened like the cells, 50.5 / 86.5 = 0.58. A stroll of 70 thus aims
            // 21 to 70 points away sideways.
            var place = around + new Vector2(cos, sin * 0.58f) * radius * (0.3f + 0.7f * random.NextFloat());
            if (IsFree(place) && !IsCrowded(place, Wingspan)) return place;
        }
        return null;
    }

    bool IsFree(Vector2 place) => Ground.CellAt(place) is var (x, y) && cells.IsWalkable(x, y);

    bool IsCrowded(Vector2 place, float ownKind)
    {
        foreach (var other in people.Children)
            if (Vector2.Distance(other.Position, place) is var way and < Shy && other.IsActive && other != Node
                && (way < ownKind || other.Name != Node.Name))
                return true;
        return false;
    }

    public void Draw(Painter painter)
    {
        var place = painter.Place;
        // The height is 0 at both ends and 70 halfway, while the shadow stays on the ground.
        float height = IsFlying ? FlightHeight * MathF.Sin(Math.Min(1, time / length) * MathF.PI) : 0;
        painter.Place = Matrix3x2.CreateScale(Size) * place;
        painter.Put("pigeon/shadow");
        painter.Place = new Matrix3x2(looksRight ? -Size : Size, 0, 0, Size, 0, -height) * place;
        painter.Put(act.Frames[(int)(time / act.FrameTime) % act.Frames.Length]);
    }
}
