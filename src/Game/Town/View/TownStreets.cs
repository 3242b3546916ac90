using SparkVale.Engine;
using SparkVale.TownMap.Buildings;

namespace SparkVale.TownMap;

/// <summary>
/// Draws the streets and the stubs that lead from them to doors. They are laid anew apart from the rest of the town, as a street in the
/// player's hand joins other neighbours with each step.
/// </summary>
sealed class TownStreets(Map map, TownThings things, TownVeil veil)
{
    const float FadeTime = 0.2f;

    readonly Dictionary<Picture, Look> looks = [];
    readonly List<(MapObject Street, Look Look)> pieces = [];
    readonly List<Stub> stubs = [];
    (MapObject?, int, int, bool) laidFor;

    sealed class Stub(MapObject thing, MapObjectRoadConnection connection)
    {
        public MapObject Thing => thing;
        public MapObjectRoadConnection Connection => connection;
        public float Wanted => connection.IsShown(thing) ? 1 : 0;
        public float Alpha { get; set; }
    }

    /// <summary>Streets join the one in the player's hand, and leave the stubs of a house there.</summary>
    (MapObject?, int, int, bool) Hand =>
        map.Objects.MovingObject is { } held && (held.Kind.Road || held.Kind.RoadConnections.Length > 0)
            ? (held, held.Move.X, held.Move.Y, held.Move.Moving) : default;

    /// <summary>After the town has changed. The stubs of a map object that is new here show at once.</summary>
    public void Arrange(Pictures pictures)
    {
        stubs.RemoveAll(stub => !stub.Thing.IsAlive);
        foreach (var thing in map.Objects.MapObjects)
        {
            if (thing.Kind.RoadConnections.Length == 0 || stubs.Exists(stub => stub.Thing == thing)) continue;
            foreach (var connection in thing.Kind.RoadConnections) stubs.Add(new(thing, connection) { Alpha = connection.IsShown(thing) ? 1 : 0 });
        }
        Lay(pictures);
    }

    void Lay(Pictures pictures)
    {
        laidFor = Hand;
        pieces.Clear();
        for (int i = 0; i < map.Objects.MapObjects.Count; i++)
        {
            if (map.Objects.MapObjects[i] is not { Kind.Road: true } street) continue;
            var (x, y) = street.Move.Place;
            var picture = pictures[street.Move.Moving && !Road.HangsFree(street) ? Road.Alone : Road.PictureAt(map, x, y)];
            if (!looks.TryGetValue(picture, out var look)) looks[picture] = look = new(picture);
            if (things.Find(street) is { } its) its.Thing.Look = look;
            pieces.Add((street, look));
        }
    }

    public void Advance(float seconds)
    {
        foreach (var stub in stubs) stub.Alpha += Math.Clamp(stub.Wanted - stub.Alpha, -seconds / FadeTime, seconds / FadeTime);
    }

    public void Draw(Painter painter, SKRect seen)
    {
        if (laidFor != Hand) Lay(painter.Pictures);
        var world = painter.Place;
        seen.Inflate(Ground.Unit / 2, Ground.Unit / 2);
        foreach (var stub in stubs)
        {
            if (stub.Alpha == 0) continue;
            var foot = things.Find(stub.Thing)?.Thing.Node.Position ?? Ground.OfCell(stub.Thing.X, stub.Thing.Y);
            painter.Place = Ground.Put(foot + Ground.OfCell(stub.Connection.X, stub.Connection.Y) - Ground.OfCell(0, 0)) * world;
            painter.Put(Road.StubTowards(stub.Connection.Way), veil.TintOf(stub.Thing, stub.Alpha));
        }
        foreach (var (street, look) in pieces)
        {
            var at = Ground.OfCell(street.X, street.Y);
            if (street.Move.Moving || !seen.Contains(at.X, at.Y)) continue;
            painter.Place = Ground.Put(at) * world;
            if (things.Find(street) is { } its) painter.Put(its.Thing.Node);
            else painter.Put(look.Picture, veil.TintOf(street));
        }
        painter.Place = world;
    }
}
