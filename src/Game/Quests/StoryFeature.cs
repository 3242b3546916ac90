using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Shop;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>Runs the story on the player's profile, and pays what they bring back from the board.</summary>
public sealed class StoryFeature : IFeature
{
    GameQuestsSingleton quests = null!;
    MapPlan plan = null!;

    public void Install(Main game)
    {
        var config = Context.Current.Add(new GameQuestsConfig(LevelSource.Exists, id => game.Town.Map.Content.FindObject(id) != null));
        var story = Context.Current.Add(new GameQuestsManager(config));
        Context.Current.Add<IStory>(story);
        quests = Context.Current.Add(new GameQuestsSingleton(story, entry =>
        {
            game.Levels.InitFromTown(entry);
            game.Synchronizer.SwitchToMatch3();
        }));
        game.Scene.Root.Add(quests);
        plan = game.Town.Map.Content.Plan;
        game.Town.Owner.HasFinishedQuest = id => story.GetQuestCompleteTotalCount(id) > 0;
        game.Town.Owner.IsScrollLying = id =>
            story.LastCompletedQuest?.ID == id && story.GetQuestCompleteTotalCount(id) == 1 && game.Town.Prizes.All.OfType<ScrollReward>().Any();
        game.Town.Owner.Grants.Add(kind => Granted(story, new DecorationDescription(game.Town, kind).Cost.RequiredQuestId));
        game.Synchronizer.TownLeft += () => story.IsMapLoaded = false;
        game.Synchronizer.TownShown += _ => story.IsMapLoaded = !State.Current.IsAlien; // also when the way to the board broke off
    }

    /// <summary>How many of a decoration its quest has given, over all the times that it was finished.</summary>
    static int Granted(GameQuestsManager story, string questId) =>
        questId != "" && story.GetQuestCompleteTotalCount(questId) is > 0 and var times
            ? times * (story.Config.GetQuestById(questId)?.Reward.BuildingInfo.Count ?? 0) : 0;

    public void ProfileReady(Game.Player.GameState shown)
    {
        if (shown.IsAlien) return;
        int wonBeforeStory = shown.Level > 1 && shown.UsedQuests.Count == 0 && EarlierTown.IsSavedIn(shown.Map) ? shown.Level - 1 : 0;
        quests.QuestsManager.LoadUsed();
        if (wonBeforeStory == 0) return;

        // The first version kept only the level's number. Its player keeps levels and town, which the intro and a new layout would replace.
        quests.QuestsManager.CompleteFirstLevels(wonBeforeStory);
        Tutorial.CompleteAllTutorials();
        shown.MapVersion = plan.Version;
    }

    public void TownLoaded(Town town)
    {
        if (State.Current.IsAlien) return;
        quests.QuestsManager.IsMapLoaded = true;
        quests.QuestsManager.AreSingleOnLoadActionsExecuted = false;
        quests.GetResult();
    }

    public void TownCleared() => quests.QuestsManager.IsMapLoaded = false;

    /// <summary>Says what closing the game in the middle of a level has cost, and is still missing.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        var lost = State.Player.LostByQuitting;
        State.Player.LostByQuitting = LevelLoss.None;
        if (State.Player.EnergyState.IsEnergyFull) lost &= ~LevelLoss.Life;
        string? term = lost switch
        {
            LevelLoss.Life => "ui_level_quit",
            LevelLoss.Chain => "ui_level_quit_chain",
            LevelLoss.Life | LevelLoss.Chain => "ui_level_quit_both",
            _ => null,
        };
        if (term != null) AlertMessage.Notify(Terms.Text(term));
        yield break;
    }
}
