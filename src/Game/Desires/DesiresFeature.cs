/*
 * Sets up the three managers of desires and ties them to the game's life. Install creates them and
 * wires windows, button and events; ProfileReady hands them their configurations; TownLoaded loads
 * their running desires and starts the ticking; TownCleared resets them. Quest rewards and news
 * from the map are passed on from here to lists and wishes, while the requests are given the quest
 * manager itself.
 */
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Desires;

/// <summary>To-do lists, requests for help and wishes for buildings. They live only while the player's own town stands.</summary>
public sealed class DesiresFeature : IFeature
{
    /// <summary>Seconds from the town's loading to the first tick, and between two ticks.</summary>
    const float FirstTick = 1, Tick = CharacterLocationDesiresManager.Tick;

    CharacterLocationDesiresManager lists = null!;
    CharacterHelpDesiresManager requests = null!;
    CharacterDesiresManager wishes = null!;

    public void Install(Main game)
    {
        var town = game.Town;
        var story = Context.Current.Get<GameQuestsManager>();
        // Requests and wishes draw from this one source, so each draw by one shifts what the other
        // gets next.
        var random = new RandomSource(Entropy.NewSeed());
        lists = Context.Current.Add(new CharacterLocationDesiresManager(town.Map));
        requests = Context.Current.Add(new CharacterHelpDesiresManager(story, SpecialCitizensController.Instance.GetAllCitizenNames, random));
        wishes = Context.Current.Add(new CharacterDesiresManager(town, random));
        // The popups and windows take the managers as arguments, so these have to be created
        // first.
        town.Node.Add(new DesirePopups(town, requests, wishes));
        DialogsManager.Register(CharacterLocationDesireInformationWindow.WindowName,
            () => new CharacterLocationDesireInformationWindow(town, lists));
        DialogsManager.Register(CharacterHelpDesireInfoWindow.WindowName, () => new CharacterHelpDesireInfoWindow(town, requests));
        DialogsManager.Register(CharacterDesireInformationWindow.WindowName, () => new CharacterDesireInformationWindow(town, wishes));
        game.Hud.Put(HudPlace.ToDoList, node => node.Add(new ToDoListButton(node, lists)),
            () => lists.ActiveDesire != null && UguiHud.IsUnlockedBy(Tutorial.Type.ToDoList));
        story.QuestRewardedCallback += (quest, _) => OnQuestRewarded(quest.ID);
        town.Map.Happened += OnHappened;
    }

    public void ProfileReady(GameState shown)
    {
        if (shown.IsAlien) return;
        lists.GeneralLoad(BaseGameConfig.LoadOrNone(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)));
        requests.GeneralLoad(BaseGameConfig.LoadOrNone(CharacterHelpDesiresConfig.Name, data => new CharacterHelpDesiresConfig(data)));
        wishes.GeneralLoad(BaseGameConfig.LoadOrNone(GameCharacterDesiresConfig.Name, data => new GameCharacterDesiresConfig(data)));
    }

    /// <summary>
    /// NoteReturn stands between two loads: the requests load before it changes the player's state
    /// and the wishes after it, so keep the order. The null tells the lists that no particular
    /// object was removed.
    /// </summary>
    public void TownLoaded(Town town)
    {
        if (State.Current.IsAlien) return;
        lists.SpecialLoad();
        lists.UpdateActiveDesires(null);
        requests.SpecialLoad();
        State.Player.NoteReturn();
        wishes.SpecialLoad();
        town.Scene.Routines.Start(town, UpdateDesiresManager());
    }

    /// <summary>
    /// Runs without asking whose town it was, so Reset is also called on managers that loaded
    /// nothing for it.
    /// </summary>
    public void TownCleared()
    {
        lists.Reset();
        requests.Reset();
        wishes.Reset();
    }

    /// <summary>
    /// Has no end of its own: it waits FirstTick once and Tick from then on. Each manager is
    /// updated under a guard of its own, lists first.
    /// </summary>
    IEnumerable<Wait> UpdateDesiresManager()
    {
        for (float wait = FirstTick; ; wait = Tick)
        {
            yield return Wait.Seconds(wait);
            Log.Guard(lists.UpdateWaitingDesires);
            Log.Guard(requests.UpdateDesires);
            Log.Guard(wishes.UpdateWaitingDesires);
        }
    }

    void OnQuestRewarded(string questId)
    {
        wishes.OnQuestRewarded(questId);
        // The call on lists must stay left of the &&. With the operands swapped, a played tutorial
        // would short-circuit the test, and the lists would no longer hear of rewarded quests.
        if (lists.OnQuestRewarded(questId) && !Tutorial.IsTutorialPlayed(Tutorial.Type.ToDoList)) Tutorial.StartTutorial(Tutorial.Type.ToDoList);
    }

    /// <summary>
    /// Lists are told of removals and wishes of placements. Removing an object that is still marked
    /// NewCreated is not passed on.
    /// </summary>
    void OnHappened(TownNews news, MapObject thing)
    {
        if (news == TownNews.Removed && !thing.NewCreated) lists.UpdateActiveDesires(thing);
        if (news == TownNews.Placed) wishes.UpdateActiveDesires(thing);
    }
}
