using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Library;

/// <summary>The picture stories, the books, and the pages of the watchman's round book.</summary>
public enum LibraryTabs { None, History, Citizens, Tales }

public enum LibraryItemTypes { None, Comics, Story }
public enum LibraryStoryCharacterSide { None, Left, Right }

/// <summary>A line of a written story, and who says it.</summary>
/// <param name="StoryText">A term.</param>
public sealed record LibraryStoryDescription(string StoryText, CitizenName CharacterName = CitizenName.None,
    LibraryStoryCharacterSide CharacterSide = default);

/// <param name="Picture">Stands over the first line; empty for none.</param>
public sealed record LibraryStories(string Title, LibraryStoryDescription[] Lines, string Picture = "");

/// <summary>A row of the library: a puzzle's picture story, or a written story.</summary>
/// <param name="Title">A term, as is the description.</param>
/// <param name="Icon">A picture; empty for the face of <see cref="CitizenName"/>.</param>
public sealed record LibraryItem(LibraryTabs Tab, string Title, string Description, string Icon)
{
    public CitizenName CitizenName { get; init; } = CitizenName.None;
    public Puzzle? Puzzle { get; init; }
    public LibraryStories? Story { get; init; }

    public LibraryItemTypes Type => Puzzle != null ? LibraryItemTypes.Comics : Story != null ? LibraryItemTypes.Story : LibraryItemTypes.None;
}

/// <summary>The books, which are written in "library.json".</summary>
public sealed class LibraryStoriesManager(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "library";

    public LibraryItem[] Books { get; } = [.. data.GetAll<Table>("books").Select(Book)];

    protected override bool OffersNothing => Books.Length == 0;

    static LibraryItem Book(Table book) => new(LibraryTabs.Citizens, book.GetText("title"), book.GetText("description"), book.GetText("icon"))
    {
        CitizenName = Who(book),
        Story = new(book.GetText("title"), [.. book.GetAll<Table>("lines").Select(line =>
            new LibraryStoryDescription(line.GetText("text"), Who(line), Enum.Parse<LibraryStoryCharacterSide>(line.GetText("side", "None"))))]),
    };

    static CitizenName Who(Table table) => Enum.Parse<CitizenName>(table.GetText("character", nameof(CitizenName.None)));
}

/// <summary>What stands in the library: the books, and the picture story and the scroll of each puzzle that is finished.</summary>
public sealed class LibraryManager(GameQuestsManager story)
{
    LibraryItem[]? books;

    public IEnumerable<LibraryItem> LibraryItems
    {
        get
        {
            books ??= BaseGameConfig.LoadOrNone(LibraryStoriesManager.Name, data => new LibraryStoriesManager(data)).Books;
            var finished = story.Config.Puzzles.FindAll(puzzle => story.IsPuzzleComplete(puzzle.ID));
            return [.. finished.Where(puzzle => ComicsPageUGUI.Exists(puzzle.CutsceneID)).Select(Comics), .. books, .. finished.Select(Scroll)];
        }
    }

    static LibraryItem Comics(Puzzle puzzle) =>
        new(LibraryTabs.History, $"{puzzle.CutsceneID}_title", $"{puzzle.CutsceneID}_about", "icon/map") { Puzzle = puzzle };

    static LibraryItem Scroll(Puzzle puzzle) => new(LibraryTabs.Tales, puzzle.Scroll.Name, puzzle.Goal, puzzle.Scroll.Picture)
    {
        Story = new(puzzle.Scroll.Name, [new(puzzle.Scroll.Description)], puzzle.Scroll.Picture),
    };
}
