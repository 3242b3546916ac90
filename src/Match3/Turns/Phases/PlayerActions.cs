namespace SparkVale.MatchGame;

/// <summary>A second tap on a super chip sets it off.</summary>
public sealed class DoubleSelectLogic(GameControllerBase game, CellView cell) : BasePartLogic(game)
{
    public override IEnumerator<Step> Play()
    {
        if (cell.Element?.GetElementType() != ElementType.Super) yield break;
        game.MakeTurn();
        game.TutorialController.FinishTutorialStep();
        yield return new ActivateSuperCommand(game, cell);
        yield return Step.RunTasks;
        yield return new FreeBearCommand(game);
        yield return new FallElementsCommand(game);
    }
}

/// <summary>The hammer strikes a cell. It costs no move.</summary>
public sealed class BombBonusLogic(GameControllerBase game, CellView cell) : BasePartLogic(game)
{
    public override IEnumerator<Step> Play()
    {
        game.TaskManager.AddTask(new HammerTask(game, cell));
        yield return Step.RunTasks;
        game.BonusController.BombBonus.Deactivate();
        game.TutorialController.FinishTutorialStep();
        game.Player.Analytics?.AddUseBombBonys();
        yield return new HummerBonusCommand(game, cell);
        yield return Step.RunTasks;
        yield return new FreeBearCommand(game);
    }
}

/// <summary>The hammer comes down, and what lies around feels it.</summary>
public sealed class HammerTask(GameControllerBase game, CellView cell) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "HammerEffect") { Sound = "BonusHammer", To = cell });
}

/// <summary>The free swap: any two cells, and no move.</summary>
public sealed class SwapBonusLogic(GameControllerBase game, CellView from, CellView to) : BasePartLogic(game)
{
    public override IEnumerator<Step> Play()
    {
        (from.ElementView, to.ElementView) = (to.ElementView, from.ElementView);
        game.TaskManager.AddTask(new SwapBonusTask(game, to));
        game.TaskManager.AddTask(new SwapBonusTask(game, from));
        yield return Step.RunTasks;
        game.BonusController.SwapBonus.Deactivate();
    }
}

/// <summary>An element fades out where it was and in where it now stands.</summary>
public sealed class SwapBonusTask(GameControllerBase game, CellView cell) : TaskBase(game)
{
    const float FadeSeconds = 1;

    protected internal override void Run() => Show(new(this, "SwapBonusTask")
    {
        View = cell.ElementView,
        To = cell,
        Moves = cell.ElementView != null,
        Seconds = 2 * FadeSeconds,
    });
}
