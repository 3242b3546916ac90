namespace SparkVale.MatchGame;

/// <summary>Shows the best move to a player who has not moved for a while. For the eye only: no rule knows of it.</summary>
public sealed class MatchHelperController(GameControllerBase game)
{
    /// <summary>Seconds until the hint, and until it is shown again.</summary>
    const float ShowMatchHelpTime = 5;

    static readonly (int Up, int Right)[] neighbours = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    float idleTime;
    int lastBatch;
    PossibleMatch? possibleMatch;
    Cue? hint;

    /// <summary>Call it in each frame with the time since the last one.</summary>
    public void Update(float seconds)
    {
        if (game.SwapElementsController.IsLocked || lastBatch != game.TaskManager.Batches)
        {
            // The board has changed, and with it the best move.
            Pause();
            (possibleMatch, lastBatch) = (null, game.TaskManager.Batches);
            return;
        }
        if (game.BonusController.IsAnyBonusActive) Pause(); // whoever aims needs no move, and a board that stands still
        if (game.TutorialController.CurrentStep != null || (idleTime += seconds) < ShowMatchHelpTime) return;
        Pause();
        possibleMatch ??= FindPossibleMatch();
        if (possibleMatch != null) RunHelp(possibleMatch);
    }

    /// <summary>The player has done something, or the hint has been seen: it waits anew.</summary>
    public void Pause()
    {
        idleTime = 0;
        hint?.Cut(game.Stage);
        hint = null;
    }

    /// <summary>A match; without one, what two bonus stars do, or one. A super chip comes last, or its player might sit there for good.</summary>
    public PossibleMatch? FindPossibleMatch() =>
        game.PossibleMatchController.GetPossibleMatch() ?? FindStarSwap() ?? TryFindPossibleMatch(ElementType.Super, null);

    /// <summary>A bonus star beside another, or else beside a chip.</summary>
    public PossibleMatch? FindStarSwap() =>
        TryFindPossibleMatch(ElementType.StarBonus, ElementType.StarBonus) ?? TryFindPossibleMatch(ElementType.StarBonus, ElementType.Color6);

    /// <summary>The first two neighbours of these kinds that can change places.</summary>
    /// <param name="second">None for any kind.</param>
    public PossibleMatch? TryFindPossibleMatch(ElementType first, ElementType? second)
    {
        foreach (var cell in game.GameFieldController.Cells)
        {
            if (cell.Element?.GetElementType() != first || game.BlockerController.IsCellUnderBlocker(cell)) continue;
            foreach (var (up, right) in neighbours)
                if (game.GameFieldController.GetCellView(cell.Row + up, cell.Column + right) is { } next
                    && (second == null || next.Element?.GetElementType() == second) && cell.CanSwapWith(next)
                    && !game.BlockerController.IsCellUnderBlocker(next) && !game.FenceController.CheckFence(cell, next))
                    return new(cell, next, [next]);
        }
        return null;
    }

    void RunHelp(PossibleMatch match) => game.Stage.Play(hint = new(null, "HintEffect")
    {
        View = match.PossibleCell.ElementView,
        From = match.PossibleCell,
        To = match.MissingCell,
        Cells = match.BaseCells,
    });
}
