using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap;
using static SparkVale.Quests.GameAchievementLevel;

namespace SparkVale.Quests;

/// <summary>
/// Counts what the player does in town, and notes which levels of the achievements are reached. It works on the profile's own record, so
/// what the configuration doesn't name is kept. Nothing is paid for them.
/// </summary>
/// <param name="countInTown">How many map objects of a kind stand in the player's town.</param>
public sealed class GameAchievementManager(Func<string, int> countInTown)
{
    const string Statuses = "status", Values = "values", Connected = "connected", Show = "AchievShow";

    /// <summary>The counters' names in the profile.</summary>
    static readonly Dictionary<GameAchievementType, string> counters = new()
    {
        [GameAchievementType.Buildings] = "built",
        [GameAchievementType.Coins] = "coins",
        [GameAchievementType.Connections] = "connected",
        [GameAchievementType.BuildingsUpgrate] = "buildingsUpgrate",
        [GameAchievementType.Steps] = "steps",
        [GameAchievementType.Games] = "game",
        [GameAchievementType.Wins] = "win",
        [GameAchievementType.Decor] = "decor",
    };

    public GameAchievementConfig Config { get; private set; } = new([]);

    /// <summary>Some level has been reached.</summary>
    public bool HasAchiev => Config.List.Exists(achievement => Reached(achievement) > 0);

    /// <summary>True once it has been set, to whatever.</summary>
    public bool AchievShow
    {
        get => State.Player.UsedGameAchivments?.Has(Show) == true;
        set => Change(record => record[Show] = value);
    }

    public void Load() => Config = BaseGameConfig.LoadOrNone(GameAchievementConfig.FileName, data => new GameAchievementConfig(data));

    public void Reset()
    {
        State.Player.UsedGameAchivments = null;
        Load();
        Change(static _ => { });
    }

    /// <summary>Counts what has happened to a map object of the player's.</summary>
    public void On(TownNews news, MapObject thing)
    {
        if (thing.Map.Owner.IsVisited || news is TownNews.Built or TownNews.Upgraded && !thing.Kind.NeedSalute) return;
        if (news == TownNews.Placed && thing.Kind is { IsDecoration: true, Road: false }) Add(GameAchievementType.Decor);
        else if (news == TownNews.Upgraded) Add(GameAchievementType.BuildingsUpgrate);
        else if (news == TownNews.Built && !thing.Kind.IsDecoration) Add(GameAchievementType.Buildings);
    }

    /// <summary>Counts what the player has built in no time. What the story puts there ready-made is no work of theirs, nor is a new skin.</summary>
    public void OnBuildingProcessCompleted(MapObject thing)
    {
        if (thing is { Kind: { Upgradeable: true, IsDecoration: false }, CurrentLevel.Level: > 0 }) Add(GameAchievementType.Buildings);
    }

    /// <summary>What is counted on the board reaches no level until the statuses are next updated.</summary>
    public void Add(GameAchievementType counter, int count = 1)
    {
        AddValue(counters[counter], count);
        if (counter is not (GameAchievementType.Games or GameAchievementType.Wins or GameAchievementType.Steps)) UpdateStatus();
    }

    /// <summary>Each kind of building counts once.</summary>
    public void AddConnectCount(string buildingID, int count)
    {
        if (Part(Connected)?.Has(buildingID) == true) return;
        Change(record => ((Table)record[Connected]!)[buildingID] = true);
        Add(GameAchievementType.Connections, count);
    }

    public int GetValue(string key) => Part(Values)?.GetInt(key) ?? 0;

    public void AddValue(string key, int count)
    {
        int sum = (int)Math.Clamp((long)GetValue(key) + count, 0, int.MaxValue);
        Change(record => ((Table)record[Values]!)[key] = sum);
    }

    public int Progress(GameAchievement achievement) => achievement.Type == GameAchievementType.BuildingsID ? countInTown(achievement.BuildingID)
        : counters.TryGetValue(achievement.Type, out string? counter) ? GetValue(counter) : 0;

    /// <param name="id">The achievement's id, "_" and the level's index.</param>
    public LevelStatus GetStatus(string id) => (LevelStatus)(Part(Statuses)?.GetInt(id) ?? 0);

    public void SetStatus(string id, LevelStatus status) => Change(record => ((Table)record[Statuses]!)[id] = (int)status);

    /// <summary>How many of its levels are reached. A level stays so when the map objects that it has counted are gone.</summary>
    public int Reached(GameAchievement achievement) => Keys(achievement).Count(key => GetStatus(key) != LevelStatus.Active);

    public GameAchievement.AchievemenStatus Status(GameAchievement achievement) => Keys(achievement).All(key => GetStatus(key) == LevelStatus.Closed)
        ? GameAchievement.AchievemenStatus.Closed : GameAchievement.AchievemenStatus.Active;

    /// <summary>The first level whose prize is not taken, else the last; null when it has none.</summary>
    public GameAchievementLevel? CurentLevel(GameAchievement achievement) =>
        achievement.Levels.Zip(Keys(achievement)).FirstOrDefault(level => GetStatus(level.Second) != LevelStatus.Closed).First
        ?? achievement.Levels.LastOrDefault();

    /// <summary>The levels that are reached and whose prize is not taken.</summary>
    public int GetAchievementsDoneCount()
    {
        UpdateStatus();
        return Config.List.SelectMany(Keys).Count(key => GetStatus(key) == LevelStatus.Done);
    }

    public void UpdateStatus()
    {
        foreach (var achievement in Config.List)
            foreach (var (level, key) in achievement.Levels.Zip(Keys(achievement)))
                if (GetStatus(key) == LevelStatus.Active && Progress(achievement) >= level.Count) SetStatus(key, LevelStatus.Done);
    }

    static IEnumerable<string> Keys(GameAchievement achievement) => achievement.Levels.Select((_, index) => $"{achievement.Id}_{index}");

    static Table? Part(string name) => State.Player.UsedGameAchivments?[name] as Table;

    static void Change(Action<Table> change)
    {
        var record = State.Player.UsedGameAchivments ?? [];
        foreach (string part in (ReadOnlySpan<string>)[Statuses, Values, Connected]) record[part] = record.Get(part, new Table());
        change(record);
        State.Player.UsedGameAchivments = record;
    }
}
