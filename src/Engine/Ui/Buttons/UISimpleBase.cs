using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// What a click does, whatever is clicked: its sound, a window that opens or closes, and at last its action. Resting on it brings a hint.
/// </summary>
public abstract class UISimpleBase : Component
{
    public enum Operation : byte { Show, Hide, Parent }

    Routine? waits;

    /// <summary>The effect that it plays besides the sound of every key.</summary>
    public string SoundOnClick { get; set; } = "";

    /// <summary>What it does to a window; with none it leaves them alone.</summary>
    public Operation? WindowOperation { get; set; }

    /// <summary>
    /// The window; without one, that of the name is taken at the first click. <see cref="Operation.Parent"/> takes the one around it.
    /// </summary>
    public WindowAnimationController? Fsm { get; set; }

    public string WindowName { get; set; } = "";

    public Action? NotFsmAction { get; set; }

    /// <summary>Appears when the pointer has rested on it.</summary>
    public Words? ToolTipText { get; set; }

    public float ToolTipDelay { get; set; } = 2;

    public void StartEvents()
    {
        if (SoundOnClick != "") Moves.Sound(SoundOnClick);
        if (WindowOperation == null && NotFsmAction == null)
        {
            Log.Warning($"Действие по кнопке на назначено! ({Node.Name})");
            return;
        }
        if (WindowOperation is { } operation) Operate(operation);
        NotFsmAction?.Invoke();
    }

    void Operate(Operation operation)
    {
        if (Fsm is { IsAlive: false }) Fsm = null; // the windows were built anew since
        if (operation == Operation.Parent) Fsm = Node.GetInAncestors<WindowAnimationController>();
        else if (Fsm == null && WindowName != "") Fsm = DialogsManager.GetWindowFSMUI(WindowName);
        if (operation == Operation.Hide) Fsm?.Hide();
        else Fsm?.Show();
    }

    /// <param name="isResting">Whether the pointer lies on it and does nothing.</param>
    private protected void Rests(bool isResting)
    {
        if (ToolTipText is not { } text) return;
        waits?.Stop();
        ToolTip.Instance.Hide(Node);
        if (isResting) waits = Scene.Routines.Start(this, Wait());

        IEnumerable<Wait> Wait()
        {
            yield return Engine.Wait.RealSeconds(ToolTipDelay);
            ToolTip.Instance.Show(Node, text);
        }
    }

    protected override void OnDisabled() => Rests(false);
}
