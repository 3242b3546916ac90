using System.Collections;
using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>Listens to a game's log, and holds the errors that nobody expected.</summary>
public sealed class ErrorLog : IEnumerable<string>, IDisposable
{
    readonly List<string> unexpected = [];
    readonly HashSet<string> expected = [], missing = [];

    public ErrorLog() => Log.Written += (level, text) =>
    {
        if (level == LogLevel.Warning) Warnings.Add(text);
        if (level != LogLevel.Error) return;
        missing.RemoveWhere(text.Contains);
        if (!expected.Any(text.Contains)) unexpected.Add(text);
    };

    public Log Log { get; } = new();
    public List<string> Warnings { get; } = [];

    /// <summary>From now on errors that contain this text are allowed, and at least one must come.</summary>
    public void Expect(string part)
    {
        Allow(part);
        missing.Add(part);
    }

    /// <summary>As <see cref="Expect"/>, but none has to come.</summary>
    public void Allow(string part) => expected.Add(part);

    /// <summary>Returns the unexpected errors so far, and forgets them.</summary>
    public string[] Take()
    {
        string[] taken = [.. unexpected];
        unexpected.Clear();
        return taken;
    }

    /// <summary>Throws if there are unexpected errors, once for each.</summary>
    public void Check()
    {
        if (unexpected.Count > 0) throw new InvalidOperationException($"Errors in the log:\n{string.Join('\n', Take().Distinct())}");
    }

    /// <summary>The last check: it also throws if an expected error never came.</summary>
    public void Dispose()
    {
        Check();
        if (missing.Count > 0) throw new InvalidOperationException($"Expected in the log, but never written: {string.Join(", ", missing)}");
    }

    public IEnumerator<string> GetEnumerator() => unexpected.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
