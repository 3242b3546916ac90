using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Tutorials;

namespace SparkVale.Game.Player;

/// <summary>Holds the player's profile and that of the town on show, and knows who this device and this player are.</summary>
public sealed partial class State
{
    const string DeviceKey = "device-id";

    readonly Clock clock;
    GameState player, current;

    static State Only => Context.Current.Get<State>();

    public State(Clock clock)
    {
        this.clock = clock;
        player = current = new GameState(clock, GameID);
    }

    /// <summary>The player's profile is about to be saved: whoever holds changes back writes them into it now.</summary>
    public event Action? Saving;

    internal static void CollectChanges() => Log.Guard(Only.Saving);

    /// <summary>The player's own profile, the only one that is ever saved.</summary>
    public static GameState Player => Only.player;

    /// <summary>The profile of the town on show: the player's, or that of whoever is visited.</summary>
    public static GameState Current => Only.current;

    /// <summary>Under this number the server knows the player. The header knows it too, should this device have forgotten it.</summary>
    public static string GameID =>
        Kept("gameid", () => LocalGameStateController.GetGameState().Id is { Length: > 0 } known
            ? known : $"{Entropy.NewSeed() % 1_000_000_000}");

    /// <summary>Drawn once for each installation: the machine's own number is nobody's business.</summary>
    public static string DeviceID => Kept(DeviceKey, () => Convert.ToHexStringLower(Entropy.Bytes(20)));

    /// <summary>This device builds the town of a bot: it publishes no prestige, and cannot be reset.</summary>
    public static bool IsBOT => IsBotDevice(DeviceID);

    /// <summary>The game's page in its store; null when none is set.</summary>
    public static string? AppURL => Context.Current.Find<GameSettings>()?.StorePage;

    static ISynchronizer Synchronizer => Context.Current.Get<ISynchronizer>();
    static IGameServer Server => Context.Current.Get<IGameServer>();

    public static bool IsBotDevice(string? deviceId) => deviceId?.StartsWith("[BOT]", StringComparison.Ordinal) == true;

    /// <summary>Each frame.</summary>
    public void Update() => player.Update(Tutorial.IsTutorialActive());

    /// <summary>Before the game sleeps or ends: afterwards everything is on the disk, whatever happens to the machine.</summary>
    public void Pause()
    {
        player.EnergyState.SaveTimer();
        player.Save();
        Prefs.Settle();
    }

    static string Kept(string key, Func<string> draw)
    {
        if (Prefs.defaultPrefs.Get(key, "") == "") Prefs.defaultPrefs.Set(key, draw());
        return Prefs.defaultPrefs.Get(key, "");
    }
}
