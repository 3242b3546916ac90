/*
 * Carries quests on without figures or scenes, by only running the callbacks it is given.
 */
using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>The story in a town without citizens.</summary>
sealed class PlainQuestScenes : IQuestCitizens
{
    public IQuestObject? GetQuestObject(CitizenName name) => null;

    public IEnumerable<Wait> PlayStartDialog(PuzzleQuest quest, Action? action)
    {
        // Runs at the first step of the enumeration, not at the call.
        action?.Invoke();
        yield break;
    }

    public void PlayFinishDialog(PuzzleQuest quest, Action<PuzzleQuest> prestartAction, Action action)
    {
        prestartAction(quest);
        action();
    }
}
