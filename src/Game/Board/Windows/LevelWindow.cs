using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A window that belongs to the level in play. It may outlive the level, as when that is played once more.</summary>
public abstract class LevelWindow : Component
{
    /// <summary>Since it was last asked for.</summary>
    public DialogAdapter Dialogs { get; set; } = null!;

    protected GameController Game => Dialogs.Level.Game;
    protected WindowAnimationController Fsm => Node.Get<WindowAnimationController>()!;

    /// <summary>Puts together what always stands in it.</summary>
    public abstract WindowAnimationController Build(string name);

    public virtual void Show() => Fsm.Show();

    /// <summary>Closes the window first, so that whatever comes next lies over nothing.</summary>
    protected Action Leaving(Action next) => () =>
    {
        Fsm.Hide();
        next();
    };
}
