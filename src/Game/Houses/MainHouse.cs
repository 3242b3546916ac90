using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

/// <summary>The player's house. Until it is awake it notes the time, so the profile knows the day on which it woke.</summary>
public sealed class MainHouse(MapObject thing) : Base(thing)
{
    /// <summary>The game time at which it looks at the day again.</summary>
    double nextLook = double.PositiveInfinity;

    public override void OnStart()
    {
        ShowInformer();
        if (Owner.IsVisited) return;
        var (player, day) = (State.Player, "prize-" + MapObject.UniqueIdentifier);
        if ((MapObject.CurrentLevel.Level < 1 || MapObject.NewCreated) && player.GetEventTime(day) != player.Today) player.UpdateEventTime(day);
        int wait = TouchLocker.IsOpen ? player.TimeLeftForNextDay(day) : 1;
        nextLook = wait > 0 ? Owner.Now + wait : double.PositiveInfinity;
    }

    public override void OnUpgrade() => OnStart();

    public override void UpdateBuilding()
    {
        if (Owner.Now >= nextLook) OnStart();
    }
}
