using SparkVale.Engine;

namespace SparkVale.Game.Player;

/// <summary>Something that covers the scene while it is changed. Who asks while it moves is served afterwards: everybody gets an answer.</summary>
public abstract class Transition : Component
{
    readonly Queue<Action> waiting = [];

    /// <summary>It moves now.</summary>
    public bool IsRunning { get; private set; }

    /// <param name="move">Starts the movement and returns its seconds.</param>
    /// <param name="arrived">The movement has ended.</param>
    protected void Move(Func<float> move, Action arrived, Action? done)
    {
        if (IsRunning)
        {
            waiting.Enqueue(() => Move(move, arrived, done));
            return;
        }
        IsRunning = true;
        Tween.Delay(move(), () =>
        {
            IsRunning = false;
            arrived();
            done?.Invoke();
            if (!IsRunning && waiting.TryDequeue(out var next)) next();
        }).Start();
    }
}
