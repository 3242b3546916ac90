using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;

namespace SparkVale.Game.Tests;

/// <summary>The whole game under made-up hands. Whatever writes an error to the log breaks it off.</summary>
public abstract class PlayedGame : PlayedScene
{
    protected Main Game { get; private set; } = null!;
    protected Input Hands => Game.Scene.Input;
    protected LevelRoot Levels => Game.Scene.Root.Find("World/Board")!.Get<LevelRoot>()!;

    public override Scene Scene => Game.Scene;
    public override LevelScreen? Screen => Levels.Level;

    /// <summary>The time of the day, in UTC.</summary>
    protected virtual DateTime Wall => DateTime.UtcNow;

    /// <summary>Starts the game on what the last one left behind.</summary>
    protected void Start()
    {
        var log = new Log();
        log.Written += (level, text) =>
        {
            if (level == LogLevel.Error) throw new InvalidOperationException(text);
        };
        Game = new Main(new Ports(Files, new Terms(Path.Combine(AppContext.BaseDirectory, "terms")), log, () => Wall), new GameSettings());
        WaitUntil(() => Game.Hud.IsShown && TouchLocker.IsOpen);
    }

    protected override void Advance() => Game.Advance(Frame);
}
