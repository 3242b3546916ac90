namespace SparkVale.MatchGame;

/// <summary>A piece of a turn: changes the board at once, leaves tasks behind that show it, and yields where it has to wait for them.</summary>
/// <param name="isNeedRunTasks">Whether the turn waits for the collected tasks when the command is done.</param>
public abstract class BaseCommand(GameControllerBase game, bool isNeedRunTasks)
{
    protected readonly GameControllerBase game = game;

    public bool IsNeedRunTasks => isNeedRunTasks;

    public abstract IEnumerator<Step> Play();
}
