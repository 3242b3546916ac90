using System.Globalization;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>A count that begins anew once a day. All such counts share one day; each notices for itself that a new one has begun.</summary>
public abstract class TimeInterval : Component
{
    const string Stamp = "lastTotalDayVisit";

    protected int current;

    /// <summary>The stamp of the day for which this count stands.</summary>
    string Counted => $"{Stamp}-{GetType().Name}";

    public virtual int GetCurrent => 1;

    /// <summary>Whether the count is out of use, and stays at its beginning.</summary>
    public virtual bool Check() => true;

    public virtual void Load()
    {
        if (Check())
        {
            ResetParam();
            return;
        }
        current = GetCurrent;
        // A day far ahead was written by a clock that was wrong then.
        if (Math.Abs((Scene.Clock.LocalNow - DateTime.FromBinary(GetTime())).TotalDays) >= 1) ResetTime();
        if (Prefs.Platform.Get(Counted, "") == Day) return;
        ResetParam();
        Prefs.Platform.Set(Counted, Day);
    }

    public virtual void ResetParam() { }
    public virtual void Save(int curr) { }
    public virtual bool IsReady() => true;

    public virtual void Clear()
    {
        ResetParam();
        ResetTime();
    }

    public virtual void PlusOneView() => Save(++current);

    /// <summary>When the day of all counts began, as <see cref="DateTime.ToBinary"/> writes it.</summary>
    public long GetTime()
    {
        if (!long.TryParse(Day, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long time)) ResetTime();
        return long.Parse(Day, CultureInfo.InvariantCulture);
    }

    public void ResetTime() => Prefs.Platform.Set(Stamp, Scene.Clock.LocalNow.ToBinary().ToString(CultureInfo.InvariantCulture));

    protected internal override void OnPaused(bool isPaused)
    {
        if (isPaused) Load();
    }

    static string Day => Prefs.Platform.Get(Stamp, "");
}
