using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Signs;

/// <summary>
/// What hangs over the things of the town, whatever lies before them: names, countdowns, bubbles, and the keys of what waits
/// for its place. Which signs a thing has follows from how it stands; nobody has to put them up or take them down.
/// </summary>
public sealed class TownSigns(Town town) : Component, IFrame, ILayout
{
    /// <summary>Nothing that the player must reach hides behind the keys along the edges of the screen.</summary>
    SKRect Reachable => Scene.View is var view ? new(view.Left + 180, view.Top + 70, view.Right - 220, view.Bottom - 160) : default;

    const float Gap = 8, Largest = 1.3f, AppearTime = 0.14f;

    /// <summary>Points of the land that the arrows around a thing in the player's hand take.</summary>
    const float Arrows = 70;

    /// <summary>The signs of one thing, by the place of their kind.</summary>
    sealed record Pile(Node Node, Node?[] Signs)
    {
        public float Height { get; set; }
    }

    readonly Dictionary<MapObject, Pile> piles = [];
    bool hasNews;
    int version = -1;

    protected override void OnEnabled() => town.Map.Happened += On;

    protected override void OnDisabled()
    {
        town.Map.Happened -= On;
        foreach (var thing in piles.Keys.ToArray()) Clear(thing);
    }

    void On(TownNews news, MapObject thing)
    {
        hasNews = true;
        if (news == TownNews.RoadIsMissing) AlertMessage.Show($"{Terms.Text(thing.NameTerm)} {Terms.Text("alert_required_road")}");
    }

    public void OnFrame(float seconds)
    {
        if (!hasNews && version == town.Map.Version) return;
        (hasNews, version) = (false, town.Map.Version);
        foreach (var thing in piles.Keys.ToArray())
            if (!thing.IsAlive) Clear(thing);
        foreach (var thing in town.Map.Objects.MapObjects) Update(thing);
    }

    void Clear(MapObject thing)
    {
        if (piles.Remove(thing, out var pile)) pile.Node.Destroy();
    }

    void Update(MapObject thing)
    {
        var pile = piles.GetValueOrDefault(thing);
        bool hasChanged = false;
        for (int i = 0; i < SignKind.All.Length; i++)
        {
            var kind = SignKind.All[i];
            if (kind.IsWanted(thing) == (pile?.Signs[i] != null)) continue;
            town.Things.NodeOf(thing); // what has a sign is about to move
            pile ??= piles[thing] = new(Node.Add(new Node(thing.Identifier)), new Node?[SignKind.All.Length]);
            hasChanged = true;
            if (pile.Signs[i] is { } old)
            {
                Tween.Stop(old);
                old.Destroy();
            }
            pile.Signs[i] = pile.Signs[i] == null ? Make(kind, thing, pile.Node) : null;
        }
        if (!hasChanged) return;
        if (pile!.Signs.All(sign => sign == null)) Clear(thing);
        else Stack(pile);
    }

    static Node Make(SignKind kind, MapObject thing, Node on)
    {
        var sign = on.Add(new Node(kind.Name) { Scale = default });
        kind.Build(sign, thing);
        Tween.Scale(sign, AppearTime).To(1, 1).Ease(EaseType.easeOutBack).RealTime.Start();
        return sign;
    }

    static void Stack(Pile pile)
    {
        float top = 0;
        for (int i = 0; i < pile.Signs.Length; i++)
        {
            if (pile.Signs[i] is not { } sign) continue;
            float height = SignKind.All[i].Height;
            sign.Position = new(0, top - height / 2);
            top -= height + Gap;
        }
        pile.Height = -top;
    }

    /// <summary>After the land: signs stay over their things while it moves.</summary>
    public void OnLayout()
    {
        float near = 4.7f / town.Camera.GetPinch();
        var reachable = Reachable;
        foreach (var (thing, pile) in piles)
        {
            float size = Math.Clamp(MathF.Sqrt(near), 1, Largest);
            pile.Node.Scale = new(size);
            var at = town.Land.ToWorld(TopOf(thing));
            // Keys that find no room above what waits for its place hang below it.
            if (thing.NewCreated && at.Y - pile.Height * size < reachable.Top)
                at = town.Land.ToWorld(FootOf(thing) + new Vector2(0, Arrows)) + new Vector2(0, pile.Height * size);
            pile.Node.Position = thing.NewCreated || thing.Select.Selected
                ? new(Math.Clamp(at.X, reachable.Left, reachable.Right), Math.Clamp(at.Y, reachable.Top + pile.Height * size, reachable.Bottom))
                : at;
        }
    }

    /// <summary>In points of the land: over the middle of its ground, above its picture and the arrows around it.</summary>
    Vector2 TopOf(MapObject thing)
    {
        const float air = 20;
        var across = Ground.OfCell(thing.Kind.Columns, thing.Kind.Rows) - Ground.OfCell(0, 0);
        return FootOf(thing) + new Vector2(across.X / 2, Math.Min(-town.Picture.HeightOf(thing), across.Y - Arrows) - air);
    }

    Vector2 FootOf(MapObject thing) => town.Things.Find(thing)?.Thing.Node.Position ?? Ground.OfCell(thing.X, thing.Y);
}
