namespace SparkVale.Engine;

/// <summary>A <see cref="Button"/> that is on or off. A click changes that first, then come the click events.</summary>
public sealed class UISimpleToggle : UISimpleBase
{
    bool isOn;
    Action<bool>? looks;

    /// <summary>Set by the game, it changes without a sound.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            looks?.Invoke(value);
        }
    }

    /// <summary>Called with how it stands, now and whenever that changes.</summary>
    public void AddLook(Action<bool> look)
    {
        looks += look;
        look(isOn);
    }

    protected override void OnCreated() => Node.Get<Button>()!.onClick += () =>
    {
        IsOn = !IsOn;
        StartEvents();
    };
}
