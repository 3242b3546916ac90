namespace SparkVale.MatchGame;

// Elements that give something away.

/// <summary>Opens a petal with each hit, and sails away with the fourth.</summary>
public sealed class GameElementFlowerView(GameControllerBase game, GameElementFlower model) : GameElementBaseView(game, model)
{
    public override Look Look => base.Look with { Level = (int)model.CurrentGrade };

    public override bool TryKill(KillEnemyParams hit)
    {
        if (model.CurrentGrade == FLowerGrade.ThirdGrade) return true;
        model.UpgradeFlowerPetals();
        Show(hit, new DamageTask(game, this, hit.Cell, "Flower.Petal", "Flower"));
        return false;
    }

    /// <summary>No match seeks a flower out, but a touch that was meant for the box around it may find it in that cell.</summary>
    public override void Touch(TouchParams touch)
    {
        if (touch.Color == model.FlowerColor) TakeHit(touch.Cell);
    }

    protected override TaskBase CreateKillTask(CellView cell) => game.TargetController.FindOpenTarget(nameof(ElementType.Flower)) is { } target
        ? new FlyFlowerTask(game, this, cell) { Target = target }
        : new KillGameElementTask(game, this, cell);
}

/// <summary>Throws a pearl at each hit, as long as a goal asks for pearls, and breaks with the last one.</summary>
public sealed class GameElementPearlBankView(GameControllerBase game, GameElementPearlBank model) : GameElementBaseView(game, model)
{
    public override Look Look => new(Count: model.LogicPearlCount);
    public override string DestroySound => "crystal";

    public override bool TryKill(KillEnemyParams hit)
    {
        if (game.TargetController.FindOpenTarget(nameof(ElementType.PearlBank)) is not { } target) return false;
        model.DownGradeLogicCount();
        game.GameFieldControllerStats.AddDestroyStat("FlyPearl");
        Show(hit, new FlyPearlTask(game, this, hit.Cell) { Target = target });
        return model.LogicPearlCount == 0;
    }

    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);

    // The goal has its pearls already.
    protected override TaskBase CreateKillTask(CellView cell) => new KillGameElementTask(game, this, cell);
}

/// <summary>Melts at the first hit and leaves its sand behind, unless a second hit clears that too.</summary>
public sealed class GameElementSandBankView(GameControllerBase game, GameElementSandBank model) : GameElementBaseView(game, model)
{
    bool isHit;

    /// <summary>Hit again before it has melted.</summary>
    public bool IsSandHit { get; private set; }

    public override bool TryKill(KillEnemyParams hit)
    {
        IsSandHit = isHit;
        if (isHit) return false;
        isHit = true;
        game.GameFieldControllerStats.Destroy(ElementModel.StatisticKey);
        game.SandController.RemoveSandBank();
        Show(hit, new KillSandBankTask(game, this, hit.Cell));
        return false;
    }

    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);
}
