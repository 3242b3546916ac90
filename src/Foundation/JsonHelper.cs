using System.Globalization;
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
        Converters = { new WholeNumbers() },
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

    /// <summary>Other writers may write a 3 as 3.0 or 3e0, also for a value of an enumeration.</summary>
    sealed class WholeNumbers : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type == typeof(int) || type.IsEnum;

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(WholeNumber<>).MakeGenericType(type))!;
    }

    sealed class WholeNumber<T> : JsonConverter<T> where T : struct
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            int whole = reader.TryGetInt32(out int plain) ? plain
                : reader.GetDouble() is >= int.MinValue and <= int.MaxValue and var number ? (int)number : throw new JsonException();
            return type.IsEnum ? (T)Enum.ToObject(type, whole) : (T)(object)whole;
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(Convert.ToInt32(value, CultureInfo.InvariantCulture));
    }
}
