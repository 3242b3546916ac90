/*
 * Reads the phrase data into two trees of records, one for talk on a click and one for talk by
 * condition, and finds stories and phrases in them by puzzle, quest, character and title. The
 * constructor fills both trees, then spreads the talk that runs through the whole story over its
 * quests, and sorts the click tree last. Lookups go down through CharactersOf, where a missing
 * step gives an empty list, so that callers need only check the end result. GetJsonData runs the
 * same Describe with keys that write.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using Character = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacter;
using Story = SparkVale.Citizens.CharacterPhrasesPuzzleQuestCharacterStory;

namespace SparkVale.Citizens;

/// <summary>The terms that people say, by puzzle, quest, character and story. What is missing is logged, and nobody speaks.</summary>
public sealed class CharacterPhrasesConfig : BaseGameConfig
{
    public const string Name = "default-characters_phrases";

    /// <summary>Where the phrases for the time after the story stand.</summary>
    public const string AfterStoryPuzzle = "fin00", AfterStoryQuest = "fin00q00";

    const string ByClickKey = "phrasesByClick", ByConditionKey = "phrasesByCondition", TalkKey = "talk", AwakeKey = "awake";

    public List<CharacterPhrasesPuzzle> PhrasesByClickPuzzles { get; private set; } = [];
    public List<CharacterPhrasesPuzzle> PhrasesByConditionPuzzles { get; private set; } = [];

    /// <summary>Said when the map object that a line is about has woken.</summary>
    public List<DialogMessage> Awake { get; private set; } = [];

    /// <param name="story">Its quests are given what people say in the course of it.</param>
    public CharacterPhrasesConfig(Table data, List<Puzzle>? story = null) : base(Name, data)
    {
        // Without both lists of puzzles nothing is read, not even the talk and awake lines, and
        // every list stays empty.
        if (data["data"] is not Table lists || lists[ByClickKey] is not List<object?> || lists[ByConditionKey] is not List<object?>) return;
        var keys = new RecordKeys(lists, isWriting: false);
        Describe(keys);
        Awake = keys.Records(AwakeKey, Awake);
        // Spread appends to the list that Describe assigns, so it has to run after it, and the
        // sort after both.
        Spread(keys.Records<TalkThroughStory>(TalkKey, []), story ?? []);
        SortPhrasesByClickPuzzles();
    }

    public override string GetJsonData()
    {
        var lists = new Table();
        Describe(new(lists, isWriting: true));
        return Json.Write(new Table { ["data"] = lists }, pretty: true);
    }

    /// <summary>
    /// Works in both directions, as the keys decide: each list is handed over, and what comes back
    /// is stored.
    /// </summary>
    void Describe(RecordKeys keys)
    {
        PhrasesByClickPuzzles = keys.Records(ByClickKey, PhrasesByClickPuzzles);
        PhrasesByConditionPuzzles = keys.Records(ByConditionKey, PhrasesByConditionPuzzles);
    }

    /// <summary>
    /// Gives each quest of the story a record of what people say in it. Puzzles from the data
    /// already stand in the list and stay ahead of one added here with the same id, since the sort
    /// is stable. CharactersOf takes the first match, so the one from the data wins as a whole.
    /// </summary>
    void Spread(List<TalkThroughStory> people, List<Puzzle> story)
    {
        if (people.Count == 0) return;
        // The story as one line of time. With quests a and b in one puzzle and c in the next, the
        // start is 0, a is 1, b is 2, c is 3 and the time after the story is 4.
        List<string> moments = [TalkThroughStory.Start, .. story.SelectMany(puzzle => puzzle.GetListIds()), AfterStoryQuest];
        foreach (var puzzle in story) Add(puzzle.ID, puzzle.GetListIds());
        Add(AfterStoryPuzzle, [AfterStoryQuest]);

        void Add(string puzzle, List<string> quests) => PhrasesByClickPuzzles.Add(new() { Id = puzzle, Quests = quests.ConvertAll(During) });

        // The place in moments tells each person's talk how far the story has come, so the ids
        // must be the same ones that moments was built from.
        CharacterPhrasesPuzzleQuest During(string quest) =>
            new() { Id = quest, Characters = people.ConvertAll(one => one.During(moments.IndexOf(quest), moments)) };
    }

    public Story? GetStory(string puzzleId, string questId, CitizenName characterName, string storyTitle)
    {
        var story = StoriesOf(puzzleId, questId, characterName).Find(story => story.Title == storyTitle);
        if (story == null) Log.Warning($"No such story: {storyTitle} by {characterName} during quest {questId} in location {puzzleId}");
        return story;
    }

    /// <param name="told">What was told before, the latest last: none of it comes again before all the others have.</param>
    public Story? GetRandomStory(string puzzleId, string questId, CitizenName characterName, RandomSource random, List<string>? told = null)
    {
        if (StoriesOf(puzzleId, questId, characterName) is { Count: > 0 } stories)
        {
            // Without a list from the caller, nothing is remembered from one call to the next.
            told ??= [];
            var fresh = stories.FindAll(story => !told.Contains(story.Title));
            if (fresh.Count == 0)
            {
                // Reached when all the stories have been told, so a last one is sure to be found.
                // With A, B and C told in that order, C is last, all three are forgotten, and the
                // choice is between A and B. Titles of other people's stories stay in the list.
                string last = told.FindLast(title => stories.Exists(story => story.Title == title))!;
                told.RemoveAll(title => stories.Exists(story => story.Title == title));
                // An only story has to repeat, or there would be nothing to choose from.
                fresh = stories.Count == 1 ? stories : stories.FindAll(story => story.Title != last);
            }
            var chosen = fresh[random.Next(fresh.Count)];
            told.Add(chosen.Title);
            return chosen;
        }
        Log.Warning($"No stories for character: {characterName} during quest {questId} in location {puzzleId}");
        return null;
    }

    /// <summary>Its term.</summary>
    public string GetPhrase(string puzzleId, string questId, CitizenName characterName, string storyTitle, int phraseNumber)
    {
        var story = StoriesOf(puzzleId, questId, characterName).Find(story => story.Title == storyTitle);
        // A number below zero or past the end gives null here, as a missing story does, and both
        // end in the warning.
        if (story?.Phrases.ElementAtOrDefault(phraseNumber) is { } phrase) return phrase.LocalizationId;
        Log.Warning($"No phrase number {phraseNumber} in story {storyTitle} by {characterName} during quest {questId} in location {puzzleId}");
        return "oops!";
    }

    /// <summary>Those who may speak by themselves.</summary>
    public List<Character> GetCharacters(string puzzleId, string questId) => CharactersOf(PhrasesByConditionPuzzles, puzzleId, questId);

    List<Story> StoriesOf(string puzzleId, string questId, CitizenName name) =>
        CharactersOf(PhrasesByClickPuzzles, puzzleId, questId).Find(character => character.Name == name)?.Stories ?? [];

    /// <summary>
    /// Takes the first puzzle and the first quest with the id, so a later duplicate is not reached.
    /// </summary>
    static List<Character> CharactersOf(List<CharacterPhrasesPuzzle> puzzles, string puzzleId, string questId) =>
        puzzles.Find(puzzle => puzzle.Id == puzzleId)?.Quests.Find(quest => quest.Id == questId)?.Characters ?? [];

    // For editing

    public bool ArePhrasesByClickEmpty => PhrasesByClickPuzzles.Count == 0;
    public bool ArePhrasesByConditionEmpty => PhrasesByConditionPuzzles.Count == 0;

    public CharacterPhrasesPuzzle AddNewPhrasesByClickPuzzle() => AddTo(PhrasesByClickPuzzles);
    public CharacterPhrasesPuzzle AddNewPhrasesByConditionPuzzle() => AddTo(PhrasesByConditionPuzzles);
    public void SortPhrasesByClickPuzzles() => PhrasesByClickPuzzles = Sorted(PhrasesByClickPuzzles);
    public void SortPhrasesByConditionPuzzles() => PhrasesByConditionPuzzles = Sorted(PhrasesByConditionPuzzles);
    public List<string> GetPhrasesByClickPuzzleNames() => PhrasesByClickPuzzles.ConvertAll(puzzle => puzzle.Id);
    public List<string> GetPhrasesByConditionPuzzleNames() => PhrasesByConditionPuzzles.ConvertAll(puzzle => puzzle.Id);

    /// <summary>
    /// Makes a new list, so one fetched before the sort is no longer the one in use. Ordinal order
    /// goes by character: "loc10" comes before "loc2".
    /// </summary>
    static List<CharacterPhrasesPuzzle> Sorted(List<CharacterPhrasesPuzzle> puzzles) =>
        [.. puzzles.OrderBy(puzzle => puzzle.Id, StringComparer.Ordinal)];

    /// <summary>
    /// The new record stands at the end under its placeholder id until the caller sets one, and
    /// lookups by the real id miss it until then.
    /// </summary>
    static CharacterPhrasesPuzzle AddTo(List<CharacterPhrasesPuzzle> puzzles)
    {
        puzzles.Add(new());
        return puzzles[^1];
    }
}
