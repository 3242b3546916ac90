using System.Text.Json;
using System.Text.Json.Serialization;

namespace SparkVale.Engine;

/// <param name="Files">For each step, the files of its variants.</param>
/// <param name="Seconds">Its length.</param>
/// <param name="Gap">Seconds between two starts; what is asked for earlier is left out.</param>
/// <param name="Bend">The random variation of the pitch: 0.04 is 4 %.</param>
/// <param name="Duck">Decibels by which the music is lowered while it plays.</param>
/// <param name="Spread">The random variation of the volume.</param>
/// <param name="Again">Decibels by which it is softer when it comes again at once.</param>
/// <param name="Climbs">It then takes the next step, too.</param>
/// <param name="Off">It is switched off: asking for it is no fault, and nothing sounds.</param>
/// <param name="OfBoard">It may have to make room for another of the board's sounds.</param>
/// <param name="Great">It makes room only for others that are great.</param>
sealed record Effect(
    string[][] Files, float Seconds, float Gap, float Bend, bool Loop, float Duck, float Spread, float Again, bool Climbs, bool Off, bool OfBoard, bool Great);

/// <param name="Starts">The seconds at which it may begin.</param>
sealed record Piece(string File, float[] Starts);

/// <param name="Pieces">They take turns.</param>
sealed record MusicSet(Piece[] Pieces, float Fade);

/// <summary>All effects and pieces of music, as listed in sounds.json.</summary>
sealed record SoundIndex(Dictionary<string, Effect> Effects, Dictionary<string, MusicSet> Music)
{
    public static SoundIndex Read(string folder) =>
        JsonSerializer.Deserialize(File.ReadAllBytes(Path.Combine(folder, "sounds.json")), SoundIndexFormat.Default.SoundIndex)!;
}

[JsonSourceGenerationOptions(JsonSerializerDefaults.Web)]
[JsonSerializable(typeof(SoundIndex))]
sealed partial class SoundIndexFormat : JsonSerializerContext;
