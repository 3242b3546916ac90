using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Panels;
using SparkVale.TownMap.Signs;

namespace SparkVale.TownMap;

/// <summary>
/// The town as the player sees and tends it. It stands while its node is active: then it shows what the profile holds, and
/// when it goes everything is written back.
/// </summary>
public sealed class Town : Component, IFrame
{
    /// <summary>Once this is open, hardly a house sleeps.</summary>
    const int LastLocation = 80;

    /// <summary>In the order in which they are read. The land is light: it goes beside the houses, when there is no room for more.</summary>
    static readonly string[] common = ["houses", "land", "outdoors", "effects"];

    Tween.Base? following;

    /// <summary>What is worth reading before the profile is known. Nobody waits for the people: they come while the clouds part.</summary>
    public static IEnumerable<string> EarlyAtlases => [.. common, "people"];

    /// <summary>The atlases that a player's town will want first. All others are read when something of them is shown.</summary>
    public static IEnumerable<string> Atlases(GameState player) =>
        player.MapVersion != "" && player.LastOpenLocationId >= LastLocation ? common : [.. common, "asleep"];

    public TownOwner Owner { get; } = new();
    public Map Map { get; }
    public SignBoard Signs => Map.Signs;
    public MapPanZoom Camera { get; private set; } = null!;

    /// <summary>All that lies and stands in the town, in its points.</summary>
    public Node Land { get; private set; } = null!;

    public TownTouch Touch { get; private set; } = null!;
    public TownThings Things { get; private set; } = null!;
    public TownPicture Picture { get; private set; } = null!;
    public TownVeil Veil { get; private set; } = null!;
    public TownNight Night { get; }
    public Darkness Darkness { get; private set; } = null!;
    public Prizes Prizes { get; private set; } = null!;

    /// <summary>The player neither carries a thing, nor has chosen one or a quarter to look at.</summary>
    public bool AreHandsFree => Map.Objects is { SelectedObject: null, MovingObject: null } && Darkness.SelectedLocation == null;

    /// <summary>The map objects of the profile on show stand.</summary>
    public event Action? Loaded;

    /// <summary>The town was saved, and its map objects are gone.</summary>
    public event Action? Cleared;

    /// <summary>What a map object covers of the canvas, from the near corner of its ground up to its roof, also while it is carried.</summary>
    public SKRect BoxOf(MapObject thing)
    {
        var (column, row) = thing.Move.Place;
        float x = column - 0.5f, y = row - 0.5f;
        float roof = Ground.OfCell(column, row).Y - Picture.HeightOf(thing);
        return Land.OnCanvas(new(Ground.OfCell(x, y + thing.Kind.Rows).X, roof, Ground.OfCell(x + thing.Kind.Columns, y).X, Ground.OfCell(x, y).Y));
    }

    Town()
    {
        Map = new(Owner, new(name => Content.Bytes(name, ""), GameMapObjectsConfig.Instance));
        Night = new(this);
    }

    /// <summary>Of its first quarter, in the town's plane.</summary>
    public Vector2 Middle => Map.Content.Plan.Locations[1] is var middle ? Map.Cell2WorldPosition(middle.X, middle.Y) : default;

    public static Town Build(Node screen, bool isActive = true) => screen.Add(new Node("Town") { IsActive = isActive }).Add(new Town());

    protected override void OnCreated()
    {
        Touch = Node.Add(new TownTouch(this));
        Land = Node.Add(new Node("Land"));
        Camera = Land.Add(new MapPanZoom());
        Veil = new(Map);
        Things = Land.Add(new TownThings(Map, Veil));
        Picture = Land.Add(new TownPicture(Map, Things, Veil));
        Land.Add(new TownPigeons(Map, Picture.People));
        var layers = Land.Add(new MotionLayers().With(Picture.Under, "under").With(Land.Add(new Node("Over")), "over"));
        Land.Add(new Node("Veil")).Add(Veil);
        layers.With(Land.Add(new Node("Top")), "top");
        Land.Add(new Node("Sky")).Add(new Sky());
        Node.Add(new Node("Light")).Add(new TownLight());
        Node.Add(new Node("Night")).Add(Night);
        Prizes = Node.Add(new Node("Prizes")).Add(new Prizes(this));
        var signs = Node.Add(new Node("Signs")).Add(new TownSigns(this));
        Darkness = Node.Add(new Node("Locations")).Add(new Darkness(this));
        Camera.Look(4.7f, Middle);
        Map.BuildingProcess.OnBuildingProcessStarted += thing => ShowNew(thing, signs.StreetPlace);
        Map.Replaced += Veil.Jump;
    }

