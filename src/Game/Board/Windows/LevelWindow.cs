using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A window that belongs to the level in play. It may outlive the level, as when that is played once more.</summary>
public abstract class LevelWindow : GameWindow
{
    /// <summary>Seconds of rest after which the button that leads on begins to invite.</summary>
    const float InviteAfter = 3;

    /// <summary>Seconds for which a warning takes no clicks: whoever is about to lose won levels sees it first.</summary>
    public const float WarningTime = 1;

    /// <summary>Of the level that last asked for the window.</summary>
    public DialogAdapter Dialogs { get; set; } = null!;

    protected GameController Game => Dialogs.Level.Game;

    /// <summary>On the key that leaves the level, and with it the program, if the player was about to close that.</summary>
    protected Words Leaving => new(() => Terms.Text(Dialogs.IsClosing ? "ui_settings_quit" : "ui_exit_leave"));

    /// <summary>Says all that leaving a chain of levels costs now; null while no won stages are at stake.</summary>
    protected string? ChainWarning => Game.AtStake switch
    {
        LevelLoss.Chain => "ui_m3_event_warning",
        LevelLoss.Chain | LevelLoss.Life => "ui_m3_event_warning_life",
        _ => null,
    };

    /// <summary>Lets a motion play until the window has gone; its particles live to their end.</summary>
    protected void Keep(Playing motion) => Hold(new Kept(motion));

    protected void Invite(Node key) => Keep(Motions.Play("Button.Invite", [key], InviteAfter));

    sealed class Kept(Playing motion) : IDisposable
    {
        public void Dispose() => motion.DieOut();
    }
}
