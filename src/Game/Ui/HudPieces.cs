using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>The pieces of the heads-up display.</summary>
public static class HudPieces
{
    static readonly SKColor ribbon = new(0x6E, 0x1C, 0x3A);

    /// <summary>A number on a sign of parchment, with the icon of what is counted.</summary>
    public sealed record Sign(Node Node, Node Icon, Label Number);

    /// <param name="x">Of its left end.</param>
    public static Sign Counter(this Node on, float x, float width, string icon, Func<int> amount)
    {
        var counter = on.Fill("ui/counter", x, 14, width, 40).Node;
        var picture = counter.Put($"icon/{icon}-40", 8 - width / 2, 0, 1.15f).Node;
        return new(counter, picture, counter.Ink(new(() => amount().ToString("N0")), 13, 0.5f, 22, width - 44));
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
        cap.Edged(level, 0, 49, 24, 140, ribbon);
        var button = node.Add(new UISimpleButton { NotFsmAction = play });
        on.Add(node);
        return button;
    }
}
