namespace SparkVale.Harness;

/// <summary>With nothing else to do in the town, the player clicks on the play button.</summary>
public sealed class StartNextLevel : IBotStep
{
    public bool Act(PlayerBot bot) =>
        bot.Game is { IsTownAtRest: true, IsStoryWaiting: false } && bot.IsLeftAlone() && bot.TryPress(bot.Game.Game.Hud.PlayKey);
}
