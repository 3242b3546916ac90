namespace SparkVale.Engine;

/// <summary>A component that is told when its node leaves the pool and comes back.</summary>
public interface IPoolObject
{
    /// <summary>Set when the node is created.</summary>
    PrefabPool? Pool { get; set; }

    /// <summary>The node was taken from the pool, and is about to be positioned and activated.</summary>
    void POGet();

    /// <summary>The node was created, or returned to the pool.</summary>
    void POReset();

    /// <summary>For whoever destroys the node; the pools do not call it.</summary>
    void PODestroy() { }
}

/// <summary>Inactive nodes of one template, kept for reuse, since building them anew for each effect would cost too much.</summary>
public sealed class PrefabPool
{
    const int Growth = 10;

    readonly string template;
    readonly Node root;
    readonly Queue<Node> free = [];
    readonly HashSet<Node> all = [];

    public PrefabPool(string template, int size, Node root)
    {
        if (!Templates.Has(template)) throw new ArgumentException($"New pool prefab NULL! ('{template}')");
        (this.template, this.root) = (template, root);
        ResizePool(size);
    }

    /// <summary>Adds so many new nodes.</summary>
    public void ResizePool(int size)
    {
        for (int i = 0; i < size; i++)
        {
            var made = Templates.Create(template)!;
            made.IsActive = false;
            root.Add(made);
            all.Add(made);
            foreach (var component in made.GetInChildren<IPoolObject>(inactiveToo: true)) component.Pool = this;
            Release(made);
        }
    }

    /// <summary>Makes sure that at least so many nodes are free.</summary>
    public void CheckInstanceCount(int size) => ResizePool(size - free.Count);

    /// <summary>Takes a node. It is still inactive: the caller positions and activates it.</summary>
    public Node GetFree()
    {
        while (true)
        {
            if (free.Count == 0) ResizePool(Growth);
            var taken = free.Dequeue();
            if (!taken.IsAlive) continue; // destroyed with its parent
            foreach (var component in taken.GetInChildren<IPoolObject>(inactiveToo: true)) component.POGet();
            return taken;
        }
    }

    public void Release(Node node)
    {
        foreach (var component in node.GetInChildren<IPoolObject>(inactiveToo: true)) component.POReset();
        node.IsActive = false;
        node.SetParent(root);
        free.Enqueue(node);
    }

    public void RemoveAll()
    {
        foreach (var node in all) node.DestroyNow();
        all.Clear();
        free.Clear();
    }
}

/// <summary>The pools of all templates.</summary>
public sealed class PrefabPoolManager : MonoSingleton<PrefabPoolManager>
{
    const int FirstSize = 5;

    readonly Dictionary<string, PrefabPool> pools = [];
    readonly Dictionary<Node, PrefabPool> lent = [];

    /// <summary>The template's pool as it is, or a new one with so many nodes.</summary>
    public PrefabPool CreatePool(string template, int size)
    {
        if (!Templates.Has(template)) throw new ArgumentException($"Pool registration error: prefab is Null! ('{template}')");
        return GetPool(template) ?? (pools[template] = new(template, size, Node));
    }

    /// <summary>Creates the pool before it is needed, or tops it up to so many free nodes.</summary>
    public PrefabPool CreateStartPool(string template, int size)
    {
        var pool = CreatePool(template, size);
        pool.CheckInstanceCount(size);
        return pool;
    }

    public PrefabPool? GetPool(string template) => pools.GetValueOrDefault(template);

    /// <summary>Adds so many nodes to the template's pool, if it has one.</summary>
    public void ResizePoolRow(string template, int size) => GetPool(template)?.ResizePool(size);

    /// <summary>Destroys all its nodes, lent ones too. The pool stays.</summary>
    public void ClearPool(string template) => GetPool(template)?.RemoveAll();

    public Node GetFree(string template)
    {
        var pool = CreatePool(template, FirstSize);
        var taken = pool.GetFree();
        lent[taken] = pool;
        return taken;
    }

    /// <summary>Returns a node to its pool. False when it isn't lent out, as when it is returned twice.</summary>
    public bool RemoveInstance(Node instance)
    {
        if (!lent.Remove(instance, out var pool)) return false;
        if (instance.IsAlive) pool.Release(instance);
        return true;
    }

    public void ClearAll()
    {
        foreach (var pool in pools.Values) pool.RemoveAll();
        pools.Clear();
        lent.Clear();
    }
}
