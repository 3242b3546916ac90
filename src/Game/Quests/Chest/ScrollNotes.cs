using SparkVale.Engine;

namespace SparkVale.Quests;

public static class ScrollNotes
{
    const float PictureRoom = 96, Margin = 20, NameLine = 34, NameRoom = 28;

    /// <summary>The name of a puzzle's scroll and what is written on it and where it can be read again, on a panel beside the scroll's picture.</summary>
    public static void ScrollNote(this Node on, SKRect box, PuzzleScroll scroll, bool isLibraryAwake)
    {
        on.Fill("ui/panel", box);
        on.Put(scroll.Picture, box.Left + (PictureRoom + Margin) / 2, box.MidY);
        float left = box.Left + PictureRoom + Margin / 2, room = box.Right - Margin - left;
        if (scroll.Name != "")
            on.Ink(scroll.Name, left, box.Top + NameLine, size: 20, room, SKTextAlign.Left, color: Kit.Heading).Weight = Weight.Black;
        on.Ink(scroll.Description, left, box.MidY + NameRoom / 2, size: 18, room, SKTextAlign.Left, lines: 4);
        on.Tag(isLibraryAwake ? "ui_scroll_kept" : "ui_scroll_later", box.MidX, box.Bottom + 7, box.Width);
    }
}
