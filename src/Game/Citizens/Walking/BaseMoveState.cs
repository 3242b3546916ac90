using System.Numerics;
using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>One thing that a citizen does. Each ends in another state or in a wait, so nobody stands still for ever.</summary>
abstract class BaseMoveState(MinionMoveModel model, MinionStateController logic)
{
    /// <summary>Who finds no way so often in a row is shut in, and appears elsewhere.</summary>
    const int MostSetbacks = 3;

    protected MinionMoveModel Model => model;
    protected Walkways Ways => model.Ways;
    protected MinionStateController Logic => logic;
    protected bool IsShutIn => model.Setbacks >= MostSetbacks;

    /// <summary>Something has been put where they stand, or leaves them no step to go to.</summary>
    protected bool IsBuiltOn => model.IsShown && (Ways.Navigation.GetGround(model.Minion) == CellType.Close || Ways.IsShut(model.Minion));

    /// <summary>Its wait ends before its time.</summary>
    public virtual bool IsCutShort => false;

    public abstract void DoAction();

    /// <param name="progress">Of its wait or step, from 0 to 1.</param>
    public virtual void OnUpdate(float progress) { }

    public virtual void OnComplete() { }

    protected void Wait(MoveState seen, (float Least, float Most) seconds)
    {
        model.State = seen;
        logic.Run(float.Lerp(seconds.Least, seconds.Most, Ways.Random.NextFloat()));
    }

    protected void Fail(string what, StateType next = StateType.Sleep)
    {
        Log.Info(what); // any player can bring it about, by building
        logic.Go(next);
    }
}

/// <summary>A state that moves the citizen from step to step.</summary>
abstract class SteppingState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    Vector2 from, to;

    /// <summary>The step to which they are on their way.</summary>
    protected Cell PathCell { get; private set; }

    protected void StepTo(Cell step, float seconds)
    {
        PathCell = step;
        (from, to) = (Model.WorldPosition, Model.PlaceOf(step));
        Model.State = MoveState.Travel;
        Model.Reserve(step);
        Model.UpdateDirection(step.Column - Model.Minion.Column, step.Row - Model.Minion.Row);
        Logic.Run(seconds);
    }

    public override void OnUpdate(float progress) => Model.WorldPosition = Vector2.Lerp(from, to, progress);
}
