using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops;

/// <summary>
/// Takes coins for what the player buys, and leads on when money is short. The buying cycle goes from the window that says how many coins
/// are missing to the coin shop, and from there back to the purchase, or to the window where it began.
/// </summary>
public static class PurchaseManager
{
    sealed class Cycle
    {
        public (WindowAnimationController? Back, Action? After)? Set;
    }

    static Cycle Current => Context.Current.Get(static () => new Cycle());

    public static bool IsBuyingCycleCurrentlySet => Current.Set != null;

    /// <param name="wantage">The coins that are missing; then none are taken.</param>
    /// <exception cref="NotImplementedException">Only coins are spent here.</exception>
    public static bool TryBuy(CurrencyType currency, int cost, out int wantage)
    {
        if (currency != CurrencyType.Premium)
            throw new NotImplementedException("Невозможно совершить покупку т.к. данный тип валюты не найден."); // "Can't buy: there is no such currency."
        wantage = Math.Max(0, Math.Max(0, cost) - State.Player.PremiumCurrency);
        return State.Player.TrySpend(Stock.Coins, cost);
    }

    /// <summary>Sells something for coins, now or after the buying cycle. A player who is still short then comes back to the window.</summary>
    /// <param name="bought">Gives what was paid for, at once.</param>
    /// <param name="back">The window that sells it.</param>
    /// <param name="hasCome">Whether the shop's pack has brought the same: then nothing is taken.</param>
    public static void Buy(int cost, Action bought, WindowAnimationController? back = null, Func<bool>? hasCome = null)
    {
        if (Afford(CurrencyType.Premium, cost, Sell, back)) Sell();

        void Sell()
        {
            if (hasCome?.Invoke() == true || TryBuy(CurrencyType.Premium, cost, out _)) bought();
            else back?.Show();
        }
    }

    /// <summary>
    /// Whether the player has the price; nothing is taken. If not, they are led on as by <see cref="Lacks"/>. False in a visited town.
    /// </summary>
    public static bool Afford(CurrencyType currency, int price, Action? retry = null, WindowAnimationController? back = null)
    {
        int missing = Math.Max(0, price) - State.Player[currency.ToStock()];
        Lacks(currency, missing, retry, back);
        return missing <= 0 && !State.Current.IsAlien;
    }

    /// <summary>Tells the player how much is missing, if anything, and offers a way to get it.</summary>
    /// <param name="retry">Tries the same again when money has come. Without it, <paramref name="back"/> is shown then too.</param>
    /// <param name="back">Is closed meanwhile, and shown again when the player buys no coins. Who wants no dust comes to the town.</param>
    public static void Lacks(CurrencyType currency, int missing, Action? retry = null, WindowAnimationController? back = null)
    {
        if (missing <= 0 || State.Current.IsAlien) return;
        back?.Hide();
        if (currency == CurrencyType.Game) DialogsManager.Get<NoGameCurrencyWindow>().SetUpNoGameCurrencyEvent(missing, back, retry);
        else
        {
            NoCoins.ShowWindow(missing);
            SetBuyingCycleForPremiumCurrency(back, retry);
        }
    }

    /// <summary>Whether this game has a shop for the currency.</summary>
    public static bool IsSold(CurrencyType currency) =>
        DialogsManager.Names.Contains(currency == CurrencyType.Premium ? CoinsUI.WindowName : MagicDustUI.WindowName);

    /// <summary>From a window to the shop of a currency, and back.</summary>
    public static void VisitShop(CurrencyType currency, WindowAnimationController back)
    {
        if (State.Current.IsAlien) return;
        back.Hide();
        if (currency == CurrencyType.Game) DialogsManager.Get<MagicDustUI>().ShowAndReturnTo(back);
        else
        {
            DialogsManager.Show<CoinsUI>();
            SetBuyingCycleForPremiumCurrency(back, null);
        }
    }

    /// <summary>Call it once the first window of the cycle is open: the cycle lasts only while one of the two is.</summary>
    public static void SetBuyingCycleForPremiumCurrency(WindowAnimationController? backToWindowFSM, Action? afterBuyingAction) =>
        Current.Set = (backToWindowFSM, afterBuyingAction);

    public static void ResetTheCycleOfBuyingForPremiumCurrency() => Current.Set = null;

    /// <summary>The player has left the cycle's windows, with new coins or without.</summary>
    internal static void EndCycle(bool hasBought)
    {
        if (Current.Set is not var (back, after)) return;
        ResetTheCycleOfBuyingForPremiumCurrency();
        if (hasBought && after != null) after();
        else back?.Show();
    }

    /// <summary>A cycle whose windows were taken away is forgotten, so that a later visit to the shop does not go on with it.</summary>
    internal static void OnSomeWindowClosed(string name)
    {
        if (!DialogsManager.IsWindowActive(NoCoins.WindowName) && !DialogsManager.IsWindowActive(CoinsUI.WindowName))
            ResetTheCycleOfBuyingForPremiumCurrency();
    }
}
