using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

/// <summary>A quest of the story: the levels that have to be won for it, and the building that it is about, if any.</summary>
public sealed record PuzzleQuest(string Id, string Building, int FirstLevel, int LastLevel);

/// <summary>The story as the configuration tells it.</summary>
public sealed class GameQuestsConfig(Table data) : BaseGameConfig(Name, data)
{
    const string Name = "default_quests";

    readonly Dictionary<string, PuzzleQuest> quests = data.GetAll<Table>("quest").SelectMany(puzzle => puzzle.GetAll<Table>("quests"))
        .Select(Read).ToDictionary(quest => quest.Id);

    public static GameQuestsConfig Load() => LoadInGame(Name, data => new GameQuestsConfig(data));

    /// <summary>Null for a quest that this story does not have.</summary>
    public PuzzleQuest? GetQuestById(string id) => quests.GetValueOrDefault(id);

    /// <summary>The quest that a player is at who has come to this level; null after the last one.</summary>
    public PuzzleQuest? QuestAt(int level)
    {
        foreach (var quest in quests.Values)
            if (level <= quest.LastLevel) return quest;
        return null;
    }

    static PuzzleQuest Read(Table quest)
    {
        int[] levels = [.. quest.GetAll<Table>("levels").Select(level => Number(level.GetText("id")))];
        return new(quest.GetText("id"), quest.GetText("initBuilding"), levels.FirstOrDefault(), levels.LastOrDefault());
    }

    /// <summary>The number that players know a level by.</summary>
    static int Number(string id) => int.TryParse(id.TrimStart('X', '0'), out int number) ? number : 0;
}
