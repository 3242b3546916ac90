using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The windows of a level, and the ways out of it.</summary>
public sealed class DialogAdapter(LevelScreen level) : IDialogAdapter
{
    /// <summary>The first level after which the player is asked about messages.</summary>
    const int FirstAskingLevel = 6;

    /// <summary>The last question about leaving came from closing the program.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>When that was asked.</summary>
    double askedAt = double.MinValue;

    public LevelScreen Level => level;

    /// <summary>How often the player has bought moves in this level: they become dearer.</summary>
    public int AdditionalStepsBoughtTimes { get; set; }

    T Get<T>() where T : LevelWindow
    {
        var found = DialogsManager.Get<T>();
        found.Dialogs = this;
        return found;
    }

    Match3GameTaskWindow Goals => Get<Match3GameTaskWindow>();

    public void ShowStartTargetsInfoDialog(Action onOK)
    {
        Goals.InitializeWindow(onOK);
        Goals.Show(isHeard: false); // behind the suitcase, which sounds as it opens on them
    }

    /// <summary>Back to the goals after a look into the shop.</summary>
    public void ReturnToGoals() => Goals.Show();

    public void ShowBonusStoreDialog(BonusController.BonusType type) =>
        ShowBonusStoreDialog(Match3PurchaseableBonusItem.GameBonusToPurchaseableBonus(type));

    public void ShowBonusStoreDialog(Match3PurchaseableBonusType type)
    {
        var store = Get<Match3BuyBonusesWindow>();
        store.SetBonusType(type);
        store.Show();
    }

    public void ShowWinGameDialog(Action onOK) => Get<Match3CompleteWindow>().Show(then: onOK);

    /// <summary>Who has answered about messages is not asked again; who closes the window is, after another level.</summary>
    bool IsTimeToAsk => level.Game.MatchParams is { QuestType: QuestType.PlayLine } entry && int.TryParse(entry.LevelPath, out int number)
        && number >= FirstAskingLevel && !State.Player.GamePush.IsSettingsOn && Context.Current.Get<INotifications>().IsAllowed;

    /// <summary>Asks about messages, if it is time to. That is when the win has been enjoyed to its end, and before the player goes on.</summary>
    public void ShowLocalPushWindow(Action onComplete)
    {
        if (IsTimeToAsk) Get<M3LocalPushWindow>().Show(then: onComplete);
        else onComplete();
    }

    /// <summary>The player may have been about to close the program during the last move: that question has another answer now.</summary>
    public void ShowLoseGameDialog()
    {
        HideAllWindows();
        var lost = Get<Match3GameLostWindow>();
        lost.ChooseOffer();
        lost.Show();
    }

    public void ShowLostLife() => Get<LostLiveWindow>().Show();

    public void ShowLeaveWarning() => Get<Match3LeaveWarningWindow>().Show();

    /// <summary>What the level has earned; a level that earns nothing is simply left.</summary>
    public void ShowFinalDialog(Action onOK)
    {
        level.Hud.Dust?.Set(level.Game.ScoreController.Points);
        var rewards = Get<M3RewardGameWindow>();
        if (rewards.Initialize()) rewards.Show();
        else ShowLocalPushWindow(onOK);
    }

    /// <summary>The pause key: not while anything moves.</summary>
    public void OnSettingsButtonClick()
    {
        if (level.Game.MatchLogic.IsActive) return;
        IsClosing = false;
        Get<ExitWindow>().Show();
    }

    /// <summary>
    /// The player closes the program. Whoever loses something by that is asked first, once, and has time to read it: many click twice.
    /// </summary>
    /// <returns>Whether an answer is awaited.</returns>
    public bool AskBeforeClosing()
    {
        var loss = level.Game.AtStake;
        if (loss == LevelLoss.None) return false;
        double now = level.Scene.Clock.Now;
        if (!Ask(loss)) return now < askedAt + LevelWindow.WarningTime;
        askedAt = now;
        return true;
    }

    /// <returns>False when the question stands there already.</returns>
    bool Ask(LevelLoss loss)
    {
        if (Get<Match3GameLostWindow>() is { IsOpen: true } lost) return lost.Warn();
        LevelWindow question = loss.HasFlag(LevelLoss.Chain) ? Get<Match3LeaveWarningWindow>() : Get<ExitWindow>();
        if (IsClosing && question.Fsm.IsOpen) return false; // it is no mere pause, and not answered yet
        Get<ExitWindow>().Hide(); // who stays could leave through it later, and for the town
        IsClosing = true;
        question.Show();
        return true;
    }

    /// <summary>The player has heard what it costs, and leaves the level; also the program, if they were about to close that.</summary>
    public void GiveUp()
    {
        level.Game.DecrementPlayerEnergy();
        if (IsClosing && Context.Current.Find<IDesktop>() is { } desktop) desktop.Quit();
        else level.Game.OnBackToTownClick();
    }

    public void HideAllWindows() => DialogsManager.HideAllWindows();

    /// <summary>A starting booster for the next try.</summary>
    public void OfferBooster() => Get<Match3UseIntroBonusOnReplayWindow>().Show();

    /// <summary>The same level anew. A turn that is still under way ends nothing any more.</summary>
    /// <param name="withBonus">The advised starting booster is taken along from the start.</param>
    public void Restart(bool withBonus = false)
    {
        level.Game.Leave();
        HideAllWindows(); // who was asked over a shop leaves that, too
        if (withBonus) Goals.ApplyMostEffectiveBonus = true;
        Context.Current.Get<Synchronizer>().RestartMatchGame();
    }
}
