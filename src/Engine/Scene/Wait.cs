namespace SparkVale.Engine;

/// <summary>
/// What a routine waits for. A wait for time takes at least one frame. Every other wait is checked at once, and costs no frame
/// when it is already over.
/// </summary>
public readonly struct Wait
{
    internal double Time { get; private init; }
    internal bool IsReal { get; private init; }
    internal Func<bool>? Condition { get; private init; }
    internal IEnumerable<Wait>? Child { get; private init; }
    internal Action? Rescue { get; private init; }

    /// <summary>Called when the routine is stopped during this wait.</summary>
    internal Action? Cancel { get; private init; }

    public static Wait Frame => default;

    /// <summary>Seconds of game time, which follows the time scale.</summary>
    public static Wait Seconds(float seconds) => new() { Time = seconds };

    public static Wait RealSeconds(float seconds) => new() { Time = seconds, IsReal = true };

    /// <summary>The condition is checked at once, then once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };

    /// <summary>Runs the steps as a child: it is stopped with its parent, and an exception in it ends the parent too.</summary>
    /// <param name="rescue">If given, an exception ends only the child: it is logged, this is called, and the parent goes on.</param>
    public static Wait Run(IEnumerable<Wait> steps, Action? rescue = null) => new() { Child = steps, Rescue = rescue };

    /// <summary>Starts an operation and waits for its callback. A callback that comes after the routine was stopped is ignored.</summary>
    public static Wait Answer(Action<Action> operation) => Run(Ask(operation));

    /// <summary>Until the window has closed and is out of sight, or has been destroyed.</summary>
    public static Wait Closed(WindowAnimationController window) => Until(() => !window.isActiveWindow);

    /// <inheritdoc cref="Closed(WindowAnimationController)"/>
    public static Wait Closed(GameWindow window) => Closed(window.Fsm);

    /// <summary>Until a routine that was started beside this one has ended. Stopping the waiting routine stops that one too.</summary>
    public static Wait For(Routine other) => new() { Condition = () => !other.IsRunning, Cancel = other.Stop };

    /// <summary>Until a started tween, such as a camera flight, has ended. Stopping the waiting routine stops the tween too.</summary>
    public static Wait For(Tween.Base tween) => new() { Condition = () => !tween.IsRunning, Cancel = tween.Stop };

    static IEnumerable<Wait> Ask(Action<Action> operation)
    {
        bool isAnswered = false;
        operation(() => isAnswered = true);
        yield return Until(() => isAnswered);
    }
}
