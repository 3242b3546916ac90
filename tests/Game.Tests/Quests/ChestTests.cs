/*
 * Checks the chest window from its settings to the paid prizes. Open enters the town and shows the
 * window with two callbacks: one counts answers, the other notes in the player's state that the
 * prizes were taken. The tests then press the take button and compare the stock, that note, the
 * number of answers and the moment at which the town can be touched again.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Quests;
using static SparkVale.Quests.RewardName;

namespace SparkVale.Game.Tests.Quests;

public sealed class ChestTests : PlayedGame
{
    /// <summary>
    /// The places decide the order of the prizes: place 1 holds the hearts, place 2 both coins and
    /// dust, and place 5 the hammers. The build has no place here and is expected ahead of them.
    /// </summary>
    static readonly ChestRewardSettings full = new()
    {
        PremiumCurrencyCount = 20,
        PremiumCurrencyPrizePlace = 2,
        GameCurrencyCount = 60,
        GameCurrencyPrizePlace = 2,
        InMatchBonusCount = 3,
        InMatchBonusPrizePlace = 5,
        LifesCount = -1,
        UnlimitedLifesTime = 3600,
        LifesPrizePlace = 1,
        Builds = ChestRewardSettings.DailyBonusScroll,
    };

    int answers;

    static (int Coins, int Dust, int Hammers) Owned => (State.Player[Stock.Coins], State.Player[Stock.Dust], State.Player[Stock.Hammers]);

    void Open(ChestRewardSettings settings)
    {
        Enter();
        var window = DialogsManager.Get<ChestRewardWindow>();
        window.Init(settings, ChestColor.Blue, () => answers++, isDig: false, () => State.Player.Set("taken", "yes"));
        window.Show();
    }

    [Fact]
    public void PrizesComeInTheOrderOfTheirPlaces() =>
        Assert.Equal([DailyBonusScroll, heart_infinite, coin, dust, Bonus_sladge], full.Prizes().Select(prize => prize.Name));

    [Fact]
    public void TakingPaysAndNotesItInOneFrame()
    {
        Start(Profiles.AtLevel(10));
        var before = Owned;
        Open(full);
        WaitUntil(() => FindButton("ui_take") != null);
        // The time of 3600 is shown as 1 followed by the text of term_H.
        Assert.Contains(DialogsManager.Get<ChestRewardWindow>().Node.GetInChildren<Label>(), label => label.Text == $"1{Terms.Text("term_H")} ");
        // The chest has been shown but not taken, so neither the stock nor the note may have
        // changed.
        CutOff();
        Assert.Equal((before, ""), (Owned, State.Player.Get("taken", "")));

        Open(full);
        Press("ui_take");
        // There is no waiting between the press and the cut, so the payment and the note must both
        // be there already.
        CutOff();
        Assert.Equal(((before.Coins + 20, before.Dust + 60, before.Hammers + 3), "yes"), (Owned, State.Player.Get("taken", "")));
        Assert.True(State.Player.EnergyState.IsEnergyInfinity);
    }

    [Fact]
    public void AnyChestIsAnsweredOnceAndLeavesTheTownFree()
    {
        Start(Profiles.AtLevel(10));
        Errors.Expect("AvailableObjects: b_unknown");
        // The default settings and a build that does not exist must not keep a chest from being
        // answered.
        foreach (var (number, settings) in new[] { full, default, full with { Builds = "b_unknown", Prestige = 1 } }.Index())
        {
            Open(settings);
            Press("ui_take");
            WaitUntil(() => !DialogsManager.Get<ChestRewardWindow>().Node.GetInChildren<ChestController>().Single().IsOpen);
            // The counter is not reset between chests: after chest 0 it must be 1, after chest 1
            // it must be 2. A second answer to one chest would break the equality below.
            WaitUntil(() => IsTownAtRest && answers > number);
            Assert.Equal(number + 1, answers);
        }
    }

    [Fact]
    public void TheTownIsFreeSoonAfterTheLastPrizeHasArrived()
    {
        Start(Profiles.AtLevel(10));
        Open(full);
        var sky = Scene.Get(Layer.Case).Find("Rewards")!;
        // The layer may have children of its own, so the flying prizes are recognised by the count
        // rising above this number and falling back to it.
        int empty = sky.Children.Count;
        Press("ui_take");
        WaitUntil(() => sky.Children.Count > empty);
        WaitUntil(() => sky.Children.Count == empty);
        Assert.InRange(WaitUntil(() => TouchLocker.IsOpen), 0, 0.6);
    }
}
