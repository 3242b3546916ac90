using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>How things are built that come and go, by their path, such as "Windows/UUI/SettingsWindow".</summary>
public sealed class Templates
{
    readonly Dictionary<string, Func<Node>> builders = [];

    static Templates Current => Context.Current.Get(static () => new Templates());

    /// <summary>Whoever says it again is not heard.</summary>
    public static void Add(string path, Func<Node> build) => Current.builders.TryAdd(path, build);
    public static bool Has(string path) => Current.builders.ContainsKey(path);

    /// <summary>A new thing, not yet on the scene; null when nobody knows how to build it.</summary>
    public static Node? Create(string path) => Current.builders.GetValueOrDefault(path)?.Invoke();
}
