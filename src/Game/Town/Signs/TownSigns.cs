using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Signs;

/// <summary>Shows the signs of the <see cref="SignBoard"/> over the land: builds, stacks and sorts them, and keeps them over their bearers.</summary>
public sealed partial class TownSigns(Town town) : Component, IFrame, ILayout
{
    const float Gap = 8, AppearTime = 0.14f;

    /// <summary>The rate per second at which a sign closes in on its place when another comes or goes below it.</summary>
    const float Glide = 15;

    /// <summary>Points of the land: what the arrows around a map object in the player's hand take, and the air over a roof.</summary>
    const float Arrows = 100, Air = 20;

    /// <summary>Points of the canvas from the middle of a location up to its signs: its name hangs between.</summary>
    const float OverTitle = 44;

    /// <summary>A bubble's tip is stuck so far down into its map object's picture: in the air it would seem to be the house's behind.</summary>
    const float Sunk = 0.42f;

    /// <summary>Points of the canvas that the counters take along the upper edge.</summary>
    const float Counters = 70;

    readonly Node posts = new("Posts");

    /// <summary>Lies as the land does, so what is in it stays over its place.</summary>
    readonly Node going = new("Going");

    /// <summary>What the player carries.</summary>
    readonly Uncovered hand = new(default);

    int version = -1;

    SignBoard Board => town.Signs;

    /// <summary>Nothing that the player must reach hides behind the buttons along the edges of the screen.</summary>
    SKRect Reachable => new(Scene.View.Left + 180, Scene.View.Top + Counters, Scene.View.Right - 220, Scene.View.Bottom - 160);

    protected override void OnCreated()
    {
        Node.Add(posts);
        Node.Add(going);
        Node.Add(new Node("Hand")).Add(hand);
        Board.LetGo = LetGo;
        Node.Add(new MotionLayers().With(Node.Add(new Node("Sparks")), "top"));
    }

    protected override void OnEnabled() => town.Map.Happened += On;
    protected override void OnDisabled() => town.Map.Happened -= On;

    void On(TownNews news, MapObject thing)
    {
        Board.Refresh();
        if (news == TownNews.RoadIsMissing && !town.Owner.IsVisited)
            AlertMessage.Show(thing.Connect.IsMainHouse ? Terms.Text("alert_required_road_home")
                : $"{Terms.Text(thing.NameTerm)} {Terms.Text("alert_required_road")}");
        else if (news == TownNews.MadeRoom) AlertMessage.Show(Terms.Text("alert_made_room", Terms.Text(thing.NameTerm)));
    }

    public void OnFrame(float seconds)
    {
        if (Board.IsStale || version != town.Map.Version) Board.Apply(town.Map.Objects.MapObjects);
        version = town.Map.Version;
        Board.Sweep();
        for (int i = 0; i < Board.Raised.Count; i++) Show(Board.Raised[i]);
    }

    void Show(SignPost post)
    {
        if (post.Node == null && post.Bearer is MapObject thing) town.Things.NodeOf(thing); // what has a sign is about to move
        post.Node ??= posts.Add(new Node((post.Bearer as MapObject)?.Identifier ?? "Post"));
        for (int i = 0; i < post.Signs.Count; i++)
        {
            var sign = post.Signs[i];
            bool isShown = post.Shows(sign);
            if (isShown == sign.IsShown) continue;
            bool isNew = sign.Node is not { IsActive: true };
            if (sign.Node == null) sign.BuildOn(post.Node);
            var node = sign.Node!;
            Tween.Stop(node);
            node.TakesTouches = isShown;
            sign.IsLeaving = !isShown;
            if (isShown)
            {
                if (isNew) (node.IsActive, node.Scale, sign.Rise) = (true, default, null);
                Tween.Scale(node, AppearTime).To(1, 1).Ease(EaseType.easeOutBack).RealTime.Start();
            }
            else
            {
                sign.LastPlace = town.Land.ToLocal(node.WorldPosition);
                Tween.Scale(node, AppearTime).To(0, 0).RealTime.OnComplete(() => node.IsActive = false).Start();
            }
        }
    }

    /// <summary>What is taken down fades where it hung: its post may be gone already, or stand elsewhere.</summary>
    void LetGo(Node sign)
    {
        LieAsTheLand();
        sign.Vanish(going);
    }

    void LieAsTheLand() => (going.Position, going.Scale) = (town.Land.Position, town.Land.Scale);

