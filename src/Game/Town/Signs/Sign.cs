using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap.Signs;

/// <summary>From where a tutorial's arrow points. The last two point as <see cref="Right"/> and <see cref="Top"/> do.</summary>
public enum ArrowSide { Bottom, Top, Left, Right, RigthRoot, TopRoot }

/// <summary>Which signs are drawn over which, from below. Any number between these will do.</summary>
public static class SignLayer
{
    public const int Plain = 0, Desire = 17, Quest = 23, Talk = 25, Tended = 30;
}

/// <summary>Where a sign stands among those of its post, from below.</summary>
public static class SignOrder
{
    public const int Bar = 10, Level = 20, Name = 30, Informer = 40, Bubble = 50, Keys = 60, Arrow = 70;
}

/// <summary>
/// Something that hangs over a map object, a citizen or a location, and grows a little when the town is near. It is a plain object until
/// the town shows it with its next frame: so rules can hang one without a scene, and set it up after they have hung it.
/// </summary>
/// <param name="name">A post has one sign of each name.</param>
/// <param name="size">The room that it takes, in points of the canvas.</param>
public abstract class Sign(string name, SKSize size, int order)
{
    SignArrow? arrow;

    public string Name => name;
    public SKSize Size { get; protected set; } = size;

    /// <summary>See <see cref="SignOrder"/>.</summary>
    public int Order { get; init; } = order;

    /// <summary>See <see cref="SignLayer"/>. The signs of a post are drawn together, at the highest layer among them.</summary>
    public int Layer { get; set; }

    /// <summary>From its place in the stack, in points of the canvas.</summary>
    public Vector2 Shift { get; set; }

    /// <summary>Its owner's wish. A hidden sign takes no room and no clicks.</summary>
    public bool IsHidden { get; set; }

    /// <summary>It is part of a scene, as a talk bubble is: <see cref="SignBoard.HideAll"/> spares it.</summary>
    public bool IsInScenes { get; set; }

    /// <summary>Null before it is hung and after it is taken down.</summary>
    public SignPost? Post { get; internal set; }

    /// <summary>Its middle. Null until it is first shown.</summary>
    public Node? Node { get; private set; }

    /// <summary>It is on the scene, though perhaps beyond the edge of the window.</summary>
    public bool IsShown => Post != null && !IsLeaving && Node is { IsActiveInScene: true };

    /// <summary>It no longer counts, and shrinks away.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>From the foot of its stack up to its own, in points of the canvas. Null until it has a place there.</summary>
    internal float? Rise { get; set; }

    /// <summary>On the land, where it shrinks away: its post may already stand elsewhere, for what is shown next.</summary>
    internal Vector2 LastPlace { get; set; }

    /// <summary>It gives way while its building celebrates.</summary>
    internal virtual bool IsInformer => false;

    /// <summary>It hides for a reason of its own, whatever its owner wishes.</summary>
    internal virtual bool IsWithheld => false;

    /// <summary>Points at it until <see cref="DisableArrow"/>. From the top and the left the arrow bobs.</summary>
    /// <param name="posX">Shifts the arrow, in points of the canvas.</param>
    public void ShowArrow(ArrowSide side, float posX = 0, float posY = 0)
    {
        DisableArrow();
        arrow = new(this, side, new(posX, posY));
        Node?.Add(new Node("Arrow")).Add(arrow);
    }

    public void DisableArrow()
    {
        arrow?.Node?.Destroy();
        arrow = null;
    }

    public void Remove() => Post?.Remove(this);

    /// <summary>Puts its pictures and buttons around the node's place. Called once each time it is hung, when it is first shown.</summary>
    protected abstract void Build(Node node);

    internal void BuildOn(Node post)
    {
        Node = post.Add(new Node(name));
        Build(Node);
        if (arrow != null) Node.Add(new Node("Arrow")).Add(arrow);
    }

    internal void TakeDown()
    {
        if (Node != null) Post!.Board.LetGo(Node);
        (Post, Node, arrow) = (null, null, null);
    }
}

/// <summary>A sign that needs no class of its own.</summary>
public sealed class PlainSign(string name, SKSize size, int order, Action<Node> build) : Sign(name, size, order)
{
    protected override void Build(Node node) => build(node);
}
