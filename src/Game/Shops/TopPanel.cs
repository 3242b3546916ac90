using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Signs with what the player owns, which come in from an edge of the screen with a window and go out again with it.</summary>
static class TopPanel
{
    const float Time = 0.45f;

    /// <summary>Where the signs wait: above the upper edge, or a single one beside the left edge.</summary>
    static readonly Vector2 above = new(0, -80), beside = new(-240, 0);

    /// <summary>What the sign of the lives takes, with its gap.</summary>
    const float LivesWidth = 176;

    /// <summary>Returns the thing that carries the signs.</summary>
    static Node AddPanel(this WindowAnimationController window, Vector2 hidden)
    {
        var panel = new Node("signs", hidden.X, hidden.Y) { IsActive = false };
        window.Node.Along(0, 0).Add(panel);
        window.OnStartShowWindow += () =>
        {
            panel.IsActive = panel.TakesTouches = true;
            Slide(default);
        };
        window.OnStartHideWindow += () =>
        {
            panel.TakesTouches = false;
            Slide(hidden).OnComplete(() => panel.IsActive = false);
        };
        return panel;

        Tween.Base Slide(Vector2 to)
        {
            Tween.Stop(panel);
            return Tween.Move(panel, Time).To(to.X, to.Y).Ease(Foundation.EaseType.easeOutCubic).RealTime.Start();
        }
    }

    /// <summary>Only coins, in the corner: within a level the life that is played for has been taken already.</summary>
    public static void AddCoins(this WindowAnimationController window) =>
        window.AddPanel(beside).Add(new Node("corner", -LivesWidth, 0)).Counter(new CoinsCounter());

    /// <summary>The player's lives with the time until the next one, and their coins.</summary>
    public static Node AddLivesAndCoins(this WindowAnimationController window)
    {
        var panel = window.AddPanel(above);
        panel.LivesCounter();
        panel.Counter(new CoinsCounter());
        return panel;
    }

    /// <summary>For windows that sell or give dust: it flies to the place of its sign, where by then the town's own is back.</summary>
    public static void AddLivesCoinsAndDust(this WindowAnimationController window) =>
        window.AddLivesAndCoins().Counter(new GameCurrencyCounter());

    /// <summary>What the player owns, along the upper edge of the screen, with the ways from a window to the shops.</summary>
    public static void Purse(this Node on, WindowAnimationController window)
    {
        on = on.Along(0, 0);
        on.LivesCounter(() => LifesUI.Open(bought: () => window.Show(), back: window));
        on.CurrencyCounter(CurrencyType.Premium, window);
        on.CurrencyCounter(CurrencyType.Game, window);
        on.Counter(new QuestStarsCounter());
    }

    /// <summary>The counter of coins or dust.</summary>
    /// <param name="back">If there is such a shop, a plus leads there and back to this window.</param>
    static void CurrencyCounter(this Node on, CurrencyType currency, WindowAnimationController back)
    {
        Action? visit = PurchaseManager.IsSold(currency) ? () => PurchaseManager.VisitShop(currency, back) : null;
        var sign = on.Counter(currency == CurrencyType.Premium ? new CoinsCounter() : new GameCurrencyCounter(), visit);
        if (visit != null) sign.Plus(visit);
    }
}
