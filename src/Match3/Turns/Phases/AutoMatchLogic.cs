namespace SparkVale.MatchGame;

/// <summary>Everything that comes of a move: matches, falls, what the board does by itself, and a shuffle when no move is left.</summary>
public sealed class AutoMatchLogic(GameControllerBase game) : BasePartLogic(game)
{
    /// <summary>After so many shuffles in a row that brought no move, the colours are drawn anew.</summary>
    const int MostShuffles = 3, MostRedraws = 2;

    /// <summary>
    /// A generator that drops one colour only would match for ever. No level that anybody has thought about comes near this.
    /// </summary>
    const int MostBatches = 300;

    public override IEnumerator<Step> Play()
    {
        for (int shuffles = 0; ; shuffles++)
        {
            yield return new(Settle());
            if (game.TargetController.IsLogicStatesTargetsCompleted || game.IsTurnFinish || game.PossibleMatchController.HasPossibleMatches())
                yield break;
            if (shuffles == MostShuffles + MostRedraws)
            {
                // A bonus star can be swapped with more than the chips that keep a board from being shuffled.
                if (game.PossibleMatchController.Moves().Count == 0) game.GiveUpTurns(isForGood: true);
                yield break;
            }
            game.TaskManager.AddTask(new NoMovesTask(game));
            yield return Step.RunTasks;
            game.GameFieldController.StartShuffleField(isRedrawn: shuffles >= MostShuffles);
            yield return Step.RunTasks;
        }
    }

    IEnumerator<Step> Settle()
    {
        int end = game.TaskManager.Batches + MostBatches;
        var match = game.Matcher.FindMatch();
        do
        {
            for (; match != null; match = game.Matcher.FindMatch())
            {
                yield return new FreeBearCommand(game);
                yield return new(RemoveMatch(match));
            }
            yield return Step.RunTasks;
            yield return new FreeBearCommand(game);
            yield return new FallElementsCommand(game);
            match = game.Matcher.FindMatch();
        } while (match != null && game.TaskManager.Batches < end);

        yield return new GenerateSandCommand(game);
        yield return new LampUpgradeCommand(game);
        yield return new FreeBearCommand(game);
        yield return new PlaceStarBonusCommand(game);
        yield return new GunRotateCommand(game);
        yield return Step.RunTasks;
    }
}

/// <summary>Tells the player that no move is left, before the board is shuffled.</summary>
public sealed class NoMovesTask(GameControllerBase game) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "HelpTitle") { Seconds = 1 });
}
