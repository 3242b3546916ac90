using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Desires;

/// <summary>Reads the records of all three kinds of desire.</summary>
static class DesireRecords
{
    /// <exception cref="FormatException">The record is damaged.</exception>
    public static T Read<T>(Table table) where T : StoryRecord, new()
    {
        var record = new T();
        record.SetHashtable(table);
        return record;
    }

    /// <summary>For what comes from the profile: null when it is damaged.</summary>
    public static T? TryRead<T>(object? saved) where T : StoryRecord, new()
    {
        try { return Read<T>(saved as Table ?? throw new FormatException("it is no table")); }
        catch (FormatException fault)
        {
            Log.Warning($"A saved {typeof(T).Name} is damaged: {fault.Message}");
            return null;
        }
    }

    /// <summary>A copy that shares nothing with its source.</summary>
    public static T Copy<T>(this T record) where T : StoryRecord, new() => Read<T>(record.ToHashtable());
}
