/*
 * Reads the achievements and their levels from the configuration's table and can write them out as
 * JSON. The config builds its sorted list once, when it is constructed, and each record names its
 * keys in Describe. Progress is not held here: the manager keeps it in the profile and finds a
 * level's status by achievement id and level index.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

/// <summary>What an achievement counts. The numbers stand in the configuration.</summary>
public enum GameAchievementType { Buildings, Coins, Connections, BuildingsUpgrate, Steps, Games, Wins, BuildingsID, Decor }

public sealed class GameAchievementConfig(Table data) : BaseGameConfig(FileName, data)
{
    public const string FileName = "default-puzzle_gameachivment";

    /// <summary>By their sort numbers.</summary>
    public List<GameAchievement> List { get; } =
        [.. new RecordKeys(data, isWriting: false).Records<GameAchievement>("achivment", []).OrderBy(achievement => achievement.SortNumber)];

    public bool IsEmpty => List.Count == 0;

    protected override bool OffersNothing => IsEmpty;

    public List<string> GetListIds() => List.ConvertAll(achievement => achievement.Id);
    /// <summary>
    /// Ignores case and returns the first match, or null when there is none.
    /// </summary>
    public GameAchievement? GetDesc(string id) => List.Find(achievement => achievement.Id.Equals(id, StringComparison.OrdinalIgnoreCase));
    public override string GetJsonData() =>
        Json.Write(new Table { ["achivment"] = List.ConvertAll(achievement => achievement.ToHashtable()) }, pretty: true);

    /// <summary>
    /// The new one goes to the end whatever its SortNumber, since sorting happens only when the
    /// list is first read.
    /// </summary>
    public GameAchievement AddNew()
    {
        List.Add(new());
        return List[^1];
    }
}

/// <summary>A long goal in several levels.</summary>
public sealed class GameAchievement : StoryRecord
{
    /// <summary>Closed when the prizes of all its levels are taken.</summary>
    public enum AchievemenStatus { Active, Closed }

    /// <summary>
    /// Part of each status key, so two achievements with the same id would share their statuses.
    /// </summary>
    public string Id { get; set; } = "";
    public string TitleId { get; set; } = "";
    public string IconId { get; set; } = "";
    public int SortNumber { get; set; }
    public GameAchievementType Type { get; set; }

    /// <summary>The kind of map object that <see cref="GameAchievementType.BuildingsID"/> counts.</summary>
    public string BuildingID { get; set; } = "";

    /// <summary>
    /// The order matters: the second level of "a" has its status under "a_1", so inserting or
    /// moving levels hands stored statuses to different ones.
    /// </summary>
    public List<GameAchievementLevel> Levels { get; set; } = [];

    public bool IsEmpty => Levels.Count == 0;

    public GameAchievementLevel AddNew()
    {
        Levels.Add(new());
        return Levels[^1];
    }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("sortNumber", "type");
        SortNumber = keys.Int("sortNumber", SortNumber);
        Type = (GameAchievementType)keys.Int("type", (int)Type); // an unknown one counts nothing
        Id = keys.Text("id", Id);
        TitleId = keys.Text("titleId", TitleId);
        IconId = keys.Text("iconId", IconId);
        BuildingID = keys.Text("buildingID", BuildingID);
        Levels = keys.Records("listLevels", Levels);
    }
}

/// <summary>
/// Holds only the goal. A status missing from the profile reads as 0, which is Active.
/// </summary>
public sealed class GameAchievementLevel : StoryRecord
{
    /// <summary>Not reached; reached; its prize taken. The numbers are stored in the profile.</summary>
    public enum LevelStatus { Active, Done, Closed }

    /// <summary>
    /// Reached as soon as progress is at least this, so a level left at 0 counts as reached at the
    /// next status update.
    /// </summary>
    public int Count { get; set; }
    public int Prize { get; set; }
    public string InfoId { get; set; } = "test_info";

    protected override void Describe(RecordKeys keys)
    {
        Count = keys.Int("count", Count);
        Prize = keys.Int("prizeSafe", "prize", Prize);
        InfoId = keys.Text("infoId", InfoId);
    }
}
