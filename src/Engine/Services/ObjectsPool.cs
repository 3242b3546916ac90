namespace SparkVale.Engine;

public interface IPoolable
{
    /// <summary>It was taken from the pool.</summary>
    void Init();

    /// <summary>It was put into the pool.</summary>
    void Release();
}

/// <summary>Plain objects, kept for reuse. The last one in is the first one out.</summary>
public sealed class ObjectsPool<T> where T : IPoolable
{
    readonly Stack<T> free = [];
    Func<T> create = static () => throw new InvalidOperationException("The pool is used before its Init");

    /// <summary><see cref="Init"/> has to follow.</summary>
    public ObjectsPool() { }

    public ObjectsPool(Func<T> callback, int baseSize) => Init(callback, baseSize);

    public void Init(Func<T> callback, int baseSize)
    {
        create = callback;
        for (int i = 0; i < baseSize; i++)
            if (callback() is { } item) Put(item);
    }

    public void Put(T item)
    {
        item.Release();
        free.Push(item);
    }

    public T Get()
    {
        var item = free.Count > 0 ? free.Pop() : create();
        item.Init();
        return item;
    }
}
