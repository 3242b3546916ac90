namespace SparkVale.MatchGame;

/// <summary>
/// A piece of a turn: changes the board at once and leaves behind the tasks that show it. Whoever plays it decides whether to wait
/// for them.
/// </summary>
public abstract class BaseCommand(GameControllerBase game)
{
    protected readonly GameControllerBase game = game;

    public abstract IEnumerator<Step> Play();

    public static implicit operator Step(BaseCommand command) => new(command.Play());
}
