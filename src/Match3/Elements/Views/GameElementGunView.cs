namespace SparkVale.MatchGame;

/// <summary>Counts hits, and matches of its colour beside it. The last one of a charge fires a shot to the edge of the board.</summary>
public sealed class GameElementGunView(GameControllerBase game, GameElementGun model) : GameElementBaseView(game, model)
{
    public override Look Look => new(Color: model.Description.TouchColor, Kind: (int)model.Description.Rotate, Count: model.CurrentCharge);

    public override bool TryKill(KillEnemyParams hit)
    {
        model.ReduceCharge();
        if (model.CurrentCharge > 0) Show(hit, new DamageTask(game, this, hit.Cell, "Gun.Hit", sound: null) { IsAwaited = false });
        else Shoot(hit);
        return false;
    }

    public override void Touch(TouchParams touch)
    {
        if (touch.Color == model.Description.TouchColor) TakeHit(touch.Cell);
    }

    public void Rotate(CellView cell)
    {
        if (model.Description.Type is not (GunType.RotateClockwise or GunType.RotateAntiClockwise)) return;
        model.Rotate();
        string way = model.Description.Type == GunType.RotateClockwise ? "Gun.Turn" : "Gun.TurnBack";
        Show(new(cell, null), new DamageTask(game, this, cell, way, sound: null) { IsAwaited = false });
    }

    void Shoot(KillEnemyParams hit)
    {
        // Out of its cell until the shot is seen: guns that aim at each other would never stop.
        hit.Cell.ElementView = null;
        model.UpdateCharge();
        game.GameFieldControllerStats.AddDestroyStat("GunShot");
        var blast = new Blast(game, hit.Cell);
        blast.AddRay(model.Description.Rotate);
        Show(hit, new ShootGunTask(game, this, blast.Cells, model.Description.Rotate));
        blast.Fire();
    }
}
