/*
 * Builds the shelf of offer cards and sends a click on one to payment or to a free reward.
 * Entering connects the store, then PrepareItems filters the configured offers, groups them into
 * columns, has Lay redraw the page and fills the new list. OnFrame repeats this when the store's
 * readiness or the delivery hours differ from what was last drawn, so a card lives only until the
 * next rebuild. Report sends the outcome of a checkout to analytics.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>The coin shop: big offers first, then the small ones, two above each other.</summary>
/// <param name="runningLevel">The id of the level in play; null in the town.</param>
public sealed class CoinsUI(Func<string?> runningLevel) : ShopWindow, IFrame
{
    public const string WindowName = "CoinsShopWindow";

    /// <summary>The offer that costs only a click has been taken: by this player, and on this device.</summary>
    const string LikedKey = "facebook-liked";

    const float Gap = 12, Step = CoinItemUI.Width + Gap, Shadow = 8;

    const float FrameTop = 92, FrameBottom = 698, ShelfTop = 152, ShelfBottom = 660, WidestShelf = 1080, LeastShelf = 540, Aside = 28;

    static readonly SKRect scroller = new(440, 664, 840, 676);

    readonly List<CoinItemUI> items = [];
    ScrollList list = null!;
    bool isStoreShown;
    int hoursToDelivery;

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<CoinItemUI> Items => items;

    static IAPManager Store => IAPManager.Instance;

    /// <summary>Makes the cards of what can be had now.</summary>
    public void PrepareItems()
    {
        (isStoreShown, hoursToDelivery) = (Store.IsInitialized(), FreeStore.HoursToDelivery);
        items.Clear();
        var offers = GameCoinsConfig.Instance.List.Where(IsListed).ToArray();
        // Each big offer gets a column of its own, in reverse of the configured order; small ones
        // keep their order and pair up. Two big and five small offers make 2 + 3 = 5 columns, the
        // last with a single card.
        Coins[][] columns = [.. offers.Where(offer => offer.IsBig).Reverse().Chunk(1), .. offers.Where(offer => !offer.IsBig).Chunk(2)];
        // Must come before the loop: it clears the page and replaces the list to which the columns
        // are added.
        Lay(columns.Length);
        foreach (var column in columns)
        {
            var place = list.Add(new Node("column"), Step);
            for (int row = 0; row < column.Length; row++)
            {
                var offer = column[row];
                // The second card starts at 8 + 250 = 258 and ends at 496, level with the bottom
                // of a big card.
                var card = place.Add(new Node(offer.inAppPurchaseSKU, Gap / 2, Shadow + row * (CoinItemUI.SmallHeight + Gap)));
                items.Add(card.Add(offer.IsBig ? new CoinBigItemUI(offer, OnBuyClick) : new CoinItemUI(offer, OnBuyClick)));
                // Only after Add, since Initialize draws on the card's Node.
                items[^1].Initialize();
            }
        }
    }

    /// <summary>The frame is as wide as its columns need; with nothing to sell it says so.</summary>
    void Lay(int columns)
    {
        // A column takes 270: two make 540, four reach the limit of 1080, and with more the list
        // has to scroll.
        float shelf = columns == 0 ? LeastShelf : Math.Min(WidestShelf, columns * Step), left = Middle - shelf / 2;
        Page.Clear();
        Frame(new(left - Aside, FrameTop, left + shelf + Aside, FrameBottom), "ui_coins");
        list = Page.List(new(left, ShelfTop, left + shelf, ShelfBottom), isAcross: true);
        Page.ScrollBar(list, scroller);
        if (Context.Current.Get<IPurchases>() is FreeStore)
            Page.Tag(hoursToDelivery > 0 ? new Words("ui_store_empty", Delivery.When(hoursToDelivery)) : "ui_store_free_note", Middle, Box.Bottom - 2, Room);
        if (columns > 0) return;
        var unreachable = Page.Add(new Node("unreachable", Middle, (ShelfTop + ShelfBottom) / 2));
        unreachable.Goods("Prizes/coin_icon", 0, -70, size: 2);
        unreachable.Put("icon/padlock", 50, -26);
        unreachable.Ink("ui_store_unreachable", 0, 70, size: 26, Room, lines: 3);
    }

    public void OnFrame(float seconds)
    {
        // PrepareItems stores the pair before it builds, so one change causes one rebuild and not
        // one in every frame.
        if ((Store.IsInitialized(), FreeStore.HoursToDelivery) != (isStoreShown, hoursToDelivery)) PrepareItems();
    }

    protected override void Build()
    {
        if (runningLevel() == null) Fsm.AddLivesAndCoins();
        else Fsm.AddCoins();
    }

    protected override void OnEntered()
    {
        Store.Connect();
        PrepareItems();
        Analytics.SendButton("Store", "enter");
    }

    protected override void OnCloseClicked()
    {
        Hide();
        Analytics.SendButton("Store", "close");
        PurchaseManager.EndCycle(hasBought: false);
    }

    /// <summary>
    /// The free offer skips the store's checks and is hidden once the player has the flag. A
    /// consumable stays listed after it is bought; a non-consumable goes.
    /// </summary>
    static bool IsListed(Coins offer) => offer.view && (offer.isFacebookLike
        ? !State.Player.Get(LikedKey, false)
        : Store.AvailableToPurchase(offer.inAppPurchaseSKU)
            && !(offer.productType == ProductType.NonConsumable && Store.ItemBought(offer.inAppPurchaseSKU)));

    void OnBuyClick(CoinItemUI item)
    {
        if (item.Model.isFacebookLike) TakeForLike(item);
        else Checkout(item.Model, item.Icon, failure => Report(item.Model, failure), () => PurchaseManager.EndCycle(hasBought: true));
    }

    /// <summary>The shop stays open, and opens no page.</summary>
    void TakeForLike(CoinItemUI item)
    {
        Log.Info(item.Model.facebookPageId);
        // No fault: the reward is given all the same.
        if (SocialPlatformSelector.Instance.socialType == SocialType.Facebook) Log.Error("The group's page cannot be opened on this platform yet");
        // The icon's position is read here, before PrepareItems clears the page on which its card
        // stands.
        Payout.Give(Page, item.Model.storeRewards.Select(Award.Of), notePaid: () =>
        {
            // IsListed goes by this flag, not by the one in the device's settings.
            State.Player.Set(LikedKey, true);
            Prefs.defaultPrefs.Set(LikedKey, true);
        }).Fly(item.Icon.WorldPosition);
        PrepareItems();
    }

    /// <summary>
    /// A null failure means that the purchase went through, and only then is the price reported.
    /// </summary>
    void Report(Coins offer, PurchaseFailureReason? failure)
    {
        var (data, level) = (new Table { ["AppPurchaseSKU"] = offer.inAppPurchaseSKU }, runningLevel());
        if (failure == null) data["AppPurchasePrice"] = offer.cost;
        if (level != null) data["Quest"] = Analytics.Quest;
        data = data.With(Outcome(failure));
        if (level != null) Analytics.SendMatch3Analytic(level, new() { ["BuyPremiumCoinM3"] = data });
        else Analytics.SendCityAnalytic(Analytics.Quest, data);
    }
}
