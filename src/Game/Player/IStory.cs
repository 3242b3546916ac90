using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>The story, for the floors below it.</summary>
public interface IStory
{
    static IStory Instance => Context.Current.Get<IStory>();

    /// <summary>Null after the last quest.</summary>
    string? CurrentQuestId { get; }

    /// <summary>It gives a quest's reward, or a talk is due.</summary>
    bool IsSpeaking { get; }

    bool HasPuzzle(string puzzleId);

    /// <summary>The numbers of a quest's first and last level; null for a quest that the story does not have yet.</summary>
    (int First, int Last)? LevelsOf(string questId);
}
