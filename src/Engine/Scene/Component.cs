using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// A behaviour or look of a node. Its life: created (once, when its node is first active), enabled, started (once, before its first
/// frame), frame calls if it implements <see cref="IFrame"/> or the like, disabled, destroyed.
/// </summary>
public abstract class Component
{
    bool isEnabled = true, isCreated;

    public Node Node { get; internal set; } = null!;

    /// <summary>Available once the node has been active in a scene.</summary>
    public Scene Scene => Node.Scene ?? throw new InvalidOperationException($"'{Node.Name}' is on no scene");

    public bool IsAlive => Node.IsAlive;

    /// <summary>True between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>: it is enabled and its node is active in the scene.</summary>
    public bool IsAwake { get; private set; }

    protected static Motions Motions => Context.Current.Get<Motions>();
    protected static ISound Sound => Context.Current.Get<ISound>();

    internal bool IsStarted { get; set; }

    /// <summary>The scene's rosters that it is listed in, one bit for each.</summary>
    internal int Rosters { get; set; }

    internal IDrawn? Drawn { get; }

    protected Component() => Drawn = this as IDrawn;

    /// <summary>Its own switch. It is awake only while its node is active in the scene as well.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            Refresh();
        }
    }

    internal void Refresh()
    {
        if (Node == null) return;
        if (Node.IsActiveInScene && !isCreated)
        {
            isCreated = true;
            Log.Guard(static it => it.OnCreated(), this);
        }
        bool isWanted = isEnabled && Node.IsActiveInScene;
        if (isWanted == IsAwake) return;
        IsAwake = isWanted;
        if (isWanted)
        {
            Scene.Enters(this);
            Log.Guard(static it => it.OnEnabled(), this);
        }
        else
        {
            Scene.Routines.StopAll(this);
            Log.Guard(static it => it.OnDisabled(), this);
        }
    }

    internal void Destroyed()
    {
        if (isCreated) Log.Guard(static it => it.OnDestroyed(), this);
    }

    internal void Start()
    {
        IsStarted = true;
        Log.Guard(static it => it.OnStarted(), this);
    }

    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStarted() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }

    /// <summary>The game is paused, as by minimising the window, or resumed.</summary>
    protected internal virtual void OnPaused(bool isPaused) { }

    /// <summary>The program is about to end.</summary>
    protected internal virtual void OnQuit() { }
}

/// <summary>Called in each frame with its scaled seconds.</summary>
public interface IFrame { void OnFrame(float seconds); }

/// <summary>Called in each frame after every <see cref="IFrame"/> and the routines.</summary>
public interface ILateFrame { void OnLateFrame(float seconds); }

/// <summary>Called 60 times per second of game time, whatever the frame rate: for springs and other sums over time.</summary>
public interface IStep { void OnStep(); }

/// <summary>Called last before the frame is drawn: for fitting sizes and positions to their contents.</summary>
public interface ILayout { void OnLayout(); }

/// <summary>Called with the painter set to the node's transform. Drawing must change no state; an exception is logged once.</summary>
public interface IDrawn { void Draw(Painter painter); }
