using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.DevTools;

/// <summary>The game's frames and buttons as the developer tools use them: smaller, and with English words that are no terms.</summary>
static class ToolKit
{
    /// <summary>From one button to the next below it.</summary>
    public const float KeyStep = 46;

    const float KeySize = 0.72f, SignInset = 8;

    public static UISimpleButton ToolKey(this Node on, float x, float y, float width, string name, Action action, Tone tone = Tone.Amber)
    {
        bool isEndless = name.StartsWith('∞'); // the lettering lacks it, so it is drawn
        var key = on.Key(x, y, width / KeySize, Words.Plain(isEndless ? name.Replace("∞", "    ") : name), action, tone, isSmall: true);
        if (isEndless && key.Node.GetInChildren<Label>().First() is var label)
            label.Node.Add(new Node("infinity", SignInset - label.Layout.Size.Width / 2, 0) { Scale = new(KeySize) })
                .Add(new EnergyTimerCounter.InfinitySign());
        (key.Node.Name, key.Node.Scale) = (name, new(KeySize));
        return key;
    }

    /// <summary>A frame over everything else. It is no window, so it works whatever the game does with its windows and locks.</summary>
    public static Node Sheet(this Node on, SKRect box, string title, Action close)
    {
        var sheet = on.Add(new Node(title));
        Dusk.Over(sheet, Dusk.Full);
        sheet.Fill("ui/window", box);
        sheet.Ribbon(Words.Plain(title), box.MidX, box.Top + 14, box.Width - 200);
        var key = sheet.RoundKey(box.Right - 10, box.Top + 12, "close", close, size: 0.84f).Node;
        key.Name = "close";
        key.Add(new Shortcut(Key.Escape));
        return sheet;
    }
}

/// <summary>The game stands still and takes no input while this node is active.</summary>
sealed class GamePause(string reason) : Component
{
    IDisposable? held;

    protected override void OnEnabled() => held = Holds.Of(Scene.Clock.HoldScale(0, reason), TouchLocker.Lock(reason));
    protected override void OnDisabled() => held?.Dispose();
}
