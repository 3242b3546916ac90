namespace SparkVale.MatchGame;

/// <summary>What started a level; stored as a number.</summary>
public enum QuestType { None = 0, PlayLine = 1, Finisher = 2, GameEvent = 3 }

/// <summary>What leaving a level takes from the player: the life of its first move, and the levels won before it in its chain.</summary>
[Flags]
public enum LevelLoss { None = 0, Life = 1, Chain = 2 }

/// <summary>Which level is played, and for what.</summary>
public sealed record LoadMatch3Game
{
    public string LevelPath { get; init; } = "";

    /// <summary>The number that the player sees.</summary>
    public int Number { get; init; }

    /// <summary>How far the player has refined each colour's chips, from 0; for the eye only.</summary>
    public IReadOnlyDictionary<Color, int> ElementLevels { get; init; } = new Dictionary<Color, int>();

    public QuestType QuestType { get; init; } = QuestType.PlayLine;
    public string EventId { get; init; } = "";

    /// <summary>The level's place in the chain of an event or a finisher.</summary>
    public int LevelIndex { get; init; }

    /// <summary>Quest stars that a win pays.</summary>
    public int Stars { get; init; }

    /// <summary>The levels of an event pay nothing but its chest.</summary>
    public bool PaysDust => QuestType != QuestType.GameEvent;

    public bool ShowExitToTownButton { get; init; }
    public bool ShowPlayNextLevelButton { get; init; }
}