    /// <summary>A new thing may have found room only out of sight: the player looks after it.</summary>
    /// <param name="wanted">Where it should lie on the canvas then, if not in the middle.</param>
    void ShowNew(MapObject thing, Vector2? wanted)
    {
        var middle = new Vector2(Scene.Size.Width, Scene.Size.Height) / 2;
        if (!thing.NewCreated || IsNear(Land.ToWorld(Ground.OfCell(thing.X, thing.Y)))) return;
        var aside = wanted is { } place && IsNear(place) ? Camera.ToWorld(place) - Camera.ToWorld(middle) : default;
        Camera.ZoomTo(Camera.GetPinch(), Map.Cell2WorldPosition(thing.X, thing.Y) - aside, 0.4f);

        bool IsNear(Vector2 at) => Math.Abs(at.X - middle.X) <= 420 && Math.Abs(at.Y - middle.Y) <= 200;
    }

    /// <summary>The middle of a thing can be seen, and no HUD lies over it.</summary>
    public bool IsInSight(MapObject thing)
    {
        var box = BoxOf(thing);
        return SKRect.Inflate(Scene.View, -100, -90).Contains(box.MidX, box.MidY);
    }

    /// <summary>Flies to a sign at this point of the canvas and to its bearer, unless it is clear of the HUD or the camera is busy.</summary>
    public void BringIntoSight(Vector2 sign)
    {
        const float Zoom = 4.4f, Below = 2.4f;
        if (SKRect.Inflate(Scene.View, -200, -130).Contains(sign.X, sign.Y) || Camera.IsFollowing || Camera.IsZooming) return;
        Camera.ZoomTo(Math.Max(Zoom, Camera.GetPinch()), Camera.ToWorld(sign) - new Vector2(0, Below), time: 0.7f);
    }

    /// <summary>The camera goes with somebody for a while, unless the player takes hold of the land.</summary>
    public void Follow(Node who, float seconds)
    {
        Camera.SetObjectToFollow(() => Ground.ToWorld(who.Position) + new Vector2(0, 0.84f));
        following?.Stop(); // the end of an earlier walk must not cut this one short
        following = Tween.Delay(seconds, Camera.StopFollowing).Start(Node);
    }

    protected override void OnEnabled()
    {
        Log.Guard(Map.Load);
        Log.Guard(SavedPrizes.FromArrayList, Prizes);
        Log.Guard(Loaded);
    }

    protected override void OnDisabled()
    {
        Log.Guard(Map.Close);
        Log.Guard(Cleared);
    }

    /// <summary>Flies to a map object.</summary>
    public Tween.Base LookAt(MapObject thing, float time = 1) => Camera.ZoomTo(4, Map.Cell2WorldPosition(thing.X + 2, thing.Y + 2), time);

    /// <summary>Closes a window, selects the map object and flies to it.</summary>
    public void Show(MapObject thing, GameWindow instead)
    {
        Scene.Routines.Start(this, Fly());

        IEnumerable<Wait> Fly()
        {
            using var locked = TouchLocker.Lock("showing a map object", fade: 0);
            instead.Hide();
            yield return Wait.Closed(instead);
            yield return Wait.Frame;
            thing.Select.Select();
            yield return Wait.For(LookAt(thing, time: 0.5f));
        }
    }

    /// <summary>Lets a map object fade out, and what takes its place fade in. The town itself changes at once.</summary>
    /// <param name="replace">Makes the change; null when it was refused.</param>
    public MapObject? Swap(MapObject? old, Func<MapObject?> replace)
    {
        if (old != null) Things.NodeOf(old);
        Picture.Refresh();
        Node[] before = old == null ? [] : [Things.LetGo(old)];
        var made = replace();
        if (made == null) Leave();
        else Motions.Play(made.Kind.IsDecoration ? "BuildEffect.HightDust" : "BuildEffect.HightStar", [before, Things.NodeOf(made)]).OnEnd(Leave);
        return made;

        void Leave() => Array.ForEach(before, node => node.Destroy());
    }

    /// <summary>Begins to read the pictures of a shipped town. Swap to it when this is true, and no house will be missing.</summary>
    public Func<bool> Prepare(string snapshot)
    {
        string[] pictures = [.. Map.Content.GetTown(snapshot).Select(MapObjectRecord.Read).OfType<MapObjectRecord>()
            .SelectMany(record => Map.Content.KindOf(record.Identifier)?.GetLevel(record.Level)?.Frames ?? []).Distinct()];
        return () => Picture.IsReady(pictures);
    }

    public void OnFrame(float seconds)
    {
        Map.ViewCentre = Map.World2CellPosition(Camera.GetPosition());
        Map.Advance();
    }
}
