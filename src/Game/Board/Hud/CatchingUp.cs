using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Lets a turn that waits for the star meter or the goals go on as soon as they show what the rules know.</summary>
sealed class CatchingUp(BoardStage stage, CircleSlider meter, TargetController goals) : Component, IFrame
{
    Cue? waiting;

    protected override void OnCreated() => stage.Began += Hear;
    protected override void OnDestroyed() => stage.Began -= Hear;

    void Hear(Cue cue)
    {
        if (cue.Preset is CatchUpTask.Meter or CatchUpTask.Goals) waiting = cue;
    }

    public void OnFrame(float seconds)
    {
        if (waiting is { IsOver: false } cue && (cue.Preset == CatchUpTask.Meter ? meter.IsFullViewState : goals.AreVisualStatesUpdated))
            stage.End(cue);
    }
}
