using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Events;

public sealed class EventsFeature : IFeature
{
    GameEventController events = null!;

    /// <summary>The event whose level the player has just come from with a life left.</summary>
    GameEventModel? played;

    public void Install(Main game)
    {
        var quests = GameQuestsSingleton.Instance;
        events = Context.Current.Add(game.Town.Node.Add(new GameEventController(quests.QuestsManager, game.Hud, game.Scene.Clock)));
        DialogsManager.Register<EventWindow>(EventWindow.WindowName);
        quests.ResultTakers[QuestType.GameEvent] = result =>
        {
            var model = events.NotifyFinishMatch3(result);
            played = State.Player.EnergyState.IsEnergyOver() ? null : model;
        };
        quests.OpenChains[QuestType.GameEvent] = events.IsChainOpen;
        LocalPushNotificationController.Instance.Events = () =>
            !events.IsInit ? [] : events.GetPossibleEventsInFuture().Select(model => events.SecondsUntil(model.StartDate));
    }

    public void ProfileReady(Player.GameState shown)
    {
        if (!shown.IsAlien) events.Load();
    }

    public void TownLoaded(Town town)
    {
        if (!State.Current.IsAlien && !Tutorial.IsTutorialActive()) events.Init();
    }

    /// <summary>Back from an event's level, its window opens again; a player without lives is told of those instead.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        if (arrival == Arrival.FromLevel) events.ShowEventWindow(played);
        played = null;
        yield break;
    }
}
