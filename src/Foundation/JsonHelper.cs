using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace SparkVale.Foundation;

/// <summary>Arrays of plain records as JSON text, by the names of their fields: {"Items":[...]}.</summary>
public static class JsonHelper
{
    static readonly JsonSerializerOptions compact = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new WholeNumber() },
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

    /// <summary>Other writers may write a 3 as 3.0 or 3e0.</summary>
    sealed class WholeNumber : JsonConverter<int>
    {
        public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TryGetInt32(out int whole) ? whole
            : reader.GetDouble() is >= int.MinValue and <= int.MaxValue and var number ? (int)number : throw new JsonException();

        public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
    }
}
