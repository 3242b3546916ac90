using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Events;

public sealed class GameEventsConfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "default_events";

    public List<GameEventModel> Events { get; } = new RecordKeys(data, isWriting: false).Records<GameEventModel>("Items", []);

    protected override bool OffersNothing => Events.Count == 0;
}

/// <summary>A few levels in a row that can be played between two dates, for a chest.</summary>
public sealed class GameEventModel : StoryRecord
{
    /// <summary>The key of its saved progress. One without an id gets a new one in each run.</summary>
    public string EventId { get; private set; } = "";

    /// <summary>The event that must be finished first; empty for none.</summary>
    public string DependencyEvent { get; private set; } = "";

    /// <summary>The quest of the story that must be finished first.</summary>
    public string StartQuestId { get; private set; } = "";

    /// <summary>In seconds since 1970 on the player's own wall clock; both are outside the event.</summary>
    public int StartDate { get; private set; }

    /// <inheritdoc cref="StartDate"/>
    public int EndDate { get; private set; }

    public CitizenName Character { get; private set; }
    public List<string> EventLevels { get; private set; } = [];
    public EventReward EventReward { get; private set; } = new();
    public EventWindowLocalization EventWindowLocalization { get; private set; } = new();
    public DialogDescription EventDialog { get; private set; } = new();

    protected override void Describe(RecordKeys keys)
    {
        EventId = keys.Text("_eventId", EventId);
        if (EventId == "") EventId = Entropy.NewGuid().ToString();
        DependencyEvent = keys.Text("_dependencyEvent", DependencyEvent);
        StartQuestId = keys.Text("_startQuestId", StartQuestId);
        StartDate = keys.Int("_startDate", StartDate);
        EndDate = keys.Int("_endDate", EndDate);
        Character = keys.Choice("_character", Character);
        EventLevels = keys.LevelNames("_eventLevels", EventLevels);
        EventReward = keys.Record("_eventReward", EventReward);
        EventWindowLocalization = keys.Record("_eventWindowLocalization", EventWindowLocalization);
        EventDialog = keys.Lines("_eventDialog", EventDialog);
    }
}

/// <summary>The terms of an event's window.</summary>
public sealed class EventWindowLocalization : StoryRecord
{
    public string TitleText { get; private set; } = "";
    public string HeadlineText { get; private set; } = "";
    public string DescriptionText { get; private set; } = "";

    protected override void Describe(RecordKeys keys)
    {
        TitleText = keys.Text("_titleText", TitleText);
        HeadlineText = keys.Text("_headlineText", HeadlineText);
        DescriptionText = keys.Text("_descriptionText", DescriptionText);
    }
}
