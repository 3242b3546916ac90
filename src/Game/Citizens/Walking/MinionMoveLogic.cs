using SparkVale.Engine;

namespace SparkVale.Citizens;

/// <summary>Starts, interrupts and stops a citizen's walk.</summary>
public sealed class MinionMoveLogic(MinionMoveModel model) : MinionDirectionLogic(model), IFrame
{
    readonly MinionStateController states = new(model);

    public StateType State => states.CurrentState;

    /// <summary>They appear at a house.</summary>
    public void Spawn() => Begin(StateType.Spawn);

    /// <summary>They come in through the gate.</summary>
    public void EntryToCity() => Begin(StateType.EntryToCity);

    /// <summary>They stop to speak for a while, and then choose a new target.</summary>
    public void Talk() => Begin(StateType.Talk);

    /// <summary>They walk on from where they were stopped.</summary>
    public void Resume() => Begin(Model.IsShown ? StateType.Travel : StateType.Spawn);

    /// <summary>They stay as they are until they are started again, so that a script can move them.</summary>
    public void ForceStop() => states.ForceStop();

    /// <summary>They leave the town for good: their steps are free at once, their node goes with this frame.</summary>
    public void Dismiss()
    {
        OnDestroyed();
        Node.Destroy();
    }

    public void OnFrame(float seconds) => states.Advance(seconds);

    protected override void OnDestroyed()
    {
        ForceStop();
        Model.Hide();
    }

    void Begin(StateType state)
    {
        ForceStop();
        states.Go(state);
    }
}
