using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Takes coins for what the player buys.</summary>
public static class PurchaseManager
{
    /// <param name="wantage">The coins that are missing; then none are taken.</param>
    public static bool TryBuy(int cost, out int wantage)
    {
        wantage = Math.Max(0, Math.Max(0, cost) - State.Player.PremiumCurrency);
        return State.Player.TrySpend(Stock.Coins, cost);
    }

    /// <summary>Sells something, or tells the player how many coins are missing.</summary>
    /// <param name="bought">Gives what was paid for, at once.</param>
    public static void Buy(int cost, Action bought, WindowAnimationController? back = null)
    {
        if (TryBuy(cost, out int wantage)) bought();
        else Lacks(CurrencyType.Premium, wantage, back: back);
    }

    /// <summary>Whether the player has the price; nothing is taken. If not, they are told what is missing.</summary>
    public static bool Afford(CurrencyType currency, int price, Action? retry = null, WindowAnimationController? back = null)
    {
        int missing = price - State.Player[currency.ToStock()];
        if (missing > 0) Lacks(currency, missing, retry, back);
        return missing <= 0;
    }

    /// <summary>Tells the player how much is missing for what they want.</summary>
    public static void Lacks(CurrencyType currency, int amount, Action? retry = null, WindowAnimationController? back = null)
    {
        Context.Current.Get<ISound>().Play("not_enought_resources");
        string kind = currency == CurrencyType.Premium ? "coins" : "dust";
        MessageBox.Show($"ui_no_{kind}_title", new(() => Terms.Text($"ui_no_{kind}_text", amount)), "ui_ok", null);
    }
}
