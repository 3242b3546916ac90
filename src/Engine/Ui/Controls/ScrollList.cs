using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// A clipped list of rows, scrolled by dragging, flinging, the wheel or a scroll bar. It stretches a little at its ends and springs back.
/// </summary>
public sealed class ScrollList : TouchArea, IFrame, ILayout
{
    /// <summary>Exponential rates per second at which the speed and the stretch decay.</summary>
    const float Friction = 4, Spring = 14;

    const float WheelStep = 90, Least = 4;

    /// <summary>Points by which a row may draw beyond its own length.</summary>
    const float Shadow = 30;

    readonly record struct Row(Node Node, float Start, float Length);

    readonly List<Row> rows = [];
    readonly bool isAcross;
    readonly float room;
    Pointer? hand;
    float wheel, grasped;

    /// <param name="box">The visible area, in the node's coordinates.</param>
    public ScrollList(Node node, SKRect box, bool isAcross = false) : base(box)
    {
        this.isAcross = isAcross;
        room = isAcross ? box.Width : box.Height;
        node.Clip = box;
        Content = node.Add(new Node("content", box.Left, box.Top));
        Pressed = _ => Velocity = wheel = 0;
        DragBegun = Grasp;
        DragEnded = _ => Drop();
        Wheeled = (_, notches) => Turn(-notches);
        if (isAcross) WheeledAside = (_, notches) => Turn(notches);
    }

    /// <summary>The parent of the rows. Its position is the upper left of the visible area, less the scroll position.</summary>
    public Node Content { get; }

    /// <summary>The length of all rows together.</summary>
    public float Length { get; private set; }

    /// <summary>Points by which it is scrolled: 0 shows the beginning.</summary>
    public float Position { get; set; }

    /// <summary>In points a second.</summary>
    public float Velocity { get; set; }

    /// <summary>Called when the player begins to drag or turn the list; <see cref="Dropped"/> when that ends.</summary>
    public Action? Grasped { get; set; }
    public Action? Dropped { get; set; }

    public float End => Math.Max(0, Length - room);

    /// <summary>The fraction of the list that is visible at once, at most 1.</summary>
    public float SeenPart => Math.Min(1, room / Math.Max(1, Length));

    /// <summary>Appends a row, with its origin at the upper left of its space.</summary>
    public Node Add(Node row, float length)
    {
        row.Position = isAcross ? new(Length, 0) : new(0, Length);
        rows.Add(new(row, Length, length));
        Length += length;
        return Content.Add(row);
    }

    /// <summary>Moves the rows together so that inactive ones take no room, and apart again when they are back.</summary>
    public void CloseUp()
    {
        Length = 0;
        for (int i = 0; i < rows.Count; i++)
        {
            var row = rows[i] = rows[i] with { Start = Length };
            row.Node.Position = isAcross ? new(Length, 0) : new(0, Length);
            if (row.Node.IsActive) Length += row.Length;
        }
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

    /// <summary>A notch brings the next card of a shelf.</summary>
    void Turn(float notches)
    {
        Velocity = 0;
        wheel = Math.Clamp(Position + wheel + notches * (isAcross && rows.Count > 0 ? rows[0].Length : WheelStep), 0, End) - Position;
        Grasped?.Invoke();
    }

    protected override void OnDisabled() => hand = null;

    float Along(Pointer pointer) => isAcross ? pointer.On(Node).X : pointer.On(Node).Y;

    /// <summary>Runs on real time, so that it scrolls while the game is paused.</summary>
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
            if (wheel == 0) Dropped?.Invoke();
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

    /// <summary>Beyond the ends the list follows the pointer less and less.</summary>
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
