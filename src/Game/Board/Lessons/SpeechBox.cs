using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>What Linnea says about the board. Low on the screen she stands beside her words, higher up she looks out of their box.</summary>
static class SpeechBox
{
    const string Speaker = "Characters/GirlAssistant";
    const float Width = 440, Height = 128, Margin = 16;

    /// <summary>Below this share of the screen's height there is room for her beside the box.</summary>
    const float Low = 0.35f;

    public static Node Say(Node on, TutorialStepDialogDescription dialog)
    {
        var box = on.Add(new Node("Speech"));
        float x = dialog.m_PercentX * Scene.Size.Width, y = (1 - dialog.m_PercentY) * Scene.Size.Height;
        if (dialog.m_PercentY < Low) StandBeside(box, ref x, y, dialog.m_flip);
        else LookOut(box, ref x, ref y);
        string term = dialog.m_LocalizationId != "" ? dialog.m_LocalizationId : dialog.m_PreviewText;
        box.Ink(term, x, y, 23, 390, lines: 3);
        return box;
    }

    static void StandBeside(Node box, ref float x, float y, bool isRight)
    {
        const float Beside = 150, Nearest = 316;
        int side = isRight ? -1 : 1;
        float left = isRight ? Scene.Size.Width - Nearest - Width : Nearest;
        box.Put(Speaker, isRight ? Scene.Size.Width - Beside : Beside, 560, 0.8f).Node.Scale *= new System.Numerics.Vector2(side, 1);
        box.Fill("ui/bubble", left, y - Height / 2, Width, Height);
        box.Put("ui/bubble-tail", isRight ? left + Width : left, y + 12).Node.Turn = side * 90;
        x = left + Width / 2;
    }

    static void LookOut(Node box, ref float x, ref float y)
    {
        const float Room = 130, Size = 0.47f;
        float width = Width + Room;
        x = Math.Clamp(x, Margin + width / 2, Scene.Size.Width - Margin - width / 2);
        y = Math.Clamp(y, Height, Scene.Size.Height - Margin - Height / 2);
        box.Fill("ui/bubble", x - width / 2, y - Height / 2, width, Height);
        var window = box.Add(new Node("window") { Clip = new(0, 0, Scene.Size.Width, y + Height / 2 - 5) });
        window.Put(Speaker, x - width / 2 + Room / 2 + 14, y + Height / 2 - 5 - 190 * Size, Size);
        x += Room / 2;
    }
}
