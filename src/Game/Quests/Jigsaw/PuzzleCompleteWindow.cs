/*
 * Builds a page with the current puzzle's scroll at each opening, and keeps that puzzle in a field
 * for the key that leads on to its picture story.
 */
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Quests;

/// <summary>The scroll of the current puzzle, and the way to its picture story.</summary>
public sealed class PuzzleCompleteWindow(GameQuestsManager story) : GameWindow
{
    public const string WindowName = "PuzzleCompleteWindow";

    const float ScrollLine = 262, TextLine = 384;

    Puzzle puzzle = null!;

    public void ReadScroll()
    {
        var comics = DialogsManager.Get<ComicsWindowUGUI>();
        // The callback below captures this local, not the field, so it still reports the puzzle
        // being read if a later opening has replaced the field.
        var read = puzzle;
        read.Report("read");
        (comics.Puzzle, comics.Read) = (read, () => read.Report("comics"));
        comics.Show();
        Hide();
    }

    protected override void OnOpening()
    {
        if (story.CurrentPuzzle is not { } current)
        {
            Log.Error("FATAL LOGIC ERROR");
            Hide();
            return;
        }
        puzzle = current;
        // Without this, each opening would add its parts on top of the last one's.
        Page.Clear();
        Frame(width: 620, height: 460, puzzle.Scroll.Name);
        Page.Put("ui/glow", Middle, ScrollLine);
        Page.Put(puzzle.Scroll.Picture, Middle, ScrollLine, size: 1.8f);
        Page.Ink(puzzle.Scroll.Description, Middle, TextLine, size: 23, Room, lines: 3);
        Page.Key(Middle, KeyLine, width: 240, "read_button_library_window", ReadScroll);
    }
}
