namespace SparkVale.MatchGame;

/// <summary>The turn waits for the eye. The stage answers when what is seen has caught up with the rules, or after two seconds.</summary>
public sealed class CatchUpTask(GameControllerBase game, string what) : TaskBase(game)
{
    /// <summary>Until the star meter rests and shows all the energy; until nothing moves on the board or flies to a goal any more.</summary>
    public const string Meter = "WaitFilling", Rest = "WaitRest";

    const float MostSeconds = 2;

    protected internal override void Run() => Show(new(this, what) { Seconds = MostSeconds });
}
