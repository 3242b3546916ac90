using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Quests;

/// <summary>A record of a configuration. It names its keys once, for reading and for writing.</summary>
public abstract class StoryRecord
{
    /// <summary>A key that the table lacks leaves its property as it is.</summary>
    /// <exception cref="FormatException">A required key is missing, or a value is of the wrong kind.</exception>
    public void SetHashtable(Table table) => Describe(new(table, isWriting: false));

    public Table ToHashtable()
    {
        var table = new Table();
        Describe(new(table, isWriting: true));
        return table;
    }

    protected abstract void Describe(RecordKeys keys);
}

/// <summary>Each operation takes a property's value and returns what the property is to hold: the value read, or the same one when writing.</summary>
public readonly struct RecordKeys(Table table, bool isWriting)
{
    public bool IsWriting => isWriting;

    public void Require(params ReadOnlySpan<string> keys)
    {
        foreach (string key in keys)
            if (!isWriting && table[key] == null) throw Fault(key, "is missing");
    }

    /// <summary>Where the first key stands, the second must too.</summary>
    public void RequirePair(string first, string second)
    {
        if (table.Has(first)) Require(second);
    }

    public string Text(string key, string value) => IsRead(key, value) ? table.GetText(key) : value;

    public int Int(string key, int value) => !IsRead(key, value) ? value
        : table.GetNumber(key, double.NaN) == table.GetInt(key) ? table.GetInt(key) : throw Fault(key, "is no whole number");

    /// <param name="missing">Read where the table lacks the key.</param>
    public int Int(string key, int value, int missing) => Int(key, isWriting ? value : missing);

    /// <summary>Written under the first key. A record may have it under the second instead.</summary>
    public int Int(string key, string otherKey, int value) =>
        Int(isWriting || double.IsFinite(table.GetNumber(key, double.NaN)) ? key : otherKey, value);

    public float Float(string key, float value)
    {
        if (!IsRead(key, value)) return value;
        float read = (float)table.GetNumber(key, double.NaN);
        return float.IsFinite(read) ? read : throw Fault(key, "is no number");
    }

    public double Number(string key, double value)
    {
        if (!IsRead(key, value)) return value;
        double read = table.GetNumber(key, double.NaN);
        return double.IsFinite(read) ? read : throw Fault(key, "is no number");
    }

    public bool Bool(string key, bool value) => !IsRead(key, value) ? value
        : table.GetBool(key, true) == table.GetBool(key, false) ? table.GetBool(key) : throw Fault(key, "is neither true nor false");

    /// <param name="missing">Read where the table lacks the key.</param>
    public bool Bool(string key, bool value, bool missing) => Bool(key, isWriting ? value : missing);

    public T Choice<T>(string key, T value) where T : struct, Enum
    {
        int number = Int(key, Convert.ToInt32(value, null));
        var chosen = (T)Enum.ToObject(typeof(T), number);
        return Enum.IsDefined(chosen) ? chosen : throw Fault(key, $"names an unknown {typeof(T).Name}, {number}");
    }

    public Vector2 Place(string x, string y, Vector2 value) => new(Float(x, value.X), Float(y, value.Y));

    /// <summary>A place of whole numbers.</summary>
    public Vector2 Cell(string x, string y, Vector2 value) => new(Int(x, (int)value.X), Int(y, (int)value.Y));

    /// <summary>A record whose keys stand in this very table.</summary>
    public void Flat(StoryRecord record)
    {
        if (!isWriting) record.SetHashtable(table);
        else foreach (var (key, value) in record.ToHashtable()) table[key] = value;
    }

    public T Record<T>(string key, T value) where T : StoryRecord, new() => Nested(key, value, Read<T>, record => record.ToHashtable())!;

    /// <summary>A table of its own that something else reads and writes; null is written as such.</summary>
    public T? Nested<T>(string key, T? value, Func<Table, T> read, Func<T, Table> write) where T : class
    {
        if (!isWriting) return table[key] is Table nested ? read(nested) : value;
        table[key] = value == null ? null : write(value);
        return value;
    }

    public List<T> Records<T>(string key, List<T> value) where T : StoryRecord, new() => List(key, value, Read<T>, record => record.ToHashtable());

    public List<string> Texts(string key, List<string> value) => IsRead(key, value.ToList<object?>()) ? [.. table.GetAll<string>(key)] : value;

    public List<Vector2> Cells(string key, List<Vector2> value) => List(key, value,
        cell => new((float)cell.GetNumber("ct_x"), (float)cell.GetNumber("ct_y")), cell => new Table { ["ct_x"] = cell.X, ["ct_y"] = cell.Y });

    public List<T> List<T>(string key, List<T> value, Func<Table, T> read, Func<T, Table> write)
    {
        if (!isWriting) return table[key] == null ? value : [.. table.GetAll<Table>(key).Select(read)];
        table[key] = value.Select(item => (object?)write(item)).ToList();
        return value;
    }

    /// <summary>A fault in a nested record is told with the ids of all that hold it.</summary>
    T Read<T>(Table nested) where T : StoryRecord, new()
    {
        var record = new T();
        try { record.SetHashtable(nested); }
        catch (FormatException fault) when (table.Has("id")) { throw new FormatException($"{table.GetText("id")}: {fault.Message}"); }
        return record;
    }

    bool IsRead(string key, object value)
    {
        if (isWriting) table[key] = value;
        return !isWriting && table[key] != null;
    }

    FormatException Fault(string key, string what) => new(table.Has("id") ? $"{table.GetText("id")}: \"{key}\" {what}" : $"\"{key}\" {what}");
}
