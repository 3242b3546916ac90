using System.Numerics;

namespace SparkVale.Engine;

public enum ButtonState : byte { Normal, Hovered, Pressed, Disabled }

/// <summary>A clickable area. It reacts to hovering and pressing at once, and reports its state to its looks.</summary>
public sealed class Button : TouchArea, IFrame
{
    /// <summary>Points by which the area grows while it is held, as a pressed button shrinks and the pointer may slip.</summary>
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

    /// <summary>Pressing it makes no sound: what it is part of has one of its own, or none.</summary>
    public bool IsSilent { get; init; }

    /// <summary>Clicking it takes something from the player, so the Enter key leaves it alone.</summary>
    public bool Costs { get; set; }

    public ButtonState State { get; private set; }
    public Action? onClick { get; set; }

    /// <summary>When false, a click does nothing but play the refusing motion.</summary>
    public bool interactable
    {
        get => isInteractable;
        set
        {
            isInteractable = value;
            Settle();
        }
    }

    /// <summary>Whether the player could click it now: it is awake and nothing covers its centre.</summary>
    public bool IsReachable => IsTouchable(atOnce: false);

    /// <summary>The same, but for the moment in which what is new takes no clicks: nobody presses Escape by a double click.</summary>
    public bool IsUncovered => IsTouchable(atOnce: true);

    bool IsTouchable(bool atOnce) => IsAwake && Scene.Root.Touched(Node.ToWorld(new(Area.MidX, Area.MidY)), atOnce) == this;

    public override bool IsClickable(Pointer pointer) => interactable;

    public override bool Hits(Vector2 at) =>
        holder == null && letGo != Scene.Clock.Frame ? base.Hits(at) : SKRect.Inflate(Area, Grip, Grip).Contains(at.ToPoint());

    /// <summary>Adds a callback that gets the button's state, now and on each change.</summary>
    public void AddLook(Action<ButtonState> look)
    {
        looks += look;
        look(State);
    }

    /// <summary>Acts as if the player had clicked it.</summary>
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

    /// <summary>The button comes up again while the pressed pointer is outside it.</summary>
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
        if (IsAwake) Moves.Change(Node, State, next, IsSilent);
        State = next;
        looks?.Invoke(next);
    }
}
