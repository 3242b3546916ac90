using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops.Store;

/// <summary>Where another store would ask for money, ours says how long its next packs will take.</summary>
public sealed class StoreSheet : GameWindow
{
    const float PictureLine = 246, NameLine = 334, TextLine = 398, BoostersLine = 462, KeysApart = 125, KeyWidth = 230;

    /// <summary>The levels that bring the first hammer and the first booster: until then, what a pack holds of them can't be seen.</summary>
    public const int HammersFrom = 13, BoostersFrom = 16;

    Coins? offer;
    string nextDelivery = "";
    Action<bool>? answer;
    bool isTaken;

    /// <summary>The page of the shop that asks: it steps aside, so that one window is seen at a time.</summary>
    Node? shop;

    /// <param name="nextDelivery">As in "in 5 days".</param>
    /// <param name="done">Called once, with whether the player takes it.</param>
    public void Ask(string product, string nextDelivery, Action<bool> done)
    {
        offer = GameCoinsConfig.Instance.GetModelBySku(product);
        this.nextDelivery = nextDelivery;
        (answer, isTaken) = (done, false);
        Show();
    }

    protected override void OnOpening()
    {
        shop = DialogsManager.GetActiveWindow()?.Page;
        shop?.FadeTo(0);
        Page.Clear();
        Dusk.Over(Page, 0); // the shop below is dark already
        bool isForLater = offer is { HasBoosters: true } && State.Player.Level < BoostersFrom;
        Frame(width: 600, height: isForLater ? 510 : 460, "ui_store_sheet_title");
        if (offer != null)
        {
            Page.Goods(offer.spriteName, Middle, PictureLine, size: 1.9f);
            Page.Ink(offer.descriptionTerm, Middle, NameLine, size: 26, Room, color: Kit.Heading);
        }
        Page.Ink(new Words("ui_store_sheet_text", nextDelivery), Middle, TextLine, size: 22, Room, lines: 3);
        if (isForLater) Page.Ink(new Words("ui_store_sheet_boosters", HammersFrom, BoostersFrom), Middle, BoostersLine, size: 20, Room, color: Kit.Heading);
        Page.Key(Middle - KeysApart, KeyLine, KeyWidth, "ui_store_cancel", Hide, Tone.Grey);
        Page.Key(Middle + KeysApart, KeyLine, KeyWidth, "ui_take", () =>
        {
            isTaken = true;
            Hide();
        }, costs: true);
    }

    protected override void OnClosing() => Answer();
    protected override void OnDestroyed() => Answer();

    void Answer()
    {
        var done = answer;
        if (shop is { IsAlive: true }) shop.FadeTo(1);
        (answer, shop) = (null, null);
        done?.Invoke(isTaken);
    }
}
