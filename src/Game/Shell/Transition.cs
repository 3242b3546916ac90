using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Shell;

/// <summary>Something that covers the scene while it is changed. Who asks while it moves is served afterwards: everybody gets an answer.</summary>
public abstract class Transition : Component
{
    readonly Queue<Action> waiting = [];

    /// <summary>It moves now.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Whether it moves now: then the question is asked again afterwards.</summary>
    protected bool IsBusyFor(Action question)
    {
        if (IsRunning) waiting.Enqueue(question);
        return IsRunning;
    }

    /// <param name="move">Starts the movement and returns its seconds, at its own pace: the game's may stand still.</param>
    /// <param name="arrived">The movement has ended.</param>
    protected void Move(Func<float> move, Action arrived, Action? done)
    {
        if (IsBusyFor(() => Move(move, arrived, done))) return;
        IsRunning = true;
        float seconds = 0;
        Log.Guard(() => seconds = move());
        Tween.Delay(seconds, () =>
        {
            IsRunning = false;
            Log.Guard(arrived);
            Log.Guard(done);
            while (!IsRunning && waiting.TryDequeue(out var question)) question();
        }).RealTime.Start();
    }
}
