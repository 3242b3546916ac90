using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;

namespace SparkVale.Game.Shops;

public sealed class ShopsFeature : IFeature
{
    public void Install(Main game)
    {
        RegisterWindows(() => game.Levels.Level?.Game.LevelID);
        Context.Current.Get<State>().Forgotten += AdsController.Instance.Clear;
    }

    /// <summary>A shop without goods is left out, and so are the ways to it.</summary>
    /// <param name="runningLevel">The id of the level in play; null in the town.</param>
    public static void RegisterWindows(Func<string?> runningLevel)
    {
        DialogsManager.Register<LifesUI>("HealthInProgressWindow");
        DialogsManager.Register<HealthCompleteWindow>("HealthCompleteWindow");
        DialogsManager.Register<NoCoins>(NoCoins.WindowName);
        DialogsManager.Register<NoGameCurrencyWindow>(NoGameCurrencyWindow.WindowName);
        DialogsManager.Register<StoreSheet>("StoreSheet");
        if (GameCoinsConfig.Instance.List.Count > 0) DialogsManager.Register(CoinsUI.WindowName, () => new CoinsUI(runningLevel));
        if (GameCurrencyConfig.Instance.List.Count > 0) DialogsManager.Register<MagicDustUI>(MagicDustUI.WindowName);
        DialogsManager.onSomeWindowClosed += PurchaseManager.OnSomeWindowClosed;
    }

    public void ProfileReady(GameState shown)
    {
        if (!shown.IsAlien) IAPManager.Instance.Start();
    }

    /// <summary>A player who comes back without a life learns when the next one comes.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        if (arrival == Arrival.FromLevel && State.Player.EnergyState.IsEnergyOver()) LifesUI.Open();
        yield break;
    }
}
