using System.Collections;
using System.Globalization;

namespace SparkVale.Foundation;

/// <summary>
/// Keys and values of any kind: the form in which saves and configurations are held. A value keeps its exact kind, so a byte
/// is not found by who asks for an int.
/// </summary>
public sealed class Table : IEnumerable<KeyValuePair<object, object?>>
{
    readonly Dictionary<object, object?> entries;

    public Table() : this(0) { }

    internal Table(int capacity) => entries = new(capacity, KeyComparer.Only);

    public int Count => entries.Count;
    public IEnumerable<object> Keys => entries.Keys;

    /// <summary>Null when there is no such key.</summary>
    public object? this[object key]
    {
        get => entries.GetValueOrDefault(key);
        set => entries[key] = value;
    }

    public bool Has(object key) => entries.ContainsKey(key);
    public bool Remove(object key) => entries.Remove(key);
    public void Clear() => entries.Clear();

    /// <summary>The value, or 0, false or null where there is none.</summary>
    /// <exception cref="InvalidCastException">A value of another kind stands there.</exception>
    public T? Get<T>(object key) => this[key] switch
    {
        null => default,
        T value => value,
        var other => throw new InvalidCastException($"\"{key}\" holds a {other.GetType().Name}, not a {typeof(T).Name}"),
    };

    /// <summary>The value, if one of exactly this kind stands there. So one bad value in a save costs no more than itself.</summary>
    public T Get<T>(object key, T otherwise) => this[key] is T value ? value : otherwise;

    /// <summary>Any kind of number, or its decimal text: people write both into configurations.</summary>
    public double GetNumber(object key, double otherwise = 0) => this[key] switch
    {
        double value => value,
        string text => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : otherwise,
        bool or char or DateTime or null => otherwise,
        IConvertible number => number.ToDouble(CultureInfo.InvariantCulture),
        _ => otherwise,
    };

    /// <summary>As <see cref="GetNumber"/>, for whole numbers.</summary>
    public int GetInt(object key, int otherwise = 0) =>
        GetNumber(key, double.NaN) is var number and >= int.MinValue and <= int.MaxValue ? (int)number : otherwise;

    /// <summary>A whole number or its decimal text; one with a fraction counts as none.</summary>
    public int GetWhole(object key, int otherwise = 0) =>
        int.TryParse(GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    /// <summary>The text, or the text of a number.</summary>
    public string GetText(object key, string otherwise = "") => this[key] switch
    {
        string text => text,
        bool or char or DateTime or null => otherwise,
        IConvertible number => number.ToString(CultureInfo.InvariantCulture),
        _ => otherwise,
    };

    public bool GetBool(object key, bool otherwise = false) => this[key] switch
    {
        bool value => value,
        string text => bool.TryParse(text, out bool value) ? value : otherwise,
        _ => otherwise,
    };

    /// <summary>What a list holds of this kind; nothing where there is no list.</summary>
    public IEnumerable<T> GetAll<T>(object key) => (this[key] as List<object?> ?? []).OfType<T>();

    /// <summary>A new table with the entries of both; where both have a key, the other's counts.</summary>
    public Table With(Table other)
    {
        var all = new Table();
        foreach (var (key, value) in this) all[key] = value;
        foreach (var (key, value) in other) all[key] = value;
        return all;
    }

    public Dictionary<object, object?>.Enumerator GetEnumerator() => entries.GetEnumerator();
    IEnumerator<KeyValuePair<object, object?>> IEnumerable<KeyValuePair<object, object?>>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Keys come from outside too: stirred with a seed of this run, nobody can choose them so that all fall into one place.</summary>
    sealed class KeyComparer : IEqualityComparer<object>
    {
        public static readonly KeyComparer Only = new();

        public new bool Equals(object? one, object? other) => one!.Equals(other);

        public int GetHashCode(object key) => key switch
        {
            string text => text.GetHashCode(),
            long number => Stir(number),
            ulong number => Stir((long)number),
            double number => Stir(BitConverter.DoubleToInt64Bits(number + 0.0)), // -0 is 0
            DateTime time => Stir(time.Ticks),
            _ => HashCode.Combine(key.GetHashCode()),
        };

        static int Stir(long bits) => HashCode.Combine((int)bits, (int)(bits >> 32));
    }
}
