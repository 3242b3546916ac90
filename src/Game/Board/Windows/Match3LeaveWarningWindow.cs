using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>Whoever leaves a chain of levels loses more than a life.</summary>
public sealed class Match3LeaveWarningWindow : LevelWindow
{
    protected override void Build()
    {
        Frame(new(395, 190, 885, 530), "ui_exit_title");
        Page.Ink("ui_m3_event_warning", Middle, 300, 24, Room, lines: 3);
        Page.Key(Middle, 420, 260, "ui_exit_leave", Leave, Tone.Rose);
    }

    void Leave()
    {
        Hide();
        Game.DecrementPlayerEnergy();
        Game.OnBackToTownClick();
    }
}
