using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Hud;

/// <summary>Slides single elements between their place and the nearest edge of the window.</summary>
static class HudElementSmoothSwitcher
{
    /// <summary>Real seconds.</summary>
    public const float SlideTime = 0.45f;

    /// <summary>Starts from where the element is, and ends a slide that is under way.</summary>
    /// <param name="delay">Shortens the move, so that all elements arrive together.</param>
    public static Tween.Base SmoothlySwitchHudElement(HudElement element, bool isShown, float delay = 0)
    {
        Tween.Stop(element);
        return Tween.Value(SlideTime - delay, delay).From(element.Away).To(isShown ? 0 : 1).OnUpdate(away => element.Away = away)
            .Ease(EaseType.easeOutCubic).RealTime.OnComplete(() => element.IsRevealed &= isShown).Start(element);
    }

    /// <summary>The same as a script. The element arrives even when the script is stopped.</summary>
    public static IEnumerable<Wait> Slide(HudElement element, bool isShown, Action? onStart, Action? onFinish)
    {
        element.IsRevealed |= isShown;
        onStart?.Invoke();
        var slide = SmoothlySwitchHudElement(element, isShown);
        yield return Wait.Until(() => !slide.IsRunning);
        onFinish?.Invoke();
    }
}
