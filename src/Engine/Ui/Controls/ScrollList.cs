using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// A strip of things seen through a window: dragged, thrown, turned by the wheel, or moved by its thumb. It gives way a little at
/// its ends and comes back.
/// </summary>
public sealed class ScrollList : TouchArea, IFrame, ILayout
{
    /// <summary>Shares of speed lost, and of a stretch taken back, in a second; on the scale of the exponential function.</summary>
    const float Friction = 4, Spring = 14;

    const float WheelStep = 90, Least = 4;

    /// <summary>So far rows may reach beyond their room.</summary>
    const float Shadow = 30;

    readonly record struct Row(Node Node, float Start, float Length);

    readonly List<Row> rows = [];
    readonly bool isAcross;
    readonly float room;
    Pointer? hand;
    float wheel, grasped;

    /// <param name="box">What can be seen, from its thing's place.</param>
    public ScrollList(Node node, SKRect box, bool isAcross = false) : base(box)
    {
        this.isAcross = isAcross;
        room = isAcross ? box.Width : box.Height;
        node.Clip = box;
        Content = node.Add(new Node("content", box.Left, box.Top));
        Pressed = _ => Velocity = wheel = 0;
        DragBegun = Grasp;
        DragEnded = _ => Drop();
        Wheeled = (_, notches) => Turn(notches);
    }

    /// <summary>Carries the rows; its place is the upper left of what is seen, less how far it is scrolled.</summary>
    public Node Content { get; }

    /// <summary>How long all rows are together.</summary>
    public float Length { get; private set; }

    /// <summary>Points by which it is scrolled: 0 shows the beginning.</summary>
    public float Position { get; set; }

    /// <summary>In points a second.</summary>
    public float Velocity { get; set; }

    /// <summary>Told when the player's hand takes it, and when it lets go.</summary>
    public Action? Grasped { get; set; }
    public Action? Dropped { get; set; }

    public float End => Math.Max(0, Length - room);

    /// <summary>How much of all can be seen at once, at most 1.</summary>
    public float SeenPart => Math.Min(1, room / Math.Max(1, Length));

    /// <summary>Adds a row behind the others; its place is the upper left of its own room.</summary>
    public Node Add(Node row, float length)
    {
        row.Position = isAcross ? new(Length, 0) : new(0, Length);
        rows.Add(new(row, Length, length));
        Length += length;
        return Content.Add(row);
    }

    public void Clear()
    {
        foreach (var row in rows) row.Node.Destroy();
        rows.Clear();
        Length = Position = Velocity = wheel = 0;
    }

    void Grasp(Pointer pointer)
    {
        hand = pointer;
        grasped = Position + Along(pointer);
        Velocity = wheel = 0;
        Grasped?.Invoke();
    }

    void Drop()
    {
        hand = null;
        Dropped?.Invoke();
    }

    void Turn(float notches)
    {
        Velocity = 0;
        wheel = Math.Clamp(Position + wheel - notches * WheelStep, 0, End) - Position;
    }

    protected override void OnDisabled() => hand = null;

    float Along(Pointer pointer) => pointer.On(Node) is var at && isAcross ? at.X : at.Y;

    /// <summary>In real time: it is the player's hand that moves it.</summary>
    public void OnFrame(float seconds)
    {
        seconds = Scene.Clock.RealDelta;
        float before = Position;
        if (seconds <= 0) return;
        if (hand != null)
        {
            Position = Stretched(grasped - Along(hand));
            Velocity += ((Position - before) / seconds - Velocity) * (1 - MathF.Exp(-20 * seconds));
            return;
        }
        if (wheel != 0)
        {
            float step = wheel * (1 - MathF.Exp(-Spring * seconds));
            (Position, wheel) = MathF.Abs(wheel) < 0.5f ? (Position + wheel, 0) : (Position + step, wheel - step);
            return;
        }
        float slower = MathF.Exp(-Friction * seconds);
        Position += Velocity * (1 - slower) / Friction;
        Velocity *= slower;
        float inside = Math.Clamp(Position, 0, End);
        if (inside == Position && MathF.Abs(Velocity) >= Least) return;
        Velocity = inside == Position ? 0 : Velocity * MathF.Exp(-Spring * seconds);
        Position = inside + (Position - inside) * MathF.Exp(-Spring * seconds);
        if (MathF.Abs(Position - inside) < 0.3f) Position = inside;
    }

    /// <summary>Beyond the ends it follows the hand ever more slowly.</summary>
    float Stretched(float wanted)
    {
        float inside = Math.Clamp(wanted, 0, End), beyond = wanted - inside;
        return inside + beyond / (1 + MathF.Abs(beyond) / (room * 0.3f));
    }

    public void OnLayout()
    {
        var corner = new Vector2(Area.Left, Area.Top);
        Content.Position = corner - (isAcross ? new Vector2(Position, 0) : new(0, Position));
        foreach (var row in rows) row.Node.IsOutOfSight = row.Start + row.Length + Shadow < Position || row.Start - Shadow > Position + room;
    }
}
