using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;

namespace SparkVale.Quests;

/// <summary>
/// A bubble that calls its owner back when it is clicked. It is hidden until <see cref="Show"/>, and takes no click during a scene.
/// </summary>
public abstract class PopupTouch : Bubble
{
    Action? clickCallback;

    protected PopupTouch(string name, string icon, float scale = 1) : base(name, icon, scale) => (IsHidden, Clicked) = (true, OnClick);

    public event Action? OnPopupHidden;

    protected override bool TakesClicks => !TownHolds.Scenes.IsHeld;
    protected override bool HopsWhenClicked => false;

    protected static Motions Motions => Context.Current.Get<Motions>();

    /// <summary>Somebody waits for the click.</summary>
    public bool IsArmed => clickCallback != null;

    public void SetCallback(Action? callback) => clickCallback = callback;

    /// <summary>In points of the canvas, from its place over its bearer.</summary>
    public void SetShiftDelta(float xShift, float yShift) => Shift = new(xShift, yShift);

    public void Show() => IsHidden = false;

    public void Hide()
    {
        IsHidden = true;
        Log.Guard(OnPopupHidden);
    }

    /// <summary>Hides it if it was armed and is not on show yet. It keeps its callback for whoever shows it again.</summary>
    public void Disarm()
    {
        if (!IsHidden && !IsShown) Hide();
    }

    public void OnClick()
    {
        if (!TakesClicks) return;
        OnTouched();
        Act();
    }

    /// <summary>Lets the player see and hear the click.</summary>
    protected virtual void OnTouched() { }

    protected virtual void Act() => clickCallback?.Invoke();
}
