/*
 * Plays a town until nothing is left to collect, allows one kind of reminder and pauses the game.
 * Exactly that reminder must then be waiting, and what it promises must not have come yet. The
 * game is restarted one second after the reminder's delay, and the promised thing has to be there
 * within a short wait.
 */
using SparkVale.Game.Daily;
using SparkVale.Game.Events;
using SparkVale.Game.Player;
using SparkVale.TownMap.Buildings;

namespace SparkVale.Game.Tests.Player;

/// <summary>What the whole game does when its window is put aside.</summary>
public sealed class MinimisedTests : PlayedGame, INotifications
{
    /// <summary>
    /// These are the ids under which the game plans its reminders, so the same number selects the
    /// case and is compared with the key in the waiting list.
    /// </summary>
    const int Harvest = 2, Event = 3, Gift = 4;

    readonly Dictionary<int, TimeSpan> waiting = [];

    bool INotifications.IsAllowed => true;
    void INotifications.Show(int id, TimeSpan delay, string title, string message, bool isLoud) => waiting[id] = delay;
    void INotifications.Cancel(int id) => waiting.Remove(id);
    void INotifications.ClearShown() { }

    [Theory, InlineData(Harvest), InlineData(Event), InlineData(Gift)]
    public void Each_call_comes_when_there_is_something_to_come_back_for(int kind)
    {
        OwnPorts = ports => ports with { Notifications = this };
        Start(Profiles.AtLevel(30));
        // A harvest that is ripe already would make HasCome true before the pause.
        new PlayerBot(this) { IsHelpful = true }.PlayUntil(() => IsTownAtRest && !IsRipe());
        var daily = DailyController.Instance;
        daily.Init(isTutorial: true);
        // With today's reward taken, the next one lies ahead and can be waited for.
        daily.TakeReward(Scene.Root)!.Dispose();
        var push = State.Player.GamePush;
        push.IsLifePushOn = false;
        push.IsResourcePushOn = kind == Harvest;
        push.IsEventPushOn = kind == Event;
        push.IsGiftPushOn = kind == Gift;
        // Events that are running now are noted, since only an id that is not among them counts as
        // a new event.
        string[] known = [.. GameEventController.Instance.ActualEvent.Select(model => model.EventId)];

        Scene.Pause(true);
        Assert.Equal(kind, Assert.Single(waiting).Key);
        Assert.False(HasCome());
        Restart(after: waiting[kind] + TimeSpan.FromSeconds(1));
        WaitUntil(HasCome, patience: 5);

        bool HasCome() => kind switch
        {
            Harvest => IsRipe(),
            Event => GameEventController.Instance.ActualEvent.Any(model => !known.Contains(model.EventId)),
            _ => DailyController.Instance.Min() <= Scene.Clock.UtcNow,
        };
    }

    bool IsRipe() => Game.Town.Map.Objects.MapObjects.Any(thing => thing.Building is PrizeBuilding { IsReadyToDrop: true });
}
