using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Library;

public enum LibraryStoryCharacterSide { None, Left, Right }

/// <summary>A line of a written story, and who says it.</summary>
/// <param name="StoryText">A term.</param>
public sealed record LibraryStoryDescription(string StoryText, CitizenName CharacterName = CitizenName.None,
    LibraryStoryCharacterSide CharacterSide = default);

/// <param name="Picture">Stands over the first line; empty for none.</param>
public sealed record LibraryStories(string Title, LibraryStoryDescription[] Lines, string Picture = "");

/// <summary>"library.json": the written stories, and the items that stand on the shelves.</summary>
public sealed class LibraryStoriesManager(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "library";

    readonly ILookup<string, LibraryStories> stories = data.GetAll<Table>("stories").ToLookup(story => story.GetText("id"), ReadStory);

    /// <summary>Not yet linked to their stories and puzzles.</summary>
    public LibraryItem[] Items { get; } = [.. data.GetAll<Table>("items").Select(ReadItem)];

    protected override bool OffersNothing => Items.Length == 0;

    /// <summary>The first of that id.</summary>
    public LibraryStories? GetStory(string id)
    {
        var story = stories[id].FirstOrDefault();
        if (story == null) Log.Error($"The library has no story '{id}'");
        return story;
    }

    static LibraryItem ReadItem(Table item) =>
        new(Choice(item, "tab", LibraryTabs.None), Choice(item, "type", LibraryItemTypes.None), item.GetText("title"), item.GetText("description"))
        {
            Icon = item.GetText("icon"),
            CitizenName = Choice(item, "character", CitizenName.None),
            ComicsId = item.GetText("comicsId"),
            StoryId = item.GetText("storyId"),
        };

    static LibraryStories ReadStory(Table story) => new(story.GetText("title"), [.. story.GetAll<Table>("lines").Select(ReadLine)]);

    static LibraryStoryDescription ReadLine(Table line) =>
        new(line.GetText("text"), Choice(line, "character", CitizenName.None), Choice(line, "side", LibraryStoryCharacterSide.None));

    static T Choice<T>(Table table, string key, T otherwise) where T : struct, Enum => table.Has(key) ? Enum.Parse<T>(table.GetText(key)) : otherwise;
}
