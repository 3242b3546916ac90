using System.Text.Encodings.Web;
using System.Text.Json;

namespace SparkVale.Foundation;

/// <summary>Arrays of plain records as JSON text, by the names of their fields: {"Items":[...]}.</summary>
public static class JsonHelper
{
    static readonly JsonSerializerOptions compact = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    static readonly JsonSerializerOptions pretty = new(compact) { WriteIndented = true };

    public static string ToJson<T>(T[] items, bool prettyPrint = false) =>
        JsonSerializer.Serialize(new Wrapper<T>(items), prettyPrint ? pretty : compact);

    /// <summary>Null when the text holds no such array. Nulls in it are left out.</summary>
    public static T[]? FromJson<T>(string json)
    {
        try { return JsonSerializer.Deserialize<Wrapper<T>>(json, compact)?.Items?.Where(item => item != null).ToArray(); }
        catch (Exception error) when (error is JsonException or ArgumentException) { return null; } // the second: half a surrogate pair
    }

    sealed record Wrapper<T>(T[]? Items);
}
