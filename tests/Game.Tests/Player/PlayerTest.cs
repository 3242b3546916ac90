using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Tests.Player;

/// <summary>A player without a screen, whose clocks are in the hands of the test. Whatever writes an error to the log fails it.</summary>
public abstract class PlayerTest : IDisposable
{
    protected static readonly DateTime Noon = new DateTime(2026, 3, 1, 12, 0, 0, DateTimeKind.Local).ToUniversalTime();

    readonly TempFolder home = new();

    protected string Home => home.Path;

    /// <summary>What was written to the log. A test that expects something there takes it out.</summary>
    protected ErrorLog Errors { get; } = new();

    protected Scene Scene { get; private set; } = null!;
    protected virtual IGameServer Server { get; } = new GameServer();

    /// <summary>The time of the day, as the device has it.</summary>
    protected DateTime Wall { get; set; } = Noon;

    protected static GameState Player => State.Player;

    protected PlayerTest() => Start();

    public void Dispose()
    {
        home.Dispose();
        Errors.Dispose();
    }

    protected virtual Ports OwnPorts(Ports ports) => ports;

    /// <summary>Begins on what the last run left, however that ended.</summary>
    protected void Start()
    {
        Scene = BareScene.Begin(OwnPorts(BareScene.Ports(home.Files, Errors, () => Wall) with { Server = Server }));
        Player.Synchronized = true;
    }

    protected void StartAfter(double seconds)
    {
        Wall = Wall.AddSeconds(seconds);
        Start();
    }

    /// <summary>Lets time pass in the running game.</summary>
    protected void Pass(double seconds, double frame = 1)
    {
        for (; seconds > 0; seconds -= frame)
        {
            double step = Math.Min(frame, seconds);
            Wall = Wall.AddSeconds(step);
            Scene.Advance(step);
            Context.Current.Get<State>().Update();
            Prefs.SaveChanged();
        }
    }

    /// <summary>A profile as an older version or a bad disk may have left it.</summary>
    protected void StartWith(Table profile, double secondsLater = 0)
    {
        Prefs.Save("gamestate", profile);
        StartAfter(secondsLater);
    }
}
