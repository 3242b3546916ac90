using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>What Linnea says about the board. Low on the screen she stands beside her words, higher up she looks out of their box.</summary>
static class SpeechBox
{
    const string Speaker = "Characters/GirlAssistant";
    const float Width = 440, Height = 128, Margin = 16;

    /// <summary>Her head reaches so far above the box.</summary>
    const float Head = 64;

    /// <summary>Below this height of the screen there is room for her beside the box.</summary>
    const float Low = 470;

    /// <param name="shown">What she speaks of, on the canvas: the box keeps clear of it. Empty when there is nothing.</param>
    public static void Say(Node on, TutorialStepDialogDescription dialog, SKRect shown = default)
    {
        var box = on.Add(new Node("Speech"));
        float x = dialog.m_PercentX * Scene.Size.Width, y = KeepClear((1 - dialog.m_PercentY) * Scene.Size.Height, shown);
        if (y > Low) StandBeside(box, ref x, y, dialog.m_flip || shown.Bottom > Low && shown.Left < 280 && !shown.IsEmpty);
        else LookOut(box, ref x, y);
        string term = dialog.m_LocalizationId != "" ? dialog.m_LocalizationId : dialog.m_PreviewText;
        box.Ink(term, x, y, 23, 390, lines: 3);
    }

    /// <summary>Above or below what is shown, whichever is nearer to where the box should stand.</summary>
    static float KeepClear(float y, SKRect shown)
    {
        float above = shown.Top - Margin - Height / 2, below = shown.Bottom + Margin + Head + Height / 2;
        float first = Head + Margin + Height / 2, last = Scene.Size.Height - Margin - Height / 2;
        y = Math.Clamp(y, first, last);
        if (shown.IsEmpty || y <= above || y >= below) return y;
        return above >= first && (below > last || y - above < below - y) ? above : Math.Min(below, last);
    }

    static void StandBeside(Node box, ref float x, float y, bool isRight)
    {
        const float Beside = 150, Nearest = 316;
        int side = isRight ? -1 : 1;
        float left = isRight ? Scene.Size.Width - Nearest - Width : Nearest;
        box.Put(Speaker, isRight ? Scene.Size.Width - Beside : Beside, 560, 0.8f).Node.Scale *= new Vector2(side, 1);
        box.Fill("ui/bubble", left, y - Height / 2, Width, Height);
        box.Put("ui/bubble-tail", isRight ? left + Width : left, y + 12).Node.Turn = side * 90;
        x = left + Width / 2;
    }

    static void LookOut(Node box, ref float x, float y)
    {
        const float Room = 130, Size = 0.47f, Rim = 5;
        float width = Width + Room, bottom = y + Height / 2 - Rim;
        x = Math.Clamp(x, Margin + width / 2, Scene.Size.Width - Margin - width / 2);
        box.Fill("ui/bubble", x - width / 2, y - Height / 2, width, Height);
        var window = box.Add(new Node("window") { Clip = new(0, 0, Scene.Size.Width, bottom) });
        window.Put(Speaker, x - width / 2 + Room / 2 + 14, bottom - 190 * Size, Size);
        x += Room / 2;
    }
}
