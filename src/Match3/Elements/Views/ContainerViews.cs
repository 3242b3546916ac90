namespace SparkVale.MatchGame;

// Blockers that let something out.

public sealed class BoxView(GameControllerBase game, BoxModel model) : LayeredElementView(game, model)
{
    public override Look Look => new((int)model.Level);

    protected override (string Preset, string Sound) Damage => (model.Level switch
    {
        BoxLevels.Level2 => "m_chest2",
        BoxLevels.Level1 => "m_chest1",
        _ => "m_chestKill",
    }, "BoxLevelDown");

    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);

    protected override bool DropLevel()
    {
        model.DowngradeBoxLevel();
        return model.Level == BoxLevels.None;
    }

    protected override GameElementBaseView? Release(CellView cell) => game.GameObjectsFactory.CreateContents(model.Description, cell);

    // Its goal has it with the hit, wherever the wave is.
    protected override TaskBase CreateLastTask(CellView cell, string key)
    {
        game.TargetController.UpdateLogicStateTargets(key);
        game.TargetController.UpdateViewStateTargets(key);
        return new DamageTask(game, this, cell, Damage.Preset, Damage.Sound) { IsGone = true, Reveals = cell.ElementView };
    }
}

/// <summary>One hit opens it. It moves and matches like a chip.</summary>
public sealed class GameElementSecretsBoxView(GameControllerBase game, GameElementSecretsBox model) : LayeredElementView(game, model)
{
    protected override (string Preset, string Sound) Damage => ("_secrteBoxEffect", "secretsBox");
    protected override bool DropLevel() => true;
    protected override GameElementBaseView? Release(CellView cell) => game.GameObjectsFactory.CreateContents(model.Description, cell);
}

/// <summary>What it has frozen stands still and cannot be swapped, but matches, and falls with the ice.</summary>
public sealed class GameElementIceView(GameControllerBase game, IceModel model, GameElementBaseView frozen) : LayeredElementView(game, model)
{
    public override GameElementBaseView Inner => frozen;
    public override Look Look => new((int)model.Level);

    protected override (string Preset, string Sound) Damage => (model.Level == IceLevels.Kill ? "m_iceKill" : "m_ice2", "IceLevelDown");
    protected override bool ShowsLastHitOnly => true;

    protected override bool DropLevel()
    {
        model.DropDownLevel();
        return model.Level == IceLevels.Kill;
    }

    protected override GameElementBaseView Release(CellView cell)
    {
        frozen.OnObjectReleased();
        return frozen;
    }
}

/// <summary>Lies over an element, or over an empty cell. Sand that gives birth to sand cannot be cleared.</summary>
public sealed class GameElementSandView(GameControllerBase game, GameElementSand model, GameElementBaseView? covered)
    : LayeredElementView(game, model)
{
    public override GameElementBaseView? Inner => covered;
    public override Look Look => new(Kind: (int)model.Type);

    protected override (string Preset, string Sound) Damage => ("_sandKillExplosion", "sand down");

    public override bool TryKill(KillEnemyParams hit) => model.Type == SandType.Simple && base.TryKill(hit);
    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);

    protected override bool DropLevel() => true;

    protected override GameElementBaseView? Release(CellView cell)
    {
        game.SandController.RemoveSand(this);
        return covered;
    }
}
