/*
 * Tells the player how much premium currency is missing. ShowWindow stores the amount before it
 * shows the window, and the sum drawn by Build reads that field through a lambda. Build prepares
 * two alternative sets of keys, and OnOpening picks one by the hours to the free delivery.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;

namespace SparkVale.Game.Shops;

/// <summary>Says how many coins are missing, and leads to the coin shop.</summary>
public sealed class NoCoins : GameWindow
{
    public const string WindowName = "NoCoinsWindow";

    const float PictureX = 520, SumX = 730, PictureLine = 264, MissingLine = 226, SumLine = 282, TextLine = 384, KeysApart = 125, KeyWidth = 230;

    /// <summary>
    /// Both stay null when premium currency is not sold. Build then puts a single closing key on
    /// the page, and OnOpening has nothing to switch.
    /// </summary>
    Node? onward, waiting;
    int missing;

    public static void ShowWindow(int missing)
    {
        var window = DialogsManager.Get<NoCoins>();
        window.missing = missing;
        window.Show();
    }

    protected override void Build()
    {
        Frame(width: 600, height: 448, "ui_no_coins_title");
        Page.Goods("coins_2", PictureX, PictureLine, size: 2.1f);
        Page.Ink("ui_missing", SumX, MissingLine, size: 24, room: 220, color: Kit.Heading);
        Page.Sum(CurrencyType.Premium, new(NumberText.Of(() => missing, Terms.Number)), SumX, SumLine, size: 46);
        Page.Ink(new(NumberText.Of(() => FreeStore.HoursToDelivery, WaysToCoins)), Middle, TextLine, size: 22, Room, lines: 3);
        if (PurchaseManager.IsSold(CurrencyType.Premium))
        {
            (onward, waiting) = (Page.Add(new Node("onward")), Page.Add(new Node("waiting")));
            onward.Key(Middle, KeyLine, width: 300, "ui_no_coins_shop", OpenShop);
            // The two centres are 2 * 125 = 250 apart and each key is 230 wide, so 20 remains
            // between them.
            waiting.Key(Middle - KeysApart, KeyLine, KeyWidth, "ui_no_coins_shop", OpenShop, Tone.Grey);
            waiting.Key(Middle + KeysApart, KeyLine, KeyWidth, "ui_ok", OnCloseClicked);
        }
        else Page.Key(Middle, KeyLine, width: 240, "ui_ok", OnCloseClicked);
        Fsm.AddCoins();
    }

    /// <summary>While the shop waits for its next delivery, the way there is not the first that is offered.</summary>
    protected override void OnOpening()
    {
        // With 3 hours left the pair of keys in waiting is shown; at 0 it is the single key in
        // onward.
        bool isEmpty = FreeStore.HoursToDelivery > 0;
        onward?.IsActive = !isEmpty;
        waiting?.IsActive = isEmpty;
    }

    static string WaysToCoins(int hoursToDelivery) => hoursToDelivery == 0 ? Terms.Text("ui_no_coins_text")
        : Terms.Text("ui_no_coins_wait", Delivery.When(hoursToDelivery));

    protected override void OnCloseClicked()
    {
        Hide();
        PurchaseManager.EndCycle(hasBought: false);
    }

    void OpenShop()
    {
        // Unlike OnCloseClicked, this does not end the purchase cycle, because the player may
        // still buy.
        Hide();
        DialogsManager.Show<CoinsUI>();
    }
}
