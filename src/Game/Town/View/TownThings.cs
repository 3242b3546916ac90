using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>
/// Things of the town that move: one that has been touched gets a place of its own on the scene, and one for its shadow, where
/// motions can play with them. All others are only drawn.
/// </summary>
public sealed class TownThings(Map map, TownVeil veil) : Component, IFrame
{
    /// <summary>How fast a carried thing follows the hand, a second, and the points of the land from which on it is there.</summary>
    const float CarrySpeed = 12, Arrived = 7.6f;

    /// <summary>The seconds in which a thing slides out of the way of another.</summary>
    const float SwapTime = 0.5f;

    /// <summary>A carried thing hangs back a little: degrees, at most, and at which speed.</summary>
    const float Lean = 5, LeanSpeed = 1200, LeanPace = 10;

    readonly Dictionary<MapObject, Standing> standing = [];
    readonly Foundation.RandomSource random = new(3);
    Playing? blinking;

    /// <summary>The thing in hand that was not lifted, as it must be seen on its cells: a new one, or a street.</summary>
    MapObject? offered;

    /// <summary>The seconds by which wind, water and smoke go.</summary>
    internal float Time { get; private set; }

    /// <summary>Grows when a thing gets its own place.</summary>
    internal int Version { get; private set; }

    internal Standing? Find(MapObject thing) => standing.GetValueOrDefault(thing);

    /// <summary>Where a thing stands on the scene: its foot. What is put on it goes with it.</summary>
    public Node NodeOf(MapObject thing) => Of(thing).Thing.Node;

    Standing Of(MapObject thing)
    {
        if (standing.TryGetValue(thing, out var found)) return found;
        Version++;
        return standing[thing] = new(New(thing.Identifier), New("Shadow"));

        ThingLook New(string name) =>
            Node.Add(new Node(name) { IsDrawnApart = true, Position = Ground.OfCell(thing.X, thing.Y) }).Add(new ThingLook(thing, this, veil));
    }

    protected override void OnCreated() => map.Destroyed += _ => ForgetAll();
    protected override void OnEnabled() => map.Happened += On;

    protected override void OnDisabled()
    {
        map.Happened -= On;
        ForgetAll();
    }

    void ForgetAll()
    {
        blinking?.Stop();
        foreach (var thing in standing.Keys.ToArray()) Forget(thing);
    }

    void Forget(MapObject thing)
    {
        if (standing.ContainsKey(thing)) LetGo(thing).Destroy();
    }

    /// <summary>
    /// The thing as it has looked so far, to be seen going while something else takes its place. Whoever asks for it destroys it in the end.
    /// </summary>
    public Node LetGo(MapObject thing)
    {
        var its = Of(thing);
        standing.Remove(thing);
        Version++;
        its.Shadow.Node.Destroy();
        its.Thing.Node.SetParent(Node.Find("People"));
        return its.Thing.Node;
    }

    void On(TownNews news, MapObject thing)
    {
        switch (news)
        {
            case TownNews.Tapped:
                Play("Selectable.Bounce", thing);
                if (thing.CurrentLevel.Manner.Shakes is { } shaken && Of(thing) is { Particles: null or { IsOver: true } } its) its.Particles = Play(shaken, thing);
                if (SoundOf(thing.Kind) is { } tap) Sound.Play(tap);
                break;
            case TownNews.Chosen:
                blinking = Play("Selectable.SetBlinking", thing);
                if (thing.Kind.Road) Sound.Play("building_road_select");
                break;
            case TownNews.Unselected:
                blinking?.Stop(0.2f);
                break;
            case TownNews.Lifted when thing.NewCreated || thing.Kind.IsFlat:
                Play("Moveable.Offer", offered = thing);
                break;
            case TownNews.PutDown when thing == offered:
                offered = null;
                Play(thing.Kind.IsFlat ? "Moveable.Lay" : "Moveable.Settle", thing);
                break;
            case TownNews.Lifted:
                Play("Moveable.Lift", thing);
                break;
            case TownNews.PutDown:
                Play("Moveable.Drop", thing);
                break;
            case TownNews.Swapped:
                Play("Moveable.Swap", thing);
                SlideAway(thing, Of(thing));
                break;
            case TownNews.WorkStarted when thing.Upgrade.Upgrading:
                Play("MapObjectUpgrade.Appear", thing);
                break;
            case TownNews.Built or TownNews.Upgraded when !thing.Kind.NeedSalute:
                PlayFanfare();
                break;
            case TownNews.Built or TownNews.Upgraded when thing.Alpha == 1: // a scene that lets it appear celebrates by itself
                Finish(thing, isFirstLevel: news == TownNews.Built);
                break;
            case TownNews.Connected when map.Loaded && thing is { Alpha: 1, IsBrokenNow: false, IsInClosedLocation: false }:
                ShowSalute(thing, BuildDoneEffect.EffectType.RoadConnnect);
                break;
            case TownNews.Demolished:
                Sound.Play("map_tree_chopped");
                break;
            case TownNews.Removed when map.Loaded && standing.ContainsKey(thing):
                var leaving = LetGo(thing);
                Motions.Play("MapObject.Leave", [leaving]).OnEnd(leaving.Destroy);
                break;
            case TownNews.Removed:
                Forget(thing);
                break;
        }
    }

