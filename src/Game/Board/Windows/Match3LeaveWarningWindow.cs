using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>Whoever leaves a chain of levels loses more than a life.</summary>
public sealed class Match3LeaveWarningWindow : LevelWindow, IFrame
{
    string loss = "ui_m3_event_warning";

    protected override void Build()
    {
        Frame(new(395, 160, 885, 570), "ui_exit_title");
        Page.Ink(new(() => Terms.Text(loss)), Middle, 276, 24, Room, lines: 3);
        Page.Key(Middle, 392, 280, "ui_m3_stay", Hide);
        Page.Key(Middle, 490, 220, Leaving, Leave, Tone.Rose, isSmall: true);
    }

    protected override void OnOpening()
    {
        loss = ChainWarning ?? loss;
        Page.Settle(WarningTime);
    }

    /// <summary>An event may end while the player thinks it over: then its won stages are no reason to stay.</summary>
    public void OnFrame(float seconds)
    {
        loss = ChainWarning ?? loss;
        if (Game.IsTooLate) Hide();
    }

    void Leave()
    {
        Hide();
        Dialogs.GiveUp();
    }
}
