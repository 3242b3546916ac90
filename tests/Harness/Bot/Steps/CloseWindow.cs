using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>A window that no earlier step has answered for a while is sent away, with its "OK", its close button or the escape key.</summary>
public sealed class CloseWindow : IBotStep
{
    /// <summary>Seconds in which a window's own buttons have appeared, and one that leaves by itself has left.</summary>
    const double Reading = 5;

    (WindowAnimationController? Window, double Since) seen;

    public bool Act(PlayerBot bot)
    {
        var window = DialogsManager.GetActiveWindow();
        double now = bot.Game.Scene.Clock.Now;
        if (window != seen.Window) seen = (window, now);
        if (window == null || now - seen.Since < Reading) return false;
        seen.Since = now;
        if (!bot.TryPress("ui_ok") && !bot.TryPress(window.CloseKey)) bot.Game.Type(Key.Escape);
        return true;
    }
}
