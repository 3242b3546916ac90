using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace SparkVale.Engine;

/// <summary>
/// All motions, as read from motion.json. Properties are named as in the file, whose `how` explains them. The file counts y upward and
/// angles anticlockwise; loading converts them to the scene's directions.
/// </summary>
public sealed class MotionBook
{
    public JsonElement How { get; set; }
    public required MotionRules Rules { get; init; }
    public required Dictionary<string, string[]> Colours { get; init; }
    public required Dictionary<string, Spray> Sprays { get; init; }
    public required Dictionary<string, Motion> Motions { get; init; }

    internal Glaze[] Glazes { get; private set; } = [];

    /// <summary>The colour for nodes that have none of their own.</summary>
    internal Glaze Plain { get; private set; } = null!;

    /// <param name="isLow">Applies low.json, for slow machines.</param>
    public static MotionBook Load(string folder, bool isLow = false) =>
        Read(File.ReadAllText(Path.Combine(folder, "motion.json")), isLow ? File.ReadAllText(Path.Combine(folder, "low.json")) : null);

    /// <param name="changes">JSON of the same form, whose values replace those of <paramref name="json"/>.</param>
    public static MotionBook Read(string json, string? changes = null)
    {
        if (changes != null) json = Merge(JsonNode.Parse(json)!, JsonNode.Parse(changes)!).ToJsonString();
        var book = JsonSerializer.Deserialize(json, MotionFormat.Default.MotionBook)!;
        book.Prepare();
        return book;
    }

    public bool Has(string name) => Motions.ContainsKey(name);

    public Motion this[string name] => Motions.TryGetValue(name, out var motion) ? motion : throw new KeyNotFoundException($"No motion '{name}'");

    void Prepare()
    {
        Glazes = [.. Colours.Select((colour, i) => new Glaze(colour.Key, i, [.. colour.Value.Select(SKColor.Parse)]))];
        Plain = Glazes[^1];
        foreach (var spray in Sprays.Values) spray.Prepare(this);
        foreach (var (name, motion) in Motions.ToArray())
        {
            motion.Prepare(name, this);
            foreach (string other in motion.Also) Motions.Add(other, motion);
        }
    }

    internal Glaze Glaze(string? colour)
    {
        foreach (var glaze in Glazes) if (glaze.Name == colour) return glaze;
        return Plain;
    }

    static JsonNode Merge(JsonNode whole, JsonNode changes)
    {
        if (whole is not JsonObject to || changes is not JsonObject from) return changes.DeepClone();
        foreach (var (name, change) in from)
            to[name] = change == null ? null : to[name] is { } old ? Merge(old.DeepClone(), change) : change.DeepClone();
        return to;
    }
}

/// <summary>Settings that several motions share.</summary>
/// <param name="Cell">Points from cell to cell.</param>
/// <param name="CascadeSpeed">The speed of breaks, gatherings and flights for each step of a cascade; later steps use the last.</param>
/// <param name="Ripple">Seconds from chip to chip of a match.</param>
/// <param name="LastBlasts">Seconds between the blasts of a won level.</param>
/// <param name="LandStart">Seconds from the end of a fall to the squash.</param>
/// <param name="LandEach">Seconds of further delay for each chip above.</param>
/// <param name="LandPower">The power of the squash, and what each cell fallen adds.</param>
/// <param name="Stretch">The stretch of a fast chip: per point it moves in a sixtieth of a second, and the maximum.</param>
/// <param name="Blend">Seconds in which a motion that was cut off fades into what comes next.</param>
/// <param name="Particles">The most particles that exist at once.</param>
public sealed record MotionRules(
    float Cell, float[] CascadeSpeed, float Ripple, float LastBlasts, float LandStart, float LandEach, float[] LandPower, float[] Stretch,
    float Blend, int Particles);

/// <summary>The description of one motion: its roles, its length, and its parts, sounds and events.</summary>
public sealed class Motion
{
    public string Name { get; private set; } = "";
    public string[] Also { get; set; } = [];
    public required string Roles { get; init; }
    public string? Group { get; set; }
    public string? Note { get; set; }
    public required float Length { get; init; }
    public float? Report { get; set; }
    public bool Loop { get; set; }
    public float Fade { get; set; }
    public bool Anywhere { get; set; }
    public float Prewarm { get; set; }
    public bool Real { get; set; }
    public bool Cascade { get; set; }
    public float[]? Pace { get; set; }
    public Wave? Wave { get; set; }
    public required MotionPart[] Parts { get; init; }
    public Timed[] Sounds { get; set; } = [];
    public Timed[] Events { get; set; } = [];

    [JsonIgnore] public string[] RoleNames { get; private set; } = [];

    internal void Prepare(string name, MotionBook book)
    {
        Name = name;
        RoleNames = Roles.Split(", ");
        foreach (var part in Parts) part.Prepare(this, book);
    }

    internal int Role(string name) =>
        RoleNames.Contains(name) ? Array.IndexOf(RoleNames, name) : throw new JsonException($"{Name} has no role '{name}'");
}

/// <summary>A ring that grows and reaches one cell after the other.</summary>
/// <param name="End">Its radius in cells after <paramref name="Time"/>.</param>
/// <param name="Push">How hard it pushes chips that stay, by their distance from the nearest chip that is removed.</param>
public sealed record Wave(float Start, float Time, float End = 0, Curve? Push = null)
{
    /// <summary>Seconds until the wave reaches that distance. Cells beyond <see cref="End"/> are reached at its end.</summary>
    /// <param name="furthest">Where a wave without an end of its own ends.</param>
    public float Reaches(float cells, float furthest) => Start + Time * Math.Min(1, cells / (End > 0 ? End : Math.Max(1, furthest)));
}

/// <summary>A sound or event and its time in the motion: [name, seconds].</summary>
[JsonConverter(typeof(TimedReader))]
public readonly record struct Timed(string Name, float Time);

sealed class TimedReader : JsonConverter<Timed>
{
    public override Timed Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        reader.Read();
        string name = reader.GetString()!;
        reader.Read();
        float time = reader.GetSingle();
        reader.Read();
        return new(name, time);
    }

    public override void Write(Utf8JsonWriter writer, Timed value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>Generated at build time: reflection at start-up would take longer than reading the file.</summary>
[JsonSourceGenerationOptions(JsonSerializerDefaults.Web, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(MotionBook))]
sealed partial class MotionFormat : JsonSerializerContext;
