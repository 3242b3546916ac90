/*
 * Checks prestige ranks at two levels: how a rank table is parsed, refused and looked up, and how
 * a running game pays for a rank and celebrates it. The table tests need just Parse. The others
 * call Begin, which puts the table in place, launches the game and returns the balances to compare
 * with, and then move the prestige with Gain. Expected balances are those from Begin plus rewards
 * from Ranks, so the table and the assertions have to change together.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ranks;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Hud;

public sealed class RankTests : PlayedGame
{
    /// <summary>Ranks far above what the town is worth, so that only the test moves them.</summary>
    const string Ranks = """
        {"data": [
         {"rank": "3", "prestige": "30000", "currtype": 0, "curramount": "70", "decorid": "d_rankFlag", "decorcount": "2"},
         {"rank": "1", "prestige": "0", "currtype": 0, "curramount": "0", "decorid": "", "decorcount": "0"},
         {"rank": "2", "prestige": "10000", "currtype": 1, "curramount": "10", "decorid": "d_rankFlag", "decorcount": "1"}]}
        """;

    static GameState Player => State.Player;
    static bool IsCelebrating => DialogsManager.IsWindowActive("RankUpWindow");
    int Flags => Game.Town.Owner.GrantedCount(Game.Town.Map.Content.FindObject("d_rankFlag")!);

    /// <summary>
    /// From 0 up, the fraction is the share of the way to the next threshold: 20000 lies 10000 into
    /// the 20000 between ranks 2 and 3, hence 2.5. Past the last threshold it stays at 3.
    /// </summary>
    [Theory]
    [InlineData(-5, 1, 3)]
    [InlineData(5000, 1, 1.5)]
    [InlineData(9999, 1, 1.9999)]
    [InlineData(10000, 2, 2)]
    [InlineData(20000, 2, 2.5)]
    [InlineData(30000, 3, 3)]
    [InlineData(int.MaxValue, 3, 3)]
    public void Prestige_gives_rank_and_progress(int prestige, int rank, double progress)
    {
        var config = Parse(Ranks);
        Assert.Equal(rank, config.GetRank(prestige));
        Assert.Equal(progress, config.GetRankProgress(prestige), precision: 4);
    }

    /// <summary>
    /// The rows in turn give two ranks the same threshold, leave a gap where rank 3 was, and take
    /// the currency type from rank 2. The replaced text must match Ranks to the letter, or the
    /// table stays sound and nothing is thrown.
    /// </summary>
    [Theory]
    [InlineData("\"30000\"", "\"10000\"")]
    [InlineData("\"rank\": \"3\"", "\"rank\": \"4\"")]
    [InlineData("\"currtype\": 1,", "")]
    public void Unsound_ranks_are_refused(string sound, string unsound) => Assert.Throws<FormatException>(() => Parse(Ranks.Replace(sound, unsound)));

    [Fact]
    public void Ranks_are_found_by_their_numbers_as_text()
    {
        var ranks = Parse(Ranks);
        Assert.Equal(["1", "2", "3"], ranks.GetNames());
        Assert.Equal((3, null), (ranks.GetByID("2")!.Clone().RankNumber, ranks.GetByID("02")));
        // Writing the table out and parsing it again keeps the thresholds, in ascending order
        // although Ranks lists rank 3 first.
        Assert.Equal([0, 10000, 30000], Parse(ranks.GetJsonData()).GetCategories());
    }

    [Fact]
    public void Two_ranks_at_once_are_celebrated_one_after_the_other_and_never_again()
    {
        var (coins, dust) = Begin();
        // No celebration may start while this hold is taken, so the two gains, 30000 in all, add
        // up to two ranks not yet told.
        using (TownHolds.Hud.Take("scene"))
        {
            Gain(15000);
            Gain(15000);
            Pass(3);
            Assert.False(IsCelebrating);
        }
        var bar = Game.Hud.Node.GetInChildren<PrestigeCounter>().Single().Node.GetInChildren<Bar>().Single();
        WaitUntil(() => bar.Shown > 0.99f); // it stays full until the rank is told
        Assert.False(IsCelebrating);
        WaitUntil(() => IsCelebrating);
        // Rank 2 pays 10 coins and one flag, and the dust is untouched because rank 3 has not had
        // its turn yet.
        Assert.Equal((2, coins + 10, dust, 1), (Player.PrestigeRank, Player.PremiumCurrency, Player.GameCurrency, Flags));
        Assert.Contains("rank_up", Sound.Asked);
        Press("ui_take");
        WaitUntil(() => Player.HighestPrestigeRank == 3);
        Pass(1);
        Type(Key.Escape);
        WaitUntil(() => !IsCelebrating);

        // Drops below rank 2 and climbs back. The flags must then be 1 + 2 = 3, so neither reward
        // was paid twice.
        Gain(-30000);
        Assert.Equal(1, Player.PrestigeRank);
        Gain(30000);
        Pass(3);
        Assert.False(IsCelebrating);
        Assert.Equal((3, coins + 10, dust + 70, 3), (Player.PrestigeRank, Player.PremiumCurrency, Player.GameCurrency, Flags));
        Assert.Equal(3, Game.Hud.Node.GetInChildren<PrestigeCounter>().Single().Rank);
    }

    [Theory]
    [InlineData(0.5)] // before the window
    [InlineData(1.5)] // while it is open
    public void A_rank_is_paid_once_when_the_game_is_cut_off(double after)
    {
        var (coins, _) = Begin();
        Gain(15000);
        Pass(after);
        CutOff();
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        Assert.Equal((2, coins + 10, 1), (Player.HighestPrestigeRank, Player.PremiumCurrency, Flags));
    }

    [Fact]
    public void Whoever_leaves_for_a_level_before_the_rank_is_told_has_no_rockets_over_it()
    {
        Begin();
        Gain(15000);
        Pass(0.7);
        Game.Synchronizer.SwitchToMatch3();
        var motions = Scene.Root.GetInChildren<Motions>().First();
        // Looks every tenth of a second for four seconds, since a burst could come and go between
        // two distant looks.
        for (int tenth = 0; tenth < 40; tenth++)
        {
            Pass(0.1);
            Assert.Equal(0, motions.ParticleCount);
        }
    }

    [Fact]
    public void No_rank_is_reached_during_the_intro()
    {
        Begin();
        Tutorial.Instance.InTown = Tutorial.Type.MapFlashback;
        Gain(15000);
        Assert.Equal(1, Player.PrestigeRank);
        // No prestige is gained from here on, so the rank has to follow from the total already
        // reached.
        Tutorial.Instance.InTown = Tutorial.Type.None;
        WaitUntil(() => Player.PrestigeRank == 2, patience: 0.1);
    }

    static PrestigeRanksConfig Parse(string text) => BaseGameConfig.ParseJsonData(text, data => new PrestigeRanksConfig(data));

    (int Coins, int Dust) Begin()
    {
        // Must come before Launch, so that the game starts with this table.
        OverrideContent($"{PrestigeRanksConfig.Name}.json", Ranks);
        Launch();
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        return (Player.PremiumCurrency, Player.GameCurrency);
    }

    void Gain(int prestige)
    {
        Player.BonusPrestige += prestige;
        Player.Prestige += prestige;
        Pass(0.1);
    }
}
