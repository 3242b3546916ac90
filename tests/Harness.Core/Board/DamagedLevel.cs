/*
 * Turns a valid level into text whose fields may hold nonsense. Write copies the level, makes one
 * to five random changes by reflection and writes the copy out again. Each change starts at a
 * random public field and descends through objects and arrays until something is replaced by an
 * invented value of the same declared type. One seeded Random drives every choice, so the same
 * level and seed damage the same places.
 */
using System.Reflection;
using System.Text.Json;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>A level file as a careless editor or a bad download would leave it: any field may hold anything of its type.</summary>
public sealed class DamagedLevel
{
    static readonly int[] extremes = [int.MinValue, -2, -1, 99, 108, 1001, 1_000_000, int.MaxValue - 1, int.MaxValue];
    static readonly string[] texts = ["", "0", "1", "2", "{0", "<b>", "m3_lesson_box", new('w', 2000)];
    static readonly JsonSerializerOptions fields = new() { IncludeFields = true };

    readonly Random random;

    DamagedLevel(int seed) => random = new(seed);

    /// <summary>The text of the level with a few changes. The level itself stays as it is.</summary>
    public static string Write(GameFieldDescription level, int seed)
    {
        var damage = new DamagedLevel(seed);
        // The round trip through text gives a deep copy, so the changes made in place below never
        // reach the caller's level.
        var copy = JsonSerializer.Deserialize<GameFieldDescription>(LevelFile.Write(level), fields)!;
        for (int wounds = 1 + damage.random.Next(5); wounds > 0; wounds--) damage.ChangeField(copy);
        string text = LevelFile.Write(copy);
        return damage.OneIn(30) ? text.Remove(damage.random.Next(text.Length), 1) : text;
    }

    void ChangeField(object record)
    {
        var field = Pick(record.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance));
        field.SetValue(record, Change(field.GetValue(record), field.FieldType));
    }

    object? Change(object? value, Type type)
    {
        // Nulls, value types and strings are replaced whole. Any other object is mostly changed in
        // place, and the same instance goes back into its field.
        if (value == null || type.IsValueType || value is string) return Invent(type);
        if (OneIn(15)) return OneIn(2) ? null : Invent(type);
        if (value is Array list) return ChangeList(list, type.GetElementType()!);
        ChangeField(value);
        return value;
    }

    Array ChangeList(Array list, Type entry)
    {
        var entries = list.Cast<object?>().ToList();
        int at = random.Next(entries.Count);
        // A list as long as the board has cells changes its length in only 4 rolls of 200, others
        // in 4 of 20. An empty list can only gain an entry, because the other cases read index 0.
        switch (entries.Count == 0 ? 0 : random.Next(entries.Count == GameFieldDescription.Cells ? 200 : 20))
        {
            case 0 or 1: entries.Add(Invent(entry)); break;
            case 2: entries.RemoveAt(at); break;
            // Repeated objects are one instance, so a later change to one shows in all of them.
            case 3: entries.AddRange(Enumerable.Repeat(entries[at], Pick([1, 2, 300, 3000]))); break;
            case > 50 when entries[at] is ElementDescription element: // something else in the same place
                entries[at] = (ElementDescription)Invent(entry) with { m_Row = element.m_Row, m_Column = element.m_Column };
                break;
            default: entries[at] = Change(entries[at], entry); break;
        }
        return ToArray(entries, entry);
    }

    /// <summary>Mostly likely, or too little would get past the reader.</summary>
    object Invent(Type type)
    {
        if (type == typeof(int)) return OneIn(8) ? Pick(extremes) : random.Next(OneIn(2) ? 4 : 13);
        if (type == typeof(bool)) return OneIn(2);
        if (type == typeof(float)) return Pick([0, 0.5f, -3, float.MaxValue]);
        if (type == typeof(string)) return Pick(texts);
        if (type.IsEnum) return OneIn(25) ? Enum.ToObject(type, Pick(extremes)) : Pick([.. Enum.GetValues(type).Cast<object>()]);
        if (type.GetElementType() is { } entry) return ToArray([.. Enumerable.Range(0, random.Next(3)).Select(_ => Invent(entry))], entry);
        object record = Activator.CreateInstance(type)!;
        // One field in six keeps what the constructor gave it.
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
            if (!OneIn(6)) field.SetValue(record, Invent(field.FieldType));
        return record;
    }

    static Array ToArray(List<object?> entries, Type entry)
    {
        // Reflection refuses an object[] for a typed array field, so the array must have the exact
        // entry type.
        var list = Array.CreateInstance(entry, entries.Count);
        for (int i = 0; i < entries.Count; i++) list.SetValue(entries[i], i);
        return list;
    }

    bool OneIn(int times) => random.Next(times) == 0;
    T Pick<T>(T[] list) => list[random.Next(list.Length)];
}
