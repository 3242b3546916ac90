using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>The pieces of the heads-up display.</summary>
public static class HudPieces
{
    static readonly SKColor emptyHeart = new(0x9C, 0x94, 0xB4);

    /// <summary>The counter of lives, with its countdown, and a plus if lives can be bought there.</summary>
    public static Node LivesCounter(this Node on, Action? pressed = null)
    {
        var counter = new EnergyCounter();
        var sign = on.Counter(counter, pressed);
        sign.Add(new EnergyTimerCounter(sign, counter.Label!, pressed == null ? sign.Add(new Node("no plus")) : sign.Plus(pressed)));
        return sign;
    }

    /// <summary>Adds a green plus to the right end of a counter's sign.</summary>
    public static Node Plus(this Node sign, Action pressed)
    {
        sign.Get<Counter>()!.Label!.Position += new System.Numerics.Vector2(-6, 0);
        return sign.DotKey(sign.Get<Panel>()!.Box.Right - 4, 0, "plus", pressed, Tone.Green).Node;
    }

    /// <summary>A large heart with the number of the player's lives, for windows.</summary>
    /// <param name="filled">The share of it that has its colour, from the tip up. Without it, all.</param>
    public static void BigHeart(this Node on, float x, float y, Func<float>? filled = null)
    {
        const float Size = 1.9f, Half = 30 * Size;
        if (filled != null) on.Put("icon/heart", x, y, Size).Tint = emptyHeart;
        var full = on.Add(new Node("heart", x, y));
        full.Put("icon/heart", 0, 0, Size);
        if (filled != null) full.Add(new Watch(() => full.Clip = new(-2 * Half, Half - 2 * Half * filled(), 2 * Half, 2 * Half)));
        on.Edged(new(() => State.Player.EnergyState.GetCurrentEnergy().ToString()), x, y - 2, size: 42, room: 60, Kit.DarkRose);
    }

    /// <summary>The name of its icon.</summary>
    public static string Icon(this CurrencyType currency) => currency == CurrencyType.Premium ? "coin" : "dust";

    /// <summary>A small price that hangs from a round key.</summary>
    /// <param name="write">Without it, large prices are shortened.</param>
    public static void PriceTag(this Node on, CurrencyType currency, Func<int> price, Func<int, string>? write = null)
    {
        var tag = on.Add(new Node("price", 0, 42) { Scale = new(0.72f) });
        tag.Fill("ui/price", -54, -22, 108, 44);
        tag.Put($"icon/{currency.Icon()}-26", -16, 0);
        tag.Ink(new(NumberText.Of(price, write ?? Misc.CountToString)), 22, 0, 24, 48).Weight = Weight.Black;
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
        cap.Fill("ui/ribbon", -80, 18, 160, 72);
        cap.Edged(level, 0, 49, 24, 140, Kit.DarkRose);
        var button = node.Add(new UISimpleButton { NotFsmAction = play });
        on.Add(node);
        return button;
    }
}
