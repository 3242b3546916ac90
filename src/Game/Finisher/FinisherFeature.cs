using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Finisher;

public sealed class FinisherFeature : IFeature
{
    /// <summary>Seconds of the town before the window opens again.</summary>
    const float Breath = 0.5f;

    GameFinisherController finisher = null!;

    /// <summary>The player has just come from a round's level with a life left.</summary>
    bool isPlaying;

    public void Install(Main game)
    {
        var (quests, town) = (GameQuestsSingleton.Instance, game.Town);
        finisher = Context.Current.Add(town.Node.Add(new GameFinisherController(town)));
        DialogsManager.Register(FinisherWindowUGUI.WindowName, () => new FinisherWindowUGUI(town, quests.QuestsManager));
        DialogsManager.Register(FinisherRewardWindow.WindowName, () => new FinisherRewardWindow(town));
        quests.ResultTakers[QuestType.Finisher] = result =>
        {
            finisher.NotifyFinishMatch3(result);
            isPlaying = !State.Player.EnergyState.IsEnergyOver();
        };
        Context.Current.Get<QuestButtonUGUI>().StartFinisher = () =>
        {
            // All levels may be won while the story still has its end to tell: the button goes on with that.
            if (quests.QuestsManager.IsMainGameComplete || State.Player.Finisher.IsFinisherStarted) finisher.StartFinisher();
            else Context.Current.Get<QuestObjectsController>().ClickWaitingPopup();
        };
        GrantDecorations(town);
    }

    /// <summary>A round's decoration asks for a quest that no story has. That counts as finished once the decoration was won.</summary>
    static void GrantDecorations(Town town)
    {
        var isFinishedInStory = town.Owner.HasFinishedQuest;
        town.Owner.Grants.Add(Won);
        town.Owner.HasFinishedQuest = id => isFinishedInStory(id) || (Misc.IsQuestFinisher(id)
            && town.Map.Content.Kinds.Any(kind => Won(kind) > 0 && kind.Levels.Any(level => level.Cost.RequiredQuestId == id)));

        static int Won(MapObjectKind kind) => State.Player.Finisher.GetRewardDecorCount(kind.Identifier);
    }

    public void ProfileReady(Player.GameState shown) => finisher.Init();

    /// <summary>Back from a round's level, its window opens again; a player without lives is told of those instead.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        bool opens = isPlaying && arrival == Arrival.FromLevel;
        isPlaying = false;
        if (!opens) yield break;
        using (TouchLocker.Lock("night round")) yield return Wait.Seconds(Breath);
        DialogsManager.Show<FinisherWindowUGUI>();
    }
}
