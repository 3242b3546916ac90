using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>A level on its real screen, without the town around it.</summary>
public sealed class PlayedLevel : PlayedScene
{
    public override Scene Scene { get; }
    public override LevelScreen Screen { get; }
    public GameController Game => Screen.Game;

    /// <summary>All that was written to the log as an error.</summary>
    public List<string> Errors { get; } = [];

    public SilentSound Sound { get; } = new();

    /// <param name="begins">Else it waits in the window with its goals.</param>
    public PlayedLevel(GameFieldDescription level, ulong seed = 1, bool begins = true)
    {
        string data = AppContext.BaseDirectory;
        Context.Current = new Context();
        Context.Current.Add<IFiles>(Files);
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
        Screen = new(Scene.Get(Layer.World).Add(new Node("Level")), new() { LevelPath = "test", Number = 1, Stars = 1 }, level, seed);
        if (!begins) return;
        Press("ui_play");
        WaitUntil(() => Game.IsReady && TouchLocker.IsOpen);
    }

    /// <summary>"c4" is the third column from the left, the fourth row from below.</summary>
    public CellView this[string place] => Game.GameFieldController.GetCellView(place[1] - '1', place[0] - 'a')!;

    public void Click(CellView cell) => Click(Screen.Centre(cell));

    protected override void Advance() => Scene.Advance(Frame);
}
