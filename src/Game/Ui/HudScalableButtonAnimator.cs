using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>Pops a button of the bottom panel in, and takes it away. It moves its own node, which holds the button and its price tag.</summary>
public sealed class HudScalableButtonAnimator : Component, IUIButtonAnimator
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

    public void Hide(bool destroy)
    {
        Tween.Stop(Node);
        Node.TakesTouches = false;
        Node.Alpha = 0;
        Node.IsActive = false;
        if (destroy) Node.Destroy();
    }
}
