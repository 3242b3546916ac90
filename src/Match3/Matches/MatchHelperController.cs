namespace SparkVale.MatchGame;

/// <summary>Shows the best move to a player who has not moved for a while. For the eye only: no rule knows of it.</summary>
public sealed class MatchHelperController(GameControllerBase game)
{
    /// <summary>Seconds until the hint, and until it is shown again.</summary>
    const float ShowMatchHelpTime = 5;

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
        if (game.TutorialController.CurrentStep != null || (idleTime += seconds) < ShowMatchHelpTime) return;
        Pause();
        possibleMatch ??= game.PossibleMatchController.GetPossibleMatch();
        if (possibleMatch is { } match) RunHelp(match);
    }

    /// <summary>The player has done something, or the hint has been seen: it waits anew.</summary>
    public void Pause()
    {
        idleTime = 0;
        if (hint == null) return;
        hint.Cut();
        game.Stage.Stop(hint);
        hint = null;
    }

    void RunHelp(PossibleMatch match)
    {
        game.Matcher.ReadColors();
        // Either of the two may be the one that completes the match.
        var (first, second) = (game.Matcher.FindPattern(match.To, match.From), game.Matcher.FindPattern(match.From, match.To));
        var (from, to, pattern) = first.Priority >= second.Priority ? (match.From, match.To, first) : (match.To, match.From, second);
        CellView[] cells = pattern.Size > 0 ? game.Matcher.Cells(to, pattern) : [to];
        if (pattern.Size > 0) cells[0] = from;
        game.Stage.Play(hint = new(null, "HintEffect") { View = from.ElementView, From = from, To = to, Cells = cells });
    }
}
