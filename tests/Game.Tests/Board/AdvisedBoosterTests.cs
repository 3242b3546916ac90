/*
 * Checks that at level 18 the task window prepares a booster lesson and keeps the request for the
 * advised booster waiting, while at level 19 it has no lesson and the request is used up.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;

namespace SparkVale.Game.Tests.Board;

public sealed class AdvisedBoosterTests : PlayedGame
{
    [Theory, InlineData(18, true), InlineData(19, false)]
    public void It_waits_where_the_level_introduces_a_booster(int level, bool waits)
    {
        Start(Profiles.AtLevel(level));
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive("M3GameTaskWindow"));
        var window = DialogsManager.Get<Match3GameTaskWindow>();
        // Must be set before InitializeWindow, which decides whether the request stays.
        window.ApplyMostEffectiveBonus = true;
        window.InitializeWindow(() => { });
        Assert.Equal((waits, waits), (window.IntroductoryBonusTutorial != null, window.ApplyMostEffectiveBonus));
    }
}
