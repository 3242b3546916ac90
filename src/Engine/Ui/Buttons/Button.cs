using System.Numerics;

namespace SparkVale.Engine;

public enum ButtonState : byte { Normal, Hovered, Pressed, Disabled }

/// <summary>
/// Something to press. It answers the pointer at once, before any click, and tells its looks how it stands.
/// </summary>
public sealed class Button : TouchArea, IFrame
{
    /// <summary>Points by which it reaches further while it is held: it has become smaller, and hands tremble.</summary>
    const float Grip = 12;

    bool isInteractable = true, isOver;
    Pointer? holder;
    long letGo = -1;
    Action<ButtonState>? looks;

    public Button(SKRect area) : base(area)
    {
        Entered = _ => Hover(true);
        Left = _ => Hover(false);
        Pressed = Press;
        Released = _ => Release();
        Clicked = _ => Click();
    }

    public ButtonState State { get; private set; }
    public Action? onClick { get; set; }

    /// <summary>A disabled key takes no click, but shows that it has felt it.</summary>
    public bool interactable
    {
        get => isInteractable;
        set
        {
            isInteractable = value;
            Settle();
        }
    }

    /// <summary>Whether the player could press it now: nothing lies over its middle.</summary>
    public bool IsReachable => IsAwake && Scene.Root.Touched(Node.ToWorld(new(Area.MidX, Area.MidY))) == this;

    public override bool Hits(Vector2 at) =>
        holder == null && letGo != Scene.Clock.Frame ? base.Hits(at) : SKRect.Inflate(Area, Grip, Grip).Contains(at.ToPoint());

    /// <summary>Called with its state, now and whenever that changes.</summary>
    public void AddLook(Action<ButtonState> look)
    {
        looks += look;
        look(State);
    }

    /// <summary>As a click of the player.</summary>
    public void Click()
    {
        if (interactable) onClick?.Invoke();
        else Moves.Refuse(Node);
    }

    void Hover(bool isOver)
    {
        this.isOver = isOver;
        Settle();
    }

    void Press(Pointer pointer)
    {
        holder = pointer;
        Settle();
    }

    void Release()
    {
        holder = null;
        letGo = Scene.Clock.Frame; // the click is still to come
        Settle();
    }

    /// <summary>It comes up again while the pointer is held beside it.</summary>
    public void OnFrame(float seconds)
    {
        if (holder != null) Settle();
    }

    protected override void OnDisabled()
    {
        (holder, isOver) = (null, false);
        Settle();
    }

    void Settle()
    {
        var next = !isInteractable ? ButtonState.Disabled
            : holder != null && Hits(holder.On(Node)) ? ButtonState.Pressed
            : isOver ? ButtonState.Hovered : ButtonState.Normal;
        if (next == State) return;
        if (IsAwake) Moves.Change(Node, State, next);
        State = next;
        looks?.Invoke(next);
    }
}
