using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine;

public enum Key : byte
{
    Other, Escape, Enter, Backspace, Delete, Left, Right, Up, Down, Home, End, Tab, Space, Plus, Minus, One, Two, Three, Four, Five, Six,
}

/// <summary>
/// Routes pointer events to the touch area under the pointer, and raises keyboard events. Fed by the desktop window, or by a test.
/// </summary>
public sealed class Input(Scene scene)
{
    /// <summary>Points that a pressed pointer may move before a drag begins.</summary>
    const float Tremble = 10;

    readonly List<Pointer> pointers = [];

    /// <summary>The mouse and all fingers on the screen.</summary>
    public IReadOnlyList<Pointer> Pointers => pointers;

    /// <summary>Whether a click would do something where the mouse is.</summary>
    public bool IsOverClickable =>
        pointers.Find(static pointer => pointer.Id == 0) is { Over: { IsAwake: true } over } mouse && over.IsClickable(mouse);

    public event Action<Key>? KeyPressed;

    /// <summary>Text typed on the keyboard.</summary>
    public event Action<string>? TextTyped;

    /// <summary>Somebody writes a text.</summary>
    public bool TakesText => TextTyped != null;

    public void Move(Vector2 at, int id = 0)
    {
        var pointer = Get(id, at);
        pointer.Delta = at - pointer.Position;
        pointer.Position = at;
        if (!pointer.IsPressed) Hover(pointer);
        else if (pointer.Drags != null) Log.Guard(pointer.Drags.Dragged, pointer);
        else if (pointer.Total.Length() > Tremble && Above(pointer.Held, static area => area.WantsDrags) is { } dragged) BeginDrag(pointer, dragged);
    }

    public void Press(Vector2 at, int id = 0)
    {
        var pointer = Get(id, at);
        pointer.Position = pointer.Start = at;
        pointer.Delta = default;
        Hover(pointer);
        pointer.IsPressed = true;
        pointer.Held = pointer.Over;
        Log.Guard(pointer.Held?.Pressed, pointer);
    }

    public void Release(Vector2 at, int id = 0)
    {
        Move(at, id);
        var pointer = Get(id, at);
        if (pointer.IsPressed) Lift(pointer);
        if (id != 0) Leave(pointer); // a lifted finger hovers over nothing
    }

    void Lift(Pointer pointer)
    {
        pointer.IsPressed = false;
        var (held, drags) = (pointer.Held, pointer.Drags);
        (pointer.Held, pointer.Drags) = (null, null);
        Log.Guard(held?.Released, pointer);
        if (drags != null) Log.Guard(drags.DragEnded, pointer);
        else if (held is { IsAwake: true } && scene.Root.Touched(pointer.Position) == held) Log.Guard(held.Clicked, pointer);
    }

    public void Click(Vector2 at)
    {
        Press(at);
        Release(at);
    }

    /// <param name="notches">Away from the player is positive.</param>
    /// <param name="aside">For wheels and touchpads that scroll sideways: to the right is positive.</param>
    public void Wheel(Vector2 at, float notches, float aside = 0)
    {
        var pointer = Get(0, at);
        pointer.Position = at;
        Hover(pointer);
        Turn(static area => area.Wheeled, notches);
        Turn(static area => area.WheeledAside, aside);

        void Turn(Func<TouchArea, Action<Pointer, float>?> answer, float by)
        {
            if (by != 0 && Above(pointer.Over, area => answer(area) != null) is { } area) Log.Guard(() => answer(area)!(pointer, by));
        }
    }

    public void Type(Key key) => Log.Guard(KeyPressed, key);
    public void Type(string text) => Log.Guard(TextTyped, text);

    /// <summary>Releases what the pointers hold and ends their drags. No click follows.</summary>
    public void ReleaseAll()
    {
        foreach (var pointer in pointers.ToArray()) LetGo(pointer);
    }

    /// <summary>The system has taken a finger away, as for a gesture of its own: it lets go, and no click follows.</summary>
    public void Cancel(int id)
    {
        if (pointers.Find(known => known.Id == id) is not { } pointer) return;
        LetGo(pointer);
        pointer.IsPressed = false;
        Leave(pointer);
    }

    /// <summary>The same for all that is pressed: the player's hands are elsewhere now, and nobody tells when they let go.</summary>
    public void CancelAll()
    {
        foreach (var pointer in pointers.ToArray())
            if (pointer.IsPressed) Cancel(pointer.Id);
    }

    static void LetGo(Pointer pointer)
    {
        var (held, drags) = (pointer.Held, pointer.Drags);
        (pointer.Held, pointer.Drags) = (null, null);
        Log.Guard(held?.Released, pointer);
        Log.Guard(drags?.DragEnded, pointer);
    }

    void Leave(Pointer pointer)
    {
        Log.Guard(pointer.Over?.Left, pointer);
        pointers.Remove(pointer);
    }

    /// <summary>Updates hovering, as nodes can come and go under a pointer that doesn't move.</summary>
    internal void Advance()
    {
        foreach (var pointer in pointers)
        {
            if (pointer.IsPressed) continue;
            pointer.Delta = default;
            Hover(pointer);
        }
    }

    void BeginDrag(Pointer pointer, TouchArea dragged)
    {
        pointer.Drags = dragged;
        if (pointer.Held != dragged)
        {
            var held = pointer.Held; // a button in a list that is being dragged is no longer pressed
            pointer.Held = null;
            Log.Guard(held?.Released, pointer);
        }
        Log.Guard(dragged.DragBegun, pointer);
        Log.Guard(dragged.Dragged, pointer);
    }

    void Hover(Pointer pointer)
    {
        var over = scene.Root.Touched(pointer.Position);
        if (over == pointer.Over) return;
        var left = pointer.Over;
        pointer.Over = over;
        if (left is { IsAlive: true }) Log.Guard(left.Left, pointer);
        Log.Guard(over?.Entered, pointer);
    }

    Pointer Get(int id, Vector2 at)
    {
        foreach (var known in pointers) if (known.Id == id) return known;
        var pointer = new Pointer(id) { Position = at, Start = at };
        pointers.Add(pointer);
        return pointer;
    }

    static TouchArea? Above(TouchArea? area, Func<TouchArea, bool> wants)
    {
        for (var node = area?.Node; node != null; node = node.Parent)
            if (node.Get<TouchArea>() is { IsAwake: true } found && wants(found)) return found;
        return null;
    }
}
