namespace SparkVale.Engine;

/// <summary>The game's one tooltip: shown when the pointer rests on a button, or as the answer to a click.</summary>
public sealed class ToolTip : MonoSingleton<ToolTip>
{
    const float Widest = 360, Gap = 10;

    /// <summary>The least seconds for which <see cref="Tell"/> shows its text.</summary>
    const float Told = 4;

    Node? bubble, owner;
    bool isTold;
    string text = "";

    public bool IsVisiable => bubble != null;

    /// <summary>What it shows, or has shown last. Setting it changes the tooltip that is visible.</summary>
    public string Text
    {
        get => bubble?.GetInChildren<Label>().First().Text ?? text;
        set
        {
            text = value ?? throw new ArgumentNullException(nameof(value), "String for tooltip is empty.");
            isTold = false;
            if (owner != null) Show(owner);
        }
    }

    /// <summary>Shows the text above a node, or below it where there is no room above. The answer to a click on that node stays.</summary>
    /// <param name="words">Without them, <see cref="Text"/> is shown again.</param>
    public void Show(Node beside, Words? words = null)
    {
        if (isTold && beside == owner) return;
        var shown = words ?? Words.Plain(text);
        Hide();
        owner = beside;
        bubble = Scene.Get(Layer.Tools).Add(new Node("tooltip") { TakesTouches = false });
        var paper = bubble.Fill("ui/tooltip", default);
        var size = bubble.Ink(shown, 0, 0, 17, Widest, color: SKColors.White, lines: 3).Layout.Size;
        paper.Box = Kit.Around(size.Width + 32, size.Height + 18);

        var area = beside.Get<TouchArea>()?.Area ?? default;
        var view = Scene.View;
        float x = beside.ToWorld(new(area.MidX, area.Top)).X, edge = paper.Box.Width / 2 + 8, height = paper.Box.Height;
        float top = beside.ToWorld(new(area.MidX, area.Top)).Y, bottom = beside.ToWorld(new(area.MidX, area.Bottom)).Y;
        float y = top - Gap - height / 2;
        if (y < view.Top + height / 2 + Gap) y = bottom + Gap + height / 2;
        x = Math.Clamp(x, view.Left + edge, view.Right - edge);
        var place = Uncovered.KeepFree(SKRect.Create(x - edge, y - height / 2, 2 * edge, height), new SKRect(x - 1, top, x + 1, bottom));
        bubble.Position = new(place.MidX, place.MidY);
    }

    /// <summary>Shows the text for a few seconds, even if the pointer leaves: for the answer to a click.</summary>
    public void Tell(Node beside, Words text)
    {
        Hide();
        Show(beside, text);
        isTold = true;
        Tween.Delay(Reading.Time(Text, Told), () => Hide()).Target(bubble!).RealTime.Start();
    }

    /// <param name="beside">If given, the tooltip is hidden only when it belongs to this node.</param>
    public void Hide(Node? beside = null)
    {
        if (beside != null && (beside != owner || isTold && beside.Get<UISimpleBase>() is { IsAwake: true })) return;
        text = Text;
        if (bubble != null) Tween.Stop(bubble);
        bubble?.Destroy();
        bubble = owner = null;
        isTold = false;
    }
}
