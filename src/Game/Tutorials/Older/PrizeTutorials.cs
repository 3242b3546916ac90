/*
 * Holds the scripts in which coins or dust drop into the town and the player learns to pick them
 * up. Each Run is a coroutine that first waits for its moment, ends early if what it needs is
 * missing, and then takes holds that its using declarations release on every way out.
 * PrizeTutorial gives them the search for a lying prize and Collected, which follows dust from the
 * arrow to its landing. Coins drops its prize and ends, while Dust and RewardHouses stay until the
 * dust has landed.
 */
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>A script about something that lies in the town and is picked up.</summary>
public abstract class PrizeTutorial : Base
{
    static readonly SKRect prizeBox = Kit.Around(70, 70);

    /// <summary>The first one that is not picked up yet.</summary>
    protected T? Lying<T>() where T : Prize => Town.Prizes.All.OfType<T>().FirstOrDefault(prize => !prize.CollectInProgress);

    protected void PointAt(Prize prize) => PointAt(ArrowTarget.Of(prize.Node, prizeBox), ArrowSide.Top);

    /// <summary>An arrow points at the dust until it is picked up. Ends when it has landed.</summary>
    protected IEnumerable<Wait> Collected(TownMap.MapPrizes.Dust prize)
    {
        // Listening starts before the first wait, so a landing signalled during either wait is
        // noticed.
        var hasLanded = Listen(Tutorial.Signal.DustRewardCollected);
        if (!prize.IsTutorial && !Overlay.Arrow.IsRunning) PointAt(prize); // one of a tutorial has its own
        // Dust that vanishes without being picked up ends both waits too; otherwise the script
        // would hang here.
        yield return Wait.Until(() => prize.CollectInProgress || !prize.IsAlive);
        Overlay.Arrow.Hide();
        // Taken only now, since the player needs free hands to pick the dust up.
        using var hands = HoldHands();
        yield return Wait.Until(() => hasLanded() || !prize.IsAlive);
    }
}

/// <summary>After the third quest, coins fall from the sky.</summary>
public sealed class Coins : PrizeTutorial
{
    /// <summary>
    /// Ids count from 00, so this is the quest that FourthQuest leads through.
    /// </summary>
    const string Quest = "loc00q03";
    const int X = 42, Y = 87;

    public override int TutorialAnalyticsId => 1;

    protected override Tutorial.Type Next => Tutorial.Type.FifthQuest;

    protected internal override IEnumerable<Wait> Run()
    {
        if (Story.CurrentPuzzle?.GetQuest(Quest) is not { } quest) yield break;
        // Both must hold at the same moment: a quest finished while the town is busy keeps the
        // script waiting.
        yield return Wait.Until(() => quest.State == QuestState.Finished && IsCalm);
        // Coins that already lie there do the job, so no second heap is dropped and nothing is
        // said.
        if (Lying<TownMap.MapPrizes.Coins>() != null) yield break;

        yield return Tell("tutorial_coins_1");
        Hush();
        using var hands = HoldHands();
        // Waited for, unlike the flight in Dust, so the coins don't fall until the camera's flight
        // is over.
        yield return FlyTo(X, Y, Town.Camera.GetPinch());
        var coins = new TownMap.MapPrizes.Coins(TutorialConfig.CoinsTutorialCoinsCount) { IsTutorial = true };
        Town.Prizes.CreateAndDropFromSky(coins, Map.Cell2WorldPosition(X, Y));
        NotePlayed(); // in one write with the coins
        yield return Wait.Seconds(0.3f);
    }
}

/// <summary>The dust counter comes in alone, and dust falls beside the wonder tower.</summary>
public sealed class Dust : PrizeTutorial
{
    const int StartingDust = 400;
    const float LieTime = TutorialConfig.DustTutorialAutocollectTime + 1;

    /// <summary>Seconds from when a piece of the jigsaw has arrived.</summary>
    const float AfterPiece = 1.35f;

    /// <summary>
    /// Set at the very end of Run. It stays false if there was no tower or the script was cut
    /// short, and then Complete doesn't start the decoration tutorial.
    /// </summary>
    bool isCollected;

    public override int TutorialAnalyticsId => 5;

    public override Hold[] Held => [.. WindowKeys, TownHolds.Key("remove")];