    Playing Play(string motion, MapObject thing)
    {
        var its = Of(thing);
        return Motions.Play(motion, [its.Thing.Node, its.Shadow.Node]);
    }

    static void SlideAway(MapObject thing, Standing its)
    {
        var from = its.Thing.Node.Position;
        its.Slide = Tween.Value(SwapTime).OnUpdate(part => its.Put(Vector2.Lerp(from, Ground.OfCell(thing.X, thing.Y), part)))
            .Target(its.Thing.Node).Start();
    }

    /// <summary>The scaffolding flies off, and rockets rise over the roof.</summary>
    void Finish(MapObject thing, bool isFirstLevel)
    {
        var scaffold = LetGo(thing);
        Motions.Play("Upgradeable.Done", [scaffold, NodeOf(thing)]).OnEnd(scaffold.Destroy);
        ShowSalute(thing, isFirstLevel ? BuildDoneEffect.EffectType.Build : BuildDoneEffect.EffectType.Upgrade, delay: 0.3f);
    }

    /// <summary>Plays a celebration over a map object.</summary>
    public void ShowSalute(MapObject thing, BuildDoneEffect.EffectType type, float delay = 0)
    {
        if (type != BuildDoneEffect.EffectType.RoadConnnect) PlayFanfare();
        NodeOf(thing).Add(new Node("Salute")).Add(new BuildDoneEffect(thing, type, delay));
    }

    void PlayFanfare() => Sound.Play(random.Next(2) == 0 ? "building_complete" : "mine_bonus_level_up_2");

    /// <summary>What is heard when it is clicked: by its kind, or like a door. A street is heard only when it is selected.</summary>
    static string? SoundOf(MapObjectKind kind) => kind.Road ? null : kind.ClickSound
        ?? ($"building_{kind.Identifier.WithoutTrailingNumbers()}_select" is var own && Sound.Has(own) ? own : "building_select");

    public void OnFrame(float seconds)
    {
        Time = (Time + seconds) % Clock.Round;
        foreach (var (thing, its) in standing)
        {
            var node = its.Thing.Node;
            var way = thing.Move.Moving ? Ground.OfCell(thing.Move.X, thing.Move.Y) - node.Position : default;
            float lean = thing.Kind.IsFlat ? 0 : Math.Clamp(way.X * CarrySpeed / LeanSpeed, -1, 1) * Lean;
            node.Turn += (lean - node.Turn) * Math.Min(1, seconds * LeanPace);
            if (!thing.Move.Moving)
            {
                if (its.Slide is not { IsRunning: true }) its.Put(Ground.OfCell(thing.X, thing.Y));
                continue;
            }
            its.Slide?.Stop();
            var step = way * Math.Min(1, seconds * CarrySpeed);
            its.Put(node.Position + ((way - step).Length() > Arrived ? step : way));
        }
    }
}

/// <summary>A thing and its shadow.</summary>
sealed record Standing(ThingLook Thing, ThingLook Shadow)
{
    /// <summary>What the last click has shaken out of it.</summary>
    public Playing? Particles { get; set; }

    /// <summary>Its way to another cell.</summary>
    public Tween.Base? Slide { get; set; }

    public void Put(Vector2 at) => Thing.Node.Position = Shadow.Node.Position = at;
}

/// <summary>The picture of one thing, where it has a place of its own on the scene.</summary>
sealed class ThingLook(MapObject thing, TownThings things, TownVeil veil) : Component, IDrawn
{
    public Look? Look { get; set; }

    /// <summary>From its foot up to the top of its picture, in points of the land.</summary>
    public float Height => Look?.Picture.Pivot[1] * Ground.PictureSize ?? 0;

    public float Opacity { get; set; } = 1;

    public void Draw(Painter painter) => Look?.Draw(painter, default, Ground.PictureSize, things.Time, veil.TintOf(thing, Opacity));
}
