using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

/// <summary>"faces.json": under the name of each face, the terms of the dialog lines that are said with it, in every language.</summary>
public sealed class FacesConfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "faces";

    readonly Dictionary<string, Face> faces = Enum.GetValues<Face>()
        .SelectMany(face => data.GetAll<string>($"{face}").Select(term => (term, face))).ToDictionary();

    /// <summary>A line that is not listed is said warmly.</summary>
    public Face Of(string term) => faces.GetValueOrDefault(term, Face.Warm);
}
