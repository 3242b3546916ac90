using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Desires;

/// <summary>What the citizens ask of the player. It lives only while the player's own town stands.</summary>
public sealed class DesiresFeature : IFeature
{
    /// <summary>Seconds from the town's loading to the first tick, and between two ticks.</summary>
    const float FirstTick = 1, Tick = CharacterLocationDesiresManager.Tick;

    CharacterLocationDesiresManager lists = null!;

    public void Install(Main game)
    {
        var town = game.Town;
        lists = Context.Current.Add(new CharacterLocationDesiresManager(town.Map));
        DialogsManager.Register(CharacterLocationDesireInformationWindow.WindowName, () => new CharacterLocationDesireInformationWindow(town, lists));
        game.Hud.Put(HudPlace.ToDoList, node => node.Add(new ToDoListButton(node, lists)),
            () => lists.ActiveDesire != null && UguiHud.IsUnlockedBy(Tutorial.Type.ToDoList));
        GameQuestsSingleton.Instance.QuestsManager.QuestRewardedCallback += (quest, _) => OnQuestRewarded(quest.ID);
        town.Map.Happened += OnHappened;
    }

    public void ProfileReady(GameState shown)
    {
        if (shown.IsAlien) return;
        lists.GeneralLoad(BaseGameConfig.LoadOrNone(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)));
    }

    public void TownLoaded(Town town)
    {
        if (State.Current.IsAlien) return;
        lists.SpecialLoad();
        lists.UpdateActiveDesires(null);
        town.Scene.Routines.Start(town, UpdateDesiresManager());
    }

    public void TownCleared()
    {
        lists.Reset();
    }

    IEnumerable<Wait> UpdateDesiresManager()
    {
        yield return Wait.Seconds(FirstTick);
        while (true)
        {
            Log.Guard(lists.UpdateWaitingDesires);
            yield return Wait.Seconds(Tick);
        }
    }

    void OnQuestRewarded(string questId)
    {
        if (lists.OnQuestRewarded(questId) && !Tutorial.IsTutorialPlayed(Tutorial.Type.ToDoList)) Tutorial.StartTutorial(Tutorial.Type.ToDoList);
    }

    void OnHappened(TownNews news, MapObject thing)
    {
        if (news == TownNews.Removed && !thing.NewCreated) lists.UpdateActiveDesires(thing);
    }
}
