using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>Whoever leaves a chain of levels loses more than a life.</summary>
public sealed class Match3LeaveWarningWindow : LevelWindow
{
    public override WindowAnimationController Build(string name)
    {
        var window = Frames.Window(name, new(395, 190, 885, 530), "ui_exit_title");
        var page = window.Page;
        page.Ink("ui_m3_event_warning", 640, 300, 24, 410, lines: 3);
        page.Key(640, 420, 260, "ui_exit_leave", Leaving(Leave), Tone.Rose);
        return window;
    }

    void Leave()
    {
        Game.DecrementPlayerEnergy();
        Game.OnBackToTownClick();
    }
}
