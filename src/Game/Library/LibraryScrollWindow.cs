/*
 * Shows the story that was put into CurrentStory before the window was shown. OnOpening rebuilds
 * the page and chooses between two layouts: a picture with a single note below it, or a scrolling
 * list that Line fills row by row. OnClosed drops the story and the page, so the story has to be
 * set anew for each opening.
 */
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Game.Library;

/// <summary>A written story: its lines one below the other, each beside the face of whoever says it.</summary>
public sealed class LibraryScrollWindow : GameWindow
{
    public const string WindowName = "LibraryScrollWindow";

    const float LineHeight = 104, LinesApart = 112, FaceWidth = 96, Margin = 18, PictureRoom = 200, PictureSize = 2, NoteHeight = 190;

    /// <summary>The list cuts off what leaves it, and outlines lie around their boxes.</summary>
    const float Rim = 4;

    static readonly SKRect frame = new(234, 64, 1046, 664), lines = new(284, 132, 972, 622), scrollBar = new(984, 138, 998, 616);

    /// <summary>Set by whoever opens the window, and forgotten when it closes.</summary>
    public LibraryStories? CurrentStory { get; set; }

    protected override void OnOpening()
    {
        Page.Clear();
        Frame(frame, CurrentStory?.Title ?? "ui_library_title");
        // Without a story only the frame stands, under the library's own title.
        if (CurrentStory is not { } story) return;
        // A scroll from LibraryManager has a picture and exactly one line, so it lands here.
        // Stories read from the data get no picture and go to the list, even with one line.
        if (story is { Picture.Length: > 0, Lines: [var note] })
        {
            Page.Put(story.Picture, Middle, lines.Top + PictureRoom / 2 + Margin, PictureSize);
            var sheet = SKRect.Create(lines.Left + Margin, lines.Top + PictureRoom + 2 * Margin, lines.Width - Margin, NoteHeight);
            Page.Fill("ui/card", sheet);
            Page.Ink(note.StoryText, sheet.MidX, sheet.MidY, size: 26, sheet.Width - 4 * Margin, lines: 4);
            return;
        }
        var list = Page.List(lines);
        Page.ScrollBar(list, scrollBar);
        // Enum.Parse also accepts numbers, so a side such as "7" can come out of the data
        // undefined; such a line is left out.
        foreach (var line in story.Lines.Where(line => Enum.IsDefined(line.CharacterSide))) Line(list.Add(new Node("line"), LinesApart), line);
    }

    /// <summary>The faces give their atlases back.</summary>
    protected override void OnClosed()
    {
        CurrentStory = null;
        Page.Clear();
    }

    static void Line(Node row, LibraryStoryDescription line)
    {
        // The paper is 688 - 8 = 680 wide and 104 high; with rows 112 apart, 8 stay free between
        // two.
        var paper = SKRect.Create(Rim, Rim, lines.Width - 2 * Rim, LineHeight);
        if (line.CharacterSide == LibraryStoryCharacterSide.None)
        {
            row.Ink(line.StoryText, paper.MidX, paper.MidY, size: 21, paper.Width - 4 * Margin, color: Kit.Heading, lines: 3);
            return;
        }
        bool isLeft = line.CharacterSide == LibraryStoryCharacterSide.Left;
        row.Portrait(SKRect.Create(isLeft ? paper.Left : paper.Right - FaceWidth, paper.Top, FaceWidth, LineHeight), line.CharacterName);
        // The paper gives up the face's 96 and a gap of 9, which leaves 575. With the face on the
        // left it runs from 109 to 684, with the face on the right from 4 to 579.
        paper = SKRect.Create(paper.Left + (isLeft ? FaceWidth + Margin / 2 : 0), paper.Top + Margin / 2,
            paper.Width - FaceWidth - Margin / 2, LineHeight - Margin);
        row.Fill("ui/card", paper);
        row.Ink(line.StoryText, paper.Left + Margin, paper.MidY, size: 21, paper.Width - 2 * Margin, SKTextAlign.Left, lines: 3);
    }
}
