/*
 * Takes a citizen into and out of sight at house doors and brings them in through the gate.
 * DoAction checks the way, then either goes straight to another state or starts a timed step with
 * StepTo. During that step OnUpdate moves them, and at a door fades them, by its progress;
 * OnComplete settles them on PathCell and goes on to the next state. Position, held steps and
 * visibility are shared through the model, whose StandOn drops earlier holds and makes the figure
 * opaque, so a fade has to be set after it.
 */
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>They appear before the door of any house.</summary>
sealed class SpawnInHouseState(MinionMoveModel model, MinionStateController logic) : BaseMoveState(model, logic)
{
    public override void DoAction()
    {
        Model.Hide();
        Model.Setbacks = 0;
        if (Ways.FindMapObject(findWithDoor: true, walker: Model) is not { } house) Fail("Don't find spawn house");
        else if ((Walkways.GetTargetPosition(house, CellType.Spawn) ?? Walkways.GetTargetPosition(house, CellType.Open)) is not { } step)
            Fail("Don't find spawn cell");
        else if (Ways.FindApproach(house) == null) Logic.Go(StateType.EntryToCity); // its door is built shut
        else
        {
            // StandOn makes the figure active and opaque at once, so Appear has to come after it.
            Model.StandOn(step);
            Model.Sprite.Node.Appear();
            Model.HouseObject = house;
            Logic.Go(StateType.Travel);
        }
    }
}

/// <summary>They walk in through the gate.</summary>
sealed class EntryToCityState(MinionMoveModel model, MinionStateController logic) : SteppingState(model, logic)
{
    public override void DoAction()
    {
        Model.StandOn(Walkways.Outside);
        StepTo(Walkways.Inside, Model.Template.EntryToCitySpeed);
    }

    /// <summary>They keep count of their steps, as a click may stop them on the way.</summary>
    public override void OnUpdate(float progress)
    {
        var step = Walkways.Outside with { Row = (int)MathF.Round(float.Lerp(Walkways.Outside.Row, Walkways.Inside.Row, progress)) };
        // StandOn sets them down exactly on the new step, so base.OnUpdate must follow to put them
        // back between two steps. From row 0 to row 4, progress 0.6 gives 2.4 and so row 2.
        if (step != Model.Minion) Model.StandOn(step);
        base.OnUpdate(progress);
    }

    public override void OnComplete()
    {
        Model.StandOn(PathCell);
        Logic.Go(StateType.Travel);
    }
}

/// <summary>They fade into the door before which they stand.</summary>
sealed class GoHomeState(MinionMoveModel model, MinionStateController logic) : SteppingState(model, logic)
{
    public override void DoAction()
    {
        // The first step of the path must be the target itself, so this succeeds only from right
        // beside the door; otherwise they go to Sleep.
        if (Ways.FindPathCell(Model.Minion, Model.Target) is not { } step) Fail("Don't find free path cell");
        else if (step != Model.Target) Fail("Don't find door cell");
        else
        {
            // While this is set, ScenarioCitizenTalk has no Post, so a click can't stop them
            // halfway through the door.
            Model.TouchLock = true;
            StepTo(step, Model.Template.TravelSpeed);
        }
    }

    public override void OnUpdate(float progress)
    {
        base.OnUpdate(progress);
        Model.Sprite.Node.Alpha = 1 - progress;
    }

    public override void OnComplete()
    {
        // StandOn shows them again at full alpha, so Hide must come after it; Hide also frees the
        // door's step.
        Model.StandOn(PathCell);
        Model.Hide();
        (Model.NumberObjectsPassed, Model.TouchLock) = (0, false);
        Logic.Go(StateType.HomeLife);
    }
}

/// <summary>They come out of the door, wherever their house stands by now.</summary>
sealed class ExitFromHouseState(MinionMoveModel model, MinionStateController logic) : SteppingState(model, logic)
{
    public override void DoAction()
    {
        if (Model.TargetObject is not { IsAlive: true, IsInClosedLocation: false } house
            || Walkways.GetTargetPosition(house, CellType.Door) is not { } door) Logic.Go(StateType.Spawn);
        else if (Ways.FindApproach(house) == null || Ways.FindPathCell(door, door) is not { } exit)
        {
            // Counts towards IsShutIn, which holds from 3 on; SpawnInHouseState sets it back to 0.
            Model.Setbacks++;
            Fail("Don't find free path cell", StateType.HomeLife);
        }
        else
        {
            // Comes before StepTo, which starts from the current position, and before the alpha of
            // 0, which it would overwrite.
            Model.StandOn(door);
            (Model.TouchLock, Model.Sprite.Node.Alpha) = (true, 0);
            StepTo(exit, Model.Template.TravelSpeed);
        }
    }

    public override void OnUpdate(float progress)
    {
        base.OnUpdate(progress);
        Model.Sprite.Node.Alpha = progress;
    }

    public override void OnComplete()
    {
        Model.StandOn(PathCell);
        (Model.NumberObjectsPassed, Model.TouchLock) = (0, false);
        Logic.Go(StateType.Travel);
    }
}
