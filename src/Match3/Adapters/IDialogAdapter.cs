using SparkVale.MatchGame;

namespace SparkVale.Adapters;

/// <summary>The windows that a level asks for. What the player answers goes back to the level, once.</summary>
public interface IDialogAdapter
{
    /// <summary>Goals and starting boosters; then the level begins.</summary>
    void ShowStartTargetsInfoDialog(Action onOK);

    /// <summary>The goals are reached; then whatever can still go off goes off.</summary>
    void ShowWinGameDialog(Action onOK);

    /// <summary>Out of moves. The window buys some, or leaves.</summary>
    void ShowLoseGameDialog();

    /// <summary>What the level has earned; then back to the town.</summary>
    void ShowFinalDialog(Action onOK);

    void ShowBonusStoreDialog(BonusController.BonusType type);

    /// <summary>The level has been decided while a window, the pause for one, lay over it.</summary>
    void HideAllWindows();
}
