using System.Text.Json;
using System.Text.Json.Serialization;

namespace SparkVale.Game.Effects;

/// <summary>How a wish of the board fills the roles of a motion; presets.json explains each word.</summary>
/// <param name="Each">Seconds.</param>
public sealed record EffectPreset(
    string Roles = "View", string? Motion = null, bool Rises = false, string? Begins = null, string? Then = null, string? Sound = null,
    float Each = 0, bool Answers = false, string? With = null, string? Draws = null)
{
    internal string[] RoleNames { get; } = Roles.Split(", ");
}

/// <summary>All wishes that need more than the motion of their name.</summary>
public sealed record EffectPresets(JsonElement How, Dictionary<string, EffectPreset> Presets)
{
    static readonly EffectPreset plain = new();

    public static EffectPresets Load(string folder) =>
        JsonSerializer.Deserialize(File.ReadAllBytes(Path.Combine(folder, "presets.json")), PresetFormat.Default.EffectPresets)!;

    public EffectPreset this[string name] => Presets.GetValueOrDefault(name, plain);
}

[JsonSourceGenerationOptions(JsonSerializerDefaults.Web, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(EffectPresets))]
sealed partial class PresetFormat : JsonSerializerContext;
