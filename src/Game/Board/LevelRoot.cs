using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Board;

/// <summary>A level begins when this wakes up, and is gone when it falls asleep.</summary>
public sealed class LevelRoot : Component, IFrame
{
    readonly Tweens tweens = new();
    Node? screen;

    /// <summary>The level in play.</summary>
    public LevelScreen? Level { get; private set; }

    public void OnFrame(float seconds) => tweens.Advance(seconds);

    protected override void OnEnabled()
    {
        screen = Node.Add(new Node("Level"));
        Level = new LevelScreen(screen, State.Player, tweens, Context.Current.Get<Synchronizer>().SwitchToTown);
    }

    protected override void OnDisabled()
    {
        screen?.Destroy();
        Level = null;
    }
}
