/*
 * Sells packs of dust for premium currency. Build makes one card per configured pack, and a card's
 * key leads to BuyGameCurrency, which hides the window and tries to pay. Success hands over the
 * dust and passes GoBack along; a shortage goes to PurchaseManager.Lacks with the same purchase as
 * its retry. Closing also ends in GoBack, which uses up the window stored by ShowAndReturnTo.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>The dust shop: packs for coins.</summary>
public sealed class MagicDustUI : ShopWindow
{
    public const string WindowName = "CurrencyShopWindow";

    const float Gap = 12, Step = MagicDustItemUI.Width + Gap, Shadow = 8, HintLine = 576;

    static readonly SKRect shelf = new(262, 176, 1018, 536), scroller = new(440, 538, 840, 550);

    /// <summary>The window from which the player has come, until they go back to it.</summary>
    WindowAnimationController? back;

    public void ShowAndReturnTo(WindowAnimationController window)
    {
        back = window;
        Show();
    }

    /// <summary>What the events of bought dust have in common.</summary>
    internal static Table Balances(bool isSuccess) => new()
    {
        ["Quest"] = Analytics.Quest,
        ["premiumCoin"] = State.Player.PremiumCurrency,
        ["gameCoin"] = State.Player.GameCurrency,
        ["Status"] = isSuccess ? "Success" : "Fail",
    };

    protected override void Build()
    {
        Frame(new(230, 112, 1050, 638), "ui_dust_shop_title");
        var list = Page.List(shelf, isAcross: true);
        Page.ScrollBar(list, scroller);
        var packs = GameCurrencyConfig.Instance.List;
        // Centres a short row. The shelf is 756 wide and a step is 252, so two packs get a margin
        // of (756 - 504) / 2 = 126 and three get 0. With four the difference is negative, and
        // Math.Max keeps the row starting at the edge.
        list.Add(new Node("margin"), Math.Max(0, shelf.Width - packs.Count * Step) / 2);
        foreach (var pack in packs)
        {
            var card = list.Add(new Node("column"), Step).Add(new Node(pack.spriteName, Gap / 2, Shadow));
            card.Add(new MagicDustItemUI(pack, item => BuyGameCurrency(item, isRepeating: false))).Initialize();
        }
        Page.Ink("hud_dust_hint", Middle, HintLine, size: 19, Room, color: Kit.Heading, lines: 2);
        Fsm.AddLivesCoinsAndDust();
    }

    protected override void OnEntered() => Tell("enter");

    protected override void OnCloseClicked()
    {
        Hide();
        Tell("close");
        GoBack();
    }

    /// <param name="isRepeating">The player comes from the coin shop. If it was not enough, this one opens again.</param>
    void BuyGameCurrency(MagicDustItemUI item, bool isRepeating)
    {
        var pack = item.MagicDustItem;
        Table purchase = new() { ["Quest"] = Analytics.Quest, ["Name"] = pack.spriteName };
        Hide();
        // A first shortage leads to Lacks, a second one only reopens this window, so the player is
        // not sent round in a circle.
        bool isPaid = PurchaseManager.TryBuy(CurrencyType.Premium, pack.cost, out int wantage);
        if (isPaid) HandOver(Payout.Give(Node, [Award.Dust(pack.amount)]), item.Icon, GoBack);
        else if (isRepeating) Show();
        else PurchaseManager.Lacks(CurrencyType.Premium, wantage, () => BuyGameCurrency(item, isRepeating: true), Fsm);
        // Reached on every outcome, so a purchase that fails and then succeeds on its retry is
        // reported twice. The balances are read after the attempt to pay.
        Analytics.SendCityAnalytic(CityEventCategory.BuyDust, purchase.With(Balances(isPaid)));
    }

    void GoBack()
    {
        back?.Show();
        // Forgotten once used, or a later plain Show would lead back to an old window.
        back = null;
    }

    static void Tell(string action) => Analytics.SendCityAnalytic(CityEventCategory.Button,
        new() { ["Dust"] = new Table { [Analytics.Quest] = action, ["gameCoin"] = State.Player.GameCurrency } });
}
