namespace SparkVale.MatchGame;

/// <summary>Loses a level with each hit. The last one takes it out of its cell and leaves there what it held.</summary>
public abstract class LayeredElementView(GameControllerBase game, GameElementBase model) : GameElementBaseView(game, model)
{
    TaskBase? lastHit;

    /// <summary>True when no level is left.</summary>
    protected abstract bool DropLevel();

    /// <summary>What is seen and heard of a hit, by what it has left.</summary>
    protected abstract (string Preset, string Sound) Damage { get; }

    /// <summary>Whether only the last is seen of hits that come all at once.</summary>
    protected virtual bool ShowsLastHitOnly => false;

    /// <summary>What it held, on its way into the cell.</summary>
    protected virtual GameElementBaseView? Release(CellView cell) => null;

    public override bool TryKill(KillEnemyParams hit)
    {
        game.GameFieldControllerStats.AddDestroyStat(ElementModel.StatisticKey);
        LoseLevel(hit);
        return false;
    }

    protected void LoseLevel(KillEnemyParams hit)
    {
        var stats = game.GameFieldControllerStats;
        string key = ElementModel.StatisticKey;
        stats.DeleteFromStatistic(key);
        bool isGone = DropLevel();
        if (isGone)
        {
            LoseLightStar(hit);
            hit.Cell.ElementView = Release(hit.Cell);
        }
        else stats.AddToStatistic(ElementModel.StatisticKey);
        if (ShowsLastHitOnly) lastHit?.GiveWay();
        lastHit = isGone ? CreateLastTask(hit.Cell, key) : new DamageTask(game, this, hit.Cell, Damage.Preset, Damage.Sound);
        Show(hit, lastHit);
    }

    protected virtual TaskBase CreateLastTask(CellView cell, string key) => new DamageTask(game, this, cell, Damage.Preset, Damage.Sound)
    {
        IsGone = true,
        Reveals = cell.ElementView,
        TargetKey = key,
    };
}
