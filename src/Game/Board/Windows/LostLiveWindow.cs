using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A life is gone: once more, or back to the town.</summary>
public sealed class LostLiveWindow : LevelWindow
{
    static readonly Match3StartingBonusType[] boosters = Enum.GetValues<Match3StartingBonusType>();

    static EnergyState Lives => State.Player.EnergyState;

    Node replay = null!;

    protected override void Build()
    {
        Frame(new(395, 128, 885, 592), "ui_m3_lost");
        Page.BigHeart(Middle, 244);
        Page.Ink(new(() => Terms.Text(Lives.IsEnergyOver() ? "ui_lives_none" : "ui_m3_lost_text")), Middle, 338, 22, Room, lines: 2);
        replay = Page.Key(Middle, 430, 300, "ui_exit_replay", Replay).Node;
        Page.Key(Middle, 524, 220, "ui_m3_to_town", OnCloseClicked, Tone.Grey, isSmall: true);
    }

    protected override void OnOpening() => replay.IsActive = !Lives.IsEnergyOver();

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
        bool isAdvised = Lives.GetCurrentEnergy() == 1
            && boosters.Any(type => Game.TutorialController.IsBonusAvailable(type.Activity()))
            && !boosters.Any(type => Game.TutorialController.IsStartingBonusInTutorial(type.Activity()));
        if (isAdvised) Dialogs.OfferBooster();
        else Dialogs.Restart();
    }
}
