/*
 * Shows the chest reward window with a few sets of rewards; each sample goes through Open, which
 * fills the window before showing it.
 */
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Harness;

sealed class ChestSamples : IWindowSamples
{
    /// <summary>
    /// The "all" sample copies this set and adds the bonuses left out here, so a change here shows
    /// in both.
    /// </summary>
    static readonly ChestRewardSettings five = new()
    {
        PremiumCurrencyCount = 20,
        GameCurrencyCount = 200,
        IntroFirstBonusCount = 1,
        LifesCount = -1,
        UnlimitedLifesTime = 1800,
        Prestige = 15,
        PrestigePrizePlace = 5,
    };

    public IEnumerable<WindowSample> Samples =>
    [
        new(ChestRewardWindow.WindowName, "five", _ => Open(five, ChestColor.Red)),
        new(ChestRewardWindow.WindowName, "all", _ =>
            Open(five with { IntroSecondBonusCount = 2, IntroThirdBonusCount = 3, InMatchBonusCount = 4, PrestigePrizePlace = 0 }, ChestColor.Blue)),
        new(ChestRewardWindow.WindowName, "dug", _ => Open(GameQuestsSingleton.Instance.QuestsManager.CurrentPuzzle!.Reward, ChestColor.Green)),
    ];

    static void Open(IRewards rewards, ChestColor color)
    {
        var window = DialogsManager.Get<ChestRewardWindow>();
        // Only the green chest counts as dug up, so the colour alone decides it.
        window.Init(rewards, color, takeReward: null, isDig: color == ChestColor.Green, notePaid: null);
        window.Show();
    }
}
