namespace SparkVale.MatchGame;

// Elements that do no more than their kind says.

public sealed class GameElementColorView(GameControllerBase game, GameElementColor model) : GameElementBaseView(game, model);

public sealed class BonusStarElementView(GameControllerBase game, GameElementBonusStar model) : GameElementBaseView(game, model)
{
    public override string DestroyPreset => "BonusStar.Burst";
    public override string DestroySound => "DestroyElementStar";
}

/// <summary>No match and no blast harms a bee; the hammer does.</summary>
public sealed class GameElementBeeView(GameControllerBase game, GameElementBee model) : GameElementBaseView(game, model);

public sealed class GameElementStoneView(GameControllerBase game, GameElementStone model) : GameElementBaseView(game, model)
{
    public override string DestroySound => "stoneLevelDown";
    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);
}

/// <summary>Leaves through a catcher below it.</summary>
public sealed class GameElementWeightView(GameControllerBase game, GameElementWeight model) : GameElementBaseView(game, model)
{
    public override string DestroyPreset => "KillByTaskManager.Weight";
}

/// <summary>Leaves through a catcher above it, and rises out of sight even when a goal counts it.</summary>
public sealed class GameElementBalloonView(GameControllerBase game, GameElementBalloon model) : GameElementBaseView(game, model)
{
    protected override TaskBase CreateKillTask(CellView cell) => new DamageTask(game, this, cell, "KillByTaskManager.Balloon", DestroySound)
    {
        IsGone = true,
        TargetKey = ElementModel.StatisticKey,
    };
}

public sealed class GameElementBearView(GameControllerBase game, GameElementBear model) : GameElementBaseView(game, model)
{
    protected override (string Preset, string Sound) Flight => ("FlyEffect-Bear", "butterfly");

    public override void OnObjectAcquired() => game.BearsController.Remove(this);
    public override void OnObjectReleased() => game.BearsController.Add(this);
}

/// <summary>Brings moves, unless the level is won already or counts none.</summary>
public sealed class GameElementChipMovesView(GameControllerBase game, GameElementChipMoves model) : GameElementBaseView(game, model)
{
    readonly int turns = GameElementChipMoves.GetTurnCountByLevel(model.Level);

    public override Look Look => base.Look with { Count = turns };

    protected override TaskBase CreateKillTask(CellView cell)
    {
        if (game.State == GameState.FinishGame || !game.HasTurnsLimit) return base.CreateKillTask(cell);
        game.AddBonusLogicTurn(turns);
        game.TargetController.AddChip(this);
        return new FlyToTargetTask(game, this, cell, "FlyEffect-ChipMoves", Flight.Sound) { Turns = turns };
    }
}

/// <summary>Glass takes no harm. A match beside it fills it with its colour, and then it breaks like a chip.</summary>
public sealed class GameElementCrystalBallView(GameControllerBase game, GameElementCrystalBall model) : GameElementBaseView(game, model)
{
    Cue? filling;

    public override string DestroySound => "crystal";
    protected override (string Preset, string Sound) Flight => base.Flight with { Sound = "fly jar" };

    public override void Kill(KillEnemyParams hit)
    {
        if (filling is { IsOver: false }) filling.Cut(game.Stage); // it is full at once
        base.Kill(hit);
    }

    public override void Touch(TouchParams touch)
    {
        if (model.Type != CrystalBallType.Transparent || touch is not { Type: TouchType.TouchByColor6, Color: not Color.None }) return;
        model.SetColoredType(touch.Color);
        string preset = touch.Color switch
        {
            Color.Blue => "_blueFill",
            Color.Green => "_greenFill",
            Color.Red => "_redFill",
            Color.Yellow => "_yellowFill",
            Color.Black => "_blackFill",
            _ => "_whiteFill",
        };
        game.Stage.Play(filling = new(null, preset) { Sound = "jar", View = this, Look = Look, To = touch.Cell });
    }
}
