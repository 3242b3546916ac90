/*
 * Shows the shop windows with and without a store, the store sheet and the posters. Samples that
 * need a store go through WithStore, which prepares desktop shops and clears the screen before the
 * sample's own action runs. The others open their window directly, with no store prepared.
 * Purchases are made by clicking and pressing as a player would, so waits are needed where windows
 * close by themselves.
 */
using SparkVale.Engine;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;

namespace SparkVale.Harness;

sealed class ShopSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(NoCoins.WindowName, "some", _ => PurchaseManager.Lacks(CurrencyType.Premium, 195)),
        new(NoGameCurrencyWindow.WindowName, "plain", _ => PurchaseManager.Lacks(CurrencyType.Game, 1)),
        WithStore(NoGameCurrencyWindow.WindowName, "poster", _ => PurchaseManager.Lacks(CurrencyType.Game, 135)),
        new(CoinsUI.WindowName, "unreachable", _ => DialogsManager.Show<CoinsUI>()),
        WithStore(CoinsUI.WindowName, "offers", _ => DialogsManager.Show<CoinsUI>()),
        WithStore(CoinsUI.WindowName, "empty", game => AfterAPack(game, () => DialogsManager.Show<CoinsUI>())),
        WithStore(CoinsUI.WindowName, "later", game =>
        {
            DialogsManager.Show<CoinsUI>();
            game.Click(DialogsManager.Get<CoinsUI>().Items[0].AcceptButton); // the basket, which is there only once
            // The window must be gone before it is shown again, so that the second opening builds
            // its offers without the basket.
            game.WaitUntil(() => !DialogsManager.IsAnyWindowActive());
            DialogsManager.Show<CoinsUI>();
        }),
        WithStore(NoCoins.WindowName, "empty", game => AfterAPack(game, () => PurchaseManager.Lacks(CurrencyType.Premium, 60))),
        WithStore("StarterPackWindow", "basket", _ => DialogsManager.Show<StarterPackWindow>()),
        WithStore("StoreSheet", "coins", game =>
        {
            DialogsManager.Show<CoinsUI>();
            // Opens the sheet through the last offer. The variants then only change what this open
            // sheet asks, without showing it again.
            game.Click(DialogsManager.Get<CoinsUI>().Items[^1].AcceptButton);
        }) with { Variants = _ => GameCoinsConfig.Instance.List.Select(Ask) },
        .. Posters.All.Select(poster => new WindowSample("PosterWindow", poster.Term, _ =>
        {
            AdsController.Instance.SetID("M3");
            DialogsManager.Get<PosterWindow>().Play(poster, _ => { });
        })),
    ];

    /// <summary>
    /// The shops are set up in Prepare, before the game runs. The starter pack is stopped and the
    /// windows are destroyed before open, since doing so afterwards would remove the sample's own
    /// window.
    /// </summary>
    static WindowSample WithStore(string window, string name, Action<PlayedGame> open) => new(window, name, game =>
    {
        StarterPackController.Instance.Stop();
        DialogsManager.DestroyAllWindows();
        open(game);
    })
    { Prepare = game => game.UseDesktopShops(hasWaits: true) };

    /// <summary>
    /// Buys the last offer, takes what it gave and waits until no window is active; only then does
    /// open run, so its window does not meet those still closing.
    /// </summary>
    static void AfterAPack(PlayedGame game, Action open)
    {
        DialogsManager.Show<CoinsUI>();
        game.Click(DialogsManager.Get<CoinsUI>().Items[^1].AcceptButton);
        game.Press("ui_take");
        game.WaitUntil(() => !DialogsManager.IsAnyWindowActive());
        open();
    }

    /// <summary>
    /// Returns the product identifier, which serves as the variant's label. It needs the store
    /// sheet that the sample has opened.
    /// </summary>
    static string Ask(Coins offer)
    {
        DialogsManager.Get<StoreSheet>().Ask(offer.inAppPurchaseSKU, "in 21 days", _ => { });
        return offer.inAppPurchaseSKU;
    }
}
