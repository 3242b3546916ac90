namespace SparkVale.Engine;

/// <summary>The hint that appears beside what the pointer rests on. There is one for all.</summary>
public sealed class ToolTip : MonoSingleton<ToolTip>
{
    const float Height = 40, Gap = 10;

    Node? bubble, owner;

    public bool IsVisible => bubble != null;

    /// <summary>Above a thing, or below it where there is no room above.</summary>
    public void Show(Node beside, Words text)
    {
        Hide();
        owner = beside;
        var area = beside.Get<TouchArea>()?.Area ?? default;
        float width = text.Width(17) + 32;
        var view = Scene.View;
        var at = beside.ToWorld(new(area.MidX, area.Top));
        float y = at.Y - Gap - Height / 2;
        if (y < view.Top + Height) y = beside.ToWorld(new(area.MidX, area.Bottom)).Y + Gap + Height / 2;
        bubble = Scene.Get(Layer.Tools).Add(new Node("tooltip", Math.Clamp(at.X, view.Left + width / 2 + 8, view.Right - width / 2 - 8), y) { TakesTouches = false });
        bubble.Fill("ui/tooltip", Kit.Around(width, Height));
        bubble.Ink(text, 0, 0, 17, width, color: SKColors.White);
    }

    /// <param name="beside">Whose hint it is: that of another stays.</param>
    public void Hide(Node? beside = null)
    {
        if (beside != null && beside != owner) return;
        bubble?.Destroy();
        bubble = owner = null;
    }
}
