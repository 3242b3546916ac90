using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Hud;

public enum UIPanelSate { Show, Hide, Showing, Hiding }

/// <summary>Slides the row of counters up and down as one, whatever the rest of the HUD does.</summary>
public sealed class TopPanelController : Component
{
    /// <summary>How far it rises, as a share of the canvas's height.</summary>
    const float Rise = 0.3f;

    public UIPanelSate State { get; set; }

    public void Show() => Move(Rise, UIPanelSate.Showing, UIPanelSate.Show);
    public void Hide() => Move(-Rise, UIPanelSate.Hiding, UIPanelSate.Hide);

    public void SwitchStatePanel()
    {
        switch (State)
        {
            case UIPanelSate.Show or UIPanelSate.Showing: Hide(); break;
            case UIPanelSate.Hide or UIPanelSate.Hiding: Show(); break;
            default: throw new ArgumentOutOfRangeException($"{State}");
        }
    }

    /// <summary>From wherever it is: one that is turned back half way ends elsewhere.</summary>
    void Move(float share, UIPanelSate during, UIPanelSate after)
    {
        Tween.Stop(Node);
        State = during;
        Tween.Move(Node, HudElementSmoothSwitcher.SlideTime).To(Node.Position.X, Node.Position.Y + share * Scene.Size.Height)
            .Ease(EaseType.easeOutCubic).RealTime.OnComplete(() => State = after).Start();
    }
}
