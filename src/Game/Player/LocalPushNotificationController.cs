using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Social;

namespace SparkVale.Game.Player;

/// <summary>When the game is put aside, leaves messages for the player about what will have happened meanwhile; takes them back on return.</summary>
public sealed class LocalPushNotificationController : Component
{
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

    protected override void OnCreated() => Device.CancelAll();
    protected override void OnQuit() => Create();

    protected override void OnPaused(bool isPaused)
    {
        if (isPaused) Create();
        else
        {
            Device.CancelAll();
            isCreated = false;
        }
    }

    void Create()
    {
        if (isCreated) return;
        isCreated = true;
        var player = State.Player;
        if (!player.Synchronized) return;
        var wishes = player.GamePush;
        if (wishes.IsLifePushOn) Send(1, "life", [player.EnergyState.TimeLeftForFullEnergy]);
        if (wishes.IsResourcePushOn) Send(2, "resources", Harvests(player));
        if (wishes.IsEventPushOn) Send(3, "events", Events().Select(seconds => seconds + AfterBegin));
        if (wishes.IsGiftPushOn) Send(4, "gifts", Gifts());
    }

    /// <summary>Seconds until each garden is ripe.</summary>
    static IEnumerable<double> Harvests(GameState player) => player.Map.GetAll<Table>("gardens")
        .Where(garden => garden.Has("craft_end")).Select(garden => garden.GetNumber("craft_end") - player.Time.Now);

    void Send(int id, string kind, IEnumerable<double> delays)
    {
        var terms = Context.Current.Get<Terms>();
        foreach (double delay in delays)
        {
            if (delay < ShortestDelay) continue;
            bool isLoud = Scene.Clock.LocalNow.AddSeconds(delay).Hour >= FirstLoudHour;
            Device.Show(id, TimeSpan.FromSeconds((int)delay),
                terms.Translate($"local_push_{kind}_tittle"), terms.Translate($"local_push_{kind}_message"), isLoud);
        }
    }
}
