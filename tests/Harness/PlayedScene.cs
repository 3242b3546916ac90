using System.Text;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Board;

namespace SparkVale.Harness;

/// <summary>
/// A scene with the game's ports, motions, content and profile, but nothing on it; <see cref="PlayedGame"/> is the whole game.
/// It has a clock, a pointer and a player's folder of its own. An error in the log throws at the end of its frame, unless it is
/// expected. A test derives from it or makes one, sets what it wants, and calls <see cref="Start"/>.
/// </summary>
public partial class PlayedScene : IDisposable
{
    public const float Frame = 1 / 60f;

    /// <summary>Seconds of play after which a wait fails.</summary>
    public const double Patience = 60;

    internal static readonly DateTime FirstNoon = new(2030, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    TempFolder? content;
    Entropy? entropy;
    Context? context;
    Scene? scene;
    TimeSpan beforeThisRun;

    /// <summary>Without <see cref="DesktopShops"/> there are no posters.</summary>
    public PlayedScene() => Errors.Allow("advertising is not supported by the platform");

    /// <summary>The same seed and the same clicks give the same game.</summary>
    public ulong Seed { get; set; } = 1;

    /// <summary>Replaces ports at each start: <c>ports => ports with { Http = wire }</c>.</summary>
    public Func<Ports, Ports> OwnPorts { get; set; } = ports => ports;

    public GameSettings Settings { get; set; } = new();

    /// <summary>The player's folder. It outlives restarts.</summary>
    public TempFolder Home { get; } = new();

    public Folder Files => Home.Files;
    public ErrorLog Errors { get; } = new();

    /// <summary>Remembers the effects and the music that were asked for since the last start.</summary>
    public SilentSound Sound { get; private set; } = new(ShippedData.Sounds);

    public Scene Scene => scene ?? throw new InvalidOperationException("The game has not been started");

    /// <summary>The level in play.</summary>
    public virtual LevelScreen? Screen => null;

    /// <summary>The time of day, in UTC. It goes on with the frames; setting it changes the device's clock, and no frame passes.</summary>
    public DateTime Wall
    {
        get => FirstNoon.AddTicks((long)(Seed % TimeSpan.TicksPerHour)) + beforeThisRun + TimeSpan.FromSeconds(scene?.Clock.Now ?? 0);
        set => beforeThisRun += value - Wall;
    }

    /// <summary>"en" or "ru". Before a start it is the system's language, afterwards it changes the running game's.</summary>
    public string Language
    {
        get => context?.Get<Terms>().Language ?? field;
        set
        {
            field = value;
            context?.Get<Terms>().Language = value;
        }
    } = "en";

    /// <summary>Each lock or other token that is held now, with its reason: see <see cref="Holds.All"/>.</summary>
    public IEnumerable<string> OpenHolds
    {
        get
        {
            Enter();
            return [.. Holds.All];
        }
    }

    /// <summary>Replaces or adds a file of the content folder, such as "Match3Levels/1.json". Call it before a start.</summary>
    public void OverrideContent(string name, string text) => OverrideContent(name, Encoding.UTF8.GetBytes(text));

    public void OverrideContent(string name, byte[] contents)
    {
        if (content == null) (content = new()).WriteAll(TempFolder.ReadAll(ShippedData.Folder("content")));
        content.Files.Replace(name, contents);
    }

    /// <summary>Starts on what is in the player's folder, and returns before the first frame. A run before it is cut off without a quit.</summary>
    public void Launch()
    {
        Files.Settle();
        beforeThisRun += TimeSpan.FromSeconds(scene?.Clock.Now ?? 0);
        scene = null;
        context = null;
        Sound = new(ShippedData.Sounds);
        var ports = BareScene.Ports(Files, Errors, () => Wall);
        ports.Terms.Language = Language;
        scene = Build(OwnPorts(ports with
        {
            Sound = Sound,
            Entropy = entropy ??= new(new(Seed)),
            ContentFolder = content?.Path ?? ShippedData.Folder("content"),
        }));
        context = Context.Current;
        scene.View = view;
        Errors.Check();
    }

    /// <summary>Launches, and waits until a player could begin.</summary>
    public virtual void Start() => Launch();

    /// <summary>Makes the context and all that is in it.</summary>
    protected virtual Scene Build(Ports ports)
    {
        var empty = BareScene.Begin(ports, Settings);
        empty.Clock.Scale = Main.timeScale;
        return empty;
    }

    /// <summary>Makes static members such as <c>State.Player</c> mean this game. Frames and clicks do so themselves: games can take turns.</summary>
    public void Enter() => Context.Current = context ?? throw new InvalidOperationException("The game has not been started");

    /// <summary>One frame.</summary>
    public void Advance(double seconds = Frame)
    {
        Enter();
        Step(seconds);
        Errors.Check();
    }

    protected virtual void Step(double seconds) => Scene.Advance(seconds);

    /// <summary>Real seconds, frame by frame.</summary>
    public void Pass(double seconds)
    {
        for (double left = seconds; left > Frame / 2; left -= Frame) Advance();
    }

    /// <summary>Hours or days in one frame, as after the window was minimized: timers get all of it, movement a tenth of a second.</summary>
    public void Skip(TimeSpan time) => Advance(time.TotalSeconds);

    /// <summary>Lets frames pass until the condition holds, then draws the scene. Returns the real seconds that it took.</summary>
    public double WaitUntil(Func<bool> condition, double patience = Patience) =>
        WaitUntil(condition, () => "the condition did not come true", patience);

    /// <param name="missing">Says what did not happen, if the wait fails.</param>
    public double WaitUntil(Func<bool> condition, Func<string> missing, double patience = Patience)
    {
        Enter();
        double seconds = 0;
        for (; !condition(); seconds += Frame)
        {
            if (seconds > patience) throw new TimeoutException($"In {patience} s {missing()}. {Situation}");
            Advance();
        }
        Look();
        return seconds;
    }

    /// <summary>Waits until every lock and token has been given back, and the scene takes clicks again.</summary>
    public void WaitUntilNoHolds() => WaitUntil(() => !OpenHolds.Any() && TouchLocker.IsOpen, () => "not every hold was given back");

    /// <summary>What helps to understand a failure.</summary>
    public string Situation =>
        $"Seed {Seed}; holds: {string.Join(", ", OpenHolds)}; window: {DialogsManager.GetActiveWindow()?.Node.Name}; " +
        $"level: {Screen?.Game.State} {Screen?.Game.TaskManager}; clickable: {string.Join(", ", Clickables())}";

    public virtual void Dispose()
    {
        Home.Dispose();
        content?.Dispose();
        Errors.Dispose();
    }
}
