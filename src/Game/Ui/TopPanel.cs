using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>Signs with what the player owns, which come down from the upper edge with a window and go up again with it.</summary>
static class TopPanel
{
    const float Hidden = -80, Time = 0.45f;

    /// <summary>What the sign of the lives takes, with its gap.</summary>
    const float LivesWidth = 176;

    /// <summary>Returns the thing that carries the signs.</summary>
    static Node AddTopPanel(this WindowAnimationController window)
    {
        var panel = new Node("signs", 0, Hidden) { IsActive = false };
        window.Node.Along(0, 0).Add(panel);
        window.OnStartShowWindow += () =>
        {
            panel.IsActive = panel.TakesTouches = true;
            Slide(0);
        };
        window.OnStartHideWindow += () =>
        {
            panel.TakesTouches = false;
            Slide(Hidden).OnComplete(() => panel.IsActive = false);
        };
        return panel;

        Tween.Base Slide(float y)
        {
            Tween.Stop(panel);
            return Tween.Move(panel, Time).To(0, y).Ease(Foundation.EaseType.easeOutCubic).RealTime.Start();
        }
    }

    /// <summary>Only coins, in the corner: within a level the life that is played for has been taken already.</summary>
    /// <param name="leadsToShop">The sign gets a plus, which leads to the coin shop and back.</param>
    public static void AddCoins(this WindowAnimationController window, bool leadsToShop = false) =>
        window.AddCorner().CurrencyCounter(CurrencyType.Premium, leadsToShop ? window : null);

    public static void AddCoinsAndDust(this WindowAnimationController window)
    {
        var corner = window.AddCorner();
        corner.Counter(new CoinsCounter());
        corner.Counter(new GameCurrencyCounter());
    }

    static Node AddCorner(this WindowAnimationController window) => window.AddTopPanel().Add(new Node("corner", -LivesWidth, 0));

    /// <summary>The player's lives with the time until the next one, and their coins.</summary>
    public static Node AddLivesAndCoins(this WindowAnimationController window, bool leadsToShop = false)
    {
        var panel = window.AddTopPanel();
        panel.LivesCounter();
        panel.CurrencyCounter(CurrencyType.Premium, leadsToShop ? window : null);
        return panel;
    }
}
