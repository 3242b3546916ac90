using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>
/// The book of reminders by key. No scheduler is attached to it, so a new reminder only withdraws the key's old entry: what the player
/// sees comes from <see cref="LocalPushNotificationController"/> alone.
/// </summary>
public sealed class Notifications : Singleton<Notifications>
{
    const string TimeEnding = "-time";
    const int FirstHour = 12, LastHour = 21, ComeBackCount = 7, Day = 86_400;

    /// <summary>Seconds within which a second pause does not plan the come-back reminders again.</summary>
    const int ComeBackPause = 60;

    readonly Prefs.Data prefs = Prefs.Load("notifications", temporary: true);
    double comeBackPlanned = double.NegativeInfinity;

    /// <summary>Forgets the reminders whose time is over.</summary>
    protected override void OnCreated()
    {
        foreach (var (key, value) in prefs.ToArray())
            if (key is string name && name.EndsWith(TimeEnding, StringComparison.Ordinal) && value is DateTime due && due < Scene.Clock.LocalNow)
                CancelNotification(name[..^TimeEnding.Length]);
    }

    public void CancelNotification(string key)
    {
        if (!prefs.HasKey(key)) return;
        prefs.DeleteKey(key);
        prefs.DeleteKey(key + TimeEnding);
        Log.Warning("Cancel Notification: " + key);
    }

    public void CancelAll()
    {
        prefs.DeleteAll();
        Log.Warning("Cancel All Notifications!");
    }

    /// <param name="delay">Seconds.</param>
    public void LocalNotification(string key, int delay, string message, bool isComeBack = false) => CancelNotification(key);

    /// <summary>One reminder for each of the next seven days.</summary>
    public void ComeBackNotification()
    {
        for (int day = 0, first = FirstComeBackDelay(Scene.Clock.LocalNow); day < ComeBackCount; day++)
            LocalNotification($"come-back-{day + 1}", first + day * Day, Terms.Text("notification_come_back"), isComeBack: true);
    }

    /// <summary>Seconds until tomorrow at the same full hour, but not before noon and not late at night.</summary>
    public static int FirstComeBackDelay(DateTime now) => Day + Math.Clamp(now.Hour, FirstHour, LastHour) * 3600 - (int)now.TimeOfDay.TotalSeconds;

    public void Save() => prefs.Save();

    protected override void OnQuit() => OnPaused(true);

    protected override void OnPaused(bool isPaused)
    {
        if (!isPaused) return;
        if (Scene.Clock.Now - comeBackPlanned > ComeBackPause)
        {
            comeBackPlanned = Math.Truncate(Scene.Clock.Now);
            ComeBackNotification();
        }
        if (State.Player is { Synchronized: true } player)
        {
            LocalNotification("energy-is-full", player.EnergyState.TimeLeftForFullEnergy, Terms.Text("notification_energy_is_full"));
            RemindOf(player.Bonuses.Craftings, "bonus_lab_", "notification_active_bonus_crafted");
            RemindOf(player.PassiveBonuses.Craftings, "bonus_lab_passive_", "notification_passive_bonus_crafted");
        }
        Save();
    }

    void RemindOf(IEnumerable<BonusesCrafting> laboratories, string key, string term)
    {
        foreach (var laboratory in laboratories) LocalNotification(key + laboratory.InstanceId, laboratory.GetCraftTotalTime(), Terms.Text(term));
    }
}
