namespace SparkVale.Engine;

/// <summary>
/// The base of every window. A window is registered with <see cref="DialogsManager.Register{T}(string)"/> and built when it is first
/// asked for. It is enabled, and so gets frames, only from its opening until it has gone.
/// </summary>
public abstract class GameWindow : Component
{
    /// <summary>The x of the middle of the canvas.</summary>
    protected const float Middle = 640;

    const float MiddleY = 360, Margin = 40, KeyAboveBottom = 86;

    readonly List<IDisposable> held = [];

    /// <summary>Opens and closes the window, and tells others of it.</summary>
    public WindowAnimationController Fsm { get; private set; } = null!;

    /// <summary>From the start of its opening until it has gone.</summary>
    public bool IsOpen => Fsm.isActiveWindow;

    /// <summary>
    /// The parent of the contents, added in reading order and in canvas coordinates. What is added to <see cref="Component.Node"/>
    /// instead stays visible when the window closes.
    /// </summary>
    public Node Page => Fsm.Page;

    /// <summary>The frame on the canvas; empty while there is none.</summary>
    public SKRect Box { get; private set; }

    /// <summary>The frame of the window on top; empty without one.</summary>
    public static SKRect ActiveBox => DialogsManager.GetActiveWindow()?.Node.Get<GameWindow>()?.Box ?? default;

    /// <summary>The width of a text that goes across the frame.</summary>
    protected float Room => Box.Width - 2 * Margin;

    /// <summary>The y of a large button at the foot of the frame.</summary>
    protected float KeyLine => Box.Bottom - KeyAboveBottom;

    /// <summary>Takes a touch lock and opens the window. Does nothing when it is open.</summary>
    /// <param name="fade">How dark it becomes behind the window.</param>
    /// <param name="isHeard">False for a window that opens where nobody sees it.</param>
    public void Show(float fade = Dusk.Full, bool isHeard = true) => Fsm.Show(fade, isHeard);

    public void Hide() => Fsm.Hide();

    /// <summary>Called once: adds what is the same at every opening.</summary>
    protected virtual void Build() { }

    /// <summary>Called before each opening: shows today's data. It may clear and fill the page, or call <see cref="Hide"/> to stay closed.</summary>
    protected internal virtual void OnOpening() { }

    /// <summary>The opening motion has ended. Not called when the window is closed before that.</summary>
    protected internal virtual void OnOpened() { }

    /// <summary>The window begins to close, by whatever cause.</summary>
    protected internal virtual void OnClosing() { }

    /// <summary>Follows each <see cref="OnClosing"/> once. A window that is destroyed while open gets neither, only OnDestroyed.</summary>
    protected internal virtual void OnClosed() { }

    /// <summary>The close button was clicked, or Escape pressed.</summary>
    protected virtual void OnCloseClicked() => Hide();

    /// <summary>Keeps a token, such as a lock, until the window has gone or is destroyed.</summary>
    protected void Hold(IDisposable token) => held.Add(token);

    /// <summary>Adds a frame in the middle of the canvas, with a title on a ribbon and a close button.</summary>
    protected void Frame(float width, float height, Words title, bool closes = true) =>
        Frame(SKRect.Create(Middle - width / 2, MiddleY - height / 2, width, height), title, closes);

    /// <summary>Adds a frame with a title on a ribbon and a close button. The window grows from its middle.</summary>
    protected void Frame(SKRect box, Words title, bool closes = true)
    {
        Box = box;
        GrowFrom(box.MidX, box.MidY);
        Page.Fill("ui/window", box).Node.Add(new TouchArea(Kit.Around(box.Width, box.Height))); // no click goes through a window
        Page.Ribbon(title, box.MidX, box.Top + 14, box.Width - 200);
        Fsm.CloseKey = closes ? Page.CloseKey(box.Right - 10, box.Top + 12, OnCloseClicked, size: 0.84f) : null;
    }

    /// <summary>For a window without a frame: the point of the canvas from which it grows.</summary>
    protected void GrowFrom(float x, float y) => (Fsm.Window.Position, Page.Position) = (new(x, y), new(-x, -y));

    internal void Create(Node root)
    {
        var content = root.Add(new Node("window"));
        Fsm = root.Add(new WindowAnimationController(this, content, content.Add(new Node("page"))));
        GrowFrom(Middle, MiddleY);
        IsEnabled = false;
        root.Add(this);
        Build();
    }

    /// <summary>The window has gone, or is being destroyed.</summary>
    internal void Release()
    {
        IsEnabled = false;
        var tokens = held.ToArray();
        held.Clear();
        foreach (var token in tokens.Reverse()) token.Dispose();
    }
}
