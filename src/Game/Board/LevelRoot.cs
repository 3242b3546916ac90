using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A level begins when this wakes up, and is gone when it falls asleep.</summary>
public sealed class LevelRoot : Component
{
    LoadMatch3Game? entry;
    Node? screen;

    /// <summary>The level in play.</summary>
    public LevelScreen? Level { get; private set; }

    /// <summary>Chooses the level that is played from the next time on. Call it before the way to the board begins.</summary>
    public void InitFromTown(LoadMatch3Game entry) => this.entry = entry;

    protected override void OnEnabled()
    {
        var chosen = entry ?? new() { LevelPath = $"{State.Player.Level}", Number = State.Player.Level };
        if (LevelSource.Load(chosen.LevelPath) is not { } level)
        {
            Scene.Routines.Start(this, GoBack());
            return;
        }
        screen = Node.Add(new Node("Level"));
        Level = new(screen, chosen, level, seed: (ulong)Scene.Clock.UtcNow.Ticks);
    }

    protected override void OnDisabled()
    {
        screen?.Destroy();
        (screen, Level) = (null, null);
    }

    /// <summary>There is nothing to play here.</summary>
    static IEnumerable<Wait> GoBack()
    {
        var synchronizer = Context.Current.Get<Synchronizer>();
        yield return Wait.Until(() => !synchronizer.IsSynchronizeStarted);
        synchronizer.SwitchToTown();
    }
}
