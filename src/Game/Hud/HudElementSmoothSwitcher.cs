using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Hud;

/// <summary>Slides single elements between their place and the nearest edge of the window.</summary>
static class HudElementSmoothSwitcher
{
    public const float SlideTime = 0.45f;

    /// <summary>Starts from where the element is, and ends a slide that is under way.</summary>
    /// <param name="onFinish">Comes once: when the element has arrived, or another slide has taken it over.</param>
    public static Tween.Base SmoothlySwitchHudElement(HudElement element, bool isShown, Action? onStart = null, Action? onFinish = null)
    {
        Tween.Stop(element);
        return Tween.Value(SlideTime).From(element.Away).To(isShown ? 0 : 1).OnUpdate(away => element.Away = away)
            .Ease(EaseType.easeOutCubic).RealTime.OnStart(onStart).OnComplete(() => element.IsRevealed &= isShown).OnFinal(Finish).Start(element);

        void Finish()
        {
            var finish = onFinish;
            onFinish = null;
            finish?.Invoke();
        }
    }

    /// <summary>The same as a script. The element arrives even when the script is stopped.</summary>
    public static IEnumerable<Wait> Slide(HudElement element, bool isShown, Action? onStart, Action? onFinish)
    {
        element.IsRevealed |= isShown;
        var slide = SmoothlySwitchHudElement(element, isShown, onStart, onFinish);
        yield return Wait.Until(() => !slide.IsRunning);
    }
}
