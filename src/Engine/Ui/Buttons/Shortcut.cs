namespace SparkVale.Engine;

/// <summary>A keyboard key that clicks the button on this node, whenever the pointer could reach that button.</summary>
/// <param name="isTaken">Called first; true means that it has used the key press, and the button is not clicked.</param>
public sealed class Shortcut(Key key, Func<bool>? isTaken = null) : Component
{
    protected override void OnEnabled() => Scene.Input.KeyPressed += Answer;
    protected override void OnDisabled() => Scene.Input.KeyPressed -= Answer;

    void Answer(Key pressed)
    {
        if (pressed == key && Node.Get<Button>() is { IsReachable: true } button && isTaken?.Invoke() != true) button.Click();
    }
}
