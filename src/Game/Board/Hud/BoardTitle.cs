using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Board;

/// <summary>A short word to the player in the middle of the board, before the board does something by itself. It stays until it is read.</summary>
public sealed class BoardTitle(Node on)
{
    const float X = 640, Y = 352, Width = 560;

    /// <summary>Seconds in which what lies behind it becomes dark, and bright again.</summary>
    const float FadeTime = 0.4f;

    Node? shown, dusk;
    Tween.Base? end;

    public void Show(string title, string text)
    {
        Hide();
        dusk = Dusk.Over(on, 0);
        TweenUUI.ImageOpacity(dusk, FadeTime).To(Dusk.Full).Tags(LevelScreen.Tag).Start();
        shown = on.Add(new Node("Title", X, Y));
        shown.Fill("ui/bubble", -Width / 2, -52, Width, 118);
        shown.Ribbon(title, 0, -50, Width - 40);
        shown.Ink(text, 0, 18, 24, Width - 60);
        Context.Current.Get<Motions>().Play("DialogBox.LeftCharAppear", [shown]);
        end = Tween.Delay(Reading.Time($"{Terms.Text(title)} {Terms.Text(text)}"), Hide).Tags(LevelScreen.Tag).RealTime.Start();
    }

    /// <summary>The board goes on under the words.</summary>
    public void Lighten()
    {
        if (dusk is not { } night) return;
        dusk = null;
        night.TakesTouches = false;
        TweenUUI.ImageOpacity(night, FadeTime).To(0).Tags(LevelScreen.Tag).OnComplete(night.Destroy).Start();
    }

    public void Hide()
    {
        Lighten();
        end?.Stop();
        if (shown is not { } gone) return;
        shown = null;
        Context.Current.Get<Motions>().Play("DialogBox.LeftCharDisappear", [gone]).OnEnd(gone.Destroy);
    }
}
