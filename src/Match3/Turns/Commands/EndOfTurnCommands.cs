namespace SparkVale.MatchGame;

// What the board does by itself when nothing matches any more, in this order.

public sealed class GenerateSandCommand(GameControllerBase game) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        if (game.SandController is { IsHaveSandOnField: true, IsRemoveSandInCurrentTurn: false }) game.SandController.GenerateSand();
        yield return Step.RunTasks; // lamps throw nothing at what it has covered
    }
}

/// <summary>Full lamps throw their stars, and the hits that came meanwhile charge them anew.</summary>
public sealed class LampUpgradeCommand(GameControllerBase game) : BaseCommand(game)
{
    /// <summary>A lamp gives up its saved hits as it takes them, so this is never reached.</summary>
    const int MostPasses = 100;

    public override IEnumerator<Step> Play()
    {
        for (int i = 0; i < MostPasses; i++)
        {
            if (game.LampsController.IsNeedFlySuns()) game.LampsController.FlySuns();
            else if (game.LampsController.IsNeedUpgradeLamp()) game.LampsController.UpgradeLampLevels();
            else yield break;
            yield return Step.RunTasks;
        }
    }
}

public sealed class FreeBearCommand(GameControllerBase game) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        game.BearsController.CheckFreeBears();
        yield return Step.RunTasks;
    }
}

/// <summary>Places as many bonus stars as the energy pays for.</summary>
public sealed class PlaceStarBonusCommand(GameControllerBase game) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        var stars = game.StarBonusController;
        while (stars.IsLogicStateFull)
        {
            var candidates = stars.FindVictimWithColorNear(stars.IsPlaceStarNearTarget, []);
            if (candidates.Count == 0) candidates = stars.FindVictim([]);
            if (candidates.Count == 0) yield break;
            game.TaskManager.AddTask(new CatchUpTask(game, CatchUpTask.Meter));
            yield return Step.RunTasks;
            stars.PlaceStars(candidates);
            yield return Step.RunTasks;
        }
    }
}

public sealed class GunRotateCommand(GameControllerBase game) : BaseCommand(game)
{
    public override IEnumerator<Step> Play()
    {
        game.GunController.RotateGuns();
        yield break;
    }
}
