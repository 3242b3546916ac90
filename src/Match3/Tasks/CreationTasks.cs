namespace SparkVale.MatchGame;

/// <summary>Matched chips gather into a new super chip. The turn goes on as soon as it begins to show.</summary>
public sealed class CreateSuperCellTask(
    GameControllerBase game, GameElementBaseView superElement, CellView cell, IReadOnlyList<GameElementBaseView> gathered) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "CreateSuperChip")
    {
        Sound = "CreateSuperCellSound",
        View = superElement,
        Reveals = superElement,
        To = cell,
        Flying = gathered,
    });

    public override void OnDone(Cue cue)
    {
        foreach (var view in gathered) game.Stage.Remove(view);
        OnTaskCompleted();
    }
}

/// <summary>A move that was left over turns an element into a super chip.</summary>
/// <param name="replaced">Out of its cell already; its picture stays until the super chip is there.</param>
public sealed class SpawnSuperCellOnEndTask(
    GameControllerBase game, GameElementBaseView replaced, GameElementBaseView superElement, CellView cell, float delay) : TaskBase(game)
{
    const string Music = "VictoryCreateSuperCell";

    protected internal override void Settle() => cell.ElementView = superElement;

    protected internal override void Run()
    {
        game.Stage.Play(new(null, Music) { Sound = Music }); // at once, whatever the delay
        Show(new(this, "SpawnSuperCellOnEndTask")
        {
            View = superElement,
            Reveals = superElement,
            To = cell,
            Flying = [replaced],
            Delay = delay,
        });
    }

    public override void OnDone(Cue cue)
    {
        game.Stage.Remove(replaced);
        OnTaskCompleted();
    }
}

/// <summary>A small star flies to each target from where a bonus star stood. Their hits are the next step of the turn, not this task's.</summary>
public sealed class MoveSmallStarTask(GameControllerBase game, CellView cell, IReadOnlyList<GameElementBaseView> targets) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "StarEffect") { From = cell, Flying = targets });
}

/// <summary>What super chips have earned flies to the star meter, which then shows this much energy. Nobody waits for it.</summary>
public sealed class FlySmallStarToBonusStar(GameControllerBase game, CellView cell, int energy) : TaskBase(game)
{
    protected internal override void Run()
    {
        OnTaskCompleted();
        Show(new(this, "DustFlyEffect-StarDust") { Sound = "FlyStarSound", From = cell });
    }

    public override void OnDone(Cue cue) => game.StarBonusController.ShowEnergy(energy);
}
