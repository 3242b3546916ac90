using System.Text.Encodings.Web;
using System.Text.Json;

namespace SparkVale.Foundation;

/// <summary>JSON texts as tables and lists. Every number is a double; one that is too large for that is null.</summary>
public static class Json
{
    static readonly JsonDocumentOptions reading = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <exception cref="JsonException">Not JSON; the message names the line.</exception>
    public static object? Parse(string text)
    {
        using var document = JsonDocument.Parse(text.TrimStart('\uFEFF'), reading); // the mark that some editors put before a text
        return Value(document.RootElement);
    }

    /// <summary>Null when there is no text, or when it isn't JSON.</summary>
    public static object? TryParse(string? text)
    {
        try { return text == null ? null : Parse(text); }
        // The other two come of half a surrogate pair, escaped or as it stands.
        catch (Exception error) when (error is JsonException or InvalidOperationException or ArgumentException) { return null; }
    }

    public static string Write(object? value, bool pretty = false)
    {
        using var text = new MemoryStream();
        using (var writer = new Utf8JsonWriter(text, new() { Indented = pretty, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            Write(writer, value);
        return System.Text.Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }

    static object? Value(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var table = new Table();
                foreach (var property in element.EnumerateObject()) table[property.Name] = Value(property.Value);
                return table;
            case JsonValueKind.Array:
                var list = new List<object?>(element.GetArrayLength());
                foreach (var item in element.EnumerateArray()) list.Add(Value(item));
                return list;
            case JsonValueKind.String: return element.GetString();
            case JsonValueKind.Number: return element.TryGetDouble(out double number) && double.IsFinite(number) ? number : null;
            case JsonValueKind.True: return true;
            case JsonValueKind.False: return false;
            default: return null;
        }
    }

    static void Write(Utf8JsonWriter writer, object? value)
    {
        switch (value)
        {
            case Table table:
                writer.WriteStartObject();
                foreach (var (key, entry) in table)
                {
                    writer.WritePropertyName(FormattableString.Invariant($"{key}"));
                    Write(writer, entry);
                }
                writer.WriteEndObject();
                break;
            case System.Collections.IList list:
                writer.WriteStartArray();
                foreach (object? item in list) Write(writer, item);
                writer.WriteEndArray();
                break;
            default: JsonSerializer.Serialize(writer, value, value?.GetType() ?? typeof(object)); break;
        }
    }
}
