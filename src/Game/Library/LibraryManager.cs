using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Library;

/// <summary>The picture stories, the books, and the pages of the watchman's round book.</summary>
public enum LibraryTabs { None, History, Citizens, Tales }

public enum LibraryItemTypes { None, Comics, Story }

/// <summary>A row of the library: a puzzle's picture story, or a written story.</summary>
/// <param name="Title">A term, as is the description.</param>
public sealed record LibraryItem(LibraryTabs Tab, LibraryItemTypes Type, string Title, string Description)
{
    /// <summary>A picture; empty for the face of <see cref="CitizenName"/>.</summary>
    public string Icon { get; init; } = "";

    public CitizenName CitizenName { get; init; } = CitizenName.None;

    /// <summary>The id of the puzzle whose picture story it shows.</summary>
    public string ComicsId { get; init; } = "";

    public string StoryId { get; init; } = "";

    // What the ids name; null where they name nothing.

    public Puzzle? Puzzle { get; init; }
    public LibraryStories? Story { get; init; }
}

/// <summary>What stands in the library: the books, and the picture story and the scroll of each puzzle that is finished.</summary>
public sealed class LibraryManager(GameQuestsManager story)
{
    LibraryItem[]? linked;

    public IEnumerable<LibraryItem> LibraryItems =>
    [
        .. (linked ??= AddationalInitialize()).Where(item => story.IsPuzzleComplete(item.ComicsId)),
        .. story.Config.Puzzles.Where(puzzle => story.IsPuzzleComplete(puzzle.ID)).Select(Scroll),
    ];

    /// <summary>Links each item to its story or its puzzle.</summary>
    LibraryItem[] AddationalInitialize()
    {
        var shelves = BaseGameConfig.LoadOrNone(LibraryStoriesManager.Name, data => new LibraryStoriesManager(data));
        return Array.ConvertAll(shelves.Items, item => item.Type switch
        {
            LibraryItemTypes.Story when HasId(item, "Story", item.StoryId) => item with { Story = shelves.GetStory(item.StoryId) },
            LibraryItemTypes.Comics when HasId(item, "Comics", item.ComicsId) => item with { Puzzle = story.Config.GetPuzzleById(item.ComicsId) },
            _ => item,
        });
    }

    static bool HasId(LibraryItem item, string kind, string id)
    {
        if (id == "") Log.Warning($"{kind} ID of {item.Title} is null or empty. Check this item in Library Manager.");
        return id != "";
    }

    static LibraryItem Scroll(Puzzle puzzle) => new(LibraryTabs.Tales, LibraryItemTypes.Story, puzzle.Scroll.Name, puzzle.Goal)
    {
        Icon = puzzle.Scroll.Picture,
        Story = new(puzzle.Scroll.Name, [new(puzzle.Scroll.Description)], puzzle.Scroll.Picture),
    };
}
