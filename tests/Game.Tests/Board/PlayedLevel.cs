using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>A level on its real screen, without the town around it. Hands and time are made up; everything else is as the player has it.</summary>
public sealed class PlayedLevel : IDisposable
{
    public const float Frame = 1 / 60f;

    readonly string home = Directory.CreateTempSubdirectory("spark-vale-").FullName;
    readonly Folder files;

    public Scene Scene { get; }
    public LevelScreen Screen { get; }
    public GameController Game => Screen.Game;

    /// <summary>All that was written to the log as an error.</summary>
    public List<string> Errors { get; } = [];

    public SilentSound Sound { get; } = new();

    /// <param name="name">Of a level that ships with the game.</param>
    public PlayedLevel(string name, ulong seed) : this(() => LevelSource.Load(name)!, seed) { }

    public PlayedLevel(GameFieldDescription level, ulong seed = 1) : this(() => level, seed) { }

    PlayedLevel(Func<GameFieldDescription> level, ulong seed)
    {
        string data = AppContext.BaseDirectory;
        files = new(home);
        Context.Current = new Context();
        Context.Current.Add<IFiles>(files);
        Context.Current.Add<ISound>(Sound);
        Context.Current.Add<IGameServer>(new NoServer());
        Context.Current.Add<IAnalytics>(new NoAnalytics());
        Context.Current.Add(new Terms(Path.Combine(data, "terms")));
        Context.Current.Add(new Content(Path.Combine(data, "content")));
        Context.Current.Add(new Log()).Written += (level, text) =>
        {
            if (level == LogLevel.Error) Errors.Add(text);
        };
        Scene = Context.Current.Add(new Scene(() => DateTime.UnixEpoch));
        Scene.Clock.Scale = Main.timeScale;
        Context.Current.Add(Scene.Root.Add(new Motions(MotionBook.Load(Path.Combine(data, "motion"))) { Sound = (name, step) => Sound.Play(name, step: step) }));
        Context.Current.Add(new State(Scene.Clock));
        Screen = new(Scene.Get(Layer.World).Add(new Node("Level")), new() { LevelPath = "test", Number = 1 }, level(), seed);
        Press("ui_play");
        PassUntil(() => Game.IsReady && TouchLocker.IsOpen);
    }

    /// <summary>"c4" is the third column from the left, the fourth row from below.</summary>
    public CellView this[string place] => Game.GameFieldController.GetCellView(place[1] - '1', place[0] - 'a')!;

    /// <summary>Real seconds.</summary>
    public void Pass(double seconds)
    {
        for (double left = seconds; left > Frame / 2; left -= Frame) Scene.Advance(Frame);
    }

    /// <summary>Returns the real seconds that it took.</summary>
    public double PassUntil(Func<bool> condition, double most = 60)
    {
        double seconds = 0;
        for (; !condition(); seconds += Frame)
        {
            if (seconds > most) throw new TimeoutException($"Waited {most} seconds for {Game.TaskManager}");
            Scene.Advance(Frame);
        }
        return seconds;
    }

    public void Press(string term)
    {
        UISimpleButton? key = null;
        PassUntil(() => (key = FindKey(Scene, term)) != null);
        Scene.Input.Click(key!.Node.ToWorld(default));
    }

    /// <summary>The key of a window with these words, if there is one to click on.</summary>
    public static UISimpleButton? FindKey(Scene scene, string term)
    {
        string words = Context.Current.Get<Terms>().Translate(term);
        return scene.Get(Layer.Windows).GetInChildren<UISimpleButton>().FirstOrDefault(button =>
            button.AttachedButton.IsReachable && button.Node.GetInChildren<Label>().Any(label => label.Text == words));
    }

    public void Click(CellView cell)
    {
        Scene.Input.Click(Screen.Centre(cell));
        Pass(Frame);
    }

    /// <summary>A hand comes down on the cell and moves on by so many points; it stays there.</summary>
    public void Drag(CellView cell, float x, float y)
    {
        var at = Screen.Centre(cell);
        Scene.Input.Press(at);
        for (int i = 1; i <= 4; i++) Scene.Input.Move(at + new Vector2(x, y) * i / 4);
    }

    public void LetGo() => Scene.Input.Release(Scene.Input.Pointers[0].Position);

    public void Dispose()
    {
        files.Settle();
        Directory.Delete(home, recursive: true);
    }
}
