namespace SparkVale.MatchGame;

/// <summary>Sets off a super chip.</summary>
public sealed class ActivateSuperCommand(GameControllerBase game, CellView superCell) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        superCell.EmptyCell(isSaveVisualStates: true);
        game.StarBonusController.CalculateReward(superCell, null);
        yield break;
    }
}

/// <summary>A bonus star sends a small star to everything of a colour; what they reach is hit.</summary>
public sealed class SwapStarWithColorCommand(GameControllerBase game, CellView starCell, Color color) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        if (starCell.ElementView is not { ElementModel: GameElementBonusStar model } star) yield break;
        var targets = game.StarBonusController.FindRemoveElement(color);
        if (targets.Count == 0) yield break; // the swap has matched the last of them: the star stays as it was
        model.Unlock();
        starCell.EmptyCell(isSaveVisualStates: false);
        game.TaskManager.AddTask(new MoveSmallStarTask(game, starCell, targets.ConvertAll(target => target.ElementView!)));
        game.ScoreController.Add(GameConfig.MagicDustStar);
        yield return Step.RunTasks;

        foreach (var target in targets)
        {
            if (!game.BlockerController.IsCellUnderBlocker(target))
                game.TouchController.CreateWaitTouchesAroundCells([target], TouchType.TouchBySmallStar, except: targets);
            if (!target.IsCellEmpty) game.BlockerController.ChangeBlockersLevels(target, isSaveVisualStates: false);
        }
        game.TouchController.StartWaitTouches();
        yield return Step.RunTasks;
    }
}

/// <summary>Two bonus stars become a blast over the whole board.</summary>
public sealed class TwoStarSwapCommand(GameControllerBase game, CellView from, CellView to) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        // One of the two cells, whichever way they were swapped.
        var centre = game.GameFieldController.GetCellView(from.Row, to.Column)!;
        TwoStarLightning.Fire(game, centre == from ? to : from, centre);
        yield break;
    }
}

/// <summary>Each move that is left over turns an element into a super chip.</summary>
public sealed class TurnTransformationCommand(GameControllerBase game) : BaseCommand(game)
{
    const float SecondsBetween = 0.1f;

    public override IEnumerator<Step> Play()
    {
        int turns = game.TurnsLeftLogic;
        float delay = 0;
        for (int i = 1; i <= turns; i++)
        {
            if (FindCellToPlaceSuperCell() is not { } cell) continue;
            var old = TakeOut(cell);
            var type = GameConfig.SuperCellsTypes[game.Random.Next(GameConfig.SuperCellsTypes.Length)];
            var chip = BasePartLogic.CreateSuperElement(game, cell, type);
            game.TaskManager.AddTask(new SpawnSuperCellOnEndTask(game, old, chip, cell, delay + SecondsBetween));
            game.TaskManager.AddTask(new WaitTask(game, delay, spentTurns: i));
            delay += SecondsBetween;
        }
        yield break;
    }

    /// <summary>A carpet below feels it like any hit. Its own end is not shown.</summary>
    GameElementBaseView TakeOut(CellView cell)
    {
        var old = cell.ElementView!;
        // A hit would only make it smaller.
        if (old.ElementModel is GameElementMultilevelStone { Level: not StoneLevels.Level1 }) return cell.ForceCleanElementInCell()!;
        cell.EmptyCell(isSaveVisualStates: false);
        game.TaskManager.RemoveTask(old.KillTask!);
        return old;
    }

    CellView? FindCellToPlaceSuperCell()
    {
        var cells = game.GameFieldController.Cells;
        for (int i = 0; i <= cells.Length; i++)
        {
            var cell = cells[game.Random.Next(cells.Length)];
            if (cell.Element is GameElementColor or GameElementStone or GameElementMultilevelStone
                    or GameElementCrystalBall { Type: CrystalBallType.Colored }
                && !game.BlockerController.IsCellUnderBlocker(cell)) return cell;
        }
        return null;
    }
}
