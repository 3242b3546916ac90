using System.Security.Cryptography;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Holds the player's profile and that of the town on show, and knows who this device and this player are.</summary>
public sealed class State
{
    readonly Clock clock;
    GameState player, current;

    static State Only => Context.Current.Get<State>();

    public State(Clock clock)
    {
        this.clock = clock;
        player = current = new GameState(clock, GameID);
    }

    /// <summary>The player's own profile, the only one that is ever saved.</summary>
    public static GameState Player => Only.player;

    /// <summary>The profile of the town on show: the player's, or that of whoever is visited.</summary>
    public static GameState Current => Only.current;

    /// <summary>Under this number the server knows the player.</summary>
    public static string GameID
    {
        get => Kept("gameid", () => RandomNumberGenerator.GetInt32(1_000_000_000).ToString());
        set => Keep("gameid", value);
    }

    /// <summary>Drawn once for each installation: the machine's own number is nobody's business.</summary>
    public static string DeviceID
    {
        get => Kept("device-id", () => RandomNumberGenerator.GetHexString(40, lowercase: true));
        set => Keep("device-id", value);
    }

    public static bool IsBOT => DeviceID.StartsWith("[BOT]", StringComparison.Ordinal);

    /// <summary>Shows the town of somebody else, which is not saved.</summary>
    public static void Visit(GameState host) => Only.current = host;

    public static void ComeHome() => Only.current = Only.player;

    /// <summary>Begins anew on an emptied store.</summary>
    public static void StartAnew() => Only.player = Only.current = new GameState(Only.clock, GameID);

    /// <summary>Each frame.</summary>
    public void Update()
    {
        player.Update();
        if (current != player) current.Update();
    }

    /// <summary>Before the game sleeps or ends: afterwards everything is on the disk, whatever happens to the machine.</summary>
    public void Pause()
    {
        Prefs.Settle();
    }

    static string Kept(string key, Func<string> draw)
    {
        if (Prefs.Defaults.Get(key, "") == "") Prefs.Defaults.Set(key, draw());
        return Prefs.Defaults.Get(key, "");
    }

    static void Keep(string key, string value)
    {
        if (Prefs.Defaults.Get(key, "") != value) Prefs.Defaults.Set(key, value);
    }
}
