using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials;

/// <summary>The arrow that bobs beside its target. It fades on real time, and is away while the target can't be seen.</summary>
public sealed class TutorialArrow : Component, ILayout
{
    const float FadeTime = 0.3f, Swing = 1, Half = 40, Reach = 18, Squash = 0.07f;

    Sprite picture = null!;
    ArrowSide side;
    Vector2 delta;
    float size = 1, time;

    public ArrowTarget? Target { get; private set; }

    /// <summary>From <see cref="Highlight"/> or <see cref="Continue"/> until <see cref="Pause"/>.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>All that it sweeps over, on the canvas; empty while it points at nothing.</summary>
    public SKRect Box { get; private set; }

    (string Picture, Vector2 Outward) Look => side switch
    {
        ArrowSide.Top => ("ui/pointer", -Vector2.UnitY),
        ArrowSide.Bottom => ("ui/pointer-up", Vector2.UnitY),
        ArrowSide.Right => ("ui/pointer-left", Vector2.UnitX),
        _ => ("ui/pointer-right", -Vector2.UnitX),
    };

    /// <param name="side">Where the arrow stands. With the two root sides it stands on the target itself.</param>
    /// <param name="deltaX">Shifts it, in points of the canvas.</param>
    public void Highlight(ArrowTarget target, ArrowSide side, float deltaX = 0, float deltaY = 0, float scale = 1)
    {
        (Target, this.side, delta, size) = (target, side, new(deltaX, deltaY), scale);
        (picture.Picture, Node.Alpha, time) = (Look.Picture, 0, 0);
        Continue();
    }

    public void Continue()
    {
        IsRunning = Target != null;
        IsEnabled = true;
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
        time += Scene.Clock.Delta;
        Follow();
        Node.Alpha = Math.Clamp(Node.Alpha + (Box.IsEmpty ? -1 : 1) * Scene.Clock.RealDelta / FadeTime, 0, 1);

        // It sleeps between its turns, and so is laid out after the camera and the signs: else it would follow them a frame late.
        IsEnabled = IsRunning || Node.Alpha > 0;
    }

    protected override void OnCreated() => (picture, Node.Alpha) = (Node.Add(new Sprite(Look.Picture)), 0);

    void Follow()
    {
        Box = default;
        if (!IsRunning || Target?.Box is not { } box) return;
        var outward = Look.Outward;
        var near = new Vector2(box.MidX, box.MidY) + delta;
        if (side < ArrowSide.RigthRoot) near += outward * (new Vector2(box.Width, box.Height) / 2 + new Vector2(Half * size));
        var far = near + outward * Reach;
        float away = MathF.Abs(MathF.Cos(time / Swing * MathF.PI));
        Node.Position = Vector2.Lerp(near, far, away);
        Node.Scale = size * (Vector2.One + Squash * (1 - away) * (Vector2.One - 2 * Vector2.Abs(outward)));
        Box = SKRect.Inflate(new SKRect(near.X, near.Y, far.X, far.Y).Standardized, Half * size, Half * size);
    }
}
