namespace SparkVale.Engine;

// For callers that keep tweens and chains of work instead of making them anew.
public sealed partial class Tween
{
    /// <summary>Keeps so many objects of each type.</summary>
    public sealed class Pool(int poolSize = 32)
    {
        readonly Dictionary<Type, Stack<object>> stacks = [];

        /// <summary>False when there is no room for it.</summary>
        public bool Put(object item)
        {
            if (!stacks.TryGetValue(item.GetType(), out var stack)) stacks[item.GetType()] = stack = new(poolSize);
            if (stack.Count == poolSize) return false;
            stack.Push(item);
            return true;
        }

        /// <summary>The last one of exactly this type that was put in, or a new one.</summary>
        public T Get<T>(Func<T> creator) where T : class =>
            stacks.TryGetValue(typeof(T), out var stack) && stack.TryPop(out object? item) ? (T)item : creator();
    }

    /// <summary>The same for one type.</summary>
    public sealed class Pool<T>(int capacity, Func<T> callback)
    {
        readonly Stack<T> items = new(capacity);

        public bool Put(T item)
        {
            if (items.Count == capacity) return false;
            items.Push(item);
            return true;
        }

        public T Get() => items.TryPop(out var item) ? item : callback();
    }

    public abstract partial class Base
    {
        /// <summary>Appends to an array of which <paramref name="count"/> places are used, and doubles it when it is full.</summary>
        public static void AddToArray<T>(ref T[]? array, ref int count, T item)
        {
            if (array == null || count == array.Length) Array.Resize(ref array, Math.Max(1, count * 2));
            array[count++] = item;
        }

        /// <summary>Starts the first tweens of an array. One without a target gets this tween's.</summary>
        public void Callback(Base[]? tweens, int count)
        {
            foreach (var tween in tweens.AsSpan(0, count)) tween.Start(tween.target ?? target);
        }

        public static void Callback(Action[]? actions, int count)
        {
            foreach (var action in actions.AsSpan(0, count)) action();
        }

        public static void Callback<T>(Action<T>[]? actions, int count, T value)
        {
            foreach (var action in actions.AsSpan(0, count)) action(value);
        }
    }
}
