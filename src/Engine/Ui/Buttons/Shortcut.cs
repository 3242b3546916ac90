namespace SparkVale.Engine;

/// <summary>A key of the keyboard that presses a button, whenever a hand could do so.</summary>
/// <param name="isTaken">Asked first: whether the key has done something else.</param>
public sealed class Shortcut(Key key, Func<bool>? isTaken = null) : Component
{
    protected override void OnEnabled() => Scene.Input.KeyPressed += Answer;
    protected override void OnDisabled() => Scene.Input.KeyPressed -= Answer;

    void Answer(Key pressed)
    {
        if (pressed == key && Node.Get<Button>() is { IsReachable: true } button && isTaken?.Invoke() != true) button.Click();
    }
}
