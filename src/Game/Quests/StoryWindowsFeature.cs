/*
 * Sets up the story's visuals once, at install: helper components go on the town's node, and each
 * window is registered by name with a function that builds it. The GameQuestsManager comes from
 * the current context, so StoryFeature, which adds it there, has to be installed earlier. The
 * epilogue is checked both on greeting the player and after a puzzle's end.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>What the story shows over the town: dialogs, chests, the jigsaw, picture stories and the windows of quests.</summary>
public sealed class StoryWindowsFeature : IFeature
{
    Epilogue epilogue = null!;

    public void Install(Main game)
    {
        var (town, story) = (game.Town, Context.Current.Get<GameQuestsManager>());
        Context.Current.Add(town.Node.Add(new CutSceneManager(town, story)));
        Context.Current.Add(town.Node.Add(new ScreenshotTaker(town)));
        var end = town.Node.Add(new PuzzleEnd(town, story, () => game.Synchronizer.IsSynchronizeStarted));
        epilogue = town.Node.Add(new Epilogue(story));
        town.Night.Wanted = new QuietNight(story).Depth;
        // Adding the delegates runs done first and the epilogue check after it, and also works
        // when done is null.
        story.ShowPuzzleEnd = (puzzle, done) => end.Show(puzzle, done + epilogue.PlayIfDue);

        DialogsManager.Register(ChestRewardWindow.WindowName, () => new ChestRewardWindow(town, story));
        DialogsManager.Register(PuzzleWindowUGUI.WindowName, () => new PuzzleWindowUGUI(town, story, end));
        DialogsManager.Register(ComicsWindowUGUI.WindowName, () => new ComicsWindowUGUI(story));
        DialogsManager.Register(PuzzleCompleteWindow.WindowName, () => new PuzzleCompleteWindow(story));
        DialogsManager.Register(QuestWindowUGUI.WindowName, () => new QuestWindowUGUI(town, story, GameQuestsSingleton.Instance.QuestObjects));
        DialogsManager.Register(QuestRewardWindow.WindowName, () => new QuestRewardWindow(town, story, GameQuestsSingleton.Instance.QuestObjects));
    }

    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        epilogue.PlayIfDue();
        yield break;
    }
}
