/*
 * Shows the puzzle, quest, reward and comics windows at chosen points of the story. Most samples
 * start from a saved profile at a certain level, copied in as their preparation, since the windows
 * take their content from the current puzzle and quest. Where no profile fits exactly, the sample
 * plays on or completes levels first. The variants lend the content of other quests or puzzles to
 * the current one, so that no further profile is needed.
 */
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Harness;

sealed class StorySamples : IWindowSamples
{
    /// <summary>
    /// Read anew on each use, so it follows the singleton of the game now running.
    /// </summary>
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    public IEnumerable<WindowSample> Samples =>
    [
        new(PuzzleWindowUGUI.WindowName, "begun", _ => DialogsManager.Show<PuzzleWindowUGUI>()) { Prepare = Profiles.AtLevel(20).CopyTo },
        new(PuzzleWindowUGUI.WindowName, "whole", game =>
        {
            // The profile is short of the finished puzzle, so a bot plays until the story waits
            // for digging.
            new PlayerBot(game).PlayUntil(() => Story.CurrentState == PuzzleState.NeedDigging);
            DialogsManager.Show<PuzzleWindowUGUI>();
        }) { Prepare = Profiles.AtLevel(6).CopyTo },
        new(PuzzleWindowUGUI.WindowName, "over", _ => DialogsManager.Show<PuzzleWindowUGUI>()) { Prepare = Profiles.AtLevel(111).CopyTo },
        new(QuestWindowUGUI.WindowName, "done", _ =>
        {
            // Completes the quest's levels directly instead of playing them, which is enough for
            // the window to show it as done.
            Story.CurrentQuest!.Levels.ForEach(level => level.Complete());
            DialogsManager.Show<QuestWindowUGUI>();
        }) { Prepare = Profiles.AtLevel(10).CopyTo },
        new(QuestWindowUGUI.WindowName, "begun", _ => DialogsManager.Show<QuestWindowUGUI>())
        {
            Prepare = Profiles.AtLevel(20).CopyTo,
            Variants = _ => Quests(DialogsManager.Show<QuestWindowUGUI>),
        },
        new(QuestWindowUGUI.WindowName, "location", _ => DialogsManager.Show<QuestWindowUGUI>()) { Prepare = Profiles.AtLevel(7).CopyTo },
        new(QuestRewardWindow.WindowName, "house", _ => DialogsManager.Show<QuestRewardWindow>()) { Prepare = Profiles.AtLevel(10).CopyTo },
        new(PuzzleCompleteWindow.WindowName, "scroll", _ => DialogsManager.Show<PuzzleCompleteWindow>()) { Variants = _ => Scrolls() },
        .. new[] { "loc00", "loc03", "loc05", "loc07" }.Select(id => new WindowSample(ComicsWindowUGUI.WindowName, id, _ =>
        {
            // The puzzle is looked up by its identifier and given to the window before Show,
            // independent of how far the player has come.
            DialogsManager.Get<ComicsWindowUGUI>().Puzzle = Story.Config.GetPuzzleById(id);
            DialogsManager.Show<ComicsWindowUGUI>();
        })),
    ];

    /// <summary>Lends the current quest the texts, person and reward of each quest of the story.</summary>
    static IEnumerable<string> Quests(Action open)
    {
        // The same object is changed throughout and not restored. Only these five properties are
        // lent; its levels and progress stay its own.
        var shown = Story.CurrentQuest!;
        foreach (var quest in Story.Config.Puzzles.SelectMany(puzzle => puzzle.Quests))
        {
            shown.TitleID = quest.TitleID;
            shown.InfoID = quest.InfoID;
            shown.InitCharacter = quest.InitCharacter;
            shown.Reward = quest.Reward;
            shown.CustomIcon = quest.CustomIcon;
            open();
            yield return quest.ID;
        }
    }

    static IEnumerable<string> Scrolls()
    {
        foreach (var puzzle in Story.Config.Puzzles)
        {
            // Only the scroll is lent, so the current puzzle must exist, while the label names the
            // puzzle that the scroll came from.
            Story.CurrentPuzzle!.Scroll = puzzle.Scroll;
            DialogsManager.Show<PuzzleCompleteWindow>();
            yield return puzzle.ID;
        }
    }
}
