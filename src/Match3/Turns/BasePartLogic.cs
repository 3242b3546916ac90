namespace SparkVale.MatchGame;

/// <summary>A phase of a turn: fills a queue of commands and lets them play one after another.</summary>
public abstract class BasePartLogic(GameControllerBase game)
{
    protected readonly GameControllerBase game = game;

    protected Queue<BaseCommand> LogicCommands { get; } = new();

    public abstract IEnumerator<Step> Play();

    protected Step RunCommands()
    {
        return new(Run());

        IEnumerator<Step> Run()
        {
            while (LogicCommands.TryDequeue(out var command))
            {
                yield return new(command.Play());
                if (command.IsNeedRunTasks) yield return Step.RunTasks;
            }
        }
    }
}
