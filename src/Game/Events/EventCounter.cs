using SparkVale.Engine;

namespace SparkVale.Game.Events;

/// <summary>The time that is left of an event. It reads the clock, so it is right after a sleep of the computer too.</summary>
public static class EventCounter
{
    public static Words Words(GameEventModel model) => new(NumberText.Of(
        () => (int)Math.Clamp(GameEventController.Instance.SecondsUntil(model.EndDate), 0, int.MaxValue), seconds => Misc.GetTime(seconds)));
}
