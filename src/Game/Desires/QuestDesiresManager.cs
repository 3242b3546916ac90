using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using static SparkVale.Desires.CharacterDesireState;

namespace SparkVale.Desires;

/// <summary>
/// The life of the desires that quests begin: a timer, a queue, and a few places for active ones, one for each citizen. They are read
/// from the profile with the player's own town and forgotten with it; in between, each change is written at once.
/// </summary>
public abstract class QuestDesiresManager<T>(int activeDesiresMax) where T : DesireDescription, new()
{
    /// <summary>Seconds between two calls of <see cref="UpdateWaitingDesires"/>.</summary>
    public const float Tick = 0.5f;

    static readonly string questKey = new T().Keys.Quest;

    readonly List<T> used = [], active = [];

    /// <summary>In the order in which their timers ran out.</summary>
    readonly List<T> queue = [];

    /// <summary>When their timers run out, in game time: so also while the window is minimised.</summary>
    readonly Dictionary<T, double> timerEnds = [];

    /// <summary>Saved records that can't be read, as they came: the next version may know them.</summary>
    readonly List<object?> unread = [];

    DesiresConfig<T>? config;
    bool isLoaded;

    /// <summary>Also told at each load, for those that were active before.</summary>
    public event Action<T>? OnDesireActivated;

    public event Action<T>? OnDesireConditionUpdated;
    public event Action<T>? OnDesireSatisfied;

    /// <summary>Those that are active or satisfied.</summary>
    public IReadOnlyList<T> ActiveDesires => active;

    /// <summary>All that have begun, in that order.</summary>
    public IReadOnlyList<T> UsedList => used;

    /// <summary>Another one waits for its quest, its timer or its turn.</summary>
    public bool IsAnyToCome => used.Exists(desire => desire.State is OnTimer or Queued) || config?.GetNames().All(HasBegun) == false;

    /// <summary>The one whose reward was taken last.</summary>
    protected T? LastRewarded { get; private set; }

    /// <summary>Their table in the player's profile.</summary>
    protected abstract Table Saved { get; set; }

    static double Now => State.Player.Time.RealTime;

    public void GeneralLoad(DesiresConfig<T> configured) => config = configured;

    /// <summary>The player's own town stands: reads the profile, and takes up what was going on.</summary>
    public void SpecialLoad()
    {
        Reset();
        foreach (object? saved in Saved["data"] as List<object?> ?? [])
        {
            var desire = DesireRecords.TryRead<T>(saved) ?? Mend(saved);
            if (desire == null || HasBegun(desire.QuestId)) unread.Add(saved);
            else used.Add(desire);
        }
        // A clock that was put back makes no wait longer than it was meant to be.
        foreach (var desire in used.Where(desire => desire.State == OnTimer)) timerEnds[desire] = Math.Min(desire.TimerEndTime, Now + desire.Timeout);
        queue.AddRange(used.Where(desire => desire.State is Active or Satisfied));
        queue.AddRange(used.Where(desire => desire.State == Queued));
        LastRewarded = used.FindLast(desire => desire.State == Rewarded);
        isLoaded = true;
        for (int place = 0; place < activeDesiresMax; place++) TryToPopDesire();
    }

    /// <summary>Forgets all that was read. Nothing happens until the next <see cref="SpecialLoad"/>.</summary>
    public void Reset()
    {
        isLoaded = false;
        used.Clear();
        active.Clear();
        queue.Clear();
        timerEnds.Clear();
        unread.Clear();
        LastRewarded = null;
    }

    public bool DoesCharacterHaveDesire(CitizenName character) => active.Exists(desire => desire.Character == character);

    /// <summary>Starts the timer of the quest's desire. A reward that is shown again after a cut starts no second one.</summary>
    /// <returns>Whether the quest has such a desire.</returns>
    public bool OnQuestRewarded(string questId)
    {
        if (!isLoaded || config?.GetById(questId) is not { } configured) return false;
        if (HasBegun(questId) || unread.OfType<Table>().Any(saved => saved.GetText(questKey) == questId)) return true;
        var desire = configured.Copy();
        desire.TimerStartTime = Now;
        desire.TimerEndTime = Now + desire.Timeout;
        desire.State = OnTimer;
        timerEnds[desire] = desire.TimerEndTime;
        used.Add(desire);
        SaveUsed();
        return true;
    }

    /// <summary>Runs the timers, and gives a free place to the next in the queue.</summary>
    public void UpdateWaitingDesires()
    {
        foreach (var desire in used)
        {
            if (desire.State != OnTimer || timerEnds[desire] > Now) continue;
            desire.State = Queued;
            queue.Add(desire);
            TryToPopDesire();
        }
        TryToPopDesire();
    }

    /// <summary>The line in which a citizen asks for a map object.</summary>
    public DialogMessage GetDialogMessageLocalizationKey(CitizenName characterName, string decorationId) =>
        new(characterName, $"character_desire_{characterName}_{decorationId}", deletePrevious: false);

    /// <summary>Makes a desire from the queue active or satisfied, or gives it up.</summary>
    protected abstract void GenerateDesire(T desire);

    /// <summary>A desire that is met counts nothing more, and the log says that it was asked to.</summary>
    protected static bool IsCounting(T desire)
    {
        if (desire.State != Active) Log.Warning("Checked unactive desire for some reason");
        return desire.State == Active;
    }

    /// <summary>Saves an active desire whose count has changed, and tells of it.</summary>
    protected void Progress(T desire)
    {
        SaveUsed();
        Log.Guard(desire.State == Satisfied ? OnDesireSatisfied : OnDesireConditionUpdated, desire);
    }

    /// <summary>Ends an active desire for good, and frees its place.</summary>
    /// <returns>False when it had ended already.</returns>
    protected bool Finish(T desire, CharacterDesireState end)
    {
        if (!active.Remove(desire)) return false;
        desire.State = end;
        if (end == Rewarded) LastRewarded = desire;
        SaveUsed();
        return true;
    }

    /// <summary>Gives a free place to the next in the queue. After a load those that were active stand at its head.</summary>
    protected void TryToPopDesire()
    {
        if (active.Count >= activeDesiresMax || queue.Find(desire => !DoesCharacterHaveDesire(desire.Character)) is not { } next) return;
        queue.Remove(next);
        bool isNew = next.State == Queued;
        if (isNew)
        {
            GenerateDesire(next);
            SaveUsed();
        }
        if (next.State is not (Active or Satisfied)) return;
        active.Add(next);
        Log.Guard(isNew || next.State == Active ? OnDesireActivated : OnDesireSatisfied, next);
    }

    bool HasBegun(string questId) => used.Exists(desire => desire.QuestId == questId);

    /// <summary>A damaged record that still tells its quest, and that its reward is not taken, goes on from the configuration.</summary>
    T? Mend(object? saved)
    {
        if (saved is not Table table || config?.GetById(table.GetText(questKey)) is not { } configured) return null;
        var state = (CharacterDesireState)table.GetInt("state");
        if (state is < OnTimer or > Satisfied) return null;
        var desire = configured.Copy();
        desire.State = state == Satisfied ? Satisfied : Queued;
        return desire;
    }

    /// <summary>The queue is not saved: after a load, those whose time is up join it again with the first tick.</summary>
    void SaveUsed()
    {
        var saved = Saved;
        saved["data"] = (List<object?>)[.. used.Select(Write), .. unread];
        Saved = saved;

        static Table Write(T desire)
        {
            var record = desire.ToHashtable();
            if (desire.State == Queued) record["state"] = (int)OnTimer;
            return record;
        }
    }
}
