using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>A window whose help texts have places for values.</summary>
public interface IHelpTitleParams
{
    string[] GetTitleParams();
}

/// <summary>Makes a picture in a window a help icon: a click shows its term as an alert.</summary>
/// <param name="area">What takes the click, unless the node is a button already.</param>
/// <param name="titlePos">Where the alert hangs on the canvas.</param>
public sealed class HelpTitle(string term, SKRect area, Vector2? titlePos = null) : Component
{
    public enum ButtonAnim { withColorAnim, WithOut }

    static readonly SKColor pressed = new(0xC8, 0xC8, 0xC8);

    public ButtonAnim Anim { get; init; }

    protected override void OnCreated()
    {
        var button = Node.Get<Button>() ?? Node.Add(new Button(area));
        button.onClick += Explain;
        if (Anim == ButtonAnim.withColorAnim && Node.Get<Sprite>() is { } icon)
            button.AddLook(state => icon.Tint = state == ButtonState.Pressed ? pressed : SKColors.White);
    }

    protected override void OnEnabled() => AlertMessage.DeleteAllAlerts();
    protected override void OnDisabled() => AlertMessage.DeleteAllAlerts();

    void Explain() => AlertMessage.CreateAlert(Terms.Text(term, [.. Node.GetInAncestors<IHelpTitleParams>()?.GetTitleParams() ?? []]), titlePos);
}
