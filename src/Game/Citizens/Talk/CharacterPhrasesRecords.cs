/*
 * Holds the tree of what people say: puzzle, quest, character, story, phrase, each level with a
 * list of the next. Every record names its keys in one Describe, which hands over the present
 * value and stores what comes back, so reading and writing share it. New records start with
 * placeholder texts and a weight of 1, and the sorts put a new list in place of the old one.
 */
using SparkVale.Quests;

namespace SparkVale.Citizens;

/// <summary>When a story is told. The numbers stand in the configuration.</summary>
public enum CharacterPhrasesPuzzleQuestCharacterStoryType
{
    /// <summary>
    /// Since the data holds the numbers, a new type belongs at the end; one put in between would
    /// shift those after it, such as SomethingToBuild, which is 6. ByClick is 0, and so the type of
    /// a new story.
    /// </summary>
    ByClick, WelcomeStandard, WelcomeFrom2To5Days, WelcomeFrom6DaysToMonth, WelcomeFromMonthTo2Months, WelcomeFrom2Months,
    SomethingToBuild, LostMatch3, WonMatch3,
}

/// <summary>What people say during one puzzle.</summary>
public sealed class CharacterPhrasesPuzzle : StoryRecord
{
    public string Id { get; set; } = "locXX";
    public List<CharacterPhrasesPuzzleQuest> Quests { get; set; } = [];
    public bool IsEmpty => Quests.Count == 0;

    /// <summary>With a record for everybody of the story.</summary>
    public CharacterPhrasesPuzzleQuest AddNewQuest()
    {
        Quests.Add(new());
        // Nothing else is added to Quests meanwhile, so the last one is still the quest just made.
        // Its characters have no stories yet.
        foreach (var name in CitizenNameExtension.GetCitizenNamesInPlotOrder()) Quests[^1].AddNewCharacter().Name = name;
        return Quests[^1];
    }

    public List<string> GetQuestNames() => Quests.ConvertAll(quest => quest.Id);
    public void SortQuests() => Quests = [.. Quests.OrderBy(quest => quest.Id, StringComparer.Ordinal)];

    protected override void Describe(RecordKeys keys) => (Id, Quests) = (keys.Text("id", Id), keys.Records("quests", Quests));
}

/// <summary>What people say during one quest.</summary>
public sealed class CharacterPhrasesPuzzleQuest : StoryRecord
{
    public string Id { get; set; } = "locXXqYY";
    public List<CharacterPhrasesPuzzleQuestCharacter> Characters { get; set; } = [];
    public bool IsEmpty => Characters.Count == 0;

    public CharacterPhrasesPuzzleQuestCharacter AddNewCharacter()
    {
        Characters.Add(new());
        return Characters[^1];
    }

    /// <summary>
    /// By the name's text and not by its number in the enum.
    /// </summary>
    public void SortCharacters() => Characters = [.. Characters.OrderBy(character => character.Name.ToString(), StringComparer.Ordinal)];

    protected override void Describe(RecordKeys keys) => (Id, Characters) = (keys.Text("id", Id), keys.Records("characters", Characters));
}

/// <summary>What one of them says during a quest.</summary>
public sealed class CharacterPhrasesPuzzleQuestCharacter : StoryRecord
{
    public CitizenName Name { get; set; }
    /// <summary>
    /// A share among the candidates: 3 against a single other of 1 comes up three times in four.
    /// </summary>
    public int Weight { get; set; } = 1;
    public List<CharacterPhrasesPuzzleQuestCharacterStory> Stories { get; set; } = [];
    public bool IsEmpty => Stories.Count == 0;

    public CharacterPhrasesPuzzleQuestCharacterStory AddNewStory()
    {
        Stories.Add(new());
        return Stories[^1];
    }

    public void SortStories() => Stories = [.. Stories.OrderBy(story => story.Title, StringComparer.Ordinal)];

    protected override void Describe(RecordKeys keys)
    {
        Name = keys.Choice("name", Name);
        Weight = keys.Int("weight", Weight);
        Stories = keys.Records("stories", Stories);
    }
}

/// <summary>Phrases that follow each other, one with each click.</summary>
public sealed class CharacterPhrasesPuzzleQuestCharacterStory : StoryRecord
{
    /// <summary>
    /// Stories are looked up and remembered as told by title alone, so two people's stories with
    /// the same title count as one in that memory.
    /// </summary>
    public string Title { get; set; } = "story_";
    public CharacterPhrasesPuzzleQuestCharacterStoryType StoryType { get; set; }
    /// <summary>
    /// Counts for stories told unasked; on a click, each story not yet told has the same chance.
    /// </summary>
    public int Weight { get; set; } = 1;
    public List<CharacterPhrasesPuzzleQuestCharacterStoryPhrase> Phrases { get; set; } = [];
    public bool IsEmpty => Phrases.Count == 0;

    protected override void Describe(RecordKeys keys)
    {
        Title = keys.Text("title", Title);
        StoryType = keys.Choice("type", StoryType);
        Weight = keys.Int("weight", Weight);
        Phrases = keys.Records("phrases", Phrases);
    }
}

/// <summary>
/// One line of a story. Its place in the list is the phrase number that GetPhrase takes, so
/// reordering changes what is said at which click, while the weight counts only where a phrase is
/// drawn by chance.
/// </summary>
public sealed class CharacterPhrasesPuzzleQuestCharacterStoryPhrase : StoryRecord
{
    /// <summary>Its term.</summary>
    public string LocalizationId { get; set; } = "Citizen/";

    public int Weight { get; set; } = 1;
    public bool Enable { get; set; } = true;

    protected override void Describe(RecordKeys keys)
    {
        LocalizationId = keys.Text("localization", LocalizationId);
        Weight = keys.Int("weight", Weight);
        Enable = keys.Bool("enable", Enable);
    }
}
