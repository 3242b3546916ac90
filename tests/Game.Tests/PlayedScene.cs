using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests;

/// <summary>Made-up hands and a made-up time: they look, click, and wait for what comes of it. Everything else is as the player has it.</summary>
public abstract class PlayedScene : IDisposable
{
    public const float Frame = 1 / 60f;

    readonly string home = Directory.CreateTempSubdirectory("spark-vale-").FullName;

    protected PlayedScene() => Files = new(home);

    /// <summary>The player's own, for as long as this lives.</summary>
    protected Folder Files { get; }

    public abstract Scene Scene { get; }

    /// <summary>The level in play.</summary>
    public abstract LevelScreen? Screen { get; }

    /// <summary>One frame.</summary>
    protected abstract void Advance();

    /// <summary>Real seconds.</summary>
    public void Pass(double seconds)
    {
        for (double left = seconds; left > Frame / 2; left -= Frame) Advance();
    }

    /// <summary>Returns the real seconds that it took.</summary>
    public double WaitUntil(Func<bool> condition)
    {
        const double Most = 60;
        double seconds = 0;
        for (; !condition(); seconds += Frame)
        {
            if (seconds > Most)
                throw new TimeoutException($"Waited for a minute; locks ({string.Join(", ", TouchLocker.Reasons.Concat(WindowsLocker.Reasons))}), " +
                    $"window {DialogsManager.GetActiveWindow()?.Node.Name}, level {Screen?.Game.State}, {Screen?.Game.TaskManager}");
            Advance();
        }
        return seconds;
    }

    public void Click(Vector2 at)
    {
        Scene.Input.Click(at);
        Advance();
    }

    /// <summary>Clicks on the key of a window with these words, as soon as there is one.</summary>
    public void Press(string term, params object[] values)
    {
        UISimpleButton? key = null;
        WaitUntil(() => (key = FindKey(Scene, term, values)) != null);
        Click(key!.Node.ToWorld(default));
    }

    /// <summary>The key of a window with these words, if there is one to click on.</summary>
    public static UISimpleButton? FindKey(Scene scene, string term, params object[] values)
    {
        string words = Context.Current.Get<Terms>().Translate(term, values);
        return scene.Get(Layer.Windows).GetInChildren<UISimpleButton>().FirstOrDefault(button =>
            button.AttachedButton.IsReachable && button.Node.GetInChildren<Label>().Any(label => label.Text == words));
    }

    /// <summary>A hand comes down on the cell and moves on by so many points; it stays there.</summary>
    public void Drag(CellView cell, float x, float y)
    {
        var at = Screen!.Centre(cell);
        Scene.Input.Press(at);
        for (int i = 1; i <= 4; i++) Scene.Input.Move(at + new Vector2(x, y) * i / 4);
    }

    public void LetGo() => Scene.Input.Release(Scene.Input.Pointers[0].Position);

    public virtual void Dispose()
    {
        Files.Settle();
        Directory.Delete(home, recursive: true);
    }
}
