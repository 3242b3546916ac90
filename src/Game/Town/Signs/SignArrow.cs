using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap.Signs;

/// <summary>A tutorial's arrow at the edge of a sign. It fades in, and from the top and the left it bobs, growing slim as it comes near.</summary>
sealed class SignArrow(Sign sign, ArrowSide side, Vector2 shift) : Component, IFrame
{
    const float Delay = 0.1f, FadeTime = 0.3f, Swing = 1, Reach = 16, Size = 0.8f, Stretch = 0.14f;

    float time;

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
        bool bobs = side is ArrowSide.Top or ArrowSide.Left;
        float swing = MathF.Abs(MathF.Cos(time / Swing * MathF.PI)), away = bobs ? Reach * swing : 0;
        if (bobs) Node.Scale = Vector2.One + Stretch * (1 - swing) * (2 * Vector2.Abs(Look.Outward) - Vector2.One);
        Node.Alpha = Math.Clamp((time - Delay) / FadeTime, 0, 1);
        Node.Position = shift + Look.Outward * (new Vector2(sign.Size.Width, sign.Size.Height) / 2 + new Vector2(away));
    }
}
