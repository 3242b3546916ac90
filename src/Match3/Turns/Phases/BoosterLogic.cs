/*
 * Puts super chips and bonus stars on the board. Play has the subclass's Plan decide what is
 * placed: PlanSuper only notes a cell and a type, while PlaceStar hands its cell to the star
 * controller at once. Both draw the cell at random through Draw, which enters it in the shared
 * list of used cells. Only when planning is done does Play empty the noted cells, create the chips
 * there and let the collected tasks run.
 */
namespace SparkVale.MatchGame;

/// <summary>Boosters appear on the board as super chips and bonus stars.</summary>
public abstract class BoosterLogic(GameControllerBase game) : BasePartLogic(game)
{
    readonly List<CellView> used = [];
    /// <summary>
    /// These cells keep their old elements until Plan has returned, so it is the used list, not the
    /// board, that keeps a second chip off them.
    /// </summary>
    readonly List<(CellView Cell, SuperElementType Type)> planned = [];

    public override IEnumerator<Step> Play()
    {
        Plan();
        foreach (var (cell, type) in planned)
        {
            cell.EmptyCell(isSaveVisualStates: false);
            CreateSuperCell(game, cell, type, []);
        }
        yield return Step.RunTasks;
    }

    protected abstract void Plan();

    protected void PlanSuper(SuperElementType type)
    {
        // If no cell qualifies, Draw gives null and this chip is left out without an error.
        if (Draw(GetCellsToPlaceSuperCell()) is { } cell) planned.Add((cell, type));
    }

    /// <summary>Next to a chip of a goal's colour if it can be, next to any chip, or anywhere.</summary>
    protected void PlaceStar(bool isNearChips)
    {
        var stars = game.StarBonusController;
        List<CellView> candidates = [];
        if (isNearChips && stars.IsPlaceStarNearTarget) candidates = stars.FindVictimWithColorNear(true, used);
        if (isNearChips && candidates.Count == 0) candidates = stars.FindVictimWithColorNear(false, used);
        if (candidates.Count == 0) candidates = stars.FindVictim(used);
        if (Draw(candidates) is { } cell) stars.PlaceOnField(cell);
    }

    CellView? Draw(List<CellView> candidates)
    {
        if (candidates.Count == 0) return null;
        var cell = candidates[game.Random.Next(candidates.Count)];
        used.Add(cell);
        return cell;
    }

    /// <summary>
    /// Worked out anew for each chip, so a cell drawn a moment ago, for a chip or a star, is
    /// already left out.
    /// </summary>
    List<CellView> GetCellsToPlaceSuperCell() => [.. game.GameFieldController.Cells.Where(cell =>
        cell.Element is GameElementColor or GameElementStone or GameElementMultilevelStone { Level: StoneLevels.Level1 }
        && !game.BlockerController.IsCellUnderBlocker(cell) && !used.Contains(cell))];
}

/// <summary>The starting boosters that the player took along.</summary>
public sealed class ActivateStartBonusLogic(GameControllerBase game, bool first, bool second, bool third) : BoosterLogic(game)
{
    /// <summary>
    /// With all three set, the draws are two lightnings, a star, a spark and another star. Each
    /// draw narrows the choice for the chips after it.
    /// </summary>
    protected override void Plan()
    {
        if (first)
        {
            PlanSuper(SuperElementType.BigLightning_h);
            PlanSuper(SuperElementType.BigLightning_v);
        }
        if (second) PlaceStar(isNearChips: true);
        if (!third) return;
        PlanSuper(SuperElementType.FireSpark);
        PlaceStar(isNearChips: true);
    }
}

/// <summary>What comes with bought moves.</summary>
public sealed class ActivateAdditionalStepsBonusLogic(GameControllerBase game, bool first, bool second) : BoosterLogic(game)
{
    /// <summary>
    /// The two flags add up: with both set, two fire rings and one star are placed.
    /// </summary>
    protected override void Plan()
    {
        if (first) PlanSuper(SuperElementType.FireRing);
        if (!second) return;
        PlanSuper(SuperElementType.FireRing);
        PlaceStar(isNearChips: false);
    }
}
