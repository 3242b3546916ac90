using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Leaderboard;
using SparkVale.Game.Server;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Prestige flies to its bar; with a server in reach, the leaderboard shows what it is compared with.</summary>
public sealed class Prestige : PrizeTutorial
{
    public override int TutorialAnalyticsId => 7;

    protected override Tutorial.Type Next => Tutorial.Type.FourthQuest;

    protected internal override IEnumerable<Wait> Run()
    {
        yield return WaitForTown();
        if (Lying<TownMap.MapPrizes.Prestige>() is not { } prize) yield break;
        prize.AutoCollectTime = 0;
        yield return WaitForCalm();
        using var stage = QuietTown();
        yield return Wait.Run(ShowPrizes());
        yield return RevealNewHudElement(Hud[HudPlace.Prestige]);
        yield return Wait.Run(Collected(prize, TutorialConfig.PrestigeTutorialAutocollectTime));

        if (!ServerIO.Instance.IsReachable)
        {
            yield return Tell("tutorial_prestige_1");
            yield break;
        }
        var hasClosed = Listen(Tutorial.Signal.LeaderboardsWindowClosed);
        using (OnlyTarget())
        {
            yield return OfferButton(Hud[HudPlace.Leaderboards], "tutorial_prestige_1", Tutorial.Signal.LeaderboardsWindowOpened);
            var ranking = DialogsManager.Get<LeaderboardWindow>().PrestigeTab;
            yield return Wait.Until(() => !ranking.IsLoading || hasClosed());
            if (hasClosed()) yield break;
            yield return Tell("tutorial_prestige_2");
            Hush();
            yield return Wait.Run(ranking.ScrollContentToPosition(null));
            yield return Tell("tutorial_prestige_3");
            Hush();
        }
        yield return Wait.Until(hasClosed);
    }
}
