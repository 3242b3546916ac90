using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;

namespace SparkVale.Game.Ui;

/// <summary>The pieces of the heads-up display.</summary>
public static class HudPieces
{
    /// <summary>A number on a sign of parchment, with the icon of what is counted.</summary>
    public sealed record Sign(Node Node, Node Icon, Label Number);

    /// <summary>Who presses it or rests on it is told where that comes from.</summary>
    /// <param name="x">Of its left end.</param>
    /// <param name="pressed">What a press does instead.</param>
    public static Sign Counter(this Node on, float x, float width, string icon, Func<int> amount, Action? pressed = null)
    {
        var counter = on.Fill("ui/counter", x, 14, width, 40).Node;
        var picture = counter.Put($"icon/{icon}-40", 8 - width / 2, 0, 1.15f).Node;
        var number = counter.Ink(new(() => amount().ToString("N0", Context.Current.Get<Terms>().Culture)), 13, 0.5f, 22, width - 44);
        counter.Add(new Button(new(-width / 2 - 18, -24, width / 2 + 4, 24)));
        var hint = new Words($"hud_{icon}_hint");
        counter.Add(new UISimpleButton { NotFsmAction = pressed ?? (() => ToolTip.Instance.Tell(counter, hint)), ToolTipText = hint, ToolTipDelay = 0.8f });
        return new(counter, picture, number);
    }

    /// <summary>What the player owns, along the upper edge of the screen.</summary>
    public static void Purse(this Node on)
    {
        on = on.Along(0, 0);
        var lives = on.Counter(36, 124, "heart", () => State.Current.EnergyState.GetCurrentEnergy(), () => LifesUI.Open()).Node;
        lives.Edged(new(LifesUI.Countdown), 12, 33, 17, 100, Kit.Plum);
        on.Counter(212, 144, "coin", () => State.Current.PremiumCurrency);
        on.Counter(408, 136, "dust", () => State.Current.GameCurrency);
        on.Counter(596, 90, "star", () => State.Current.QuestStars);
    }

    /// <summary>A large heart with the number of the player's lives, for windows.</summary>
    public static void BigHeart(this Node on, float x, float y)
    {
        on.Put("icon/heart", x, y, size: 1.9f);
        on.Edged(new(() => State.Player.EnergyState.GetCurrentEnergy().ToString()), x, y - 2, size: 42, room: 60, Kit.DarkRose);
    }

    /// <summary>The name of its icon.</summary>
    public static string Icon(this CurrencyType currency) => currency == CurrencyType.Premium ? "coin" : "dust";

    /// <summary>A small price that hangs from a round key: so much a press takes away.</summary>
    public static void PriceTag(this Node on, CurrencyType currency, Func<int> price)
    {
        var tag = on.Add(new Node("price", 0, 42) { Scale = new(0.72f) });
        tag.Fill("ui/price", -54, -22, 108, 44);
        tag.Put($"icon/{currency.Icon()}-26", -16, 0);
        tag.Ink(new(() => $"−{Misc.CountToString(price())}"), 22, 0, 24, 48).Weight = Weight.Black;
    }

    /// <summary>The large key that starts the next level, which its ribbon names.</summary>
    public static UISimpleButton PlayKey(this Node on, float x, float y, Words level, Action play)
    {
        var node = new Node("play", x, y);
        var cap = node.Add(new Node("cap"));
        var face = cap.Put("ui/play", 0, 0);
        node.Add(new Button(new(-64, -64, 64, 96))).AddLook(state =>
        {
            face.Picture = state switch { ButtonState.Hovered => "ui/play-hovered", ButtonState.Pressed => "ui/play-pressed", _ => "ui/play" };
            cap.Position = new(0, state == ButtonState.Pressed ? 4 : 0);
        });
        cap.Fill("ui/ribbon", -80, 28, 160, 72);
        cap.Edged(level, 0, 49, 24, 140, Kit.DarkRose);
        var button = node.Add(new UISimpleButton { NotFsmAction = play });
        on.Add(node);
        return button;
    }
}
