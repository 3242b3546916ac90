namespace SparkVale.Quests;

/// <summary>A level that is played for a quest.</summary>
public sealed class QuestLevel() : StoryRecord
{
    /// <summary>For a button that shows a level from outside the story.</summary>
    public QuestLevel(string id, bool isDone) : this()
    {
        ID = id;
        IsDone = isDone;
        Stars = 0;
        ExitToTownButton = PlayNextLevelButton = false;
    }

    /// <summary>The name of its file.</summary>
    public string ID { get; set; } = "";

    public int SortNumber { get; set; }

    /// <summary>The quest stars that a win pays.</summary>
    public int Stars { get; set; } = 1;

    public bool ExitToTownButton { get; set; } = true;
    public bool PlayNextLevelButton { get; set; } = true;

    /// <summary>It is won. Only the levels of the current puzzle know this.</summary>
    public bool IsDone { get; private set; }

    public void Complete() => IsDone = true;
    public void Drop() => IsDone = false;
    public QuestLevel Copy() => (QuestLevel)MemberwiseClone();

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("sortNumber");
        SortNumber = keys.Int("sortNumber", SortNumber);
        ID = keys.Text("id", ID);
        Stars = keys.Int("stars", Stars, missing: 1);
        ExitToTownButton = keys.Bool("exitToTownButton", ExitToTownButton, missing: true);
        PlayNextLevelButton = keys.Bool("playNextLevelButton", PlayNextLevelButton, missing: true);
    }
}
