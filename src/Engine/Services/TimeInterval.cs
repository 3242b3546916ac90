using System.Globalization;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>A counter that is reset once a day. All such counters share the start of the day; each resets itself when it is loaded.</summary>
public abstract class TimeInterval : Component
{
    const string Stamp = "lastTotalDayVisit";

    protected int current;

    /// <summary>The key under which this counter stores the day that it counts.</summary>
    string Counted => $"{Stamp}-{GetType().Name}";

    /// <summary>Since the shared day began.</summary>
    double TotalDays => (Scene.Clock.LocalNow - DateTime.FromBinary(GetTime())).TotalDays;

    public virtual int GetCurrent => 1;

    /// <summary>Whether there is no count to go on with: then <see cref="Load"/> only resets.</summary>
    public virtual bool Check() => true;

    public virtual void Load()
    {
        if (Check())
        {
            ResetParam();
            return;
        }
        current = GetCurrent;
        Log.Info($"result.TotalDays = {TotalDays}");
        if (!BeginDay()) Log.Info("day did not pass");
    }

    /// <summary>Resets a count of an earlier day.</summary>
    /// <returns>False when the count is one of this day.</returns>
    protected bool BeginDay()
    {
        // A day far ahead was written by a clock that was wrong then.
        bool isOver = Math.Abs(TotalDays) >= 1;
        if (!isOver && Prefs.Platform.Get(Counted, "") == Day) return false;
        ResetParam();
        if (isOver) ResetTime();
        Prefs.Platform.Set(Counted, Day);
        return true;
    }

    public virtual void ResetParam() { }
    public virtual void Save(int curr) { }
    public virtual bool IsReady() => true;

    public virtual void Clear()
    {
        ResetParam();
        ResetTime();
        Prefs.Platform.Set(Counted, Day);
    }

    public virtual void PlusOneView() => Save(++current);

    /// <summary>When the shared day began, in the form of <see cref="DateTime.ToBinary"/>.</summary>
    public long GetTime()
    {
        if (!long.TryParse(Day, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long time) || !IsDate(time)) ResetTime();
        return long.Parse(Day, CultureInfo.InvariantCulture);
    }

    public void ResetTime() => Prefs.Platform.Set(Stamp, Scene.Clock.LocalNow.ToBinary().ToString(CultureInfo.InvariantCulture));

    protected internal override void OnPaused(bool isPaused)
    {
        if (isPaused) Load();
    }

    /// <summary>The two highest bits hold the kind of the date, the others its ticks.</summary>
    static bool IsDate(long time) => (time & long.MaxValue >> 1) <= DateTime.MaxValue.Ticks;

    static string Day => Prefs.Platform.Get(Stamp, "");
}
