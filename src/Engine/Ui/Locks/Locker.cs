namespace SparkVale.Engine;

/// <summary>Blocks pointer input while anybody holds a lock. Each lock is a token of a <see cref="Hold"/>, given back by disposing of it.</summary>
public abstract class Locker<T> : MonoSingleton<T> where T : Locker<T>, new()
{
    readonly Hold hold = new(typeof(T).Name);

    public static bool Locked => Instance.hold.IsHeld;

    /// <summary>Pointer input reaches what lies below. This can come a moment after the last lock is given back.</summary>
    public static bool IsOpen => !Instance.Blocker.IsActive;

    /// <summary>The last lock is given back, and pointer input is about to get through.</summary>
    public static bool IsOpening => !Locked && !IsOpen;

    /// <summary>The reason of each lock that is held.</summary>
    public static IEnumerable<string> Reasons => Instance.hold.Reasons;

    /// <param name="fade">How dark it becomes below, from 0 to 1; less than 0 leaves that as it is.</param>
    public static IDisposable Lock(string reason, float fade = -1)
    {
        bool isFirst = !Locked;
        var token = Instance.hold.Take(reason);
        Instance.Closes(fade, isFirst);
        return token;
    }

    /// <summary>The node that darkens what lies below and takes all pointer input.</summary>
    protected Node Blocker { get; private set; } = null!;

    private protected abstract Layer Layer { get; }

    protected override void OnCreated()
    {
        Blocker = Dusk.Over(Scene.Get(Layer), 0);
        Blocker.IsActive = false;
        hold.Changed += isHeld =>
        {
            if (!isHeld && IsAlive) Opens();
        };
    }

    private protected abstract void Closes(float fade, bool isFirst);
    private protected abstract void Opens();
}

/// <summary>
/// Locks everything below the windows, from the first lock until 0.43 s after the last one. In that time the dusk fades, if there is any, and
/// a second click can't go through a closing window.
/// </summary>
public sealed class TouchLocker : Locker<TouchLocker>
{
    const float FadeTime = 0.4f, Lingers = 0.03f;

    Tween.Base? fading;

    /// <summary>How far the scene is darkened, from 0 to 1.</summary>
    public static float Night => Instance.Blocker is { IsActive: true, Alpha: var fade } ? Math.Min(1, fade / Dusk.Full) : 0;

    private protected override Layer Layer => Layer.TouchBlocker;

    private protected override void Closes(float fade, bool isFirst)
    {
        ToolTip.Instance.Hide(); // it would lie over the window, or over the curtain on the way to the board
        if (isFirst)
        {
            Blocker.IsActive = true;
            Scene.Input.ReleaseAll(); // or a drag below the blocker would go on
        }
        if (fade >= 0 || isFirst) FadeTo(Math.Max(0, fade));
    }

    private protected override void Opens() => FadeTo(0, Lingers).OnComplete(() => Blocker.IsActive = false);

    /// <summary>Fades on real time: the scene must also open while the game is paused.</summary>
    Tween.Base FadeTo(float fade, float delay = 0)
    {
        fading?.Stop();
        return fading = TweenUUI.ImageOpacity(Blocker, FadeTime, delay).To(fade).RealTime.Start();
    }
}

/// <summary>Locks the windows too, for moments such as a purchase.</summary>
public sealed class WindowsLocker : Locker<WindowsLocker>
{
    private protected override Layer Layer => Layer.WindowsBlocker;

    private protected override void Closes(float fade, bool isFirst)
    {
        if (isFirst) (Blocker.IsActive, Blocker.Alpha) = (true, Math.Max(0, fade));
    }

    private protected override void Opens() => Blocker.IsActive = false;
}
