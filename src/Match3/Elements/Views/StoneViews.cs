namespace SparkVale.MatchGame;

// Blockers that are cut down hit by hit.

/// <summary>Two hits; a match beside it takes only the last of them.</summary>
public sealed class GameElementGraniteView(GameControllerBase game, GraniteModel model) : LayeredElementView(game, model)
{
    public override Look Look => new((int)model.Level);

    protected override (string Preset, string Sound) Damage =>
        (model.Level == GraniteLevels.Level_Kill ? "m_graniteKill" : "m_granite2", "GraniteLevelDown");

    protected override bool ShowsLastHitOnly => true;

    public override void Touch(TouchParams touch)
    {
        if (model.Level == GraniteLevels.Level1) LoseLevel(new(touch.Cell, null)); // and counts as no destroyed one
    }

    protected override bool DropLevel()
    {
        model.DropDownGraniteLevel();
        return model.Level == GraniteLevels.Level_Kill;
    }
}

/// <summary>Two cuts, and the third hit takes it to its goal.</summary>
public sealed class GameElementDiamondView(GameControllerBase game, GameElementDiamond model) : LayeredElementView(game, model)
{
    public override Look Look => new((int)model.Level);

    protected override (string Preset, string Sound) Damage => (model.Level switch
    {
        DiamondLevels.Level2 => "_diamondExplosionFirstLevel",
        DiamondLevels.Level3 => "_diamondExplosionSecondLevel",
        _ => "_diamondExplosiodThirdLevel",
    }, "crystal");

    protected override bool ShowsLastHitOnly => true;

    protected override bool DropLevel()
    {
        model.DropDownDiamondLevel();
        return model.Level == DiamondLevels.Level4;
    }

    // Even a goal that has enough takes it: a diamond is never broken for nothing.
    protected override TaskBase CreateLastTask(CellView cell, string key) =>
        game.TargetController.Targets.FirstOrDefault(target => target.TargetType == TargetBase.Type.Diamond) is { } target
            ? new KillDiamondTask(game, this, cell) { Target = target }
            : base.CreateLastTask(cell, key);
}

/// <summary>Becomes smaller until it is a stone like others.</summary>
public sealed class GameElementMultilevelStoneView(GameControllerBase game, GameElementMultilevelStone model) : LayeredElementView(game, model)
{
    public override Look Look => new((int)model.Level);
    public override string DestroySound => "stoneLevelDown";

    protected override (string Preset, string Sound) Damage =>
        (model.Level == StoneLevels.Level2 ? "m_stoneLevel3Effect" : "m_stoneLevel2Effect", "stoneLevelDown");

    public override bool TryKill(KillEnemyParams hit) => model.Level == StoneLevels.Level1 || base.TryKill(hit);
    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);

    protected override bool DropLevel()
    {
        model.DropDownStoneLevel();
        return false;
    }
}
