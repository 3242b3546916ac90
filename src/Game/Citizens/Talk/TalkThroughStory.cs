using SparkVale.Quests;

namespace SparkVale.Citizens;

/// <summary>
/// All that one of them says in the course of the story, each line written once. A line is offered only while it is true: from the quest
/// after which it may be said to the one that ends it.
/// </summary>
public sealed class TalkThroughStory : StoryRecord
{
    /// <summary>Stands for the quest after which a line may be said that is true from the first moment on.</summary>
    public const string Start = "start";

    public CitizenName Name { get; private set; }
    public List<Line> Lines { get; private set; } = [];

    protected override void Describe(RecordKeys keys) => (Name, Lines) = (keys.Choice("name", Name), keys.Records("lines", Lines));

    /// <param name="quests">In the order of the story.</param>
    /// <param name="moment">The quest that is current, as a place in that order.</param>
    public CharacterPhrasesPuzzleQuestCharacter During(int moment, List<string> quests) => new()
    {
        Name = Name,
        Stories = Lines.FindAll(line => line.IsTrue(moment, quests)).ConvertAll(line => line.Story),
    };

    public sealed class Line : StoryRecord
    {
        public string After { get; private set; } = Start;

        /// <summary>Empty for a line that stays true.</summary>
        public string Until { get; private set; } = "";

        /// <summary>Terms, one for each click.</summary>
        public List<string> Says { get; private set; } = [];

        public CharacterPhrasesPuzzleQuestCharacterStory Story => new()
        {
            Title = Says[0],
            Phrases = Says.ConvertAll(term => new CharacterPhrasesPuzzleQuestCharacterStoryPhrase { LocalizationId = term }),
        };

        public bool IsTrue(int moment, List<string> quests) =>
            quests.IndexOf(After) < moment && (Until == "" || moment <= quests.IndexOf(Until));

        protected override void Describe(RecordKeys keys)
        {
            keys.Require("after", "says");
            After = keys.Text("after", After);
            Until = keys.Text("until", Until);
            Says = keys.Texts("says", Says);
        }
    }
}
