using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Hud;

public enum UIPanelSate { Show, Hide, Showing, Hiding }

/// <summary>Slides the row of counters up and down as one, whatever the rest of the HUD does.</summary>
public sealed class TopPanelController : Component
{
    /// <summary>How far it rises, as a share of the canvas's height.</summary>
    const float Rise = 0.3f;

    public UIPanelSate State { get; private set; }

    public void Show() => Move(0, UIPanelSate.Showing, UIPanelSate.Show);
    public void Hide() => Move(-Rise * Scene.Size.Height, UIPanelSate.Hiding, UIPanelSate.Hide);

    public void SwitchStatePanel()
    {
        if (State is UIPanelSate.Show or UIPanelSate.Showing) Hide();
        else Show();
    }

    void Move(float y, UIPanelSate during, UIPanelSate after)
    {
        Tween.Stop(Node);
        State = during;
        Tween.Move(Node, HudElementSmoothSwitcher.SlideTime).To(0, y).Ease(EaseType.easeOutCubic).RealTime.OnComplete(() => State = after).Start();
    }
}
