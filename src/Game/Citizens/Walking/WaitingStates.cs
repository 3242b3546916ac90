namespace SparkVale.Citizens;

/// <summary>A rest after anything that has failed, before the next try.</summary>
sealed class SleepState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    public override bool IsCutShort => IsBuiltOn;

    public override void DoAction() => Wait(MoveState.Sleep, Model.Template.SleepTime);
    public override void OnComplete() => Logic.Go(Logic.PreviousState == StateType.Spawn || IsShutIn ? StateType.Spawn : StateType.Travel);
}

sealed class WorkState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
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
    /// <summary>Who is wanted outside tries the door at once, but doesn't rattle at a shut one.</summary>
    public override bool IsCutShort => Model.LockGoHome && Logic.PreviousState == StateType.GoHome;

    public override void DoAction() => Wait(MoveState.Sleep, Model.Template.SleepTime);
    public override void OnComplete() => Logic.Go(IsShutIn ? StateType.Spawn : StateType.ExitFromHome);
}