    protected internal override IEnumerable<Wait> Run()
    {
        // A jigsaw piece among the prizes goes first; once it is gone, hands are held for another
        // 1.35 seconds.
        if (IsPieceThere())
        {
            yield return Wait.Until(() => !IsPieceThere());
            using var hands = HoldHands();
            yield return Wait.Seconds(AfterPiece);
        }
        yield return WaitForCalm();
        if (Needed("b_wonderTower") is not { } tower) yield break;
        using var stage = QuietTown();
        using (HoldHands()) yield return WaitForHud();

        RaiseDustTo(StartingDust);
        yield return RevealNewHudElement(Hud[HudPlace.Dust], isClickable: false);
        // For a tower at cell (10, 10) this is cell (7, 16).
        var beside = Map.Cell2WorldPosition(tower.X - 3, tower.Y + 6);
        // Dust that already lies there is used as it is. Only new dust is marked as the
        // tutorial's, so for the other kind Collected may have to bring the arrow.
        var dust = Lying<TownMap.MapPrizes.Dust>() ?? Town.Prizes.CreateAndDropFromSky(
            new TownMap.MapPrizes.Dust(TutorialConfig.DustTutorialDustCount) { IsTutorial = true, AutoCollectTime = LieTime }, beside);
        // Not waited for: the player may pick up the dust while the camera is still flying.
        FlyTo(dust.InitialPosition, Town.Camera.GetPinch());
        yield return Wait.Run(Collected(dust));
        yield return Wait.Seconds(0.3f);
        isCollected = true;

        bool IsPieceThere() => Town.Prizes.All.OfType<PuzzleReward>().Any();
    }

    protected internal override void Complete()
    {
        // Runs as a routine of the town's scene, not as a step of this script, whose Run is over
        // by then.
        if (isCollected) Town.Scene.Routines.Start(Town, WaitForDialogEnd());
    }

    static IEnumerable<Wait> WaitForDialogEnd()
    {
        yield return Wait.Until(static () => !CutSceneManager.Instance.IsDialogPlaying);
        yield return Wait.Seconds(0.1f);
        Tutorial.StartTutorial(Tutorial.Type.Decoration);
    }
}

/// <summary>The town hall's garden gives its dust.</summary>
public sealed class RewardHouses : PrizeTutorial
{
    const float Zoom = 6;

    public override int TutorialAnalyticsId => 130;

    public override Hold[] Held => [.. WindowKeys, TownHolds.Key("garden"), TownHolds.Locations];

    protected override Tutorial.Type Next => Tutorial.Type.ThirdQuestNew;

    protected internal override IEnumerable<Wait> Run()
    {
        // Read before the wait for calm, after which it could no longer tell whether the town had
        // been in sight from the start.
        bool follows = IsTownInSight; // another tutorial has ended just now
        yield return WaitForCalm();
        // The pattern also guarantees the cast below: a hall that is no PrizeBuilding, or has
        // nothing ready to drop, ends the script before any hold is taken.
        if (Needed("b_townHall", "with a harvest", hall => hall.Building is PrizeBuilding { IsReadyToDrop: true }) is not { } hall) yield break;
        var garden = (PrizeBuilding)hall.Building;
        using var signs = Holds.Of(HideSigns(garden), TownHolds.Scenes.Take(Reason)); // the star of the story's quest stays away
        using var hands = HoldHands();
        if (follows) yield return Wait.Seconds(0.3f);
        using var stage = QuietTown();
        yield return WaitForHud();
        SendPassedStepToAnalytics(10);
        yield return Tell("tutorial_garden_1");

        FlyTo(hall.X + 4, hall.Y + 4, Zoom);
        garden.ShowInformer();
        if (garden.Informer is { } informer)
        {
            informer.IsInScenes = true; // alone among the signs
            PointAt(informer, ArrowSide.Left);
        }
        SendPassedStepToAnalytics(20);
        yield return Tell("tutorial_garden_2");

        Overlay.Arrow.Hide();
        // The script clicks the sign itself, as the player's hands are held.
        garden.OnInformerClicked();
        if (Lying<TownMap.MapPrizes.Dust>() is { } fallen)
        {
            (fallen.AutoCollectTime, fallen.IsTutorial) = (0, true);
            fallen.ShowArrow();
        }
        yield return FlyTo(hall.X, hall.Y, Zoom);
        // Looked up again, as things may have changed during the flight. If no dust is lying now,
        // the script ends and the usings release stage, hands and signs, in that order.
        if (Lying<TownMap.MapPrizes.Dust>() is not { } dust) yield break;

        SendPassedStepToAnalytics(30);
        // Given back early so that the player can pick up the dust; Collected holds the hands
        // again while it flies.
        hands.Dispose();
        Say("tutorial_garden_3");
        yield return RevealNewHudElement(Hud[HudPlace.Dust], isClickable: false);
        yield return Wait.Run(Collected(dust));
        Hush();
        yield return Wait.Seconds(1);
        // Signs and prizes return before the dust counter is hidden and the stage given back.
        signs.Dispose();
        yield return HideHudElement(Hud[HudPlace.Dust]);
        yield return GiveBack(stage);
    }

    /// <summary>Hides the signs until the token is given back, and the prizes until the HUD is out.</summary>
    IDisposable HideSigns(PrizeBuilding garden)
    {
        Hud.SwitchTownUI(buildingInformers: false, drop: false);
        // The callback undoes both the switch above and the mark that Run puts on the garden's
        // sign, so an early end restores them as well.
        return new Hold("signs and prizes").Take(Reason, released: () =>
        {
            garden.Informer?.IsInScenes = false;
            Hud.SwitchTownUI(buildingInformers: true, drop: true);
        });
    }
}
