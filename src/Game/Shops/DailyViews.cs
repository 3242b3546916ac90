using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Shops;

/// <summary>Counts on this device how often something is shown in a day. A day's count starts at 1.</summary>
/// <param name="key">Of the count in <see cref="Prefs.Platform"/>.</param>
public abstract class DailyViews(string key) : TimeInterval
{
    public override int GetCurrent => Prefs.Platform.Get(key, 1);

    /// <summary>The count of today. A game that stays open overnight notices the new day here.</summary>
    protected int Today
    {
        get
        {
            if (Check()) ResetParam();
            current = GetCurrent;
            BeginDay();
            return current;
        }
    }

    public override bool Check() => !Prefs.Platform.HasKey(key);
    public override void ResetParam() => Save(current = 1);
    public override void Save(int curr) => Prefs.Platform.Set(key, curr);
    public override void PlusOneView() => Save(current = Today + 1);
}
