using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// Opens and closes a window. While it is open it holds a touch lock, and gives it back when it begins to close or is destroyed.
/// </summary>
public sealed class WindowAnimationController : Component
{
    enum AnimationState : byte { Hide, StartHide, StartShow, Show }

    readonly GameWindow owner;
    AnimationState state;
    int orders;

    /// <summary>The frame in which it was opened: the key that has opened it does not close it again.</summary>
    long shownIn;

    IDisposable? touchLock;
    bool isAnnounced;

    internal WindowAnimationController(GameWindow owner, Node window, Node page)
    {
        this.owner = owner;
        Window = window;
        Page = page;
        window.IsActive = false;
    }

    /// <summary>What is shown and hidden; the root node stays active.</summary>
    public Node Window { get; }
    public Node Page { get; }

    /// <summary>The button that Escape clicks.</summary>
    public UISimpleButton? CloseKey { get; set; }

    /// <summary>False where closing costs the player something: then Esc only points at the close button.</summary>
    public bool ClosesOnEscape { get; set; } = true;

    public bool isActiveWindow => Window.IsActiveInScene;

    /// <summary>It is shown, and not on its way out.</summary>
    public bool IsOpen => isActiveWindow && state is (AnimationState.StartShow or AnimationState.Show);

    public Action? OnStartShowWindow { get; set; }
    public Action? OnEndShowWindow { get; set; }
    public Action? OnStartHideWindow { get; set; }

    /// <summary>Answers each <see cref="Hide"/> once, even when the window is opened again or destroyed before it has gone.</summary>
    public Action? OnEndHideWindow { get; set; }

    /// <inheritdoc cref="GameWindow.Show"/>
    public void Show(float fade = Dusk.Full, bool isHeard = true)
    {
        if (state == AnimationState.StartHide) EndHide(orders);
        if (state == AnimationState.Hide) TakeOff(); // when whoever waited for its end is the one who opens it again
        if (state != AnimationState.Hide || !IsAlive) return;
        state = AnimationState.StartShow;
        shownIn = Scene.Clock.Frame;
        int order = ++orders;
        touchLock = TouchLocker.Lock(Node.Name, fade);
        owner.IsEnabled = true;
        if (order == orders) Log.Guard(owner.OnOpening);
        if (order == orders) Log.Guard(OnStartShowWindow); // not for a window that has closed itself: its end has been told already
        if (order != orders) return;
        isAnnounced = true;
        DialogsManager.OnSomeWindowOpened(Node);
        if (order != orders) return;
        Window.IsActive = true;
        Window.TakesTouches = true;
        DialogsManager.Settle();
        Moves.Open(this, isHeard, () => EndShow(order));
    }

    public void Hide()
    {
        if (state is AnimationState.Hide or AnimationState.StartHide) return;
        state = AnimationState.StartHide;
        int order = ++orders;
        DialogsManager.Settle();
        using (touchLock)
        {
            touchLock = null;
            Log.Guard(owner.OnClosing + OnStartHideWindow); // may open another window: the scene stays closed between the two
        }
        if (order == orders) Moves.Close(this, () => EndHide(order));
    }

    /// <param name="order">Whose motion has ended: another may have been given since.</param>
    void EndShow(int order)
    {
        if (order != orders) return;
        state = AnimationState.Show;
        Log.Guard(owner.OnOpened + OnEndShowWindow);
    }

    void EndHide(int order)
    {
        if (order != orders) return;
        state = AnimationState.Hide;
        Log.Guard(owner.OnClosed + OnEndHideWindow);
        if (state == AnimationState.Hide) TakeOff();
    }

    void TakeOff()
    {
        Window.IsActive = false;
        owner.Release();
        if (!isAnnounced) return;
        isAnnounced = false;
        DialogsManager.OnSomeWindowClosed(Node.Name);
    }

    /// <summary>Ends all that it holds, at once.</summary>
    /// <returns>Who still waits for its end.</returns>
    internal Action? TakeDown()
    {
        touchLock?.Dispose();
        touchLock = null;
        var waiting = state == AnimationState.StartHide ? owner.OnClosed + OnEndHideWindow : null;
        state = AnimationState.Hide;
        orders++;
        TakeOff();
        return waiting;
    }

    protected override void OnCreated() => Scene.Input.KeyPressed += Answer;

    protected override void OnDestroyed()
    {
        Scene.Input.KeyPressed -= Answer;
        Log.Guard(TakeDown());
    }

    /// <summary>Enter clicks the large green button if it costs nothing, and Escape the one that closes.</summary>
    void Answer(Key key)
    {
        if (key is not (Key.Enter or Key.Escape) || !DialogsManager.IsInFront(this) || Scene.Clock.Frame == shownIn) return;
        if (key == Key.Enter)
        {
            if (Page.GetInChildren<Button>().FirstOrDefault(Moves.GoesOn) is { IsReachable: true } goesOn) goesOn.Click();
        }
        else if (CloseKey is { AttachedButton: { IsUncovered: true } closes })
        {
            if (ClosesOnEscape) closes.Click();
            else Moves.Refuse(closes.Node);
        }
    }
}
