using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Shell;

/// <summary>The clouds over a town that is not ready to be seen. They part when it is.</summary>
public sealed class CloudsTransition : Transition
{
    readonly ITownFlight town;
    readonly Node[] left, right;

    public CloudsTransition(Node node, ITownFlight town)
    {
        this.town = town;
        node.Add(new Cover());
        (left, right) = CloudBank.Heap(node);
    }

    /// <summary>They cover the town, or are about to.</summary>
    public bool IsVisible { get; private set; } = true;

    public bool AreMovingIn => IsRunning && IsVisible;
    public bool AreMovingOut => IsRunning && !IsVisible;
    public bool AreMoving => IsVisible || IsRunning;

    /// <param name="locksTouches">The town cannot be touched until they have come.</param>
    /// <param name="locksWindows">Nor can any window.</param>
    public void CloudsIn(Action? done, bool locksTouches = true, bool locksWindows = true) =>
        Drift(true, "Clouds.TransitionHide", done, locksTouches, locksWindows);

    /// <inheritdoc cref="CloudsIn"/>
    public void CloudsOut(Action? done, bool locksTouches = true, bool locksWindows = true) =>
        Drift(false, "Clouds.TransitionShow", done, locksTouches, locksWindows);

    void Drift(bool isCovering, string motion, Action? done, bool locksTouches, bool locksWindows)
    {
        if (IsBusyFor(() => Drift(isCovering, motion, done, locksTouches, locksWindows))) return;
        if (IsVisible == isCovering)
        {
            Log.Guard(done);
            return;
        }
        IDisposable? touches = null, windows = null;
        Move(() =>
        {
            if (locksTouches) touches = TouchLocker.Lock("clouds");
            if (locksWindows) windows = WindowsLocker.Lock("clouds", 0);
            IsVisible = isCovering;
            Node.IsActive = true;
            Array.Reverse(left); // who came last goes first
            Array.Reverse(right);
            float seconds = Motions.Play(motion, [left, right]).Length;
            if (isCovering) town.Rise(seconds);
            else town.Land(seconds);
            return seconds;
        }, () =>
        {
            touches?.Dispose();
            windows?.Dispose();
            if (!isCovering) Node.IsActive = false;
        }, done);
    }
}
