using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials;

/// <summary>
/// The arrow that bobs beside its target. It fades on real time, and is away while the target can't be seen. As it looks like a key, it
/// presses the one that it points at.
/// </summary>
public sealed class TutorialArrow : Component, ILayout
{
    /// <summary>It comes so far towards its target in a second, growing shorter and wider, and goes back in the next.</summary>
    const float Reach = 32, Squash = 0.2f, Round = 2;

    const float FadeTime = 0.3f, Half = 40;

    /// <summary>Where it may stand in place of the top.</summary>
    static readonly ArrowSide[] others = [ArrowSide.Bottom, ArrowSide.Left, ArrowSide.Right];

    Sprite picture = null!;

    /// <summary>Where it was told to stand, and where it does.</summary>
    ArrowSide side, standing;

    /// <summary>On the way from one side of its target to another.</summary>
    bool isTurning;

    Vector2 delta;
    float size = 1, time;

    public ArrowTarget? Target { get; private set; }

    /// <summary>From <see cref="Highlight"/> or <see cref="Continue"/> until <see cref="Pause"/>.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>All that it sweeps over, on the canvas; empty while it points at nothing.</summary>
    public SKRect Box { get; private set; }

    static (string Picture, Vector2 Outward) Look(ArrowSide side) => side switch
    {
        ArrowSide.Top => ("ui/pointer", -Vector2.UnitY),
        ArrowSide.Bottom => ("ui/pointer-up", Vector2.UnitY),
        ArrowSide.Right => ("ui/pointer-left", Vector2.UnitX),
        _ => ("ui/pointer-right", -Vector2.UnitX),
    };

    /// <param name="side">Where the arrow stands. With the two root sides it sets out from the middle of the target, to the right.</param>
    /// <param name="deltaX">Shifts it, in points of the canvas.</param>
    public void Highlight(ArrowTarget target, ArrowSide side, float deltaX = 0, float deltaY = 0, float scale = 1)
    {
        Target = target;
        this.side = side;
        delta = new(deltaX, deltaY);
        size = scale;
        Continue();
    }

    public void Continue()
    {
        IsRunning = Target != null;
        IsEnabled = true;
        Node.Alpha = 0;
        time = 0;
        Follow();
    }

    /// <summary>Fades out, and remembers its target.</summary>
    public void Pause() => (IsRunning, Box) = (false, default);

    public void Hide()
    {
        Pause();
        Target = null;
    }

    public void OnLayout()
    {
        time = (time + Scene.Clock.Delta) % Round;
        Follow();
        Node.Alpha = Math.Clamp(Node.Alpha + (Box.IsEmpty || isTurning ? -1 : 1) * Scene.Clock.RealDelta / FadeTime, 0, 1);

        // It sleeps between its turns, and so is laid out after the camera and the signs: else it would follow them a frame late.
        IsEnabled = IsRunning || Node.Alpha > 0;
    }

    protected override void OnCreated()
    {
        (picture, Node.Alpha) = (Node.Add(new Sprite(Look(side).Picture)), 0);
        Node.Add(new Press(this));
    }

    void Follow()
    {
        Box = default;
        if (!IsRunning || Target?.Box is not { } box) return;
        var free = FreeSide(box);
        if (Node.Alpha == 0) standing = free;
        isTurning = standing != free; // it changes sides unseen
        StandAt(box, standing);
    }

    /// <summary>What it points at from above can be dragged to the window's upper edge, or hang under what the player carries.</summary>
    ArrowSide FreeSide(SKRect box)
    {
        if (side != ArrowSide.Top || HasRoomAt(box, side)) return side;
        foreach (var other in others)
            if (HasRoomAt(box, other)) return other;
        return ArrowSide.Bottom;
    }

    bool HasRoomAt(SKRect box, ArrowSide side)
    {
        StandAt(box, side);
        return Scene.View.Contains(Box.MidX, Box.MidY) && Target!.Subject?.Invoke().IntersectsWith(Box) != true;
    }

    void StandAt(SKRect box, ArrowSide side)
    {
        (picture.Picture, var outward) = Look(side);
        var way = outward * Reach * size;
        var edge = outward * (new Vector2(box.Width, box.Height) / 2 + new Vector2(Half * size));
        var near = new Vector2(box.MidX, box.MidY) + delta + (side < ArrowSide.RigthRoot ? edge : -way);
        var far = near + way;
        float away = Ease.easeInOutQuad(MathF.Abs(1 - time));
        Node.Position = Vector2.Lerp(near, far, away);
        Node.Scale = size * (Vector2.One + Squash * (1 - away) * (Vector2.One - 2 * Vector2.Abs(outward)));
        var middle = outward * Half * size; // of the picture, which lies wholly behind its tip
        var swept = new SKRect(near.X, near.Y, far.X, far.Y).Standardized;
        swept.Offset(middle.X, middle.Y);
        Box = SKRect.Inflate(swept, Half * size, Half * size);
    }

    sealed class Press : TouchArea
    {
        readonly TutorialArrow arrow;
        Button? pressed;

        public Press(TutorialArrow arrow) : base(default)
        {
            this.arrow = arrow;
            Pressed = hand => (pressed = Key)?.Pressed?.Invoke(hand);
            Released = hand => pressed?.Released?.Invoke(hand);
            Clicked = hand => pressed?.Clicked?.Invoke(hand);
        }

        Button? Key => arrow.IsRunning ? arrow.Target?.Key : null;

        /// <summary>Not over the key itself, nor where something hides it.</summary>
        public override bool Hits(Vector2 at)
        {
            var point = Node.ToWorld(at).ToPoint();
            return arrow.Box.Contains(point) && Key is { } key && arrow.Target!.Box?.Contains(point) == false && key.IsReachable;
        }
    }
}
