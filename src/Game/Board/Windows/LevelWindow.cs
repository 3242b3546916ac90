using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A window that belongs to the level in play. It may outlive the level, as when that is played once more.</summary>
public abstract class LevelWindow : GameWindow
{
    /// <summary>Of the level that last asked for the window.</summary>
    public DialogAdapter Dialogs { get; set; } = null!;

    protected GameController Game => Dialogs.Level.Game;
}
