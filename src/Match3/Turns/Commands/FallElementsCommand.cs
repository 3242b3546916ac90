using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>Lets everything fall, one cell at a time, until nothing moves any more.</summary>
public sealed class FallElementsCommand(GameControllerBase game) : BaseCommand(game)
{
    /// <summary>Without anything new all have come down long before this, unless portals carry them in a ring.</summary>
    const int MostStepsWithoutNew = 40;

    /// <summary>Catchers may take whatever a generator lets in.</summary>
    const int MostSteps = 200;

    public override IEnumerator<Step> Play()
    {
        var step = new FallingStep();
        game.GeneratorController.Regenerate();
        for (int i = 0, withoutNew = 0; i < MostSteps && withoutNew < MostStepsWithoutNew; i++, withoutNew = step.HasNew ? 0 : withoutNew + 1)
        {
            step.Clear();
            CellView? left = null;
            do left = MoveOneWave(step, left);
            while (left != null);
            if (game.TaskManager.AccumulatedTasks.Count == 0 && !game.CatchersController.CheckCatchers()) yield break;
            yield return Step.RunTasks;
        }
        Log.Warning("Endless while loop find, Something is wrong in logic");
    }

    /// <summary>Straight drops, new elements and portals, then one slide; a slide opens the way for another wave.</summary>
    /// <param name="left">The cell that the last wave's slide has left.</param>
    CellView? MoveOneWave(FallingStep step, CellView? left)
    {
        step.Added.Clear();
        if (left == null) game.GameElementMove.AllDropDown(step);
        else game.GameElementMove.DropDownAbove(step, left);
        game.GeneratorController.GenerateForOneStep(step);
        if (game.PortalsController.CheckPortals(step, TeleportDirection.FromInToOut))
        {
            game.GameElementMove.AllDropDown(step);
            game.GeneratorController.GenerateForOneStep(step);
        }
        foreach (var cell in step.Added) game.GameElementMove.BlockColumn(step, cell);
        return game.GameElementMove.AllDropLeftRightDown(step, CandidateType.Down_Left)
            ?? game.GameElementMove.AllDropLeftRightDown(step, CandidateType.Down_Right);
    }
}
