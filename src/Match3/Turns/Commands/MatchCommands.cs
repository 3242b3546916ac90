using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>Hits all cells of a match.</summary>
/// <param name="isNeedTouch">Whether the neighbours feel it now; after a swap they wait until all its matches are through.</param>
public sealed class DeleteElementsCommand(GameControllerBase game, CellView[] matchedCells, bool isNeedTouch) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        if (isNeedTouch) game.TouchController.CreateWaitTouchesAroundCells(matchedCells, TouchType.TouchByColor6);
        game.BlockerController.ChangeBlockersLevels(matchedCells, isSaveVisualStates: false);
        if (isNeedTouch) game.TouchController.StartWaitTouches();
        yield break;
    }
}

/// <summary>Gathers what a large match has removed into a super chip.</summary>
/// <param name="cellForReward">Where the player's finger was; without it any free cell of the match.</param>
public sealed class CreateSuperByElementsCommand(GameControllerBase game, MatchResult match, CellView? cellForReward = null) : BaseCommand(game)
{
    const int MostTries = 5;

    public override IEnumerator<Step> Play()
    {
        if (match.SuperSellReward == SuperElementType.None) yield break;
        var cell = cellForReward is { ElementView: null } && !game.BlockerController.IsCellUnderBlocker(cellForReward)
            ? cellForReward : GetRewardCell();
        if (cell != null) BasePartLogic.CreateSuperCell(game, cell, match.SuperSellReward, TakeRemoved());
        else Log.Warning("Can't create SF in none empty cell"); // it can happen in any level, and is no fault
    }

    /// <summary>The first free cell of the match. While blockers hold them all, each of them takes another hit.</summary>
    CellView? GetRewardCell()
    {
        for (int i = 0; i < MostTries; i++)
        {
            foreach (var cell in match.MatchedCells)
                if (cell.IsCellEmpty && !game.BlockerController.IsCellUnderBlocker(cell)) return cell;
            foreach (var cell in match.MatchedCells) game.BlockerController.ChangeBlockersLevels(cell, isSaveVisualStates: false);
        }
        return null;
    }

    /// <summary>Takes back the ends of what the match has removed, except for what flies to a goal.</summary>
    List<GameElementBaseView> TakeRemoved()
    {
        var gathered = new List<GameElementBaseView>();
        foreach (var task in game.TaskManager.AccumulatedTasks)
        {
            if (task is not KillGameElementTask { IsRemoved: false } kill || Array.IndexOf(match.MatchedCells, kill.Cell) < 0) continue;
            gathered.Add(kill.GameElement);
            game.TaskManager.RemoveTask(kill);
        }
        return gathered;
    }
}
