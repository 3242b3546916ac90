using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Board;

/// <summary>Signs with what the player owns, which come down from the upper edge with a window and go up again with it.</summary>
static class TopPanel
{
    const float Hidden = -80, Time = 0.45f;

    /// <summary>Returns the thing that carries the signs.</summary>
    public static Node AddTopPanel(this WindowAnimationController window)
    {
        var panel = new Node("signs", 0, Hidden) { IsActive = false };
        window.Node.Add(panel);
        window.OnStartShowWindow += () =>
        {
            panel.IsActive = true;
            Slide(0);
        };
        window.OnStartHideWindow += () => Slide(Hidden).OnComplete(() => panel.IsActive = false);
        return panel;

        Tween.Base Slide(float y)
        {
            Tween.Stop(panel);
            return Tween.Move(panel, Time).To(0, y).Ease(Foundation.EaseType.easeOutCubic).RealTime.Start();
        }
    }

    public static void CoinSign(this Node panel) => panel.Counter(new CoinsCounter());
}
