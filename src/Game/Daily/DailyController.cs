using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.Game.Daily;

/// <summary>
/// Augusta's calendar: a present for each day in a row. It belongs to the computer, not to the profile. The next present comes after
/// 18 hours and a midnight; after 28 hours and two midnights without the player the streak begins anew.
/// </summary>
public sealed class DailyController(Clock clock)
{
    public const int MINHOUR = 18, MAXHOUR = 28;

    const string DayKey = "CurrentDay", TakenKey = "isTake", LastTakeKey = "LastTake", VisitKey = "lastVisit";

    /// <summary>When the player was last there. The key is older: at first only visits were noted that came before the next present.</summary>
    const string SeenKey = "lastRefused";

    /// <summary>In the profile: the last take, which is saved in one write with its present.</summary>
    const string PaidKey = "paidDailyBonus";

    /// <summary>A take that lies further ahead was made under a wrong clock, and is not waited for.</summary>
    static readonly TimeSpan farAhead = TimeSpan.FromDays(7);

    /// <summary>How often it is noted that the player is there, beside the first moment of each day.</summary>
    static readonly TimeSpan betweenNotes = TimeSpan.FromHours(1);

    public static DailyController Instance => Context.Current.Get<DailyController>();

    public DailyBonusDescription[] Days { get; private set; } = [];

    /// <summary>The day whose present is offered now, or next; from 0.</summary>
    public int CurrentDay { get; private set; }

    /// <summary>There is nothing to take now.</summary>
    public bool IsTake { get; private set; } = true;

    public bool HasCalendar => Store.HasKey(DayKey);

    /// <summary>The last take or new start of the streak, in UTC.</summary>
    public DateTime LastVisit => Moment(Store.Get(VisitKey, ""));

    static DateTime LastSeen => Moment(Store.Get(SeenKey, ""));

    static Prefs.Data Store => Prefs.Platform;

    public void LoadConfig() => Days = BaseGameConfig.LoadOnce(DailyBonusConfig.Name, data => new DailyBonusConfig(data)).Days;

    /// <summary>Reads the calendar, and opens its window if there is a present. Until its tutorial is played only that may ask.</summary>
    /// <param name="isTutorial">The tutorial opens the window itself.</param>
    public void Init(bool isTutorial)
    {
        if (Days.Length == 0 || !(isTutorial || Tutorial.IsTutorialPlayed(Tutorial.Type.DailyBonus))) return;
        Load();
        if (!IsTake && !isTutorial) ShowWindow();
    }

    /// <summary>Reads the calendar: a present waits for a player who knows of them.</summary>
    public bool IsOffered()
    {
        if (Days.Length == 0 || !Tutorial.IsTutorialPlayed(Tutorial.Type.DailyBonus)) return false;
        Load();
        return !IsTake;
    }

    /// <summary>In each frame, also on the board. Time without frames, as in a minimised window, is time without the player.</summary>
    public void NoteVisit()
    {
        if (Days.Length == 0 || !HasCalendar
            || (clock.UtcNow - LastSeen).Duration() < betweenNotes && !DayValidation(clock.UtcNow, LastSeen, days: 1)) return;
        if (DialogsManager.IsWindowActive(DailyBonusWindow.WindowName)) NoteSeen(); // the present on show stays the one to take
        else Load();
    }

    /// <summary>True when today's present has been taken already.</summary>
    public bool CanToTakeReward() => IsTake;

    public void ShowWindow() => DialogsManager.Show<DailyBonusWindow>();

    /// <summary>Credits the present and turns the calendar on; null when there is none to take.</summary>
    /// <param name="owner">The window from which it will fly.</param>
    public Payout? TakeReward(Node owner)
    {
        if (IsTake) return null;
        int next = (CurrentDay + 1) % Days.Length;
        var payout = Payout.Give(owner, Days[CurrentDay].Rewards.Select(Award.Of),
            notePaid: () => State.Player.Set(PaidKey, new Table { [DayKey] = next, [VisitKey] = Stamp(clock.UtcNow) }));
        SaveBonusParams(next, isTake: true, clock.UtcNow);
        return payout;
    }

