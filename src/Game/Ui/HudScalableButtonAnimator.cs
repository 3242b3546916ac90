using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>Pops a button of the bottom panel in, and takes it away. It moves its own node, which holds the button and its price tag.</summary>
/// <param name="aside">Where it fades when it is destroyed.</param>
public sealed class HudScalableButtonAnimator(Node? aside = null) : Component, IUIButtonAnimator
{
    const float GrowTime = 0.1f, FadeDelay = 0.05f;

    public void Show()
    {
        Hide(destroy: false);
        Node.IsActive = true;
        Node.TakesTouches = true;
        Node.Scale = default;
        Node.Settle();
        Tween.Scale(Node, GrowTime).To(1, 1).Start();
        TweenUUI.ImageOpacity(Node, GrowTime, FadeDelay).From(0).To(1).Start(Node);
    }

    /// <param name="destroy">Without it, it is away at once, to be shown anew.</param>
    public void Hide(bool destroy)
    {
        if (destroy)
        {
            Node.GiveWay(aside);
            return;
        }
        Tween.Stop(Node);
        (Node.TakesTouches, Node.Alpha, Node.IsActive) = (false, 0, false);
    }
}
