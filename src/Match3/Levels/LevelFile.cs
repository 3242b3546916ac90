/*
 * Turns JSON text into a GameFieldDescription and back. Reading passes a size limit, the
 * deserializer and then LevelRules.Check, and the first of them to object supplies the one
 * LevelFault that comes out. Its line is found by LineOf, or taken from the JsonException. Both
 * directions use the options of LevelJson, so fields with default values are left out on writing.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace SparkVale.MatchGame;

/// <summary>Reads and writes the text of a level file. A file with a fault is refused as a whole, before anything is built from it.</summary>
public static class LevelFile
{
    /// <summary>A full board takes some 20 KB.</summary>
    const int MostBytes = 1 << 20;

    public static bool TryRead(
        string file, string json, [NotNullWhen(true)] out GameFieldDescription? level, [NotNullWhen(false)] out LevelFault? fault)
    {
        level = null;
        byte[] bytes = Encoding.UTF8.GetBytes(json);
        fault = bytes.Length > MostBytes ? new LevelFault(file, 1, "file", $"is larger than {MostBytes >> 10} KB") : null;
        if (fault != null) return false;
        try
        {
            level = JsonSerializer.Deserialize(bytes, LevelJson.Default.GameFieldDescription);
            // FirstOrDefault pulls a single fault through Select, so LineOf scans the bytes once
            // however many faults there are.
            fault = level == null ? new LevelFault(file, 1, "file", "is empty") : LevelRules.Check(level)
                .Select(found => new LevelFault(file, LineOf(bytes, found.Field), found.Field, found.Reason)).FirstOrDefault();
        }
        catch (JsonException error)
        {
            string field = error.Path is null or "$" ? "file" : error.Path.TrimStart('$', '.');
            fault = new LevelFault(file, (int)(error.LineNumber ?? 0) + 1, field, "is not what a level file holds there");
        }
        // The rules judge a level that is already set; it is cleared so that just one of the two
        // results is non-null.
        if (fault != null) level = null;
        return level != null;
    }

    public static string Write(GameFieldDescription level) => JsonSerializer.Serialize(level, LevelJson.Default.GameFieldDescription);

    /// <summary>The line of a field, or of the innermost record around it that the file has.</summary>
    static int LineOf(byte[] json, string field)
    {
        var reader = new Utf8JsonReader(json);
        // Index is the next entry of an open list, or -1 for a record.
        var path = new Stack<(string Place, int Index)>();
        string place = "";
        long best = 0;
        int longest = 0;
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.PropertyName)
            {
                // The root's place is empty, so a dot is put only before names below it.
                place = path.Peek().Place + (path.Count > 1 ? "." : "") + reader.GetString();
                continue;
            }
            if (reader.TokenType is JsonTokenType.EndArray or JsonTokenType.EndObject)
            {
                path.Pop();
                continue;
            }
            if (path.TryPeek(out var list) && list.Index >= 0)
            {
                place = $"{list.Place}[{list.Index}]";
                path.Pop();
                path.Push((list.Place, list.Index + 1));
            }
            // The added dot lets the whole field match, and the next character must end a name or
            // index: m_Ice[3] fits m_Ice[3].m_row, m_Ic does not. If m_row is left out of the
            // file, the line of m_Ice[3] stands.
            if (place.Length > longest && (field + ".").StartsWith(place, StringComparison.Ordinal) && ".[".Contains((field + ".")[place.Length]))
                (longest, best) = (place.Length, reader.TokenStartIndex);
            if (reader.TokenType is JsonTokenType.StartArray or JsonTokenType.StartObject)
                path.Push((place, reader.TokenType == JsonTokenType.StartArray ? 0 : -1));
        }
        return 1 + json.AsSpan(0, (int)best).Count((byte)'\n');
    }
}

[JsonSourceGenerationOptions(IncludeFields = true, MaxDepth = 16, RespectNullableAnnotations = true,
    DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(GameFieldDescription))]
sealed partial class LevelJson : JsonSerializerContext;
