using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Desires;

public enum CharacterDesireState { Closed, OnTimer, Queued, Active, Satisfied, Rewarded, Missed, Canceled }

/// <summary>What a to-do list and a wish for buildings share. The same record stands in the configuration and, once begun, in the profile.</summary>
public abstract class DesireDescription : StoryRecord
{
    /// <summary>The quest whose reward begins it. A quest begins one of each kind at most.</summary>
    public string QuestId { get; set; } = "some_quest";

    public CitizenName Character { get; set; }

    /// <summary>Seconds from the quest's reward until it joins the queue.</summary>
    public int Timeout { get; set; }

    public double TimerStartTime { get; set; }
    public double TimerEndTime { get; set; }
    public CharacterDesireState State { get; set; }

    /// <summary>The two kinds spell these keys differently.</summary>
    protected internal abstract (string Quest, string Character) Keys { get; }

    /// <summary>For an editor: the same under another id, and not begun.</summary>
    public DesireDescription Clone()
    {
        var copy = (DesireDescription)MemberwiseClone();
        copy.SetHashtable(ToHashtable()); // gives it lists and records of its own
        copy.QuestId = QuestId + "_clone";
        copy.State = CharacterDesireState.Closed;
        copy.TimerStartTime = copy.TimerEndTime = 0;
        return copy;
    }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require(Keys.Quest, Keys.Character, "state");
        QuestId = keys.Text(Keys.Quest, QuestId);
        Character = keys.Choice(Keys.Character, Character);
        Timeout = keys.Int("timeout", Timeout);
        TimerStartTime = keys.Number("timerstart", TimerStartTime);
        TimerEndTime = keys.Number("timerfinal", TimerEndTime);
        State = keys.Choice("state", State);
    }
}

/// <summary>A configuration of desires that quests begin.</summary>
public abstract class DesiresConfig<T>(string name, Table data) : BaseGameConfig(name, data) where T : DesireDescription, new()
{
    /// <summary>By quest id. The game never changes these: a desire runs on a copy.</summary>
    public IReadOnlyList<T> AllList { get; } =
        [.. data.GetAll<Table>("data").Select(DesireRecords.Read<T>).OrderBy(record => record.QuestId, StringComparer.Ordinal)];

    public override string GetJsonData() => Write(AllList.Select(record => record.ToHashtable()));

    public IEnumerable<string> GetNames() => AllList.Select(record => record.QuestId);
    public T? GetById(string questId) => AllList.FirstOrDefault(record => record.QuestId == questId);
}
