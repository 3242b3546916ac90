namespace SparkVale.MatchGame;

/// <summary>A super chip: its end is an explosion, in which others like it go off too.</summary>
public sealed class SuperElementView(GameControllerBase game, GameElementSuper model) : GameElementBaseView(game, model)
{
    sealed record Kind(ExplosionEffectType Explosion, Action<Blast> AddArea);

    static readonly Kind
        smallLightning = new(ExplosionEffectType.Small, blast => blast.AddCross(1, 1)),
        fireRing = new(ExplosionEffectType.Medium, blast => blast.AddCross(2, 3)),
        bigLightningH = new(ExplosionEffectType.Horizontal, blast =>
        {
            blast.AddCross(1, 3);
            blast.AddRow();
        }),
        bigLightningV = new(ExplosionEffectType.Vertical, blast =>
        {
            blast.AddCross(1, 3);
            blast.AddColumn(0, GameFieldController.Rows);
        }),
        fireSpark = new(ExplosionEffectType.Big, blast =>
        {
            blast.AddCross(3, 3);
            blast.AddColumn(-2, 2);
            blast.AddColumn(2, 2);
        }),
        sphereOfFire = new(ExplosionEffectType.ExtraBig, blast =>
        {
            blast.AddCross(4, 3);
            blast.AddColumn(-2, 3);
            blast.AddColumn(-3, 2);
            blast.AddColumn(2, 3);
            blast.AddColumn(3, 2);
        });

    readonly Kind kind = model.SuperElementType switch
    {
        SuperElementType.FireSpark => fireSpark,
        SuperElementType.FireRing => fireRing,
        SuperElementType.BigLightning_h => bigLightningH,
        SuperElementType.BigLightning_v => bigLightningV,
        SuperElementType.SphereOfFire => sphereOfFire,
        _ => smallLightning,
    };

    TaskBase? blowUp;

    public override Look Look => new(Kind: (int)model.SuperElementType);

    // Its explosion is loud enough.
    public override string? DestroySound => null;

    public override void Kill(KillEnemyParams hit)
    {
        game.SelectElementController.ForceClear();
        game.StarBonusController.AddReward(GameConfig.GetStarBonusPoints(model.SuperElementType));
        var blast = CreateBlast(hit.Cell);
        game.TaskManager.AddTask(blowUp = new BlowUpSuperCellTask(game, blast.Cells, kind.Explosion) { Lit = blast.Lit });
        base.Kill(hit);
        game.ScoreController.Add(GameConfig.GetSuperCellCost(model.SuperElementType));
        blast.Fire();
    }

    /// <summary>Another explosion has set it off: it goes off when the wave is here, and only then its energy leaves for the meter.</summary>
    internal void WaitForWave(CellView cell)
    {
        if (KillTask?.State is not { } state) return;
        game.StarBonusController.CalculateReward(cell, state);
        state.Add(blowUp);
    }

    /// <summary>What would go if it went off now, with all super chips that would follow it.</summary>
    public IReadOnlyList<CellView> GetExplosionArea(CellView cell)
    {
        var area = new HashSet<CellView>();
        var chips = new List<CellView> { cell };
        for (int i = 0; i < chips.Count; i++)
        {
            if (chips[i].ElementView is not SuperElementView chip) continue;
            var blast = chip.CreateBlast(chips[i]);
            area.UnionWith(blast.Lit);
            foreach (var next in blast.SetOffCells)
                if (!chips.Contains(next)) chips.Add(next);
        }
        return [.. area];
    }

    Blast CreateBlast(CellView cell)
    {
        var blast = new Blast(game, cell);
        kind.AddArea(blast);
        return blast;
    }
}

/// <summary>Two bonus stars on one another hit the whole board and vanish.</summary>
public static class TwoStarLightning
{
    public static void Fire(GameControllerBase game, CellView from, CellView to)
    {
        var blast = new Blast(game, to);
        blast.AddBoard();
        game.TaskManager.AddTask(new CombineAndBlowUpTwoBonusStarsTask(game, from, from.ElementView!, to.ElementView!, blast.Cells));
        foreach (var cell in new[] { from, to })
        {
            game.GameFieldControllerStats.DeleteFromStatistic(cell.Element!.StatisticKey); // they count as no destroyed ones
            cell.ElementView = null;
        }
        blast.Fire();
    }
}