    /// <summary>Forgets the calendar.</summary>
    public void Clear()
    {
        foreach (string key in (ReadOnlySpan<string>)[DayKey, VisitKey, LastTakeKey, SeenKey]) Store.DeleteKey(key);
        Store.Set(TakenKey, 0);
        if (State.Player.Get<object?>(PaidKey, null) != null) State.Player.Set(PaidKey, null);
    }

    /// <summary>When the next present comes, in UTC.</summary>
    public DateTime Min() => Gettinglimit(MINHOUR, days: 1);

    public double SecondsToNext => (Min() - clock.UtcNow).TotalSeconds;

    /// <summary>When the streak ends at the earliest, in UTC: for who does not come again.</summary>
    public DateTime Max() => Gettinglimit(MAXHOUR, days: 2);

    void Load()
    {
        // The game was closed between the writes of profile and calendar, or the clock was far behind and is right again.
        var paid = State.Player.Get(PaidKey, new Table());
        var paidAt = Moment(paid.GetText(VisitKey));
        if (paidAt > LastVisit && !IsFarAhead(paidAt)) SaveBonusParams(paid.GetInt(DayKey), isTake: true, paidAt);

        bool isKnown = int.TryParse(Store.Get(DayKey, ""), CultureInfo.InvariantCulture, out int day) && day >= 0;
        var lastThere = LastSeen > LastVisit ? LastSeen : LastVisit; // a day without a take is not a missed one
        if (!isKnown || CheckBonusValidation(lastThere, MAXHOUR, days: 2)) SaveBonusParams(0, isTake: false, clock.UtcNow);
        else if (IsFarAhead(LastVisit)) SaveBonusParams(day % Days.Length, Store.Get(TakenKey, 0) != 0, clock.UtcNow);
        else (CurrentDay, IsTake) = (day % Days.Length, Store.Get(TakenKey, 0) != 0 && !CheckBonusValidation(LastVisit, MINHOUR, days: 1));
        NoteSeen();
    }

    void NoteSeen() => Store.Set(SeenKey, Stamp(clock.UtcNow));

    void SaveBonusParams(int day, bool isTake, DateTime moment)
    {
        (CurrentDay, IsTake) = (day, isTake);
        Store.Set(DayKey, day.ToString(CultureInfo.InvariantCulture));
        Store.Set(LastTakeKey, day);
        Store.Set(TakenKey, isTake ? 1 : 0);
        Store.Set(VisitKey, Stamp(moment));
    }

    bool IsFarAhead(DateTime moment) => moment - clock.UtcNow > farAhead;

    /// <summary>Hours are counted in UTC, so that another time zone adds none; midnights are the player's.</summary>
    bool CheckBonusValidation(DateTime since, int hours, int days) =>
        (clock.UtcNow - since).TotalHours > hours && DayValidation(clock.UtcNow, since, days);

    static bool DayValidation(DateTime now, DateTime old, int days) => (now.ToLocalTime().Date - old.ToLocalTime().Date).Days >= days;

    DateTime Gettinglimit(int hours, int days)
    {
        var limit = LastVisit.AddHours(hours);
        if (!DayValidation(limit, LastVisit, days)) limit = limit.ToLocalTime().Date.AddDays(1).AddSeconds(-1).ToUniversalTime();
        return limit < clock.UtcNow ? clock.UtcNow : limit;
    }

    /// <summary>The ticks in UTC, with the highest bit set to say that it was a local time.</summary>
    static string Stamp(DateTime moment) => (moment.Ticks | long.MinValue).ToString(CultureInfo.InvariantCulture);

    /// <summary>What can't be read lies long ago.</summary>
    static DateTime Moment(string stamp) =>
        long.TryParse(stamp, CultureInfo.InvariantCulture, out long bits) && (bits & long.MaxValue) < DateTime.MaxValue.Ticks / 2
            ? new(bits & long.MaxValue, DateTimeKind.Utc) : DateTime.UnixEpoch;
}
