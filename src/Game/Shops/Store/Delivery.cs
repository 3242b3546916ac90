using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops.Store;

/// <summary>
/// The wait until the store has packs again. It goes with the profile. A clock that is put back never lengthens what the player has read,
/// and one that is put forward and back again leaves at most the wait of the last pack.
/// </summary>
static class Delivery
{
    public const int HoursOfDay = 24;

    const string Key = "storeDelivery", Left = "left", Seen = "seen";
    const int Hour = 3600, Day = HoursOfDay * Hour, Longest = 100 * Day, NoteEvery = 60;

    /// <summary>An hour that has begun counts as one.</summary>
    public static int HoursLeft => (int)Math.Ceiling(NotePassed() / Hour);

    static double Now => GameTime.OnDevice(Context.Current.Get<Scene>().Clock);

    public static void Begin(int days) => State.Player.Set(Key, new Table { [Left] = (double)days * Day, [Seen] = Now });

    /// <summary>As in "in 5 days".</summary>
    public static string When(int hours) => Terms.Text("ui_store_when",
        hours < HoursOfDay ? Terms.Counted("ui_hours", hours) : Terms.Counted("ui_days", (hours + HoursOfDay - 1) / HoursOfDay));

    /// <summary>What has passed stays over whatever becomes of the clock. Returns the seconds that are left.</summary>
    public static double NotePassed()
    {
        if (State.Player.Get<Table?>(Key, null) is not { } wait || wait.GetNumber(Left) is not (> 0 and < Longest and var left)) return 0;
        double now = Now, passed = now - wait.GetNumber(Seen, double.NaN);
        if (passed > 0) left = Math.Max(0, left - passed);
        if (passed is not (>= 0 and <= NoteEvery)) State.Player.Set(Key, wait.With(new() { [Left] = left, [Seen] = now }));
        return left;
    }
}
