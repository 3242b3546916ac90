namespace SparkVale.Engine;

/// <summary>
/// A button's colour tells what it does: green continues or buys, amber opens, closes or changes, rose gives up, grey is the lesser
/// choice.
/// </summary>
public enum Tone : byte { Green, Amber, Rose, Grey }

/// <summary>Builds the game's buttons, called keys for their look. The label or icon sinks with the cap when it is pressed.</summary>
public static class Buttons
{
    /// <summary>Points by which the cap of a pressed button sinks.</summary>
    const float LargeSinks = 5.5f, SmallSinks = 3.5f;

    static readonly SKColor flat = new(0x5F, 0x50, 0x58);
    static readonly SKColor[] edges = [new(0x17, 0x4A, 0x3A), new(0x5E, 0x2C, 0x2C), new(0x5E, 0x18, 0x36), new(0x3F, 0x2F, 0x58)];

    /// <summary>A button with a text, 80 high, or 54 when it is small. A window has one large green one.</summary>
    /// <param name="costs">It takes something from the player, so it has to be clicked: the Enter key leaves it alone.</param>
    public static UISimpleButton Key(this Node on, float x, float y, float width, Words words, Action? action = null,
        Tone tone = Tone.Green, bool isSmall = false, bool costs = false)
    {
        var key = on.Bar(x, y, width, tone, isSmall, action, out var cap);
        key.AttachedButton.Costs = costs;
        float height = Height(isSmall);
        var label = cap.Edged(words, 0, 0, height * 0.42f, width - height * 0.62f, edges[(int)tone]);
        key.AttachedButton.AddLook(state => label.Ink = Word(tone, state));
        return key;
    }

    /// <summary>A small button with a price: the icon and the number are centred together.</summary>
    /// <param name="tone">Grey for what the player can't afford now.</param>
    public static UISimpleButton PriceKey(this Node on, float x, float y, float width, string icon,
        Words price, Action? action = null, Tone tone = Tone.Green)
    {
        var key = on.Bar(x, y, width, tone, isSmall: true, action, out var cap);
        var sign = cap.Put($"icon/{icon}-40", 0, 0, 0.9f);
        var label = cap.Edged(price, 18, 0, 24, width - 60, edges[(int)tone]);
        cap.Add(new Fitting(() => sign.Node.Position = new(-(label.Layout.Size.Width + 8) / 2, 0)));
        key.AttachedButton.AddLook(state => label.Ink = Word(tone, state));
        return key;
    }

    /// <summary>A large button with a text, and its price in coins on a tag.</summary>
    public static UISimpleButton TaggedKey(this Node on, float x, float y, float width, Words words, Func<int> price, Action buy)
    {
        var key = on.Key(x, y, width, words, buy, costs: true);
        var tag = key.Node.Add(new Node("price", width / 2 + 13, 38));
        tag.Fill("ui/price", -52, -22, 104, 44);
        tag.Put("icon/coin-26", -14, 0);
        tag.Ink(new(NumberText.Of(price, Terms.Number)), 23, 0, 23, 46).Weight = Weight.Black;
        return key;
    }

    /// <summary>A round button with a symbol, 68 wide.</summary>
    public static UISimpleButton RoundKey(this Node on, float x, float y, string sign, Action? action = null, Tone tone = Tone.Amber, float size = 1)
    {
        var key = on.Pressed($"key/{Name(tone)}-round", x, y, size, 34, SmallSinks, action, out var cap);
        cap.Put($"sign/{sign}", 0, 0);
        return key;
    }

    /// <summary>The round button in the corner of what it closes.</summary>
    public static UISimpleButton CloseKey(this Node on, float x, float y, Action close, float size)
    {
        var key = on.RoundKey(x, y, "close", close, size: size);
        key.Node.Add(new Uncovered(key.AttachedButton.Area));
        return key;
    }

    /// <summary>A small round button with a symbol, 32 wide.</summary>
    public static UISimpleButton DotKey(this Node on, float x, float y, string sign, Action? action = null, Tone tone = Tone.Amber)
    {
        var key = on.Pressed($"key/{Name(tone)}-dot", x, y, 1, 18, 1.5f, action, out var cap);
        cap.Put($"sign/{sign}-24", 0, -0.5f, 0.84f);
        return key;
    }

    /// <summary>A round button with an icon, 66 wide, as used in the town's HUD.</summary>
    public static UISimpleButton ThingKey(this Node on, float x, float y, string icon, Action? action = null) =>
        on.ThingKey(x, y, cap => cap.Put($"icon/{icon}", 0, 0, 0.68f), action);

    /// <param name="put">Adds the icon to the given node, centred on its origin.</param>
    public static UISimpleButton ThingKey(this Node on, float x, float y, Action<Node> put, Action? action = null)
    {
        var key = on.Pressed("ui/round", x, y, 1, 33, 2, action, out var cap);
        put(cap);
        return key;
    }

    /// <summary>The outline colour of white text on a button of that tone.</summary>
    public static SKColor Edge(Tone tone) => edges[(int)tone];

    static string Name(Tone tone) => tone.ToString().ToLowerInvariant();
    static float Height(bool isSmall) => isSmall ? 54 : 80;
    static Ink Word(Tone tone, ButtonState state) => state == ButtonState.Disabled ? new(flat) : new(SKColors.White, edges[(int)tone]);
    static string Suffix(ButtonState state) => state == ButtonState.Normal ? "" : "-" + state.ToString().ToLowerInvariant();

    static UIAnimatedButton Bar(this Node on, float x, float y, float width, Tone tone, bool isSmall, Action? action, out Node cap)
    {
        string picture = $"key/{Name(tone)}-{(isSmall ? "small" : "large")}";
        var node = new Node(picture, x, y);
        var box = Kit.Around(width, Height(isSmall));
        var panel = node.Add(new Panel(picture, box));
        return on.Button(node, box, isSmall ? SmallSinks : LargeSinks, suffix => panel.Picture = picture + suffix, action, out cap);
    }

    static UIAnimatedButton Pressed(this Node on, string picture, float x, float y, float size, float radius, float sinks,
        Action? action, out Node cap)
    {
        var node = new Node(picture, x, y) { Scale = new(size, size) };
        var sprite = node.Add(new Sprite(picture));
        return on.Button(node, Kit.Around(radius * 2, radius * 2), sinks, suffix => sprite.Picture = picture + suffix, action, out cap);
    }

    /// <param name="cap">The node for the button's label or icon.</param>
    static UIAnimatedButton Button(this Node on, Node node, SKRect box, float sinks, Action<string> show, Action? action, out Node cap)
    {
        var carried = cap = node.Add(new Node("cap"));
        node.Add(new Button(box)).AddLook(state =>
        {
            show(Suffix(state));
            carried.Position = new(0, state == ButtonState.Pressed ? sinks : 0);
        });
        var button = node.Add(new UIAnimatedButton { NotFsmAction = action });
        on.Add(node);
        return button;
    }
}
