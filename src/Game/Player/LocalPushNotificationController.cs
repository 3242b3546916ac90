using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>When the game is put aside, leaves messages for the player about what will have happened meanwhile; takes them back on return.</summary>
public sealed class LocalPushNotificationController : Singleton<LocalPushNotificationController>
{
    /// <summary>The device's numbers. A later message of a kind replaces the one before.</summary>
    const int Life = 1, Resources = 2, Event = 3, Gift = 4;

    /// <summary>Nobody is woken before seven in the morning.</summary>
    const int FirstLoudHour = 7;

    const int ShortestDelay = 5;

    /// <summary>An event has surely begun when the player follows the call.</summary>
    const int AfterBegin = 60;

    bool isCreated;

    static INotifications Device => Context.Current.Get<INotifications>();

    /// <summary>Seconds to the start of each event that the player may join.</summary>
    public Func<IEnumerable<double>> Events { get; set; } = () => [];

    /// <summary>Seconds until the next daily gift.</summary>
    public Func<IEnumerable<double>> Gifts { get; set; } = () => [];

    /// <summary>The device shows no notifications: nothing is sent or taken back.</summary>
    public static bool IsOffNotifications => !Device.IsAllowed || DeviceSettings.AreRemindersMuted;

    protected override void OnCreated() => Clear();
    protected override void OnQuit() => Create();

    protected override void OnPaused(bool isPaused)
    {
        if (isPaused) Create();
        else Clear();
    }

    void Clear()
    {
        if (IsOffNotifications) return;
        Log.Info("Clear All Notifications");
        foreach (int id in (int[])[Life, Resources, Event, Gift]) Device.Cancel(id);
        Device.ClearShown();
        isCreated = false;
    }

    void Create()
    {
        if (isCreated || IsOffNotifications) return;
        isCreated = true;
        var player = State.Player;
        if (!player.Synchronized) return;
        var wishes = player.GamePush;
        if (wishes.IsLifePushOn && player.EnergyState.TimeLeftForFullEnergy is not 0 and var seconds) Send(Life, "life", [seconds]);
        if (wishes.IsResourcePushOn) Send(Resources, "resources", Harvests(player));
        if (wishes.IsEventPushOn) Send(Event, "events", Events().Select(seconds => seconds + AfterBegin));
        if (wishes.IsGiftPushOn) Send(Gift, "gifts", Gifts());
    }

    /// <summary>Seconds until each garden is ripe.</summary>
    static IEnumerable<double> Harvests(GameState player) => player.Map.GetAll<Table>("gardens")
        .Where(garden => garden.Has("craft_end")).Select(garden => garden.GetNumber("craft_end") - player.Time.RealTime);

    /// <summary>The latest first: each replaces the one before, and the next thing to happen is the one to hear of.</summary>
    void Send(int id, string kind, IEnumerable<double> delays)
    {
        foreach (double delay in delays.OrderDescending())
        {
            Log.Info($"Create {kind.TrimEnd('s')} notification");
            SendLocalPush(id, (int)delay, Terms.Text($"local_push_{kind}_tittle"), Terms.Text($"local_push_{kind}_message"));
        }
    }

    /// <param name="delay">Seconds. What is about to happen is not sent.</param>
    public void SendLocalPush(int id, int delay, string title, string message)
    {
        if (delay >= ShortestDelay)
            Device.Show(id, TimeSpan.FromSeconds(delay), title, message, isLoud: Scene.Clock.LocalIn(delay).Hour >= FirstLoudHour);
    }
}
