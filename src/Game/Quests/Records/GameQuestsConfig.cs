using System.Text;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Quests.PuzzleQuestRewardDescription;

namespace SparkVale.Quests;

/// <summary>
/// The story. A copy lies in the player's folder and is renewed between puzzles, so that an update or a trial never changes the puzzle
/// that is being played. A copy that is damaged, or names what the game lacks, gives way to the story that ships with the game.
/// </summary>
/// <param name="hasLevel">Whether there is a level of this name.</param>
/// <param name="hasBuilding">Whether there is a kind of map object with this identifier.</param>
public sealed class GameQuestsConfig(Func<string, bool> hasLevel, Func<string, bool> hasBuilding) : BaseGameConfig(Name, [])
{
    const string Name = "default_quests", CacheFile = Name + ".json";

    readonly Dictionary<string, int> levelNumbers = [];
    string loadedText = "";

    /// <summary>By their sort numbers.</summary>
    public List<Puzzle> Puzzles { get; private set; } = [];

    /// <summary>All levels, in the order in which the player counts them.</summary>
    public List<QuestLevel> Levels { get; private set; } = [];

    public bool IsEmpty => Puzzles.Count == 0;

    static IFiles Files => Context.Current.Get<IFiles>();

    public Puzzle? GetPuzzleById(string id) => Puzzles.Find(puzzle => puzzle.ID.Equals(id, StringComparison.OrdinalIgnoreCase));
    public PuzzleQuest? GetQuestById(string id) => Puzzles.SelectMany(puzzle => puzzle.Quests).FirstOrDefault(quest => quest.ID == id);
    public List<string> GetListIds() => Puzzles.ConvertAll(puzzle => puzzle.ID);

    /// <summary>From 1 on; 0 for a level that is not in the story.</summary>
    public int NumberOf(string levelId) => levelNumbers.GetValueOrDefault(levelId);

    public Puzzle AddNewPuzzle()
    {
        Puzzles.Add(new());
        return Puzzles[^1];
    }

    public void Sort() => Puzzles = [.. Puzzles.OrderBy(puzzle => puzzle.SortNumber)];

    public override string GetJsonData() =>
        Json.Write(new Table { ["quest"] = Puzzles.ConvertAll(puzzle => puzzle.ToHashtable()) }, pretty: true);

    /// <summary>Where there is no copy one is made, but what the server has sent is played until the next load.</summary>
    public void LoadDataFromCache()
    {
        string copy = Guarded(() => Encoding.UTF8.GetString(Files.Read(CacheFile) ?? []));
        if (TryLoad(CacheFile, copy)) return;
        OverwritingFromResourcesToCache();
        if (copy == "") TryLoadServed();
    }

    /// <summary>Loads the freshest story, a trial's or the built-in one, and keeps it as the copy.</summary>
    public void OverwritingFromResourcesToCache()
    {
        Log.Info("OverwritingFromResourcesToCache");
        if (!TryLoadTrial()) LoadDataFromResources();
        if (IsEmpty) return;
        Guarded(() =>
        {
            byte[] text = Encoding.UTF8.GetBytes(loadedText);
            if (!text.AsSpan().SequenceEqual(Files.Read(CacheFile))) Files.Replace(CacheFile, text);
            return "";
        });
    }

    /// <summary>As a rule there is nothing to fall back on, so a missing level or building is left to be passed over when it is met.</summary>
    public void LoadDataFromResources()
    {
        if (TryGetFromResources(Name) is not "" and var builtIn) TryLoad(Name, builtIn, isStrict: false);
        else if (!TryLoadServed()) TryLoadTrial();
    }

    public static void ForceClearQuestCache() => Files.Delete(CacheFile);

    /// <exception cref="FormatException">The message names the culprit; the story stays as it was.</exception>
    public void ParseJsonData(string jsonData) => Take(Parse(jsonData), jsonData);

    bool TryLoadServed() => TryLoad("the server's reply", Context.Current.Find<IGameServer>()?.GetConfig(Name) ?? "");
    bool TryLoadTrial() => TryLoad($"{TrialFolder}/{CacheFile}", Guarded(() => TryGetFromAbTest(Name)));

    bool TryLoad(string source, string text, bool isStrict = true)
    {
        if (text == "") return false;
        if (text == loadedText) return true;
        try
        {
            var puzzles = Parse(text);
            if (isStrict && text != TryGetFromResources(Name)) RequireKnownNames(puzzles);
            Take(puzzles, text);
            return true;
        }
        catch (FormatException fault)
        {
            Log.Error($"The story in {source} is left out: {fault.Message}");
            return false;
        }
    }

    static List<Puzzle> Parse(string text)
    {
        var table = Json.TryParse(text) as Table ?? throw new FormatException("it is cut off, or no JSON");
        var puzzles = new RecordKeys(table, isWriting: false).Records<Puzzle>("quest", []);
        if (puzzles.Count == 0) throw new FormatException("it has no puzzles");

        // Puzzles, quests and levels share the keys of the saved progress.
        HashSet<string> ids = [];
        foreach (var puzzle in puzzles)
        {
            if (puzzle.IsEmpty) throw new FormatException($"{puzzle.ID} has no quests");
            foreach (string id in (string[])[puzzle.ID, .. puzzle.GetListIds(), .. puzzle.Quests.SelectMany(quest => quest.GetListIds())])
                if (id == "" || id.StartsWith("__", StringComparison.Ordinal) || !ids.Add(id))
                    throw new FormatException($"{puzzle.ID}: the id '{id}' is empty, reserved or used twice");
        }
        return puzzles;
    }

    void RequireKnownNames(List<Puzzle> puzzles)
    {
        foreach (var puzzle in puzzles)
        {
            RequireBuilding(puzzle.ID, puzzle.Reward.BuildingInfo.Id);
            foreach (var quest in puzzle.Quests)
            {
                RequireBuilding(quest.ID, quest.InitBuilding);
                // The id of a custom reward names a scene.
                if (quest.Reward.Type != RewardType.Custom) RequireBuilding(quest.ID, quest.Reward.BuildingInfo.Id);
                if (quest.Reward is { Type: RewardType.Location, Location: var location } && !GameLocationsManager.OpensInTurn(location))
                    throw new FormatException($"{quest.ID}: there is no location {location}");
                if (quest.Levels.Find(level => !hasLevel(level.ID)) is { } unknown)
                    throw new FormatException($"{quest.ID}: there is no level '{unknown.ID}'");
            }
        }

        void RequireBuilding(string owner, string id)
        {
            if (id != "" && !hasBuilding(id)) throw new FormatException($"{owner}: there is no building '{id}'");
        }
    }

    void Take(List<Puzzle> puzzles, string text)
    {
        (Puzzles, loadedText) = (puzzles, text);
        Sort();
        Levels = [.. Puzzles.SelectMany(puzzle => puzzle.Quests).SelectMany(quest => quest.Levels)];
        levelNumbers.Clear();
        foreach (var level in Levels) levelNumbers[level.ID] = levelNumbers.Count + 1;
    }

    /// <summary>A disk that fails costs the copy, never the story.</summary>
    static string Guarded(Func<string> access)
    {
        try { return access(); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{CacheFile}: {fault.Message}");
            return "";
        }
    }
}
