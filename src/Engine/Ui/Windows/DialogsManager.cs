using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// All windows by their names. One is built when somebody first asks for it, hidden, and kept until the game goes from the town
/// to the board or back: whoever keeps a window longer must look whether it is still alive.
/// </summary>
public static class DialogsManager
{
    /// <summary>In the order in which they were built.</summary>
    sealed class State
    {
        public OrderedDictionary<string, WindowAnimationController> Windows { get; } = [];
        public Action<string>? Opened, Closed;
    }

    static State Current => Context.Current.Get(static () => new State());

    static Node Container => Context.Current.Get<Scene>().Get(Layer.Windows);

    /// <summary>Told with the window's name when one begins to open. Each of these is followed by one of <see cref="onSomeWindowClosed"/>.</summary>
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

    /// <summary>How a window is built when somebody first asks for it. Whoever says it again is not heard.</summary>
    public static void Register(string windowName, Func<Node> build, string additionalPath = "") =>
        Templates.Add($"Windows/UUI/{additionalPath}{windowName}", build);

    /// <param name="additionalPath">The folder of its template, such as "Match3/"; matters only when it is built.</param>
    public static WindowAnimationController GetWindowFSMUI(string windowName, string additionalPath = "")
    {
        ArgumentNullException.ThrowIfNull(windowName);
        if (Current.Windows.TryGetValue(windowName, out var known)) return known;
        var root = Templates.Create($"Windows/UUI/{additionalPath}{windowName}")
            ?? throw new InvalidOperationException($"Ошибка создания окна: указан неправильный путь или неверное имя префаба {windowName}.");
        var window = root.Get<WindowAnimationController>()
            ?? throw new InvalidOperationException($"Ошибка создания окна: на префабе {windowName} отсутствует компонент FSM.");
        Container.Add(root);
        Current.Windows.Add(windowName, window);
        return window;
    }

    /// <summary>The part of a window that knows what it is about.</summary>
    public static T? GetWindowReference<T>(string windowName) where T : Component =>
        GetWindowFSMUI(windowName) is var window ? window.Node.Get<T>() ?? window.Window.Get<T>() : null;

    public static bool IsWindowFSMInstantiated(string name) => Current.Windows.ContainsKey(name);
    public static bool IsWindowActive(string windowName) => Current.Windows.GetValueOrDefault(windowName)?.isActiveWindow == true;
    public static bool IsAnyWindowActive() => GetActiveWindow() != null;
    public static WindowAnimationController? GetActiveWindow() => Current.Windows.Values.FirstOrDefault(static window => window.isActiveWindow);

    internal static bool IsInFront(WindowAnimationController window) =>
        Container.Children.LastOrDefault(static root => root.Get<WindowAnimationController>()?.isActiveWindow == true) == window.Node;

    /// <summary>Forgets a window without closing it: the next who asks gets a new one.</summary>
    public static void RemoveWindow(string name) => Current.Windows.Remove(name);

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

    internal static void OnSomeWindowOpened(Node window)
    {
        Log.Guard(Current.Opened, window.Name);
        if (window.IsAlive) window.ToFront();
    }

    internal static void OnSomeWindowClosed(string windowName) => Log.Guard(Current.Closed, windowName);
}
