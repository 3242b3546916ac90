namespace SparkVale.Engine;

/// <summary>
/// All that takes a while: a factory builds a tween, a chain of settings says how it goes, and Start begins it, as in
/// <c>Tween.Move(node, 0.3f).To(100, 40).Ease(EaseType.easeOutCubic).OnComplete(Land).Start()</c>.
/// </summary>
/// <remarks>One component on a thing of its own steps them all, in the order of their starts: they go on while what they move is inactive.</remarks>
public sealed partial class Tween : MonoSingleton<Tween>, IFrame
{
    public enum LoopType : byte { none, loop, pingpong }

    /// <summary>The running tweens, up to <see cref="count"/>. Those that have stopped stay until the next frame.</summary>
    Base?[] tweens = new Base?[100];
    int count;

    public static TweenValue Value(float time, float delay = 0) => new(time, delay);
    public static TweenMove Move(object target, float time, float delay = 0) => new(target, time, delay);
    public static TweenRotate Rotate(object target, float time, float delay = 0) => new(target, time, delay);
    public static TweenScale Scale(object target, float time, float delay = 0) => new(target, time, delay);

    /// <summary>Calls the action so many seconds after its start.</summary>
    public static Base Delay(float time, Action? action) => new TweenDelay(time).OnComplete(action);

    /// <summary>Stops the tweens of a target that bear the tag, or all of them when there is none.</summary>
    public static void Stop(object? target, string? tag = null)
    {
        if (target == null) return;
        var all = Instance;
        for (int i = 0; i < all.count; i++)
            if (all.tweens[i] is { } tween && tween.Drives(target) && (tag == null || tween.IsRunning && tween.Has(tag))) tween.Stop();
    }

    /// <summary>Stops one tween for each tag: the first that bears it.</summary>
    public static void Stop(params string[] tags)
    {
        foreach (string tag in tags) Instance.FirstWith(tag)?.Stop();
    }

    public static void StopAll()
    {
        var all = Instance;
        for (int i = 0; i < all.count; i++) all.tweens[i]?.Stop();
    }

    /// <summary>Whether anything moves, turns or scales the thing. Those that have stopped in this frame count too.</summary>
    public static bool IsRunning(object? target, string? tag = null)
    {
        if (NodeOf(target) is not { IsAlive: true } node) return false;
        var all = Instance;
        for (int i = 0; i < all.count; i++)
            if (all.tweens[i] is { } tween && tween.Node == node && (tag == null || tween.Has(tag))) return true;
        return false;
    }

    public static bool IsRunning(params string[] tags) => tags.Any(tag => Instance.FirstWith(tag) != null);

    /// <summary>All that run now.</summary>
    public static Base[] GetTweens() => [.. Instance.tweens.OfType<Base>().Where(tween => tween.IsRunning)];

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

    /// <summary>Two tweens must not pull one thing in two directions: the later one wins.</summary>
    void StopRivals(Base begun)
    {
        if (begun.Node is not { } node) return;
        for (int i = 0; i < count; i++)
            if (tweens[i] is { } tween && tween.Node == node && tween.IsRunning && tween != begun && begun.IsRivalOf(tween)) tween.Stop();
    }

    /// <summary>
    /// Steps those that stand in the list now; those that are started meanwhile wait for the next frame. Callbacks may start and
    /// stop what they like, so the list is read anew at each place.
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
