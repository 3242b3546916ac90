using System.Numerics;

namespace SparkVale.Engine;

/// <summary>The mouse (id 0) or a finger.</summary>
public sealed class Pointer(int id)
{
    public int Id => id;

    /// <summary>On the canvas.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the previous event.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The movement since it was pressed.</summary>
    public Vector2 Total => Position - Start;

    public bool IsPressed { get; internal set; }

    internal Vector2 Start { get; set; }

    /// <summary>What lies under it.</summary>
    internal TouchArea? Over { get; set; }

    /// <summary>What it was pressed on.</summary>
    internal TouchArea? Held { get; set; }

    /// <summary>What it drags.</summary>
    internal TouchArea? Drags { get; set; }

    public Vector2 On(Node node) => node.ToLocal(Position);
}

/// <summary>
/// An area that can be pressed and dragged; it blocks those below it. The order of events is: press, drags, release, click; after a drag
/// there is no click. Drags and the wheel go to the nearest area that handles them, on this node or an ancestor.
/// </summary>
public class TouchArea(SKRect area) : Component
{
    public SKRect Area { get; set; } = area;

    public Action<Pointer>? Entered { get; set; }
    public Action<Pointer>? Left { get; set; }
    public Action<Pointer>? Pressed { get; set; }
    public Action<Pointer>? Released { get; set; }
    public Action<Pointer>? Clicked { get; set; }
    public Action<Pointer>? DragBegun { get; set; }
    public Action<Pointer>? Dragged { get; set; }
    public Action<Pointer>? DragEnded { get; set; }

    /// <summary>Called with the notches turned; away from the player is positive.</summary>
    public Action<Pointer, float>? Wheeled { get; set; }

    /// <summary>The same for a wheel that turns sideways; to the right is positive.</summary>
    public Action<Pointer, float>? WheeledAside { get; set; }

    internal bool WantsDrags => DragBegun != null || Dragged != null || DragEnded != null;

    /// <summary>Whether a point, in the node's coordinates, is inside the area.</summary>
    public virtual bool Hits(Vector2 at) => Area.Contains(at.ToPoint());

    /// <summary>Whether the cursor becomes a hand here.</summary>
    public virtual bool IsClickable(Pointer pointer) => Clicked != null;
}
