using SparkVale.Engine;

namespace SparkVale.Quests;

public static class ScrollNotes
{
    const float PictureRoom = 96, Margin = 20;

    /// <summary>What is written on a puzzle's scroll, on a panel beside the scroll's picture.</summary>
    public static void ScrollNote(this Node on, SKRect box, PuzzleScroll scroll)
    {
        on.Fill("ui/panel", box);
        on.Put(scroll.Picture, box.Left + (PictureRoom + Margin) / 2, box.MidY);
        on.Ink(scroll.Description, box.Left + PictureRoom + Margin / 2, box.MidY, size: 18, box.Width - PictureRoom - 1.5f * Margin,
            SKTextAlign.Left, lines: 4);
    }
}
