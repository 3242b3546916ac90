/*
 * Plays one swap from the first check to the fall. Play lets IsRefused turn the swap away, handles
 * a pair of stars directly, and leaves all else to SwapAndMatch, which swaps the elements, then
 * matches and fires in a loop, and swaps them back if nothing came of it. MakeTurn alone sets
 * isCounted, which decides whether the swap stands and is what IsTurnMade reports. hasFired keeps
 * the swapped chip or star from being set off again in a later round of the loop.
 */
using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>The player swaps two neighbours.</summary>
/// <param name="from">Where the finger came down.</param>
public sealed class TurnPlayerLogic(GameControllerBase game, CellView from, CellView to, Direction direction) : BasePartLogic(game)
{
    /// <summary>What lay in the two cells right after the swap.</summary>
    GameElementBase? first, second;
    /// <summary>
    /// Noted right after the swap, because the star fires after other commands that may have
    /// changed the two cells.
    /// </summary>
    Color firstColor, secondColor;
    bool isCounted, hasFired;

    /// <summary>Whether the swap did anything; else it has been taken back.</summary>
    public bool IsTurnMade => isCounted;

    public override IEnumerator<Step> Play()
    {
        if (IsRefused()) yield break;
        if (from.Element is GameElementBonusStar && to.Element is GameElementBonusStar)
        {
            game.ScoreController.Add(GameConfig.MagicDustTwoStar);
            // The move is counted here because this branch bypasses SwapAndMatch, which counts it
            // otherwise.
            MakeTurn();
            yield return new TwoStarSwapCommand(game, from, to);
            yield return Step.RunTasks;
        }
        else
        {
            yield return new(SwapAndMatch());
            // The elements are back where they were, so there is nothing to free or to let fall.
            if (!isCounted) yield break;
        }
        yield return new FreeBearCommand(game);
        yield return new FallElementsCommand(game);
    }

    bool IsRefused()
    {
        // A chain on the first cell refuses the swap by itself. A chain on the second is only
        // shaken here; the blocker and fence check below decides.
        if (game.BlockerController.GetChain(from) is { } chain)
        {
            chain.PlayShakeAnimation();
            return true;
        }
        game.BlockerController.GetChain(to)?.PlayShakeAnimation();
        if (!game.BlockerController.IsCellUnderBlocker(to) && !game.FenceController.CheckFence(from, to)) return false;
        from.ElementView?.NoPossibilityOfSwap(direction);
        return true;
    }

    IEnumerator<Step> SwapAndMatch()
    {
        Shake(from, to, ShakeType.Default);
        yield return Step.RunTasks;
        Swap(from, to);
        yield return Step.RunTasks;
        Log.Info("Swap completed");

        (first, second) = (from.Element, to.Element);
        (firstColor, secondColor) = (first?.GetColorForMatch() ?? Color.None, second?.GetColorForMatch() ?? Color.None);
        MatchResult? match;
        do
        {
            // When a swap makes a match and also moves a super chip, the first round does both.
            // The second finds no new match, fires nothing because hasFired is set, and ends the
            // loop.
            match = game.Matcher.FindMatch(from, to);
            var (super, star) = TakeFired();
            if (match != null) game.TouchController.CreateWaitTouchesAroundCells(match.MatchedCells, TouchType.TouchByColor6);
            // Before anything is hit: sand notes the move in which it is cleared, and a win gives back the life that the first move takes.
            if (match != null || hasFired) MakeTurn();
            if (match != null) yield return new DeleteElementsCommand(game, match.MatchedCells, isNeedTouch: false);
            if (super != null) yield return new ActivateSuperCommand(game, super);
            // IndexOf gives -1 when the match does not cover the second cell; then the first cell
            // is handed over as the place.
            if (match != null) yield return new CreateSuperByElementsCommand(game, match, Array.IndexOf(match.MatchedCells, to) >= 0 ? to : from);
            // TakeFired returns a star only if its partner has a colour, so at least one of the
            // two is not None here.
            if (star != null) yield return new SwapStarWithColorCommand(game, star, firstColor != Color.None ? firstColor : secondColor);
        } while (match != null);

        if (!isCounted)
        {
            // With the cells in reverse order, the element that began in the first cell is on top
            // on the way back too.
            Swap(to, from);
            yield return Step.RunTasks;
            Log.Info("Swap completed");
            Shake(to, from, ShakeType.Inert);
            yield return Step.RunTasks;
            yield break;
        }
        yield return Step.RunTasks;
        // Comes after the batch is over, so the touches prepared in the loop do not start while
        // its tasks still hold up the rules.
        game.TouchController.StartWaitTouches();
    }

    /// <summary>The super chip, or else the star, that this swap sets off; once.</summary>
    (CellView? Super, CellView? Star) TakeFired()
    {
        if (hasFired) return default;
        // The first cell is asked first: if both hold super chips, only that one is returned. A
        // super chip also rules out a star.
        var super = first?.GetElementType() == ElementType.Super ? from : second?.GetElementType() == ElementType.Super ? to : null;
        CellView? star = null;
        // A super chip may be swapped with an empty cell and still fire; a star needs both cells
        // filled.
        if (super == null && !from.IsCellEmpty && !to.IsCellEmpty)
            star = first is GameElementBonusStar && secondColor != Color.None ? from
                : second is GameElementBonusStar && firstColor != Color.None ? to : null;
        hasFired = super != null || star != null;
        return (super, star);
    }

    void MakeTurn()
    {
        // The loop calls this again in later rounds, since hasFired stays set; without this check
        // one swap would cost several moves.
        if (isCounted) return;
        isCounted = true;
        game.TutorialController.FinishTutorialStep();
        game.MakeTurn();
    }

    /// <summary>The elements change their cells at once and are seen on their way.</summary>
    void Swap(CellView cell, CellView other)
    {
        // Tasks are made before the views change cells, while each cell still gives the view that
        // leaves it. An empty cell adds no task.
        if (cell.ElementView is { } view) game.TaskManager.AddTask(new SwapGameElementsTask(game, view, cell, other, isTop: true));
        if (other.ElementView is { } otherView)
            game.TaskManager.AddTask(new SwapGameElementsTask(game, otherView, other, cell, isTop: cell.ElementView == null));
        (cell.ElementView, other.ElementView) = (other.ElementView, cell.ElementView);
    }

    void Shake(CellView cell, CellView other, ShakeType type)
    {
        if (cell.ElementView is { } view) game.TaskManager.AddTask(new ShakeGameElementsTask(game, view, cell, other, type));
        if (other.ElementView is { } otherView) game.TaskManager.AddTask(new ShakeGameElementsTask(game, otherView, other, cell, type));
    }
}
