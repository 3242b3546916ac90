using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>
/// Lets a turn that waits for the star meter, or for the board and its goals, go on as soon as they show what the rules know, and a star
/// that waits for its meter leave when that is full.
/// </summary>
sealed class CatchingUp(BoardStage stage, StarBonusSliderController meter, StarBonusController stars, TargetController goals) : Component, IFrame
{
    Cue? waiting;

    protected override void OnCreated() => stage.Began += Hear;
    protected override void OnDestroyed() => stage.Began -= Hear;

    void Hear(Cue cue)
    {
        if (cue.Preset is CatchUpTask.Meter or CatchUpTask.Rest) waiting = cue;
        if (cue.Preset != PlaceStarBonusTask.Filling) return;
        meter.SliderValue = 1;
        // It stays: from now on the meter is emptied as soon as it is full, and not only when its star leaves.
        meter.OnFullFillAction = () =>
        {
            meter.SliderValue = 0;
            if (!cue.IsOver) stage.End(cue);
        };
    }

    public void OnFrame(float seconds)
    {
        if (waiting is { IsOver: false } cue && (cue.Preset == CatchUpTask.Meter ? IsMeterUpdated : IsBoardUpdated)) stage.End(cue);
    }

    bool IsBoardUpdated => goals.AreVisualStatesUpdated && stage.IsAtRest;

    bool IsMeterUpdated => !meter.IsFilling && stars.ViewEnergyValue == stars.LogicEnergyValue;
}
