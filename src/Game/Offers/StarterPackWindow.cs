/*
 * Builds the window that sells one store offer, the record whose id is "starter", and answers
 * whether that offer can still be bought. Entering looks the record up, connects the store, draws
 * the page and counts the view; without a record the window hides at once and counts nothing. A
 * click on the key checks again and then goes to the inherited checkout, along with a callback
 * that reports the outcome to the analytics.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Offers;

/// <summary>The neighbours' basket: an offer of the store that can be had once.</summary>
public sealed class StarterPackWindow : ShopWindow
{
    /// <summary>Of its offer.</summary>
    public const string ID = "starter";

    const float BasketX = 610, BasketLine = 262, BenefitX = 846, PercentLine = 232, BenefitLine = 292, RewardsLine = 408, RewardsApart = 140;
    const float SpeechLine = 446;

    static readonly SKRect face = new(290, 172, 480, 392), dish = new(500, 172, 990, 498);

    public UISimpleButton? AcceptButton { get; private set; }

    static Coins? Model => GameCoinsConfig.Instance.GetModelByID(ID);

    /// <summary>Also true while it cannot be bought, for whatever reason.</summary>
    public static bool IsBoughtItemPack()
    {
        var store = IAPManager.Instance;
        store.Connect();
        // The tests run from left to right and the first that holds settles it, so the store is
        // asked only about the product of a record whose view is on.
        return Model is not { view: true, inAppPurchaseSKU: var product } || !store.AvailableToPurchase(product) || store.ItemBought(product);
    }

    protected override void Build() => Fsm.AddLivesAndCoins();

    protected override void OnEntered()
    {
        if (Model is not { } offer)
        {
            Hide();
            return;
        }
        IAPManager.Instance.Connect();
        Initialized(offer);
        StarterPackController.Instance.PlusOneView();
    }

    protected override void OnClosed() => Tutorial.Trigger(Tutorial.Signal.CloseStarterPack);

    void Initialized(Coins offer)
    {
        Page.Clear();
        Frame(new(250, 104, 1030, 650), offer.TitleTerm);
        Page.Portrait(face, CitizenName.Councillor);
        Page.Ink(offer.CitizenDescription, face.MidX, SpeechLine, size: 19, face.Width, lines: 4);
        Page.Fill("ui/dish", dish);
        var basket = Page.Goods(offer.spriteName, BasketX, BasketLine, size: 2.3f);
        Page.Edged(Words.Plain(offer.Percent), BenefitX, PercentLine, size: 60, room: 230, Kit.DarkRose);
        Page.Ink(offer.Benefit, BenefitX, BenefitLine, size: 21, room: 230, color: Kit.Heading);
        var lines = offer.storeRewards;
        // Three rewards stand 140 apart, since 490 / 3 is more than that; four close up to 490 / 4
        // = 122.5, which keeps the row within the dish.
        float step = Math.Min(RewardsApart, dish.Width / Math.Max(1, lines.Count));
        for (int i = 0; i < lines.Count; i++) Page.Reward(lines[i], dish.MidX + (i - (lines.Count - 1) / 2f) * step, RewardsLine, size: 1);
        string price = IAPManager.Instance.GetFormattedPrice(offer.inAppPurchaseSKU);
        AcceptButton = Page.Key(Middle, KeyLine, width: 380, Words.Plain($"{Terms.Text(offer.BuyFor)} {price}"), () => OnBuyClick(offer, basket),
            costs: true);
    }

    void OnBuyClick(Coins offer, Node basket)
    {
        // Asked again at the click, because the answer may have changed since the key was drawn.
        if (!IsBoughtItemPack()) Checkout(offer, basket, Report, then: null);

        void Report(PurchaseFailureReason? failure) => Analytics.SendCityAnalytic(CityEventCategory.BuyPremiumCoin,
            new Table { ["AppPurchaseSKU"] = offer.inAppPurchaseSKU, ["Quest"] = Analytics.Quest }.With(Outcome(failure)));
    }
}
