using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// What a thing shows or does. Its life: created (once, when its thing is first active), enabled, started (once, before its
/// first frame), frames as asked for by <see cref="IFrame"/> and its like, disabled, destroyed.
/// </summary>
public abstract class Component
{
    bool isEnabled = true, isCreated;

    public Node Node { get; internal set; } = null!;

    /// <summary>Only there once the thing has been active.</summary>
    public Scene Scene => Node.Scene ?? throw new InvalidOperationException($"'{Node.Name}' is on no scene");

    public bool IsAlive => Node.IsAlive;

    /// <summary>Between enabled and disabled.</summary>
    public bool IsAwake { get; private set; }

    protected static Motions Motions => Context.Current.Get<Motions>();
    protected static ISound Sound => Context.Current.Get<ISound>();

    internal bool IsStarted { get; set; }

    /// <summary>The lists of the scene in which it stands, a bit for each.</summary>
    internal int Rosters { get; set; }

    internal IDrawn? Drawn { get; }

    protected Component() => Drawn = this as IDrawn;

    /// <summary>Its own wish; it sleeps all the same while its thing does.</summary>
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

    /// <summary>The game is put aside, as by minimising the window, or taken up again.</summary>
    protected internal virtual void OnPaused(bool isPaused) { }

    /// <summary>The game ends.</summary>
    protected internal virtual void OnQuit() { }
}

/// <summary>Called in each frame with its scaled seconds.</summary>
public interface IFrame { void OnFrame(float seconds); }

/// <summary>Called in each frame after everybody's <see cref="IFrame"/> and the routines.</summary>
public interface ILateFrame { void OnLateFrame(float seconds); }

/// <summary>Called 60 times for each scaled second, whatever the screen's rate: for springs and all that adds up.</summary>
public interface IStep { void OnStep(); }

/// <summary>Called last before the frame is drawn: for what must fit its contents.</summary>
public interface ILayout { void OnLayout(); }

/// <summary>Called with the painter at the thing's place. Drawing changes nothing.</summary>
public interface IDrawn { void Draw(Painter painter); }
