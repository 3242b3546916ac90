namespace SparkVale.MatchGame;

/// <summary>
/// Something flies off the board to the counter that takes it. For the rules a goal has it when the flight starts, for the eye when it
/// arrives. Nobody waits.
/// </summary>
/// <param name="view">Gone when it has arrived; none for what only now comes into sight.</param>
public class FlyToTargetTask(GameControllerBase game, BoardView? view, CellView cell, string preset, string sound) : TaskBase(game)
{
    protected CellView Cell => cell;

    /// <summary>How it looks on its way, when that is new.</summary>
    protected virtual Look? Look => null;

    /// <summary>The goal it flies to; none for the moves counter.</summary>
    public TargetBase? Target { get; init; }

    /// <summary>The moves it brings.</summary>
    public int Turns { get; init; }

    protected internal override void Settle()
    {
        if (Target != null) game.TargetController.UpdateLogicStateTargets(Target.Key);
    }

    protected internal override void Run()
    {
        OnTaskCompleted();
        Show(new(this, preset) { Sound = sound, View = view, Look = Look, From = cell, Target = Target });
    }

    public override void OnDone(Cue cue)
    {
        if (view != null) game.Stage.Remove(view);
        if (Target != null) game.TargetController.UpdateViewStateTargets(Target.Key);
        if (view is not GameElementChipMovesView chip) return;
        game.TurnLeftView += Turns;
        game.TargetController.RemoveChip(chip);
    }
}

/// <summary>The last petal opens before the flower leaves.</summary>
public sealed class FlyFlowerTask(GameControllerBase game, GameElementBaseView flower, CellView cell)
    : FlyToTargetTask(game, flower, cell, "FlyEffect-Flower", "FlyToTargetSound")
{
    const string LastPetal = "Flower.Top";
    const float LastPetalSeconds = 0.4f;
    const int AllPetals = 4;

    protected internal override void Run() => Show(new(this, LastPetal)
    {
        Sound = "Destroy Flower",
        View = flower,
        Look = flower.Look with { Level = AllPetals },
        To = Cell,
        Seconds = LastPetalSeconds,
    });

    public override void OnDone(Cue cue)
    {
        if (cue.Preset == LastPetal) base.Run();
        else base.OnDone(cue);
    }
}

/// <summary>The last cut of a diamond rings like the others, and then it flies, free of its glass.</summary>
public sealed class KillDiamondTask(GameControllerBase game, GameElementBaseView diamond, CellView cell)
    : FlyToTargetTask(game, diamond, cell, "FlyEffect-Element.Diamond", "FlyToTargetSound")
{
    protected override Look? Look { get; } = diamond.Look;
}

/// <summary>A bank throws one of its pearls.</summary>
public sealed class FlyPearlTask(GameControllerBase game, GameElementBaseView bank, CellView cell)
    : FlyToTargetTask(game, null, cell, "FlyEffect-Pearl", "FlyToTargetSound")
{
    readonly Look look = bank.Look;

    protected internal override void Run()
    {
        game.Stage.Play(new(null, "PearlBank.FlyPearl") { Sound = "pearlTouch", View = bank, Look = look, To = Cell });
        base.Run();
    }
}

/// <summary>A full lamp throws its light stars; each stays under its element until that one goes.</summary>
public sealed class MoveObjectFromLampTask(GameControllerBase game, GameElementLampView lamp, CellView cell,
    IReadOnlyList<GameElementBaseView> targets)
    : TaskBase(game)
{
    // New hits may light it again before this is seen.
    readonly Look look = lamp.Look;

    protected internal override void Run() =>
        Show(new(this, "StarEffect-LampSmallStar") { Sound = "CreateSun", View = lamp, Look = look, From = cell, Flying = targets });
}
