/*
 * Here a citizen waits for a time taken from their template. DoAction starts the wait, the
 * controller's Advance counts it down and calls OnComplete at its end, or sooner once IsCutShort
 * is true, and OnComplete picks the next state through Logic.Go.
 */
namespace SparkVale.Citizens;

/// <summary>A rest after anything that has failed, before the next try.</summary>
sealed class SleepState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    public override bool IsCutShort => IsBuiltOn;

    public override void DoAction() => Wait(MoveState.Sleep, Model.Template.SleepTime);
    /// <summary>
    /// PreviousState still names the state that led to this rest, since Go sets it before DoAction
    /// runs: after a failed spawn they spawn again, otherwise they travel.
    /// </summary>
    public override void OnComplete() => Logic.Go(Logic.PreviousState == StateType.Spawn || IsShutIn ? StateType.Spawn : StateType.Travel);
}

sealed class WorkState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    /// <summary>
    /// Advance asks this in each frame, so work at a target that has gone or moved ends early.
    /// </summary>
    public override bool IsCutShort => IsBuiltOn || !Ways.IsStillThere(Model.TargetObject, Model.Target);

    public override void DoAction()
    {
        Model.UpdateDirection(Model.Target.Column - Model.Minion.Column, Model.Target.Row - Model.Minion.Row);
        Wait(MoveState.Work, Model.Template.WorkTime);
    }

    public override void OnComplete() => Logic.Go(StateType.Travel);
}

sealed class TalkState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    public override void DoAction() => Wait(MoveState.Talk, Model.Template.SleepTime);
    public override void OnComplete() => Logic.Go(Model.IsShown ? StateType.Travel : StateType.Spawn);
}

sealed class HomeLifeState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    /// <summary>Who carries a quest's popup doesn't wait: they come out, or appear elsewhere if the door is shut.</summary>
    public override bool IsCutShort => Model.LockGoHome;

    public override void DoAction() => Wait(MoveState.Sleep, Model.Template.SleepTime);
    public override void OnComplete() => Logic.Go(IsShutIn ? StateType.Spawn : StateType.ExitFromHome);
}
