using SparkVale.Foundation;

namespace SparkVale.Game.Player;

// What happens once: once a day by the clock on the player's wall, or once in the player's life.
public sealed partial class GameState
{
    public const float DATE_TO_TIME = 86_400, TIME_TO_DATE = 1 / DATE_TO_TIME;

    /// <summary>The number of the day, with its part that has passed. Coarse: it goes on in steps of some minutes.</summary>
    public float Today => (float)(Time.LocalTime * TIME_TO_DATE);

    Table TimesTable => Keep("times");

    /// <summary>The day on which a timer was last set, or 0.</summary>
    public float GetEventTime(string id) => TimesTable.Get(Hash(id), 0f);

    public void UpdateEventTime(string id)
    {
        TimesTable[Hash(id)] = Today;
        MarkAsDirty();
    }

    public void ResetEventTime(string id)
    {
        if (TimesTable.Remove(Hash(id))) MarkAsDirty();
    }

    /// <summary>The timer was not set today.</summary>
    public bool IsNewDate(string id) => MathF.Floor(GetEventTime(id)) != MathF.Floor(Today);

    /// <summary>The timer was set yesterday.</summary>
    public bool IsNextDay(string id) => MathF.Floor(GetEventTime(id)) + 1 == MathF.Floor(Today);

    /// <summary>Seconds to midnight, for a timer that was set today; else 0.</summary>
    public int TimeLeftForNextDay(string id) => IsNewDate(id) ? 0 : (int)MathF.Round((1 - (Today - MathF.Floor(Today))) * DATE_TO_TIME);

    public int DaysSinceFirstRun()
    {
        int today = (int)(Time.RealTime / DATE_TO_TIME);
        if (Get("first-run-date", 0) == 0) Set("first-run-date", today);
        return today - Get("first-run-date", 0);
    }

    public bool GotRewardForAction(string action) => Get<int[]>("coins4action", []).Contains(Hash(action));

    /// <summary>Marks an action as rewarded, and gives the coins that belong to it.</summary>
    /// <returns>False when it had been rewarded before.</returns>
    public bool GiveRewardForAction(string action)
    {
        if (GotRewardForAction(action)) return false;
        if (action == "facebook-login") Earn(Stock.Coins, 20);
        Set("coins4action", (int[])[.. Get<int[]>("coins4action", []), Hash(action)]);
        return true;
    }

    /// <summary>Stands in profiles in place of the text.</summary>
    public static int Hash(string text) => text.Aggregate(0, (hash, unit) => unchecked(hash * 31 + unit));
}
