namespace SparkVale.Engine;

/// <summary>Routines under keys: a new one under a key stops the one that ran there, so that no effect runs twice at once.</summary>
public sealed class CoroutineManager : MonoSingleton<CoroutineManager>
{
    readonly Dictionary<object, Routine> routines = [];
    int delays, mostKeys = 64;

    public Routine SetCoroutine(object link, IEnumerable<Wait> en)
    {
        StopCoroutine(link);
        if (routines.Count >= mostKeys) ForgetTheGone();
        var routine = Scene.Routines.Start(this, en);
        if (!routines.TryAdd(link, routine)) routine.Stop(); // its first step has begun another in its place
        return routine;
    }

    public Routine? GetCoroutine(object link) => routines.GetValueOrDefault(link);

    /// <summary>True also after its routine has come to its end.</summary>
    public bool HasCoroutine(object link) => routines.ContainsKey(link);

    public void StopCoroutine(object link)
    {
        if (routines.Remove(link, out var routine)) routine.Stop();
    }

    public void StopCoroutine(Routine handle)
    {
        foreach (var (link, routine) in routines)
            if (routine == handle)
            {
                StopCoroutine(link);
                return;
            }
    }

    public void StopAllCoroutines()
    {
        foreach (object link in routines.Keys.ToArray()) StopCoroutine(link);
    }

    /// <summary>Calls back after so many seconds of game time.</summary>
    public Routine SetDelay(float duration, Action onComplete)
    {
        string link = $"Delay_{delays++}";
        return SetCoroutine(link, Delay());

        IEnumerable<Wait> Delay()
        {
            yield return Wait.Seconds(duration);
            StopCoroutine(link);
            onComplete();
        }
    }

    /// <summary>
    /// Reports a value in each frame that rises by 1 every <paramref name="duration"/> seconds. The last value is exactly the end.
    /// </summary>
    public Routine SetProgression(object link, float start, float end, float duration, Action<float> onProgress, Action onComplete)
    {
        return SetCoroutine(link, Progress());

        IEnumerable<Wait> Progress()
        {
            for (float value = start; value < end;)
            {
                onProgress(value);
                value += Scene.Clock.Delta / duration;
                yield return Wait.Frame;
            }
            onProgress(end);
            onComplete();
            yield return Wait.Frame;
        }
    }

    /// <summary>Keys are often nodes or components, and stay when their routine ends: destroyed ones would pile up.</summary>
    void ForgetTheGone()
    {
        foreach (var (link, routine) in routines)
            if (!routine.IsRunning && link is Node { IsAlive: false } or Component { IsAlive: false }) routines.Remove(link);
        mostKeys = Math.Max(64, routines.Count * 2);
    }
}
