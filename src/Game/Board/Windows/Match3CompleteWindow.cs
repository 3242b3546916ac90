using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Board;

/// <summary>The goals are reached: a title over the board, for as long as it takes to be glad, or until a click.</summary>
public sealed class Match3CompleteWindow : LevelWindow
{
    /// <summary>Seconds, and how many of them nobody is to miss by a click that was meant for the board.</summary>
    const float Time = 3, Least = 1;

    readonly Node tap = new("tap");
    Node title = null!;

    protected override void Build()
    {
        GrowFrom(Middle, 330);
        Page.Add(tap).Add(new TouchArea(new(-1280, -720, 2560, 1440)));
        title = Page.Ribbon("ui_m3_win", Middle, 330, room: 640);
        title.Scale = new(1.5f);
    }

    public void Show(Action then)
    {
        tap.IsActive = false;
        Show(fade: 0);
        Context.Current.Get<Motions>().Play("Victory", [title]);
        var end = Tween.Delay(Time, GoOn).Tags(LevelScreen.Tag).Start();
        Tween.Delay(Least, () => tap.IsActive = true).Tags(LevelScreen.Tag).Start();
        tap.Get<TouchArea>()!.Clicked = _ =>
        {
            end.Stop();
            GoOn();
        };

        void GoOn()
        {
            tap.IsActive = false;
            Hide();
            then();
        }
    }
}
