using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Panels;

/// <summary>What the keys of the bottom panel stand on. Its close key ends the selection.</summary>
sealed class PanelTray(Node node, Node going, Action close)
{
    const float Top = -62, Bottom = 76, Margin = 30, LeastWidth = 250, KeyHeight = 16;

    readonly HudScalableButtonAnimator animator = node.Add(new HudScalableButtonAnimator());
    float half;

    /// <summary>On the canvas, with its close key; null while it is hidden.</summary>
    public SKRect? Box => node is { IsActiveInScene: true, Children.Count: > 0, WorldPosition: var at }
        ? new(at.X - half, at.Y + Top - KeyHeight, at.X + half, at.Y + Bottom) : null;

    /// <param name="width">Of the row of keys.</param>
    public void Show(float width)
    {
        half = Math.Max(LeastWidth, width + 2 * Margin) / 2;
        var board = node.Add(new Node("board"));
        board.Fill("ui/panel", new(-half, Top, half, Bottom)).Node.Add(new TouchArea(Kit.Around(2 * half, Bottom - Top)));
        board.CloseKey(half - 6, Top + 6, close, size: 0.6f);
        animator.Show();
    }

    /// <summary>Its place is free at once, for the next one.</summary>
    public void Hide()
    {
        foreach (var board in node.Children.ToArray()) board.GiveWay(going);
        animator.Hide(destroy: false);
    }
}
