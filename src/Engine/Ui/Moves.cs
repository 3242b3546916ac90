using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>How windows and keys move and sound: at their own pace, whatever the game's time does.</summary>
static class Moves
{
    public static void Open(WindowAnimationController window, Action done)
    {
        var content = window.Window;
        content.TakesTouches = true;
        content.Alpha = 0;
        Tween.Stop(content);
        Tween.Scale(content, 0.28f).From(0.82f, 0.82f).To(1, 1).Ease(EaseType.easeOutBack).RealTime.Start();
        TweenUUI.ImageOpacity(content, 0.08f).To(1).RealTime.Start();
        Tween.Delay(0.36f, done).RealTime.Target(content).Start();
    }

    public static void Close(WindowAnimationController window, Action done)
    {
        var content = window.Window;
        content.TakesTouches = false;
        Tween.Stop(content);
        Tween.Scale(content, 0.16f).To(0.86f, 0.86f).Ease(EaseType.easeInQuad).RealTime.Start();
        TweenUUI.ImageOpacity(content, 0.1f, 0.06f).To(0).RealTime.Start();
        Tween.Delay(0.17f, done).RealTime.Target(content).Start();
    }

    public static void Change(Node key, ButtonState from, ButtonState to)
    {
        if (to == ButtonState.Pressed) Size(key, 0.95f, 0.05f, EaseType.easeOutQuad);
        else Size(key, to == ButtonState.Hovered ? 1.05f : 1, from == ButtonState.Pressed ? 0.26f : 0.12f, EaseType.easeOutCubic);
    }

    public static void Refuse(Node key) { }

    public static void Sound(string name) { }

    static void Size(Node key, float size, float time, EaseType ease) =>
        Tween.Scale(key, time).To(new Vector2(size)).Ease(ease).RealTime.Start();
}
