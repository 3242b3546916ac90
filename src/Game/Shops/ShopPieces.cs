using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Shops;

/// <summary>What several shops show.</summary>
static class ShopPieces
{
    /// <summary>A picture of goods in their own light. Returns its node.</summary>
    public static Node Goods(this Node on, string picture, float x, float y, float size)
    {
        on.Put("ui/glow", x, y, size * 0.48f);
        return on.Put(picture, x, y, size).Node;
    }

    /// <summary>An amount with the icon of its currency before it, centred together.</summary>
    public static void Sum(this Node on, CurrencyType currency, Words amount, float x, float y, float size)
    {
        float iconSize = size * 1.15f;
        var icon = on.Put($"icon/{currency.Icon()}", x, y, iconSize / 64).Node;
        var label = on.Ink(amount, x + iconSize * 0.6f, y, size, room: size * 4);
        label.Weight = Weight.Black;
        label.Node.Add(new Beside(icon, label, iconSize * 0.7f));
    }

    /// <summary>One line of a pack: its icon, and below it a count or a duration.</summary>
    /// <param name="isCounted">A count is written as such, and not as a plain number.</param>
    public static void Reward(this Node on, Rewards line, float x, float y, float size, bool isCounted = false)
    {
        var shown = on.Add(new Node("reward", x, y) { Scale = new(size) }).Add(new RewardParams());
        bool isTime = line.Reward == StoreReward.heart_infinite;
        shown.SetParam(line.Reward, isTime ? TypeAmount.LocalizeAmount : TypeAmount.OneValue, line.countS);
        if (!isTime) shown.Amount.Text = isCounted ? RewardParams.Times(line.countS) : $"{line.countS}";
        if (line.SpriteID != "") shown.GetIcon().Picture = $"Prizes/{line.SpriteID}";
    }

    /// <summary>Keeps an icon at the left end of a label, however long its text is.</summary>
    sealed class Beside(Node icon, Label label, float gap) : Component, ILayout
    {
        public void OnLayout() => icon.Position = icon.Position with { X = Node.Position.X - label.Layout.Size.Width / 2 - gap };
    }
}
