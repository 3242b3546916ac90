namespace SparkVale.Engine;

/// <summary>A <see cref="Button"/> that is on or off. A click switches it first, then runs the click events.</summary>
public sealed class UISimpleToggle : UISimpleBase
{
    bool isOn;
    Action<bool>? looks;

    /// <summary>Setting it updates the looks, but runs no click events.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            looks?.Invoke(value);
        }
    }

    /// <summary>Adds a callback that gets <see cref="IsOn"/>, now and on each change.</summary>
    public void AddLook(Action<bool> look)
    {
        looks += look;
        look(isOn);
    }

    protected override void OnCreated()
    {
        var button = Node.Get<Button>()!;
        button.AddLook(state => Rests(state == ButtonState.Hovered));
        button.onClick += () =>
        {
            IsOn = !IsOn;
            StartEvents();
        };
    }
}
