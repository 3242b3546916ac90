/*
 * Plays the closing sequence of a level: one transformation command, then a fixed number of passes
 * over the board. Each pass runs FireAll, removes matches until the matcher finds none, and lets
 * the elements fall. FireAll turns to the super chips only when no star can be fired, so chips
 * that lie beside stars wait for a later pass or for something else to set them off.
 */
namespace SparkVale.MatchGame;

/// <summary>The end of a won level: moves that were left over become super chips, and whatever can go off goes off.</summary>
public sealed class MagicTimeLogic(GameControllerBase game) : BasePartLogic(game)
{
    const int FallPasses = 3;

    public override IEnumerator<Step> Play()
    {
        yield return new TurnTransformationCommand(game);
        yield return Step.RunTasks;
        for (int pass = 0; pass < FallPasses; pass++)
        {
            yield return new(FireAll());
            while (game.Matcher.FindMatch() is { } match) yield return new(RemoveMatch(match));
            yield return Step.RunTasks;
            yield return new FallElementsCommand(game);
        }
    }

    IEnumerator<Step> FireAll()
    {
        var free = game.GameFieldController.Cells.Where(cell => !cell.IsCellEmpty && !game.BlockerController.IsCellUnderBlocker(cell)).ToList();
        var stars = free.FindAll(cell => cell.Element is GameElementBonusStar);
        // Colours are gathered from all cells, also those under a blocker, whereas stars and chips
        // must lie free.
        var colors = game.GameFieldController.Cells.Select(cell => cell.Element?.GetColorForMatch() ?? Color.None)
            .Where(color => color != Color.None).Distinct().ToList();
        if (stars.Count > 0 && colors.Count > 0)
        {
            foreach (var star in stars)
            {
                if (colors.Count == 0) break;
                int color = game.Random.Next(colors.Count);
                yield return new SwapStarWithColorCommand(game, star, colors[color]);
                // Each colour is given to one star only. With three stars and two colours, the
                // third star is not fired in this pass.
                colors.RemoveAt(color);
            }
        }
        else
        {
            var chips = free.FindAll(IsSuper);
            // Ends only FireAll; Play still looks for matches and lets the elements fall.
            if (chips.Count == 0) yield break;
            // One may have set off another before its turn came.
            foreach (var chip in chips)
                if (IsSuper(chip)) yield return new ActivateSuperCommand(game, chip);
        }
        yield return Step.RunTasks;
        yield return new FallElementsCommand(game);

        static bool IsSuper(CellView cell) => cell.Element?.GetElementType() == ElementType.Super;
    }
}
