using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game;

/// <summary>All that the game gets from outside. The desktop brings the real ones, a test its own; what is left out does nothing.</summary>
/// <param name="Files">The player's folder.</param>
/// <param name="Log">Its listeners are there before the game is, so they hear the first line too.</param>
/// <param name="Wall">The time of day, in UTC.</param>
public sealed record Ports(IFiles Files, Terms Terms, Log Log, Func<DateTime> Wall)
{
    /// <summary>Holds the configurations, levels and town snapshots that ship with the game.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Begins to load an atlas, and says whether it can be drawn from.</summary>
    public Func<string, bool> LoadAtlas { get; init; } = _ => true;

    /// <summary>Frees an atlas that nobody draws from any more.</summary>
    public Action<string> UnloadAtlas { get; init; } = _ => { };

    public Entropy Entropy { get; init; } = new();
    public ISound Sound { get; init; } = new SilentSound();
    public IDesktop? Desktop { get; init; }
    public DeviceAdapter Device { get; init; } = new(YearClass.CLASS_2016);
    public IGameServer Server { get; init; } = new GameServer();

    /// <summary>It is used only when the settings name a server.</summary>
    public IHttp Http { get; init; } = new WebHttp();

    public IAdverts Adverts { get; init; } = new NoAdverts();
    public IPurchases Purchases { get; init; } = new NoPurchases();
    public IAnalytics Analytics { get; init; } = new NoAnalytics();
    public INotifications Notifications { get; init; } = new NoNotifications();
    public IUrlOpener UrlOpener { get; init; } = new RecordedUrls();

    /// <summary>The game asks the context for each port by its type.</summary>
    internal void AddTo(Context context)
    {
        context.Add(Log);
        context.Add(Files);
        context.Add(Terms);
        context.Add(Entropy);
        context.Add(Sound);
        context.Add(new LentAtlases(LoadAtlas, UnloadAtlas));
        if (Desktop != null) context.Add(Desktop);
        context.Add(Device);
        context.Add(Http);
        context.Add(Server);
        context.Add(Adverts);
        context.Add(Purchases);
        context.Add(Analytics);
        context.Add(Notifications);
        context.Add(UrlOpener);
    }
}
