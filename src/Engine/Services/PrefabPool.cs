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
    const int LeastGrowth = 10;

    readonly int growth;
    readonly Node root;
    readonly Queue<Node> free = [];
    readonly HashSet<Node> lent = [];

    /// <param name="resize">It begins with so many nodes, and grows by as many, or by ten if that is more, when none is free.</param>
    /// <param name="root">The parent of new nodes.</param>
    public PrefabPool(string template, int resize, int max, Node root)
    {
        if (!Templates.Has(template)) throw new ArgumentException("New pool prefab NULL!");
        Prefab = template;
        growth = Math.Max(resize, LeastGrowth);
        MaxPoolSize = max;
        this.root = root;
        ResizePool(resize);
    }

    /// <summary>The path of its template.</summary>
    public string Prefab { get; }

    /// <summary>The size that its maker expects at most. It is no limit: whoever asks gets a node.</summary>
    public int MaxPoolSize { get; }

    /// <summary>Adds one free node.</summary>
    public void CreateInstance()
    {
        var made = Templates.Create(Prefab)!;
        foreach (var component in made.GetAll<IPoolObject>())
        {
            component.Pool = this;
            component.POReset();
        }
        made.IsActive = false;
        root.Add(made);
        free.Enqueue(made);
    }

    /// <summary>Adds so many free nodes.</summary>
    public void ResizePool(int size)
    {
        for (int i = 0; i < size; i++) CreateInstance();
    }

    /// <summary>Makes sure that at least so many nodes are free.</summary>
    public void CheckInstanceCount(int size) => ResizePool(size - free.Count);

    /// <summary>Takes the node that has been free for longest. It is still inactive: the caller positions and activates it.</summary>
    public Node GetFree()
    {
        while (true)
        {
            if (free.Count == 0) ResizePool(growth);
            var taken = free.Dequeue();
            if (!taken.IsAlive) continue; // destroyed with its parent
            lent.Add(taken);
            foreach (var component in taken.GetAll<IPoolObject>()) component.POGet();
            return taken;
        }
    }

    /// <summary>
    /// Takes a node back. It stays where and as it is: <see cref="PrefabPoolManager.RemoveInstance(Node)"/> also puts it out of sight. False
    /// when it isn't lent out, as when it is returned twice.
    /// </summary>
    public bool Release(Node node)
    {
        if (!lent.Remove(node)) return false;
        if (!node.IsAlive) return true;
        foreach (var component in node.GetAll<IPoolObject>()) component.POReset();
        free.Enqueue(node);
        return true;
    }

    /// <summary>Destroys all its nodes, lent ones too.</summary>
    public void RemoveAll()
    {
        foreach (var node in (Node[])[.. free, .. lent]) node.DestroyNow();
        free.Clear();
        lent.Clear();
    }
}
