namespace SparkVale.Engine;

/// <summary>The click events of a <see cref="Button"/> on the same node.</summary>
public class UISimpleButton : UISimpleBase
{
    Button? button;

    public Button AttachedButton => button ??= Node.Get<Button>() ?? throw new InvalidOperationException($"'{Node.Name}' is no button");

    protected override void OnCreated()
    {
        AttachedButton.onClick += StartEvents;
        AttachedButton.Clicked = (_ => TellWhy()) + AttachedButton.Clicked;
        FollowPointer(AttachedButton);
    }

    /// <summary>While the button is disabled, its tooltip answers a click at once.</summary>
    public void TellWhy()
    {
        if (!AttachedButton.interactable && ToolTipText is { } reason) ToolTip.Instance.Tell(Node, reason);
    }
}
