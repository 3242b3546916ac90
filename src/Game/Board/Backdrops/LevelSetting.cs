using System.Text.Json;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Where a level is played, and who from the town is glad when it is won.</summary>
/// <param name="Host">A role, as portraits are named.</param>
public sealed record LevelSetting(Scenery Scenery, string Host)
{
    const string Linnea = "girlAssistant";

    /// <summary>By the number that the configurations give a citizen.</summary>
    static readonly Dictionary<int, string> roles = new()
    {
        [0] = "bernardo", [1] = "warehouseKeeper", [3] = "danyTheHelper", [9] = "astrologer", [11] = "collector", [12] = Linnea,
        [13] = "councillor", [14] = "goddess", [15] = "miller", [16] = "warlock", [18] = "librarian", [29] = "watchmaker",
    };

    /// <summary>A level of the story takes the quarter of its puzzle and the citizen of its quest; the night rounds are the watchman's.</summary>
    public static LevelSetting Of(LoadMatch3Game entry) => entry.QuestType switch
    {
        QuestType.Finisher => new(Scenery.QuietNight, "warlock"),
        QuestType.GameEvent => new(Scenery.OrchardRow, "warehouseKeeper"),
        _ => Context.Current.Get(static () => new StoryLevels(Read())).Settings.GetValueOrDefault(entry.LevelPath) ?? new(Scenery.All[0], Linnea),
    };

    public string Portrait(string mien) => $"{Host}_portrait_{mien}";

    sealed record StoryLevels(Dictionary<string, LevelSetting> Settings);

    static Dictionary<string, LevelSetting> Read()
    {
        var settings = new Dictionary<string, LevelSetting>();
        using var story = JsonDocument.Parse(Content.Bytes("default_quests", ".json") ?? "{}"u8.ToArray());
        foreach (var (number, puzzle) in List(story.RootElement, "quest").Index())
            foreach (var quest in List(puzzle, "quests"))
            {
                string host = quest.TryGetProperty("initChar", out var citizen) ? roles.GetValueOrDefault(citizen.GetInt32(), Linnea) : Linnea;
                foreach (var level in List(quest, "levels")) settings[level.GetProperty("id").ToString()] = new(Scenery.All[number % Scenery.All.Length], host);
            }
        return settings;

        static JsonElement[] List(JsonElement owner, string name) => owner.TryGetProperty(name, out var list) ? [.. list.EnumerateArray()] : [];
    }
}
