/*
 * Sets up a scene with its own context and error log before the constructor of a derived test
 * runs, and gives tests the means to move time on in even frames.
 */
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests;

/// <summary>A fresh scene for each test. Whatever writes an error to the log fails it.</summary>
public abstract class SceneTest : IDisposable
{
    protected const float Frame = 1 / 60f;

    /// <summary>
    /// Read from disk once and shared by the tests of a run; the Motions made from it is new for
    /// each.
    /// </summary>
    static readonly Lazy<MotionBook> book = new(() => MotionBook.Load(Path.Combine(AppContext.BaseDirectory, "motion")));

    readonly ErrorLog errors = new();

    protected Scene Scene { get; } = new(() => new DateTime(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc));

    protected SceneTest()
    {
        FreshContext.Begin(errors).Add(Scene);
        Context.Current.Add(Scene.Root.Add(new Motions(book.Value)));
    }

    public virtual void Dispose() => errors.Dispose();

    /// <summary>The errors so far, which the test expected.</summary>
    protected string[] TakeErrors() => errors.Take();

    /// <summary>
    /// The array may be longer than the number of tweens in it, so count cuts it first.
    /// </summary>
    protected static IEnumerable<Tween.Base> RunningTweens =>
        Tween.GetTweens(out int count).Take(count).OfType<Tween.Base>().Where(tween => tween.IsRunning);

    protected Node Add(string name = "thing") => Scene.Root.Add(new Node(name));

    protected void Advance(float seconds)
    {
        // Time is rounded to whole frames: 0.25 s runs 15, and less than half a frame runs none.
        for (int frame = 0, frames = (int)MathF.Round(seconds / Frame); frame < frames; frame++) Scene.Advance(Frame);
    }

    protected void WaitUntil(Func<bool> condition)
    {
        for (int frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 3600, "Waited for a minute of play");
            Scene.Advance(Frame);
        }
    }
}
