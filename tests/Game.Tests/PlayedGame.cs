using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Tests.Board;

namespace SparkVale.Game.Tests;

/// <summary>
/// The whole game under made-up hands: they look, click, and wait for what comes of it. Whatever writes an error to the log fails the test.
/// </summary>
public abstract class PlayedGame : IDisposable
{
    protected const float Frame = 1 / 60f;

    readonly string home = Directory.CreateTempSubdirectory("spark-vale-").FullName;
    readonly Folder files;

    protected Main Game { get; private set; } = null!;
    protected Input Hands => Game.Scene.Input;
    protected LevelRoot Levels => Game.Scene.Root.Find("World/Board")!.Get<LevelRoot>()!;

    protected PlayedGame() => files = new(home);

    public virtual void Dispose()
    {
        files.Settle();
        Directory.Delete(home, recursive: true);
    }

    /// <summary>Starts the game on what the last one left behind.</summary>
    protected void Start()
    {
        Game = new Main(files, new Terms(Path.Combine(AppContext.BaseDirectory, "terms")), new SilentSound(), load: _ => true, () => DateTime.UtcNow);
        Context.Current.Get<Log>().Written += (level, text) => Assert.True(level < LogLevel.Error, text);
        WaitUntil(() => Game.Hud.IsShown && TouchLocker.IsOpen);
    }

    protected void Click(Vector2 at)
    {
        Hands.Click(at);
        Game.Advance(Frame);
    }

    /// <summary>Clicks on the key of a window with these words, as soon as there is one.</summary>
    protected void Press(string term)
    {
        UISimpleButton? key = null;
        WaitUntil(() => (key = PlayedLevel.FindKey(Game.Scene, term)) != null);
        Click(key!.Node.ToWorld(default));
    }

    protected void WaitUntil(Func<bool> condition)
    {
        for (int frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 10_000, "Waited for nearly three minutes of play");
            Game.Advance(Frame);
        }
    }
}
