using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>In the context: hears of the click on any button that does something, before its action.</summary>
public sealed record ButtonClicks(Action Heard);

/// <summary>What a click does, in order: play a sound, open or close a window, call an action. Hovering shows a tooltip.</summary>
public abstract class UISimpleBase : Component
{
    public enum Operation : byte { Show, Hide, Parent }

    Routine? waits;

    /// <summary>A sound effect played in addition to the sound of every button.</summary>
    public string SoundOnClick { get; set; } = "";

    /// <summary>What a click does to the window; null for nothing.</summary>
    public Operation? WindowOperation { get; set; }

    /// <summary>
    /// The window. When null, it is looked up by <see cref="WindowName"/> on a click. <see cref="Operation.Parent"/> takes in its place the
    /// window that contains the button.
    /// </summary>
    public WindowAnimationController? Fsm { get; set; }

    public string WindowName { get; set; } = "";

    public Action? NotFsmAction { get; set; }

    /// <summary>Shown when the pointer has hovered for <see cref="ToolTipDelay"/> seconds.</summary>
    public Words? ToolTipText { get; set; }

    public float ToolTipDelay { get; set; } = 2;

    public static void SetActiveButtons(bool isActive, params ReadOnlySpan<UISimpleBase> controls)
    {
        foreach (var control in controls) control.Node.IsActive = isActive;
    }

    public void StartEvents()
    {
        if (SoundOnClick != "") Moves.Sound(SoundOnClick);
        if (WindowOperation == null && NotFsmAction == null)
        {
            Log.Warning("Действие по кнопке на назначено!"); // "The button has no action!"
            return;
        }
        if (WindowOperation is { } operation) Operate(operation);
        Log.Guard(Context.Current.Find<ButtonClicks>()?.Heard);
        NotFsmAction?.Invoke();
    }

    void Operate(Operation operation)
    {
        if (Fsm is { IsAlive: false }) Fsm = null; // the windows were built anew since
        if (Fsm == null && WindowName != "") Fsm = DialogsManager.GetWindowFSMUI(WindowName);
        if (Fsm != null && operation == Operation.Parent) Fsm = Node.GetInAncestors<WindowAnimationController>();
        if (operation == Operation.Hide) Fsm?.Hide();
        else Fsm?.Show();
    }

    /// <summary>The tooltip comes to who rests on the area, also while that can't be clicked, and goes with the pointer.</summary>
    private protected void FollowPointer(TouchArea area)
    {
        area.Entered += Rests;
        area.Left += _ => Rests(null);
    }

    void Rests(Pointer? pointer)
    {
        if (ToolTipText == null && waits == null) return;
        waits?.Stop();
        ToolTip.Instance.Hide(Node); // also when there is nothing left to explain
        if (pointer != null && ToolTipText is { } text) waits = Scene.Routines.Start(this, Wait(pointer.Position));

        IEnumerable<Wait> Wait(Vector2 at)
        {
            // What has come under a pointer that rests, as with a new window, explains nothing unasked.
            if (pointer.Delta == default) yield return Engine.Wait.Until(() => pointer.Position != at);
            yield return Engine.Wait.RealSeconds(ToolTipDelay);
            ToolTip.Instance.Show(Node, text);
        }
    }

    protected override void OnDisabled() => Rests(null);
}
