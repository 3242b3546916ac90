/*
 * Presents prestige and the leaderboard in one coroutine, Run, under a stage that QuietTown takes.
 * If a prestige prize lies in the town, it gets its arrow, and the prestige bar and the
 * leaderboard key are revealed one after the other. With the server in reach, ShowLeaderboard
 * takes over and gives back the stage itself; otherwise a tap ends the talk, the key is hidden
 * again and Run gives the stage back.
 */
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Leaderboard;
using SparkVale.Game.Server;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>Prestige flies to its bar; with a server in reach, the leaderboard shows what it is compared with.</summary>
public sealed class Prestige : PrizeTutorial
{
    public override int TutorialAnalyticsId => 7;

    public override Hold[] Held =>
        [.. WindowKeys, TownHolds.Key("remove"), TownHolds.Key("skins"), TownHolds.LocationClicks, TownHolds.Wishes];

    protected override Tutorial.Type Next => Tutorial.Type.FourthQuest;

    protected internal override IEnumerable<Wait> Run()
    {
        yield return WaitForCalm();
        using var stage = QuietTown();
        var prize = Lying<TownMap.MapPrizes.Prestige>();
        prize?.SetupAutocollect(TutorialConfig.PrestigeTutorialAutocollectTime);
        prize?.IsTutorial = true;
        prize?.ShowArrow();
        yield return WaitForHud();
        // With no such prize there is nothing to explain, so all that is left is to give back the
        // stage.
        if (prize != null)
        {
            var key = Hud[HudPlace.Leaderboards];
            yield return RevealNewHudElement(Hud[HudPlace.Prestige]);
            yield return Wait.Seconds(1.5f);
            yield return RevealNewHudElement(key);
            if (ServerIO.Instance.IsReachable)
            {
                yield return Wait.Run(ShowLeaderboard(key, stage));
                // Leaves out GiveBack, as ShowLeaderboard has already disposed of the stage.
                yield break;
            }
            Say("tutorial_prestige_1");
            yield return WaitForTap();
            Hush();
            yield return HideHudElement(key);
        }
        yield return GiveBack(stage);
    }

    /// <summary>Its window can't be closed until the last words are read. Then the stage is given back.</summary>
    IEnumerable<Wait> ShowLeaderboard(HudElement key, IDisposable stage)
    {
        PointAt(key, ArrowSide.Right);
        Say("tutorial_prestige_1");
        yield return WaitForSignal(Tutorial.Signal.LeaderboardsWindowOpened);
        var window = DialogsManager.Get<LeaderboardWindow>();
        using (OnlyTarget())
        {
            Overlay.Arrow.Hide();
            yield return HideHudElement(key);
            yield return Wait.Seconds(0.5f);
            yield return Tell("tutorial_prestige_2");
            Hush();
            yield return Wait.Seconds(0.5f);
            yield return Wait.Until(() => !window.PrestigeTab.IsLoading);
            yield return Wait.Run(window.PrestigeTab.ScrollContentToPosition(null));
            yield return Tell("tutorial_prestige_3");
            Hush();
        }
        // Comes before the wait for the window, so the stage isn't kept while the player goes on
        // looking at the leaderboard. The using in Run disposes of it a second time.
        stage.Dispose();
        yield return Wait.Closed(window);
    }
}
