using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Desires;

public enum SolutionType { Cancel, Wrong, Rewardable }

/// <summary>One answer to a request for help.</summary>
public sealed class CharacterHelpDesireSolutionDescription : StoryRecord
{
    /// <summary>The term in which the citizen asks, if this is the right answer.</summary>
    public string TaskLocalizationId { get; set; } = "some_task";

    public string IconTextureName { get; set; } = "some_icon";
    public int DustPrice { get; set; }
    public SolutionType Solution { get; set; } = SolutionType.Wrong;

    /// <summary>The term of their thanks, or of what they say to a refusal.</summary>
    public string AnswerLocalizationId { get; set; } = "some_answer";

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("taskLocalization", "icon", "price", "type", "answer");
        TaskLocalizationId = keys.Text("taskLocalization", TaskLocalizationId);
        IconTextureName = keys.Text("icon", IconTextureName);
        DustPrice = Math.Max(0, keys.Int("price", DustPrice));
        Solution = keys.Choice("type", Solution);
        AnswerLocalizationId = keys.Text("answer", AnswerLocalizationId);
    }
}

/// <summary>A citizen's request for help. In the configuration all things on offer are wrong; one becomes right when it is asked.</summary>
public sealed class CharacterHelpDesire : StoryRecord
{
    public enum CharacterHelpDesireState { Open, Active, Satisfied, Rewarded, Canceled, Missed }

    /// <summary>The answers of a new request.</summary>
    public const int SolutionsNumber = 4;

    public string Id { get; set; } = "some_id";
    public CitizenName Character { get; set; }
    public List<CharacterHelpDesireSolutionDescription> SolutionVariants { get; set; } =
        [.. Enumerable.Range(0, SolutionsNumber).Select(_ => new CharacterHelpDesireSolutionDescription())];

    public string WrongAnswerLocalizationId { get; set; } = "some_answer";
    public CharacterHelpDesireState State { get; set; }

    public CharacterHelpDesireSolutionDescription? RightSolution => SolutionVariants.Find(answer => answer.Solution == SolutionType.Rewardable);
    public CharacterHelpDesireSolutionDescription? CancelSolution => SolutionVariants.Find(answer => answer.Solution == SolutionType.Cancel);

    /// <summary>For an editor: the same under another id.</summary>
    public CharacterHelpDesire Clone()
    {
        var copy = this.Copy();
        copy.Id += "_clone";
        return copy;
    }

    /// <summary>Draws the right answer.</summary>
    /// <param name="solutionToAvoid">What they asked for last time.</param>
    /// <returns>False when none is left to draw.</returns>
    public bool Generate(CharacterHelpDesireSolutionDescription? solutionToAvoid, RandomSource random)
    {
        var wrong = SolutionVariants.FindAll(answer =>
            answer.Solution == SolutionType.Wrong && answer.TaskLocalizationId != solutionToAvoid?.TaskLocalizationId);
        if (wrong.Count > 0) wrong[random.Next(wrong.Count)].Solution = SolutionType.Rewardable;
        return wrong.Count > 0;
    }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("id", "character", "wrongAnswer");
        Id = keys.Text("id", Id);
        Character = keys.Choice("character", Character);
        WrongAnswerLocalizationId = keys.Text("wrongAnswer", WrongAnswerLocalizationId);
        SolutionVariants = keys.Records("solutions", SolutionVariants);
        State = keys.Choice("state", State);
    }
}
