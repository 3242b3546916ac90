using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;

namespace SparkVale.Game.Shops;

/// <summary>The card of a pack of dust. Its node is at the card's upper left.</summary>
public sealed class MagicDustItemUI(GameCurrencyConfig.Item pack, Action<MagicDustItemUI> buy) : Component
{
    public const float Width = 240, Height = 340;

    const float Middle = Width / 2, Room = Width - 28, NameLine = 36, PictureLine = 132, SumLine = 230, KeyLine = 298;

    public GameCurrencyConfig.Item MagicDustItem => pack;

    /// <summary>The picture, from which the dust flies.</summary>
    public Node Icon { get; private set; } = null!;

    public UISimpleButton BuyButton { get; private set; } = null!;

    public void Initialize()
    {
        Node.Fill("ui/card", 0, 0, Width, Height);
        Node.Ink(pack.title, Middle, NameLine, size: 21, Room);
        Icon = Node.Goods(pack.spriteName, Middle, PictureLine, size: 2);
        Node.Sum(CurrencyType.Game, new(NumberText.Of(() => pack.amount, Terms.Number)), Middle, SumLine, size: 30);
        BuyButton = Node.PriceKey(Middle, KeyLine, Room, "coin", $"{pack.cost}", () => buy(this));
    }
}