    /// <summary>After the land has moved: signs stay over their bearers.</summary>
    public void OnLayout()
    {
        LieAsTheLand();
        float scale = town.Camera.GetObjectsScale();
        if (town.Map.Objects.MovingObject is not { NewCreated: true }) street = null;
        float part = 1 - MathF.Exp(-Glide * Scene.Clock.RealDelta);
        foreach (var post in Board.Raised)
        {
            if (post is not { Node: { } node, IsGone: false }) continue;
            (node.Scale, node.Position) = (new(scale), PlaceOf(post, Stack(post, part) * scale));
            for (int i = 0; i < post.Signs.Count; i++)
                if (post.Signs[i] is { IsLeaving: true, Node: { IsActive: true } leaving } sign) leaving.WorldPosition = town.Land.ToWorld(sign.LastPlace);
        }
        Sort();
        hand.IsEnabled = town.Map.Objects.MovingObject is { Move.Moving: true };
        if (hand.IsEnabled) hand.Area = town.BoxOf(town.Map.Objects.MovingObject!);
    }

    /// <summary>Returns the height of the stack.</summary>
    /// <param name="part">Of its way that a sign goes in this frame.</param>
    static float Stack(SignPost post, float part)
    {
        float height = 0;
        for (int i = 0; i < post.Signs.Count; i++)
        {
            if (post.Signs[i] is not { IsShown: true, Node: { } node } sign) continue;
            float rise = sign.Rise is { } now ? float.Lerp(now, height, part) : height;
            sign.Rise = rise;
            node.Position = new Vector2(0, -rise - sign.Size.Height / 2) + sign.Shift;
            height += sign.Size.Height + Gap;
        }
        return height;
    }

    /// <summary>By layer, and within a layer the nearer post over the farther one. The list is nearly sorted in every frame.</summary>
    void Sort()
    {
        var all = Board.Raised;
        for (int i = 1; i < all.Count; i++)
            for (int at = i; at > 0 && Depth(all[at]).CompareTo(Depth(all[at - 1])) < 0; at--) (all[at], all[at - 1]) = (all[at - 1], all[at]);
        int place = 0;
        foreach (var post in all)
            if (post.Node is { } node && posts.Children[place++] != node) node.Place = place - 1;
    }

    static (int Layer, float Y) Depth(SignPost post)
    {
        int layer = SignLayer.Plain;
        for (int i = 0; i < post.Signs.Count; i++)
            if (post.Signs[i].IsShown) layer = Math.Max(layer, post.Signs[i].Layer);
        return (layer, post.Node?.Position.Y ?? 0);
    }

    Vector2 PlaceOf(SignPost post, float height) => post.Bearer switch
    {
        MapObject { NewCreated: false, Select.Selected: false } thing when StandsOnBubble(post) => PinOn(thing, height),
        MapObject thing => PlaceOf(thing, height),
        Location location => town.Land.ToWorld(Ground.OfCell(location.X, location.Y)) - new Vector2(0, OverTitle),
        var who => town.Land.ToWorld(town.Land.ToLocal(((Node)who).WorldPosition) - new Vector2(0, post.Lift)),
    };

    static bool StandsOnBubble(SignPost post)
    {
        for (int i = 0; i < post.Signs.Count; i++)
            if (post.Signs[i].IsShown) return post.Signs[i] is Bubble;
        return false;
    }

    /// <summary>To keep clear of the counters it slides further down, as far as the map object's foot.</summary>
    Vector2 PinOn(MapObject thing, float height)
    {
        var top = town.Land.ToWorld(TopOf(thing));
        float foot = town.Land.ToWorld(FootOf(thing)).Y;
        return top with { Y = Math.Min(foot, Math.Max(float.Lerp(top.Y, foot, Sunk), Reachable.Top + height)) };
    }

    Vector2 PlaceOf(MapObject thing, float height)
    {
        if (thing.NewCreated) return PlaceOfKeys(thing, height);
        var top = town.Land.ToWorld(TopOf(thing));
        return thing.Select.Selected && IsInView(top, town.Land.ToWorld(FootOf(thing))) ? KeepReachable(top, height) : top;
    }

    Vector2 KeepReachable(Vector2 at, float height)
    {
        var reachable = Reachable;
        float top = Math.Min(reachable.Top + height, reachable.Bottom);
        return new(Math.Clamp(at.X, reachable.Left, reachable.Right), Math.Clamp(at.Y, top, reachable.Bottom));
    }

    /// <summary>A name that stayed in the window without its map object would seem to be another's.</summary>
    bool IsInView(Vector2 top, Vector2 foot) => Scene.View.Contains(top.X, Math.Clamp(Scene.View.MidY, top.Y, Math.Max(top.Y, foot.Y)));

    /// <summary>In points of the land: over the middle of its ground, above its picture and the arrows around it.</summary>
    Vector2 TopOf(MapObject thing)
    {
        var across = Ground.OfCell(thing.Kind.Columns, thing.Kind.Rows) - Ground.OfCell(0, 0);
        float ground = thing == town.Map.Objects.MovingObject ? across.Y - Arrows / 2 : across.Y / 2;
        return FootOf(thing) + new Vector2(across.X / 2, Math.Min(-town.Picture.HeightOf(thing), ground) - Air);
    }

    Vector2 FootOf(MapObject thing) => town.Things.Find(thing)?.Thing.Node.Position ?? Ground.OfCell(thing.X, thing.Y);
}
