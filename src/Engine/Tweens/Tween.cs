namespace SparkVale.Engine;

/// <summary>
/// Animates values over time. A factory method makes a tween, chained settings configure it, and Start begins it:
/// <c>Tween.Move(node, 0.3f).To(100, 40).Ease(EaseType.easeOutCubic).OnComplete(Land).Start()</c>.
/// </summary>
/// <remarks>One component steps all tweens, in the order of their starts. They go on while their target is inactive.</remarks>
public sealed partial class Tween : Component, IFrame
{
    public enum LoopType : byte { none, loop, pingpong }

    /// <summary>The running tweens, up to <see cref="count"/>. Those that have stopped stay until the next frame.</summary>
    Base?[] tweens = new Base?[100];
    int count;

    static Tween Instance => Seat<Tween>.Current.Taken is { IsAlive: true } taken
        ? taken
        : Seat<Tween>.Current.Take(static scene => scene.Root.Find("Tween") ?? scene.Root.Add(new Node("Tween")));

    public static TweenValue Value(float time, float delay = 0) => new(time, delay);
    public static TweenMove Move(object target, float time, float delay = 0) => new(target, time, delay);
    public static TweenRotate Rotate(object target, float time, float delay = 0) => new(target, time, delay);
    public static TweenScale Scale(object target, float time, float delay = 0) => new(target, time, delay);

    /// <summary>Calls the action so many seconds after its start.</summary>
    public static Base Delay(float time, Action? action) => new TweenDelay(time).OnComplete(action);

    /// <summary>Stops the target's tweens that have the tag, or all its tweens when no tag is given.</summary>
    public static void Stop(object? target, string? tag = null)
    {
        if (target == null) return;
        var all = Instance;
        for (int i = 0; i < all.count; i++)
            if (all.tweens[i] is { } tween && tween.Drives(target) && (tag == null || tween.IsRunning && tween.Has(tag))) tween.Stop();
    }

    /// <summary>For each tag, stops the first running tween that has it.</summary>
    public static void Stop(params string[] tags)
    {
        foreach (string tag in tags) Instance.FirstWith(tag)?.Stop();
    }

    /// <summary>Stops the target's running tweens of exactly this type, except the one given.</summary>
    public static void Stop<T>(Base? tween, object? target) where T : Base
    {
        if (target == null) return;
        var all = Instance;
        for (int i = 0; i < all.count; i++)
            if (all.tweens[i] is T { IsRunning: true } other && other != tween && other.GetType() == typeof(T) && other.Drives(target)) other.Stop();
    }

    public static void StopAll()
    {
        var all = Instance;
        for (int i = 0; i < all.count; i++) all.tweens[i]?.Stop();
    }

    /// <summary>Whether any tween has the target's node. Tweens that have stopped in this frame count too.</summary>
    public static bool IsRunning(object? target, string? tag = null)
    {
        if (NodeOf(target) is not { IsAlive: true } node) return false;
        var all = Instance;
        for (int i = 0; i < all.count; i++)
            if (all.tweens[i] is { } tween && tween.Node == node && (tag == null || tween.Has(tag))) return true;
        return false;
    }

    public static bool IsRunning(params string[] tags) => tags.Any(tag => Instance.FirstWith(tag) != null);

    /// <summary>The list itself, of which <paramref name="count"/> places are used. Tweens that have stopped in this frame are in it too.</summary>
    public static IReadOnlyList<Base?> GetTweens(out int count)
    {
        count = Instance.count;
        return Instance.tweens;
    }

    Base? FirstWith(string tag)
    {
        for (int i = 0; i < count; i++)
            if (tweens[i] is { IsRunning: true } tween && tween.Has(tag)) return tween;
        return null;
    }

    static Node? NodeOf(object? target) => target as Node ?? (target as Component)?.Node;

    void Add(Base tween)
    {
        // One that is started anew goes to the end of the list, and stands in it only once.
        int former = tween.IsListed ? Array.IndexOf(tweens, tween, 0, count) : -1;
        if (former >= 0) tweens[former] = null;
        if (count == tweens.Length) Array.Resize(ref tweens, count * 2);
        tweens[count++] = tween;
        tween.IsListed = true;
    }

    /// <summary>Two tweens must not drive the same value of a node: the later one wins.</summary>
    void StopRivals(Base begun)
    {
        if (begun.Node is not { } node) return;
        for (int i = 0; i < count; i++)
            if (tweens[i] is { } tween && tween.Node == node && tween.IsRunning && tween != begun && begun.IsRivalOf(tween)) tween.Stop();
    }

    /// <summary>
    /// Steps the listed tweens; those started meanwhile wait for the next frame. Callbacks may start and stop tweens, so each slot is
    /// read again.
    /// </summary>
    void IFrame.OnFrame(float seconds)
    {
        int present = count, kept = 0;
        float realSeconds = Scene.Clock.RealDelta;
        for (int i = 0; i < count; i++)
        {
            if (tweens[i] is not { } tween) continue;
            if (tween.IsRunning)
            {
                if (i < present) tween.Step(seconds, realSeconds);
                if (tweens[i] != tween) continue; // started anew: it has another place
                if (i != kept) (tweens[kept], tweens[i]) = (tween, null);
                kept++;
            }
            else
            {
                tweens[i] = null;
                tween.IsListed = false;
            }
        }
        count = kept;
    }
}
