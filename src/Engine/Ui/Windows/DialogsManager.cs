using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// All windows, by name and by class. Each is registered at the start and built, hidden, when it is first asked for. All are destroyed
/// when the game goes from the town to the board or back: ask for a window each time, and don't keep it in a field.
/// </summary>
public static class DialogsManager
{
    sealed class State
    {
        public OrderedDictionary<string, (Type Class, Func<GameWindow> Create)> Registered { get; } = [];

        /// <summary>In the order in which they were built.</summary>
        public OrderedDictionary<string, WindowAnimationController> Windows { get; } = [];

        public Action<string>? Opened, Closed;
    }

    static State Current => Context.Current.Get(static () => new State());

    static Node Container => Context.Current.Get<Scene>().Get(Layer.Windows);

    /// <summary>Raised with a window's name when it begins to open. Each is followed by one <see cref="onSomeWindowClosed"/>.</summary>
    public static event Action<string>? onSomeWindowOpened
    {
        add => Current.Opened += value;
        remove => Current.Opened -= value;
    }

    public static event Action<string>? onSomeWindowClosed
    {
        add => Current.Closed += value;
        remove => Current.Closed -= value;
    }

    /// <summary>The names of all registered windows.</summary>
    public static IEnumerable<string> Names => Current.Registered.Keys;

    /// <summary>Makes a window known. A second registration of a name throws.</summary>
    public static void Register<T>(string windowName) where T : GameWindow, new() => Register(windowName, static () => new T());

    /// <summary>The same for a window whose constructor takes something.</summary>
    public static void Register<T>(string windowName, Func<T> create) where T : GameWindow
    {
        if (!Current.Registered.TryAdd(windowName, (typeof(T), create)))
            throw new InvalidOperationException($"The window '{windowName}' is registered twice");
    }

    /// <summary>The window of a class. A class that is registered under several names needs <see cref="GetWindowReference{T}"/>.</summary>
    public static T Get<T>() where T : GameWindow
    {
        string? found = null;
        foreach (var (name, entry) in Current.Registered)
        {
            if (entry.Class != typeof(T)) continue;
            if (found != null) throw new InvalidOperationException($"{typeof(T).Name} is both '{found}' and '{name}': ask for it by name");
            found = name;
        }
        return GetWindowReference<T>(found ?? throw new InvalidOperationException($"{typeof(T).Name} is not registered as a window"))!;
    }

    /// <summary>Opens the window of a class. Unlike a window's own Show, this can be kept as the action of a button.</summary>
    public static void Show<T>() where T : GameWindow => Get<T>().Show();

    public static WindowAnimationController GetWindowFSMUI(string windowName)
    {
        ArgumentNullException.ThrowIfNull(windowName);
        if (Current.Windows.TryGetValue(windowName, out var known)) return known;
        if (!Current.Registered.TryGetValue(windowName, out var entry)) // "The window can't be made: a wrong path, or a wrong prefab's name"
            throw new InvalidOperationException($"Ошибка создания окна: указан неправильный путь или неверное имя префаба {windowName}.");
        var window = entry.Create();
        var root = Container.Add(new Node(windowName));
        try
        {
            window.Create(root);
        }
        catch
        {
            root.DestroyNow();
            throw;
        }
        Current.Windows.Add(windowName, window.Fsm);
        return window.Fsm;
    }

    /// <summary>The window of a name as its class, or another component on its root or content.</summary>
    public static T? GetWindowReference<T>(string windowName) where T : Component
    {
        var window = GetWindowFSMUI(windowName);
        return window.Node.Get<T>() ?? window.Window.Get<T>();
    }

    public static bool IsWindowFSMInstantiated(string name) => Current.Windows.ContainsKey(name);
    public static bool IsWindowActive(string windowName) => Current.Windows.GetValueOrDefault(windowName)?.isActiveWindow == true;
    public static bool IsAnyWindowActive() => GetActiveWindow() != null;

    /// <summary>One that is on its way out doesn't count.</summary>
    public static bool IsAnyWindowOpen() => Current.Windows.Values.Any(static window => window.IsOpen);

    public static WindowAnimationController? GetActiveWindow() => Current.Windows.Values.FirstOrDefault(static window => window.isActiveWindow);

    internal static bool IsInFront(WindowAnimationController window) =>
        Container.Children.LastOrDefault(static root => root.Get<WindowAnimationController>()?.isActiveWindow == true) == window.Node;

    /// <summary>Forgets a window without closing it: the next request builds a new one.</summary>
    public static void RemoveWindow(string name) => Current.Windows.Remove(name);

    /// <summary>Closes them as they are: none leads on to another, as its close key may.</summary>
    public static void HideAllWindows()
    {
        foreach (var window in Current.Windows.Values.ToArray()) window.Hide();
    }

    public static void DestroyAllWindows()
    {
        Action? waiting = null;
        Current.Windows.Clear();
        foreach (var window in Container.GetInChildren<WindowAnimationController>(inactiveToo: true).ToArray())
        {
            waiting += window.TakeDown();
            window.Node.DestroyNow();
        }
        Log.Guard(waiting); // now they may open new ones
    }

    /// <summary>A window comes or goes: what is new under the pointer, or no longer covered, takes no clicks yet.</summary>
    internal static void Settle() => Container.Settle();

    internal static void OnSomeWindowOpened(Node window)
    {
        Log.Guard(Current.Opened, window.Name);
        if (window.IsAlive) window.ToFront();
    }

    internal static void OnSomeWindowClosed(string windowName) => Log.Guard(Current.Closed, windowName);
}
