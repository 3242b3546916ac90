namespace SparkVale.MatchGame;

/// <summary>The turn waits for a counter beside the board. The stage answers when that has caught up with the rules, or after two seconds.</summary>
public sealed class CatchUpTask(GameControllerBase game, string counter) : TaskBase(game)
{
    /// <summary>Until the star meter rests and shows all the energy; until nothing flies to a goal any more.</summary>
    public const string Meter = "WaitFilling", Goals = "WaitTargets";

    const float MostSeconds = 2;

    protected internal override void Run() => Show(new(this, counter) { Seconds = MostSeconds });
}
