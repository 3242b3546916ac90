using System.Runtime.CompilerServices;

namespace SparkVale.Engine;

/// <summary>The pools of all templates.</summary>
public sealed class PrefabPoolManager : MonoSingleton<PrefabPoolManager>
{
    const int UsualResize = 5, UsualMaxSize = 1000;

    readonly Dictionary<string, PrefabPool> pools = [];

    /// <summary>The pool of each node that <see cref="GetFree"/> has handed out. It keeps no destroyed node in memory.</summary>
    readonly ConditionalWeakTable<Node, PrefabPool> origins = [];

    /// <summary>The template's pool as it is, or a new one.</summary>
    public PrefabPool CreatePool(string template, int resize = UsualResize, int maxSize = UsualMaxSize)
    {
        if (!Templates.Has(template)) throw new ArgumentException("Pool registration error: prefab is Null!");
        return GetPool(template) ?? (pools[template] = new(template, resize, maxSize, Node));
    }

    /// <summary>Creates the pool before it is needed, or tops it up to so many free nodes.</summary>
    public PrefabPool CreateStartPool(string template, int resize, int maxSize = UsualMaxSize)
    {
        var pool = CreatePool(template, resize, maxSize);
        pool.CheckInstanceCount(resize);
        return pool;
    }

    public PrefabPool? GetPool(string template) => pools.GetValueOrDefault(template);

    /// <summary>Adds so many nodes to the template's pool, if it has one.</summary>
    public void ResizePoolRow(string template, int resize) => GetPool(template)?.ResizePool(resize);

    /// <summary>Destroys all its nodes, lent ones too. The pool stays.</summary>
    public void ClearPool(string template) => GetPool(template)?.RemoveAll();

    public Node GetFree(string template)
    {
        var pool = CreatePool(template);
        var taken = pool.GetFree();
        origins.TryAdd(taken, pool);
        if (taken.Parent == null) taken.SetParent(Node);
        return taken;
    }

    /// <summary>The same, for whoever needs a component of the node.</summary>
    public T? GetFree<T>(string template) where T : class => GetFree(template).Get<T>();

    public bool RemoveInstance(Component component) => RemoveInstance(component.Node);

    /// <summary>
    /// Returns a node to the pool that its <see cref="IPoolObject"/> names, or else to the one that it came from, and keeps it here, inactive.
    /// </summary>
    /// <returns>False when it names no pool, or isn't lent out.</returns>
    /// <exception cref="ArgumentException">The node came from none of these pools.</exception>
    public bool RemoveInstance(Node instance)
    {
        var pool = instance.Get<IPoolObject>() is { } pooled ? pooled.Pool
            : origins.TryGetValue(instance, out var origin) ? origin
            : throw new ArgumentException($"'{instance.Name}' came from no pool");
        if (pool?.Release(instance) != true) return false;
        if (!instance.IsAlive) return true;
        instance.IsActive = false;
        instance.SetParent(Node);
        return true;
    }

    public void ClearAll()
    {
        foreach (var pool in pools.Values) pool.RemoveAll();
        pools.Clear();
        origins.Clear();
    }
}
