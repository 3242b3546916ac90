/*
 * Chooses one kind of hit by the element in the cell and by whether a blocker covers it, then
 * tries the cell's fence in every case, and yields no step, so waiting is left to the caller.
 */
namespace SparkVale.MatchGame;

/// <summary>What the hammer does to a cell.</summary>
public sealed class HummerBonusCommand(GameControllerBase game, CellView cell) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        var blockers = game.BlockerController;
        // Read before any hit, because the hit may take the blocker away: a super chip that was
        // covered must not go off in the same blow.
        bool isUnderBlocker = blockers.IsCellUnderBlocker(cell);
        switch (cell.Element?.GetElementType())
        {
            case ElementType.Super:
                // A chain has no explosion that would let its hit be seen.
                blockers.ChangeBlockersLevelsByBomb(cell, isSaveVisualStates: !isUnderBlocker);
                if (!isUnderBlocker) game.StarBonusController.CalculateReward(cell, null);
                break;
            // Under a blocker these fall through to the default, so the blocker takes the hit; an
            // empty cell ends there too.
            case ElementType.Weight or ElementType.StarBonus or ElementType.Bear when !isUnderBlocker:
                cell.TryKillCarpet();
                break;
            case ElementType.Granite or ElementType.Diamond or ElementType.MultilevelStone or ElementType.Crowd:
                blockers.ChangeBlockersLevels(cell, isSaveVisualStates: false);
                break;
            case ElementType.Color6 or ElementType.ChipMoves or ElementType.Flower or ElementType.CrystalBall:
                // Comes before the hit, since TouchNeighbours reads the element that the hit may
                // remove.
                if (cell.Element is not GameElementCrystalBall { Type: not CrystalBallType.Colored }) TouchNeighbours(isUnderBlocker);
                blockers.ChangeBlockersLevelsByBomb(cell, isSaveVisualStates: false);
                break;
            default:
                blockers.ChangeBlockersLevelsByBomb(cell, isSaveVisualStates: false);
                break;
        }
        game.FenceController.TryKillFence(cell);
        yield break;
    }

    void TouchNeighbours(bool isUnderBlocker)
    {
        if (isUnderBlocker || !cell.Element!.CanTouchOthers) return;
        game.TouchController.CreateWaitTouchesAroundCells([cell], TouchType.TouchByBombBonus);
        game.TouchController.StartWaitTouches();
    }
}
