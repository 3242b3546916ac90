using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;

namespace SparkVale.Quests;

/// <summary>What the story shows over the town: dialogs, chests, the jigsaw, picture stories and the windows of quests.</summary>
public sealed class StoryWindowsFeature : IFeature
{
    public void Install(Main game)
    {
        var town = game.Town;
        Context.Current.Add(town.Node.Add(new CutSceneManager(town)));
        DialogsManager.Register(ChestRewardWindow.WindowName, () => new ChestRewardWindow(town));
    }
}
