namespace SparkVale.Engine;

/// <summary>Builds switches, sliders, lists, tabs, progress bars and text fields.</summary>
public static class Controls
{
    /// <summary>On or off, 84 x 42.</summary>
    public static UISimpleToggle Switch(this Node on, float x, float y, bool isOn, Action<bool> changed)
    {
        var node = new Node("switch", x, y);
        var sprite = node.Add(new Sprite("ui/switch-off"));
        node.Add(new Button(Kit.Around(84, 42)));
        var toggle = node.Add(new UISimpleToggle { IsOn = isOn });
        toggle.NotFsmAction = () => changed(toggle.IsOn);
        toggle.AddLook(isOn => sprite.Picture = isOn ? "ui/switch-on" : "ui/switch-off");
        on.Add(node);
        return toggle;
    }

    /// <param name="x">Of its left end.</param>
    public static Slider Slider(this Node on, float x, float y, float width, float value, Action<float> changed)
    {
        var node = on.Add(new Node("slider", x, y));
        return node.Add(new Slider(node, width, value, changed));
    }

    /// <summary>A scroll list in a box: vertical, or horizontal with <paramref name="isAcross"/>.</summary>
    public static ScrollList List(this Node on, SKRect box, bool isAcross = false)
    {
        var node = on.Add(new Node("list"));
        return node.Add(new ScrollList(node, box, isAcross));
    }

    public static ScrollBar ScrollBar(this Node on, ScrollList list, SKRect box)
    {
        var node = on.Add(new Node("scroll"));
        return node.Add(new ScrollBar(node, list, box));
    }

    /// <summary>Tabs over the upper edge of a card.</summary>
    /// <param name="x">Of the left end of the row.</param>
    /// <param name="y">Of the card's edge.</param>
    public static Tabs Tabs(this Node on, float x, float y, float width, ReadOnlySpan<Words> names, Action<int> opened)
    {
        var node = on.Add(new Node("tabs", x, y));
        return node.Add(new Tabs(node, width, names, opened));
    }

    /// <summary>A progress bar, 28 high, with an optional text on it.</summary>
    /// <param name="colour">Of its fill: green, amber, rose or violet.</param>
    public static Bar Bar(this Node on, SKRect box, Func<float> part, string colour = "green", Words? words = null)
    {
        var bar = on.Fill("ui/bar", box).Node;
        var groove = SKRect.Inflate(Kit.Around(box.Width, box.Height), -5, -5);
        var fill = bar.Add(new Panel($"ui/fill-{colour}", groove));
        if (words is { } text) bar.Edged(text, 0, 0, 16, box.Width - 24, Kit.Plum);
        return bar.Add(new Bar(part, fill, groove));
    }

    /// <summary>A text field of one line, 48 high.</summary>
    public static TextField Field(this Node on, float x, float y, float width, string text, int mostLetters)
    {
        var node = on.Add(new Node("field", x, y));
        return node.Add(new TextField(node, width, text, mostLetters));
    }
}
