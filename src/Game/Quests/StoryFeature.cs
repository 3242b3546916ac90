using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

public sealed class StoryFeature : IFeature
{
    GameQuestsManager quests = null!;

    public void Install(Main game)
    {
        // As long as the story does not tell itself, a quest counts as finished once its levels are won.
        var story = Context.Current.Add(GameQuestsConfig.Load());
        game.Town.Owner.HasFinishedQuest = id => story.GetQuestById(id) is { } quest && quest.LastLevel < State.Player.Level;
        quests = Context.Current.Add(game.Town.Node.Add(new GameQuestsManager(game.Levels, game.Synchronizer)));
        game.Flight.Target = quests.GetCurrentQuestObjectPosition;
    }

    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        quests.TellOfQuitLevel();
        yield break;
    }
}
