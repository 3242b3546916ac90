using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap.Signs;

/// <summary>A tutorial's arrow at the edge of a sign. It fades in, and from the top and the left it bobs, growing slim as it comes near.</summary>
sealed class SignArrow(Sign sign, ArrowSide side, Vector2 shift) : Component, IFrame
{
    const float Delay = 0.1f, FadeTime = 0.3f, Size = 0.8f;

    /// <summary>Seconds of a swing, its way in points, and how much longer and slimmer the arrow is when it is near.</summary>
    const float Swing = 1, Reach = 16, Stretch = 0.23f;

    static readonly Func<float, float> ease = Ease.GetEaseFunction(EaseType.easeInOutQuad);

    float time, swings;

    (string Picture, Vector2 Outward) Look => side switch
    {
        ArrowSide.Top or ArrowSide.TopRoot => ("ui/pointer", -Vector2.UnitY),
        ArrowSide.Bottom => ("ui/pointer-up", Vector2.UnitY),
        ArrowSide.Left => ("ui/pointer-right", -Vector2.UnitX),
        _ => ("ui/pointer-left", Vector2.UnitX),
    };

    protected override void OnCreated()
    {
        Node.Put(Look.Picture, 0, 0, Size);
        Node.Alpha = 0;
    }

    public void OnFrame(float seconds)
    {
        time += Scene.Clock.RealDelta;
        swings += seconds;
        Node.Alpha = ease(Math.Clamp((time - Delay) / FadeTime, 0, 1));
        bool bobs = side is ArrowSide.Top or ArrowSide.Left;
        float near = bobs ? ease(1 - MathF.Abs(1 - Math.Max(0, swings - Delay) / Swing % 2)) : 0;
        var along = Vector2.Abs(Look.Outward);
        Node.Scale = Vector2.One + Stretch * near * (2 * along - Vector2.One);
        float away = bobs ? Reach * (1 - near) : 0;
        // From the top it comes as near however far it is shifted; from the left it swings on by its shift.
        float further = side == ArrowSide.Left ? near : -near;
        Node.Position = shift + further * along * shift + Look.Outward * (new Vector2(sign.Size.Width, sign.Size.Height) / 2 + new Vector2(away));
    }
}
