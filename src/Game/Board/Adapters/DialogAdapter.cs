using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The windows of a level.</summary>
public sealed class DialogAdapter(LevelScreen level) : IDialogAdapter
{
    /// <summary>Seconds for which a won board is admired before the rest of it goes off.</summary>
    const float Admiration = 1;

    public void ShowStartTargetsInfoDialog(Action onOK) => onOK();
    public void ShowWinGameDialog(Action onOK) => Tween.Delay(Admiration, onOK).Tags(LevelScreen.Tag).Start();
    public void ShowLoseGameDialog() => Tween.Delay(Admiration, level.Game.OnBackToTownClick).Tags(LevelScreen.Tag).Start();
    public void ShowFinalDialog(Action onOK) => onOK();
    public void ShowBonusStoreDialog(BonusController.BonusType type) { }
    public void HideAllWindows() { }

    /// <summary>The pause key: not while anything moves.</summary>
    public void OnSettingsButtonClick()
    {
        if (!level.Game.MatchLogic.IsActive) level.Game.OnBackToTownClick();
    }
}
