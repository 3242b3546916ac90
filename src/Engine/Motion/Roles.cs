using System.Numerics;

namespace SparkVale.Engine;

/// <summary>Where a motion happens: at a node, or at a position.</summary>
public readonly struct Spot
{
    readonly Node? within;
    readonly Vector2 place;

    Spot(Node? thing, Node? within, Vector2 place)
    {
        Thing = thing;
        this.within = within;
        this.place = place;
    }

    public Node? Thing { get; }

    /// <summary>The node, or the node that the position belongs to; null once that is destroyed.</summary>
    internal Node? Near => (Thing ?? within) is { IsAlive: true } near ? near : null;

    /// <summary>The node that it belongs to has been destroyed.</summary>
    internal bool IsGone => (Thing ?? within) is { IsAlive: false };

    /// <summary>The node from which its layers are looked for.</summary>
    internal Node? Ground => Thing != null && within is { IsAlive: true } ? within : Near;

    /// <summary>A copy that remembers the node's position, in case the node is destroyed.</summary>
    internal Spot Kept() => Thing is { IsAlive: true } ? new(Thing, within, Home) : this;

    /// <summary>A node whose lights lie on the layers of another, wherever it is itself.</summary>
    public static Spot On(Node layers, Node thing) => new(thing, layers, default);

    /// <summary>A position in a node's coordinates, such as a cell of the board.</summary>
    public static Spot In(Node within, Vector2 at) => new(null, within, at);

    public static implicit operator Spot(Node thing) => new(thing, null, default);

    /// <param name="at">On the canvas.</param>
    public static implicit operator Spot(Vector2 at) => new(null, null, at);

    /// <summary>The position on the canvas, without shakes.</summary>
    internal Vector2 Home => Thing is { IsAlive: true } ? Thing.Pose is { } pose ? pose.Home : Thing.WorldPosition
        : Thing == null && within != null ? within.ToWorld(place) : place;

    /// <summary>On the canvas, where it is seen, or was seen so many seconds ago.</summary>
    internal Vector2 Seen(float ago = 0) => Thing is { IsAlive: true, Pose: { } pose } ? pose.Seen(ago) : Home;
}

/// <summary>What a caller passes for a role of a motion: one or many nodes or positions.</summary>
public readonly struct Role
{
    readonly Spot one;
    readonly object? many;

    Role(object many) => this.many = many;
    Role(Spot one) => this.one = one;

    public static implicit operator Role(Spot one) => new(one);
    public static implicit operator Role(Node one) => new((Spot)one);
    public static implicit operator Role(Vector2 one) => new((Spot)one);
    public static implicit operator Role(Spot[] many) => new(many);
    public static implicit operator Role(Node[] many) => new(many);

    internal Spot[] Spots => many switch
    {
        null => [one],
        Spot[] spots => [.. spots],
        Node[] things => [.. things.Select(thing => (Spot)thing)],
        _ => throw new InvalidOperationException(),
    };
}
