namespace SparkVale.MatchGame;

/// <summary>Lets everything fall, one cell at a time, until nothing moves any more.</summary>
public sealed class FallElementsCommand(GameControllerBase game) : BaseCommand(game)
{
    /// <summary>Portals in a ring would carry the same elements for ever.</summary>
    const int MostSteps = 200;

    public override IEnumerator<Step> Play()
    {
        var step = new FallingStep();
        game.GeneratorController.Regenerate();
        for (int i = 0; i < MostSteps; i++)
        {
            step.Clear();
            while (MoveOneWave(step)) { }
            if (game.TaskManager.AccumulatedTasks.Count == 0 && !game.CatchersController.CheckCatchers()) yield break;
            yield return Step.RunTasks;
        }
    }

    /// <summary>Straight drops, new elements and portals, then one slide; a slide opens the way for another wave.</summary>
    bool MoveOneWave(FallingStep step)
    {
        step.Added.Clear();
        game.GameElementMove.AllDropDown(step);
        game.GeneratorController.GenerateForOneStep(step);
        if (game.PortalsController.CheckPortals(step))
        {
            game.GameElementMove.AllDropDown(step);
            game.GeneratorController.GenerateForOneStep(step);
        }
        foreach (var cell in step.Added) game.GameElementMove.BlockColumn(step, cell);
        return game.GameElementMove.AllDropLeftRightDown(step, CandidateType.Down_Left)
            || game.GameElementMove.AllDropLeftRightDown(step, CandidateType.Down_Right);
    }
}
