using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Board;

/// <summary>A short word to the player in the middle of the board, while the board does something by itself.</summary>
public sealed class BoardTitle(Node on)
{
    const float X = 640, Y = 352, Width = 560;

    Node? shown;

    public void Show(string title, string text)
    {
        Hide();
        shown = on.Add(new Node("Title", X, Y));
        shown.Fill("ui/bubble", -Width / 2, -52, Width, 118);
        shown.Ribbon(title, 0, -50, Width - 40);
        shown.Ink(text, 0, 18, 24, Width - 60);
        Context.Current.Get<Motions>().Play("DialogBox.LeftCharAppear", [shown]);
    }

    public void Hide()
    {
        if (shown is not { } gone) return;
        shown = null;
        Context.Current.Get<Motions>().Play("DialogBox.LeftCharDisappear", [gone]).OnEnd(gone.Destroy);
    }
}
