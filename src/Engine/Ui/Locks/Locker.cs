namespace SparkVale.Engine;

/// <summary>
/// Keeps the player's hands off while somebody holds a lock. Each lock has its reason and is given back by disposing of it: twice
/// does no harm, and nobody can give back another's.
/// </summary>
public abstract class Locker<T> : MonoSingleton<T> where T : Locker<T>, new()
{
    readonly Hold hold = new(typeof(T).Name);

    public static bool Locked => Instance.hold.IsHeld;

    /// <summary>The player can reach what lies below.</summary>
    public static bool IsOpen => !Instance.Blocker.IsActive;

    /// <summary>Why it is locked: the reason of each lock.</summary>
    public static IEnumerable<string> Reasons => Instance.hold.Reasons;

    /// <param name="fade">How dark it becomes below, from 0 to 1; less than 0 leaves that as it is.</param>
    public static IDisposable Lock(string reason, float fade = -1)
    {
        bool isFirst = !Locked;
        var token = Instance.hold.Take(reason);
        Instance.Closes(fade, isFirst);
        return token;
    }

    /// <summary>The dusk that takes all touches.</summary>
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
/// The lock of the scene. All below the windows is closed from the first lock on until the dusk has lifted after the last one,
/// so that no second click goes through a closing window.
/// </summary>
public sealed class TouchLocker : Locker<TouchLocker>
{
    const float FadeTime = 0.4f, Lingers = 0.03f;

    Tween.Base? fading;

    /// <summary>How much of the night has fallen over the scene, from 0 to 1.</summary>
    public static float Night => Instance.Blocker is { IsActive: true, Alpha: var fade } ? Math.Min(1, fade / Dusk.Full) : 0;

    private protected override Layer Layer => Layer.TouchBlocker;

    private protected override void Closes(float fade, bool isFirst)
    {
        if (isFirst)
        {
            Blocker.IsActive = true;
            Scene.Input.ReleaseAll(); // what is being dragged below would go on
        }
        if (fade >= 0 || isFirst) FadeTo(Math.Max(0, fade));
    }

    private protected override void Opens() => FadeTo(0, Lingers).OnComplete(() => Blocker.IsActive = false);

    /// <summary>At its own pace: while the game's time stands still, the scene must open all the same.</summary>
    Tween.Base FadeTo(float fade, float delay = 0)
    {
        fading?.Stop();
        float time = Blocker.Alpha == fade ? 0 : FadeTime; // nobody waits for what is not seen
        return fading = TweenUUI.ImageOpacity(Blocker, time, delay).To(fade).RealTime.Start();
    }
}

/// <summary>The lock above the windows, for moments in which not even they may be touched, such as a purchase.</summary>
public sealed class WindowsLocker : Locker<WindowsLocker>
{
    private protected override Layer Layer => Layer.WindowsBlocker;

    private protected override void Closes(float fade, bool isFirst)
    {
        if (isFirst) (Blocker.IsActive, Blocker.Alpha) = (true, Math.Max(0, fade));
    }

    private protected override void Opens() => Blocker.IsActive = false;
}
