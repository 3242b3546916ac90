using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Social;

/// <summary>An achievement of the platform's game services.</summary>
/// <param name="count">With which it is complete.</param>
/// <param name="perDayCount">Above 0 it counts the days in a row on which so much was reached.</param>
public sealed record Achievement(string id, int count, int perDayCount = 0)
{
    public int earnedCount => Math.Clamp(State.Player.Get<Table?>(Achievements.Key, null)?.Get(GameState.Hash(id), 0) ?? 0, 0, count);
}

/// <summary>Counts the platform's achievements in the profile. A desktop has no service to report them to: progress goes to the log.</summary>
public sealed class Achievements(IReadOnlyList<Achievement> achievements) : Component, IFrame
{
    /// <summary>Counts the hours played.</summary>
    public static Achievement PlayTwoDays { get; } = new("play_2_days", 48);

    internal const string Key = "achievements";

    const string PlayTimeKey = "playtime";
    const float Tick = 60, Retry = 5, Hour = 3600, LongestPlayTime = 48 * Hour;

    bool isInitialized;

    /// <summary>When the play time was last noted, on the scene's clock. Null after a pause: then the next tick only begins to count.</summary>
    double? prevUpdateTime;

    /// <summary>Seconds until the next tick.</summary>
    double timer;

    static Achievements? Ready => Context.Current.Find<Achievements>() is { isInitialized: true } ready ? ready : null;
    static Table Data => State.Player.Keep(Key);

    IReadOnlyList<Achievement> All => achievements;

    /// <summary>Each time the player's profile is ready: what was played under another one is not counted for it.</summary>
    public void Initialize() => (isInitialized, prevUpdateTime) = (true, Scene.Clock.Now);

    /// <summary>Null when it is complete or unknown.</summary>
    public static Achievement? GetAchievement(string id) => Ready?.All.FirstOrDefault(open => open.id == id && open.earnedCount < open.count);

    public static void Increment(string id, int incrementCount)
    {
        if (incrementCount > 0) IncrementAchievement(id, incrementCount);
    }

    /// <param name="incrementCount">With 0, the progress is only stored and logged again.</param>
    static void IncrementAchievement(string id, int incrementCount)
    {
        if (GetAchievement(id) is not { } achievement) return;
        if (achievement.perDayCount > 0)
        {
            incrementCount = CountDay(achievement, incrementCount) - achievement.earnedCount;
            if (incrementCount <= 0) return;
        }
        Data[GameState.Hash(id)] = achievement.earnedCount + Math.Min(incrementCount, achievement.count - achievement.earnedCount);
        State.Player.MarkAsDirty();
        ReportProgress(achievement, incrementCount);
    }

    /// <summary>Progress never goes back.</summary>
    public static void Set(string id, int count) => Increment(id, count - (GetAchievement(id)?.earnedCount ?? 0));

    /// <summary>Where a platform would show its list, the log gets it.</summary>
    public static void ShowUI()
    {
        foreach (var achievement in Ready?.All ?? []) ReportProgress(achievement, 0);
    }

    public static void ReportAllAchievements()
    {
        foreach (var achievement in Ready?.All ?? [])
            if (SocialServiceOld.Authenticated && achievement.earnedCount > 0) ReportProgress(achievement, achievement.earnedCount);
    }

    static void ReportProgress(Achievement achievement, int incrementCount) =>
        Log.Info($"Achievement: {achievement.id} +{incrementCount} ({achievement.earnedCount}/{achievement.count})");

    /// <returns>The days in a row, if today has just become one of them; else 0.</returns>
    static int CountDay(Achievement achievement, int amount)
    {
        string timer = "achievement_" + achievement.id, counterKey = timer + "_counter", daysKey = timer + "_days";
        var (player, store) = (State.Player, Prefs.defaultPrefs);
        int counter = store.Get(counterKey, 0);
        if (player.IsNewDate(timer))
        {
            if (!player.IsNextDay(timer) || counter < achievement.perDayCount) store.Set(daysKey, 0);
            counter = 0;
            player.UpdateEventTime(timer);
        }
        if (counter >= achievement.perDayCount) return 0;
        store.Set(counterKey, counter += amount);
        if (counter < achievement.perDayCount) return 0;
        store.Set(daysKey, store.Get(daysKey, 0) + 1);
        return store.Get(daysKey, 0);
    }

    /// <summary>What was played since the last tick is lost.</summary>
    protected override void OnPaused(bool isPaused) => (prevUpdateTime, timer) = (null, 0);

    public void OnFrame(float seconds)
    {
        if (!isInitialized || (timer -= Scene.Clock.FullDelta) > 0) return;
        timer = State.Player.Synchronized ? Tick : Retry;
        if (!State.Player.Synchronized) return;
        (double? before, prevUpdateTime) = (prevUpdateTime, Scene.Clock.Now);
        double playTime = Data.GetNumber(PlayTimeKey);
        if (before == null || playTime > LongestPlayTime) return;
        Data[PlayTimeKey] = (float)(playTime += Scene.Clock.Now - before.Value);
        State.Player.MarkAsDirty();
        IncrementAchievement(PlayTwoDays.id, Math.Max(0, (int)(playTime / Hour) - PlayTwoDays.earnedCount));
    }
}
