using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Says how many coins are missing, and leads to the coin shop.</summary>
public sealed class NoCoins : GameWindow
{
    public const string WindowName = "NoCoinsWindow";

    const float PictureX = 520, SumX = 730, PictureLine = 264, MissingLine = 226, SumLine = 282, TextLine = 384;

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
        if (PurchaseManager.IsSold(CurrencyType.Premium)) Page.Key(Middle, KeyLine, width: 300, "ui_no_coins_shop", OpenShop);
        else Page.Key(Middle, KeyLine, width: 240, "ui_ok", OnCloseClicked);
        Fsm.AddCoins();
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
        Hide();
        DialogsManager.Show<CoinsUI>();
    }
}
