using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;

namespace SparkVale.Game.Shops;

/// <summary>The card of an offer in the coin shop. Its node is at the card's upper left.</summary>
public class CoinItemUI(Coins offer, Action<CoinItemUI> buy) : Component
{
    public const float Width = 258, SmallHeight = 238;

    protected const float Middle = Width / 2, Room = Width - 28;

    const float NameLine = 30, PictureX = 68, SumX = 186, PictureLine = 102, KeyAboveBottom = 42;

    public Coins Model => offer;

    /// <summary>The picture, from which the goods fly.</summary>
    public Node Icon { get; protected set; } = null!;

    public UISimpleButton AcceptButton { get; private set; } = null!;

    protected virtual float Height => SmallHeight;
    protected Words Amount => Terms.Number(offer.GetRewardCount(RewardBase.StoreReward.coin));

    public void Initialize()
    {
        Node.Fill("ui/card", 0, 0, Width, Height);
        PutContents();
        Words price = offer.isFacebookLike ? "ui_take" : Words.Plain(Capital(IAPManager.Instance.GetFormattedPrice(offer.inAppPurchaseSKU)));
        bool isGone = offer.productType == ProductType.Consumable && FreeStore.HoursToDelivery > 0;
        AcceptButton = Node.Key(Middle, Height - KeyAboveBottom, Room, price, () => buy(this), isGone ? Tone.Grey : Tone.Green, isSmall: true);
        if (offer.isFacebookLike) AcceptButton.Node.Put("icon/heart-40", Room / 2 - 8, -20);
    }

    /// <summary>A price may be a word, and alone on a key it begins like any other.</summary>
    static string Capital(string price) => price == "" ? price : char.ToUpperInvariant(price[0]) + price[1..];

    protected virtual void PutContents()
    {
        Node.Ink(offer.descriptionTerm, Middle, NameLine, size: 20, Room);
        Icon = Node.Goods(offer.spriteName, PictureX, PictureLine, size: 1.45f);
        Node.Sum(CurrencyType.Premium, Amount, SumX, PictureLine, size: 26);
    }
}
