using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>The goals are reached: a title over the board, for as long as it takes to be glad.</summary>
public sealed class Match3CompleteWindow : LevelWindow
{
    const float Time = 3;

    public override WindowAnimationController Build(string name)
    {
        var window = Frames.Bare(name, 640, 330);
        window.Page.Ribbon("ui_m3_win", 640, 330, 640).Scale = new(1.5f);
        return window;
    }

    public void Show(Action then)
    {
        Fsm.Show(fade: 0);
        Tween.Delay(Time, Leaving(then)).Tags(LevelScreen.Tag).Start();
    }
}
