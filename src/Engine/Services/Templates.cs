using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Functions that build nodes, by path, such as "Effects/Puff".</summary>
public sealed class Templates
{
    readonly Dictionary<string, Func<Node>> builders = [];

    static Templates Current => Context.Current.Get(static () => new Templates());

    /// <summary>Registers a template. A second registration of a path is ignored.</summary>
    public static void Add(string path, Func<Node> build) => Current.builders.TryAdd(path, build);
    public static bool Has(string? path) => path != null && Current.builders.ContainsKey(path);

    /// <summary>Builds a new node, not yet in the scene; null for an unknown path.</summary>
    public static Node? Create(string path) => Current.builders.GetValueOrDefault(path)?.Invoke();
}
