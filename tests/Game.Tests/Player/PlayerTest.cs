using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Tests.Player;

/// <summary>A player without a screen, whose clocks are in the hands of the test. Whatever writes an error to the log fails it.</summary>
public abstract class PlayerTest : IDisposable
{
    protected static readonly DateTime Noon = new DateTime(2026, 3, 1, 12, 0, 0, DateTimeKind.Local).ToUniversalTime();

    protected string Home { get; } = Directory.CreateTempSubdirectory("spark-vale-").FullName;

    readonly Folder files;

    /// <summary>What was written to the log. A test that expects something there takes it out.</summary>
    protected List<string> Errors { get; } = [];

    protected Scene Scene { get; private set; } = null!;
    protected virtual IGameServer Server { get; } = new NoServer();

    /// <summary>The time of the day, as the device has it.</summary>
    protected DateTime Wall { get; set; } = Noon;

    protected static GameState Player => State.Player;

    protected PlayerTest()
    {
        files = new(Home);
        Start();
    }

    public void Dispose()
    {
        files.Settle();
        Directory.Delete(Home, recursive: true);
        Assert.Empty(Errors);
    }

    /// <summary>Begins on what the last run left, however that ended.</summary>
    protected void Start()
    {
        Context.Current = new Context();
        Context.Current.Add<IFiles>(files);
        Context.Current.Add(Server);
        Context.Current.Add(new Content(Path.Combine(AppContext.BaseDirectory, "content")));
        Context.Current.Add(new Log()).Written += (level, text) =>
        {
            if (level == LogLevel.Error) Errors.Add(text);
        };
        Scene = Context.Current.Add(new Scene(() => Wall));
        Context.Current.Add(new State(Scene.Clock));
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
