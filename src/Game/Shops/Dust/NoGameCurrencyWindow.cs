/*
 * Offers the missing dust for premium currency or part of it for a poster.
 * SetUpNoGameCurrencyEvent turns the shortage into a target balance, from which Missing and Price
 * are worked out anew at each reading. A purchase in OnBuyBtnClick and a target reached in OnFrame
 * both end in GoOn, which runs the retry or else shows the earlier window. A target of 0 means
 * that nothing is pending.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Says how much dust is missing, and offers exactly that for coins, or some of it for a poster.</summary>
public sealed class NoGameCurrencyWindow : GameWindow, IFrame
{
    public const string WindowName = "NoGameCurrencyWindow", AdsRewardID = "NoCurrency";

    const float Width = 600, Top = 110, Bottom = 558, PosterRoom = 84;
    const float PictureX = 520, SumX = 730, PictureLine = 246, MissingLine = 210, SumLine = 266, TextLine = 358, BuyLine = 464, PosterLine = 566;

    /// <summary>The balance that the player needs; 0 once they have it.</summary>
    int wanted;

    WindowAnimationController? windowToReturn;
    Action? retry;

    int Missing => Math.Max(0, wanted - State.Player.GameCurrency);
    /// <summary>
    /// Null when the configuration has no price for this amount; the window then has only a closing
    /// key in place of the purchase.
    /// </summary>
    int? Price => GameCurrencyConfig.Instance.GetPriceForDust(Missing);

    /// <inheritdoc cref="PurchaseManager.Lacks"/>
    public void SetUpNoGameCurrencyEvent(int dustAmount, WindowAnimationController? back, Action? retry = null)
    {
        // With 300 dust and 200 lacking the target is 500; a poster that brings 50 lowers Missing
        // to 150. The sum is made as long and capped, since it could exceed int.
        wanted = (int)Math.Min(int.MaxValue, (long)State.Player.GameCurrency + dustAmount);
        windowToReturn = back;
        this.retry = retry;
        Show();
    }

    /// <param name="isRepeating">The player comes from the coin shop.</param>
    public void OnBuyBtnClick(bool isRepeating)
    {
        if (Price is not { } price || wanted == 0) return;
        // Read before the payment, along with the price, so that the dust credited is the amount
        // that was priced.
        int missing = Missing;
        Hide();
        if (PurchaseManager.TryBuy(CurrencyType.Premium, price, out int wantage))
        {
            State.Player.Earn(Stock.Dust, missing);
            Analytics.SendCityAnalytic(CityEventCategory.BuyNoDustWindow, MagicDustUI.Balances(isSuccess: true));
            GoOn();
        }
        else if (isRepeating) windowToReturn?.Show();
        else PurchaseManager.Lacks(CurrencyType.Premium, wantage, () => OnBuyBtnClick(isRepeating: true), Fsm);
    }

    /// <summary>A poster may have brought all that was missing: then the player goes on as soon as its dust has arrived.</summary>
    public void OnFrame(float seconds)
    {
        // Compares the amount on display, not the balance, which is credited before the dust has
        // flown in. Without the test for 0, GoOn would run again on every frame.
        if (wanted > 0 && Payouts.Instance.Shown(RewardBase.Target.Dust, State.Player.GameCurrency) >= wanted) GoOn();
    }

    protected override void Build() => Fsm.AddLivesCoinsAndDust();

    protected override void OnOpening()
    {
        // The page is laid out at each opening, as price and poster may differ; without clearing,
        // the old items would remain beneath.
        Page.Clear();
        bool hasPoster = PosterOffer.IsReady(AdsRewardID);
        Frame(new(Middle - Width / 2, Top, Middle + Width / 2, hasPoster ? Bottom + PosterRoom : Bottom), "ui_no_dust_title");
        Page.Goods("dust_2", PictureX, PictureLine, size: 1.9f);
        Page.Ink("ui_missing", SumX, MissingLine, size: 24, room: 220, color: Kit.Heading);
        Page.Sum(CurrencyType.Game, new(NumberText.Of(() => Missing, Terms.Number)), SumX, SumLine, size: 46);
        Page.Ink(Price == null ? "hud_dust_hint" : "ui_no_dust_text", Middle, TextLine, size: 22, Room, lines: 2);
        if (Price == null) Page.Key(Middle, BuyLine, width: 240, "ui_ok", OnCloseClicked);
        else Page.TaggedKey(Middle, BuyLine, width: 280, "ui_buy", () => Price ?? 0, () => OnBuyBtnClick(isRepeating: false));
        if (hasPoster) PosterOffer.Put(Page, Middle, PosterLine, AdsRewardID);
    }

    protected override void OnCloseClicked()
    {
        wanted = 0;
        Hide();
    }

    void GoOn()
    {
        // Must precede the retry, which may set up this window again with a new target that a
        // later reset would wipe out.
        wanted = 0;
        Hide();
        if (retry != null) retry();
        else windowToReturn?.Show();
    }
}
