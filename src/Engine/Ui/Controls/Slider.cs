namespace SparkVale.Engine;

/// <summary>A value from 0 to 1, set by a knob in a groove. A press anywhere in the groove brings the knob there.</summary>
public sealed class Slider : TouchArea, IFrame
{
    const float Thick = 18, Notch = 0.05f;

    readonly float width;
    readonly Panel fill;
    readonly Sprite knob;
    Pointer? holder;
    float value;
    bool isInteractable = true;

    /// <param name="node">The slider's left end is at this node's origin.</param>
    public Slider(Node node, float width, float value, Action<float>? changed) : base(new(-14, -22, width + 14, 22))
    {
        (this.width, Changed) = (width, changed);
        node.Add(new Panel("ui/slider", new(0, -Thick / 2, width, Thick / 2)));
        fill = node.Add(new Panel("ui/fill-green", default));
        knob = node.Put("key/amber-dot", 0, -1, 1.1f);
        Value = value;
        Pressed = pointer => holder = pointer;
        Released = _ => Take(holder);
        DragBegun = static _ => { }; // or a list around it would take the drag
        Wheeled = (_, notches) => Set(Value + notches * Notch);
    }

    /// <summary>Called when the player changes the value, not when code sets it.</summary>
    public Action<float>? Changed { get; set; }

    public float Value
    {
        get => value;
        set
        {
            this.value = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    public bool interactable
    {
        get => isInteractable;
        set
        {
            isInteractable = value;
            Show();
        }
    }

    public void OnFrame(float seconds)
    {
        if (holder != null) Set(holder.On(Node).X / width);
    }

    protected override void OnDisabled() => holder = null;

    void Take(Pointer? pointer)
    {
        if (pointer != null) Set(pointer.On(Node).X / width);
        holder = null;
    }

    void Set(float wanted)
    {
        float before = Value;
        if (!interactable) return;
        Value = wanted;
        if (Value != before) Changed?.Invoke(Value);
    }

    void Show()
    {
        fill.IsEnabled = interactable && value > 0;
        fill.Box = new(0, -Thick / 2, width * value, Thick / 2);
        knob.Picture = interactable ? "key/amber-dot" : "key/grey-dot";
        knob.Node.Position = new(width * value, -1);
    }

    public override bool IsClickable(Pointer pointer) => true;
}
