using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Adapters;

/// <summary>
/// Collects the results of one visit to the board and keeps them in a store, until the quests read them in the town. Each level counts with
/// its latest result.
/// </summary>
public sealed class Match3ResultAdapter
{
    public const string Store = "match3Result";

    readonly List<LevelResult> levelsComplete = [], levelsFail = [];
    int usedLife;

    /// <summary>The levels won in this visit.</summary>
    public IReadOnlyList<LevelResult> LevelsComplete => levelsComplete;

    public void SendLevelResult(LevelResult result, QuestType questType, int usedLives, string eventId)
    {
        if (levelsComplete.Contains(result) || levelsFail.Contains(result)) return;
        levelsComplete.RemoveAll(IsSameLevel);
        levelsFail.RemoveAll(IsSameLevel);
        (result.Result != 0 ? levelsComplete : levelsFail).Add(result);
        usedLife += usedLives;
        var table = new Table
        {
            ["QuestType"] = (int)questType,
            ["UsedLives"] = usedLife,
            ["LevelsComplete"] = JsonHelper.ToJson(levelsComplete.ToArray()),
            ["LevelsFail"] = JsonHelper.ToJson(levelsFail.ToArray()),
        };
        if (eventId != "") table["EventId"] = eventId;
        var store = Prefs.Load(Store);
        store.SetData(table);
        store.Save();

        bool IsSameLevel(LevelResult other) => other.LevelId == result.LevelId;
    }

    /// <summary>The visit is over. The store stays for its reader.</summary>
    public void ClearData()
    {
        levelsComplete.Clear();
        levelsFail.Clear();
        usedLife = 0;
    }
}
