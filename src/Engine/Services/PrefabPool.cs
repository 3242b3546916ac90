namespace SparkVale.Engine;

/// <summary>A component that wants to know when its thing leaves the pool and comes back.</summary>
public interface IPoolObject
{
    /// <summary>Handed out: about to be placed and activated.</summary>
    void POGet();

    /// <summary>Made, or handed back.</summary>
    void POReset();
}

/// <summary>Things of one template that are kept for reuse, asleep, since building them anew for each effect would cost too much.</summary>
public sealed class PrefabPool
{
    const int Growth = 10;

    readonly string template;
    readonly Node root;
    readonly Queue<Node> free = [];
    readonly HashSet<Node> all = [];

    public PrefabPool(string template, int size, Node root)
    {
        if (!Templates.Has(template)) throw new ArgumentException($"Pool registration error: prefab is Null! ('{template}')");
        (this.template, this.root) = (template, root);
        ResizePool(size);
    }

    /// <summary>Makes so many more.</summary>
    public void ResizePool(int size)
    {
        for (int i = 0; i < size; i++)
        {
            var made = Templates.Create(template)!;
            made.IsActive = false;
            root.Add(made);
            all.Add(made);
            Release(made);
        }
    }

    /// <summary>Sees to it that at least so many are free.</summary>
    public void CheckInstanceCount(int size) => ResizePool(size - free.Count);

    /// <summary>Still asleep: whoever takes it places and activates it.</summary>
    public Node GetFree()
    {
        while (true)
        {
            if (free.Count == 0) ResizePool(Growth);
            var taken = free.Dequeue();
            if (!taken.IsAlive) continue; // it went with whatever it was left on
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

    /// <summary>Makes the pool before it is needed, or tops it up to so many free things.</summary>
    public PrefabPool CreateStartPool(string template, int size)
    {
        if (pools.TryGetValue(template, out var pool)) pool.CheckInstanceCount(size);
        else pools[template] = pool = new(template, size, Node);
        return pool;
    }

    public Node GetFree(string template)
    {
        if (!pools.TryGetValue(template, out var pool)) pool = CreateStartPool(template, FirstSize);
        var taken = pool.GetFree();
        lent[taken] = pool;
        return taken;
    }

    /// <summary>Takes a thing back. False when it isn't lent, as when it comes back a second time.</summary>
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
