using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A level begins when this wakes up, and is gone when it falls asleep.</summary>
public sealed class LevelRoot : Component
{
    LoadMatch3Game? chosen;
    Node? screen;

    /// <summary>What is played now, or comes next: the player's own level until another has been chosen.</summary>
    public LoadMatch3Game Entry =>
        chosen ?? new() { LevelPath = $"{State.Player.Level}", Number = State.Player.Level, ShowExitToTownButton = true };

    /// <summary>The level in play.</summary>
    public LevelScreen? Level { get; private set; }

    /// <summary>Chooses the level that is played from the next time on. Call it before the way to the board begins.</summary>
    public void InitFromTown(LoadMatch3Game entry) => chosen = entry;

    protected override void OnEnabled()
    {
        var entry = Entry;
        if (LevelSource.Load(entry.LevelPath) is not { } level)
        {
            Scene.Routines.Start(this, GoBack());
            return;
        }
        screen = Node.Add(new Node("Level"));
        Level = new(screen, entry, level, seed: (ulong)Scene.Clock.UtcNow.Ticks);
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
