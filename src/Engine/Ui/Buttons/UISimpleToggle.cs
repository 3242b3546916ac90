namespace SparkVale.Engine;

/// <summary>A <see cref="Button"/> that is on or off. Each change runs the click events, whether the player or the game has made it.</summary>
public sealed class UISimpleToggle : UISimpleBase
{
    bool isOn;
    Action<bool>? looks;
    Action? changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (value == isOn) return;
            isOn = value;
            looks?.Invoke(value);
            changed?.Invoke();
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
        changed = StartEvents;
        var button = Node.Get<Button>()!;
        FollowPointer(button);
        button.onClick += () => IsOn = !IsOn;
    }
}
