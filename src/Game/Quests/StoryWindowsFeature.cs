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
        var (town, story) = (game.Town, GameQuestsSingleton.Instance.QuestsManager);
        Context.Current.Add(town.Node.Add(new CutSceneManager(town)));
        Context.Current.Add(town.Node.Add(new ScreenshotTaker(town)));
        var end = town.Node.Add(new PuzzleEnd(town, story, () => game.Synchronizer.IsSynchronizeStarted));
        epilogue = town.Node.Add(new Epilogue(story));
        town.Night.Wanted = new QuietNight(story).Depth;
        story.ShowPuzzleEnd = (puzzle, done) => end.Show(puzzle, done + epilogue.PlayIfDue);

        DialogsManager.Register(ChestRewardWindow.WindowName, () => new ChestRewardWindow(town));
        DialogsManager.Register(PuzzleWindowUGUI.WindowName, () => new PuzzleWindowUGUI(town, end));
        DialogsManager.Register<ComicsWindowUGUI>(ComicsWindowUGUI.WindowName);
        DialogsManager.Register<PuzzleCompleteWindow>(PuzzleCompleteWindow.WindowName);
        DialogsManager.Register(QuestWindowUGUI.WindowName, () => new QuestWindowUGUI(town, GameQuestsSingleton.Instance.QuestObjects));
        DialogsManager.Register(QuestRewardWindow.WindowName, () => new QuestRewardWindow(town, GameQuestsSingleton.Instance.QuestObjects));
    }

    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        epilogue.PlayIfDue();
        yield break;
    }
}
