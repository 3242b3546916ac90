/*
 * Shows the window of a location's to-do list in its active, satisfied and rewarded states. Lists
 * come from the configuration, and Open sets their state and progress before handing them to the
 * window.
 */
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

sealed class ToDoListSamples : IWindowSamples
{
    const string Window = CharacterLocationDesireInformationWindow.WindowName;

    static IReadOnlyList<CharacterLocationDesire> Lists() =>
        BaseGameConfig.LoadInEditor(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)).AllList;

    public IEnumerable<WindowSample> Samples =>
    [
        new(Window, "begun", _ => Open(Lists()[0], CharacterDesireState.Active, linesDone: 1)) { Variants = _ => AllLists() },
        new(Window, "satisfied", _ => Open(Lists()[1], CharacterDesireState.Satisfied, linesDone: 3)),
        new(Window, "rewarded", _ => Open(Lists()[2], CharacterDesireState.Rewarded, linesDone: 3)),
    ];

    static IEnumerable<string> AllLists()
    {
        // Goes through all the lists with no line done, each labelled by its quest.
        foreach (var list in Lists())
        {
            Open(list, CharacterDesireState.Active, linesDone: 0);
            yield return list.QuestId;
        }
    }

    static void Open(CharacterLocationDesire list, CharacterDesireState state, int linesDone)
    {
        list.State = state;
        // Finishes the first lines by raising their progress to the number wanted. With linesDone
        // at 1, only the first is done; a list shorter than linesDone is simply finished whole.
        foreach (var entry in list.Entries.Take(linesDone)) entry.CurrentProgress = entry.CountInLocation;
        DialogsManager.Get<CharacterLocationDesireInformationWindow>().SetDesire(list);
        DialogsManager.Show<CharacterLocationDesireInformationWindow>();
    }
}
