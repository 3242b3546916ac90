namespace SparkVale.Citizens;

public enum StateType { None, Sleep, Spawn, Travel, Work, GoHome, HomeLife, ExitFromHome, Talk, EntryToCity }

/// <summary>One citizen's states, and the clock on which their waits and steps run.</summary>
public sealed class MinionStateController
{
    readonly MinionMoveModel model;
    readonly Dictionary<StateType, BaseMoveState> states;

    /// <summary>Of the wait or step that runs; null while nothing does.</summary>
    float? length;

    float elapsed;

    public StateType CurrentState { get; private set; } = StateType.Spawn;
    public StateType PreviousState { get; private set; }

    public MinionStateController(MinionMoveModel model)
    {
        this.model = model;
        states = new()
        {
            [StateType.Sleep] = new SleepState(model, this),
            [StateType.Spawn] = new SpawnInHouseState(model, this),
            [StateType.Travel] = new TravelState(model, this),
            [StateType.Work] = new WorkState(model, this),
            [StateType.GoHome] = new GoHomeState(model, this),
            [StateType.HomeLife] = new HomeLifeState(model, this),
            [StateType.ExitFromHome] = new ExitFromHouseState(model, this),
            [StateType.Talk] = new TalkState(model, this),
            [StateType.EntryToCity] = new EntryToCityState(model, this),
        };
    }

    /// <summary>Makes a state the current one, and runs it.</summary>
    public void Go(StateType state)
    {
        (PreviousState, CurrentState) = (CurrentState, state);
        states[state].DoAction();
    }

    /// <summary>The current state hears of its progress in each frame, and of its end after so many seconds.</summary>
    public void Run(float seconds) => length = seconds;

    public void ForceStop()
    {
        (length, elapsed) = (null, 0);
        (model.TouchLock, model.Sprite.Node.Alpha) = (false, 1);
        model.DropReservation();
    }

    public void Advance(float seconds)
    {
        if (length is not { } time) return;
        elapsed += seconds;
        if (elapsed >= time || states[CurrentState].IsCutShort)
        {
            // What is left of the frame belongs to the next step, or the walk would stutter.
            (length, elapsed) = (null, Math.Max(0, elapsed - time));
            states[CurrentState].OnComplete();
        }
        if (length is { } running) states[CurrentState].OnUpdate(Math.Min(1, elapsed / running));
    }
}
