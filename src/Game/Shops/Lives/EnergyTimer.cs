using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops;

public interface ITimerObserverSubject
{
    /// <param name="seconds">Until the next life, or until unlimited lives end.</param>
    void UpdateTimer(int seconds);
}

public interface ITimerObserver
{
    void Subscribe(ITimerObserverSubject subject);

    /// <returns>Whether it was subscribed.</returns>
    bool Unsubscribe(ITimerObserverSubject subject);

    void Notify();
}

/// <summary>Tells its subscribers once a second how long the next life takes.</summary>
public sealed class EnergyTimer : Singleton<EnergyTimer>, ITimerObserver, IFrame
{
    const float UpdateTime = 1;

    readonly List<ITimerObserverSubject> subjects = [];
    float count;

    public void Subscribe(ITimerObserverSubject subject) => subjects.Add(subject);
    public bool Unsubscribe(ITimerObserverSubject subject) => subjects.Remove(subject);
    public bool IsSubscribed(ITimerObserverSubject subject) => subjects.Contains(subject);

    /// <summary>A subscriber may unsubscribe while it is told.</summary>
    public void Notify()
    {
        foreach (var subject in subjects.ToArray()) Notify(subject);
    }

    /// <returns>False, and it is not told, when it is not subscribed.</returns>
    public bool Notify(ITimerObserverSubject subject)
    {
        if (!IsSubscribed(subject)) return false;
        subject.UpdateTimer(State.Player.EnergyState.TimeLeftToZero());
        return true;
    }

    public void OnFrame(float seconds)
    {
        if ((count += seconds) <= UpdateTime) return;
        count = 0;
        Notify();
    }
}
