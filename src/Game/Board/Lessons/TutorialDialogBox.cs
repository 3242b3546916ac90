using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Board;

/// <summary>What Linnea says about the board. Low on the screen she stands beside her words, higher up she looks out of their box.</summary>
static class TutorialDialogBox
{
    const string Name = "GirlAssistant", Speaker = "girlAssistant_portrait_warm";
    const float Width = 440, Height = 128, Margin = 16;

    /// <summary>The tag that asks for a click may hang so far below the box, and her name stand so far above it.</summary>
    const float Tag = 24;

    /// <summary>Her name begins so far within the box, and so far above it is its middle.</summary>
    const float NameInset = 20, NameRise = 4;

    /// <summary>Below this height of the screen there is room for her beside the box.</summary>
    const float Low = 470;

    /// <summary>She takes so much of the screen beside the box, and so much of the box and of what is above it when she looks out.</summary>
    const float Beside = 316, Within = 130, Head = 64;

    /// <summary>Where who speaks stands: from the side of the screen, and from its lower edge, along which they are put.</summary>
    const float BustX = 150, BustRise = 156, BustSize = 0.8f;

    /// <summary>Words over who speaks, seen from the middle of the bust.</summary>
    static readonly SKRect above = SKRect.Create(-126, -348, 330, 160);

    static float BustY => Scene.Size.Height - BustRise;

    /// <summary>In a tall window the floor is too far below a box for her to stand there.</summary>
    static bool StandsBeside(float y) => y > Low && Context.Current.Get<Scene>().View.Bottom - Scene.Size.Height < BustRise / 2;

    /// <param name="shown">What she speaks of, on the canvas: neither she nor her words cover it if there is room anywhere else.</param>
    /// <returns>Where her words stand.</returns>
    public static SKRect Say(Node on, TutorialStepDialogDescription dialog, params SKRect[] shown)
    {
        bool isRight = dialog.m_flip || IsCovered(new(0, 410, Beside, Scene.Size.Height));
        const float Half = (Width + Within) / 2;
        float x = Math.Clamp(dialog.m_PercentX * Scene.Size.Width, Margin + Half, Scene.Size.Width - Margin - Half);
        float y = FindFree((1 - dialog.m_PercentY) * Scene.Size.Height);
        var place = Place(y);
        var box = on.Add(new Node("Speech"));
        if (StandsBeside(y)) StandBeside(box, place, isRight);
        else LookOut(box, place);
        // A downloaded level may bring words that the game has no term for.
        box.Ink(new Words(() => Context.Current.Get<Terms>().Find(dialog.m_LocalizationId) ?? dialog.m_PreviewText),
            StandsBeside(y) ? place.MidX : place.MidX + Within / 2, y, 23, 390, lines: 3);
        return place;

        // Of her words, with her head if that is above them.
        SKRect Place(float y) => StandsBeside(y)
            ? SKRect.Create(isRight ? Scene.Size.Width - Beside - Width : Beside, y - Height / 2, Width, Height)
            : SKRect.Create(x - Half, y - Height / 2 - Head, 2 * Half, Height + Head);

        float FindFree(float wanted)
        {
            const float Step = 4, First = Margin + Head + Height / 2;
            float last = Scene.Size.Height - 2 * Margin - Height / 2;
            wanted = Math.Clamp(wanted, First, last);
            for (float away = 0; away < last; away += Step)
                foreach (float y in (ReadOnlySpan<float>)[wanted - away, wanted + away])
                    if (y >= First && y <= last && !IsCovered(WithTags(Place(y), y))) return y;
            return wanted;
        }

        static SKRect WithTags(SKRect place, float y) => place with { Top = place.Top - (StandsBeside(y) ? Tag : 0), Bottom = place.Bottom + Tag };

        bool IsCovered(SKRect place) => Array.Exists(shown, place.IntersectsWith);
    }

    /// <summary>To the left of a window, with her words above her: they cover none of it.</summary>
    public static void SayAside(Node on, string term)
    {
        on = on.Along(0.5f, 1);
        Stand(on, isRight: false);
        SayAbove(on.Add(new Node("words", BustX, BustY)), Name, new(term));
    }

    /// <summary>The same from whoever is the level's host.</summary>
    public static void SayAside(Node on, CitizenName host, Words words)
    {
        on = on.Along(0.5f, 1);
        on.Bust(host, BustX, BustY, BustSize);
        SayAbove(on.Add(new Node("words", BustX, BustY)), $"{host}", words);
    }

    /// <param name="speaker">At the middle of the bust.</param>
    public static void SayAbove(Node speaker, string name, Words words)
    {
        speaker.Fill("ui/bubble", above);
        speaker.Put("ui/bubble-tail", above.MidX + 40, above.Bottom);
        speaker.NameTag(name, above.Left + NameInset, above.Top - NameRise);
        speaker.Ink(words, above.MidX, above.MidY + 4, 23, above.Width - 44, lines: 4);
    }

    static void Stand(Node on, bool isRight)
    {
        on.Put(Speaker, isRight ? Scene.Size.Width - BustX : BustX, BustY, BustSize).Node.Scale *= new Vector2(isRight ? -1 : 1, 1);
    }

    static void StandBeside(Node box, SKRect place, bool isRight)
    {
        Stand(box.Along(0.5f, 1), isRight);
        box.Fill("ui/bubble", place.Left, place.Top, place.Width, place.Height);
        box.Put("ui/bubble-tail", isRight ? place.Right : place.Left, place.MidY + 12).Node.Turn = isRight ? -90 : 90;
        box.NameTag(Name, place.Left + NameInset, place.Top - NameRise);
    }

    static void LookOut(Node box, SKRect place)
    {
        const float Size = 0.47f, Rim = 5;
        float bottom = place.Bottom - Rim;
        box.Fill("ui/bubble", place.Left, place.Top + Head, place.Width, place.Height - Head);
        var window = box.Add(new Node("window") { Clip = new(0, 0, Scene.Size.Width, bottom) });
        window.Put(Speaker, place.Left + Within / 2 + 14, bottom - 190 * Size, Size);
        box.NameTag(Name, place.Left + Within + NameInset, place.Top + Head - NameRise);
    }
}
