/*
 * Shows that a life is lost, then leads back into the level or to the town. Build lays out the
 * page once; from then on OnFrame picks, by the lives left, whether the replay key or the
 * countdown is seen. Replay hands in the result before Dialogs goes on, while the town key and
 * closing share one way out.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A life is gone: once more, or back to the town.</summary>
public sealed class LostLiveWindow : LevelWindow, IFrame
{
    static readonly Match3StartingBonusType[] boosters = Enum.GetValues<Match3StartingBonusType>();

    /// <summary>
    /// Read anew at each use, so the text and keys follow a life that comes back.
    /// </summary>
    static EnergyState Lives => State.Player.EnergyState;

    Node replay = null!, waiting = null!;
    Role[] heart = [];

    protected override void Build()
    {
        Frame(new(395, 128, 885, 592), "ui_m3_lost");
        heart = Page.AddHeartHalves(Middle - 44, 244, size: 1.8f);
        Page.Ink("−1", Middle + 76, 244, 52, 90, color: Kit.DarkRose).Weight = Weight.Black;
        Page.Ink(new(() => Terms.Text(Lives.IsEnergyOver() ? "ui_lives_none" : "ui_m3_lost_text")), Middle, 338, 22, Room, lines: 2);
        waiting = Page.Add(new Node("waiting"));
        // Its middle is 394 + 72 / 2 = 430, where the replay key also stands, so only one of them
        // may be active.
        waiting.Fill("ui/dish", Middle - 170, 394, 340, 72);
        waiting.Ink(new(NumberText.Of(() => Lives.TimeLeftToZero(), _ => Terms.Text("ui_m3_next_life", LifesUI.Countdown()))), Middle, 430, 22, 310);
        replay = Page.Key(Middle, 430, 300, "ui_exit_replay", Replay).Node;
        Page.Key(Middle, 524, 220, "ui_m3_to_town", OnCloseClicked, Tone.Grey, isSmall: true);
        Fsm.AddLivesAndCoins();
    }

    protected override void OnOpening() => Keep(Motions.Play("Heart.Break", heart));

    /// <summary>A life may come back while the window is open.</summary>
    public void OnFrame(float seconds) => (replay.IsActive, waiting.IsActive) = (!Lives.IsEnergyOver(), Lives.IsEnergyOver());

    protected override void OnCloseClicked()
    {
        Hide();
        Game.OnBackToTownClick();
    }

    /// <summary>With the last life, and when a booster could help, the player hears of it first.</summary>
    void Replay()
    {
        Game.SendLevelResult();
        Hide();
        // With 1 life, a booster available and none in its tutorial, the offer comes first; with 2
        // lives the level restarts directly.
        bool isAdvised = Lives.GetCurrentEnergy() == 1
            && boosters.Any(type => Game.TutorialController.IsBonusAvailable(type.Activity()))
            && !boosters.Any(type => Game.TutorialController.IsStartingBonusInTutorial(type.Activity()));
        if (isAdvised) Dialogs.OfferBooster();
        else Dialogs.Restart();
    }
}
