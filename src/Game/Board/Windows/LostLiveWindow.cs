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

    public override WindowAnimationController Build(string name)
    {
        var window = Frames.Window(name, new(395, 128, 885, 592), "ui_m3_lost");
        window.CloseKey!.NotFsmAction = Leaving(() => Game.OnBackToTownClick());
        var page = window.Page;
        page.Put("icon/heart", 640, 244, 1.9f);
        page.Edged(new(() => Lives.GetCurrentEnergy().ToString()), 640, 242, 42, 60, Kit.DarkRose);
        page.Ink(new(() => Terms.Text(Lives.IsEnergyOver() ? "ui_lives_none" : "ui_m3_lost_text")), 640, 338, 22, 410, lines: 2);
        replay = page.Key(640, 430, 300, "ui_exit_replay", Replay).Node;
        page.Key(640, 524, 220, "ui_m3_to_town", window.CloseKey.NotFsmAction, Tone.Grey, isSmall: true);
        return window;
    }

    public override void Show()
    {
        replay.IsActive = !Lives.IsEnergyOver();
        base.Show();
    }

    /// <summary>With the last life, and when a booster could help, the player hears of it first.</summary>
    void Replay()
    {
        Game.SendLevelResult();
        Fsm.Hide();
        bool isAdvised = Lives.GetCurrentEnergy() == 1
            && boosters.Any(type => Game.TutorialController.IsBonusAvailable(type.Activity()))
            && !boosters.Any(type => Game.TutorialController.IsStartingBonusInTutorial(type.Activity()));
        if (isAdvised) Dialogs.OfferBooster();
        else Dialogs.Restart();
    }
}
