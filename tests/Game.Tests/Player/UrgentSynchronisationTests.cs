/*
 * Plays from player level 10 until the match is won or a window is open, then synchronises from
 * inside the match. The town must come back, and a win must raise the level exactly once.
 */
using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests.Player;

public sealed class UrgentSynchronisationTests : PlayedGame
{
    [Theory, InlineData(false), InlineData(true)]
    public void It_ends_the_level_and_its_windows_and_a_win_counts_once(bool isWon)
    {
        Start(Profiles.AtLevel(10));
        var bot = new PlayerBot(this);
        bot.PlayUntil(() => isWon ? Screen is { Game.IsLevelWin: true } : Screen != null && DialogsManager.IsAnyWindowActive());
        Game.Synchronizer.Synchronize(); // it would wait for the level's end
        Game.Synchronizer.SynchronizeFromMatchGame();
        WaitUntil(() => Screen == null && Game.Synchronizer is { IsInTown: true, IsSynchronizing: false }, patience: 8);
        // A win gives 10 + 1 = 11, and no completed level may stay listed afterwards.
        Assert.Equal(isWon ? 11 : 10, State.Player.Level);
        Assert.Empty(Context.Current.Get<Match3ResultAdapter>().LevelsComplete);

        SkipToLevel(12);
        WaitUntilNoHolds();
    }
}
