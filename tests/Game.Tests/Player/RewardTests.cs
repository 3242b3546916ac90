/*
 * Follows what a player is given, from the form in which a reward is read to the place where it is
 * counted. Rewards are applied directly or taken out of mails, and the totals are compared. Town
 * resources are set against the room their stores offer. Where something must outlast the session,
 * Pass saves it and Start begins again on the saved state.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Tests.Player;

public sealed class RewardTests : PlayerTest
{
    [Fact]
    public void Every_kind_of_reward_reaches_the_player()
    {
        Player.EnergyState.ChangeEnergy(4, false);
        // The amount is 3 plus the value of the kind, so kinds that were mixed up would show:
        // values 0 to 3 give 3, 4, 5 and 6, and coin, which is 4, raises 300 to 307. The infinite
        // heart is left out because its number is a duration.
        RewardsApply(Enum.GetValues<StoreReward>().Where(kind => kind != StoreReward.heart_infinite)
            .Select(kind => new Rewards(kind, 3 + (int)kind)));
        Assert.Equal((3, 4, 5, 6), (Player.FirstStartingBonusCount, Player.SecondStartingBonusCount, Player.ThirdStartingBonusCount,
            Player.BombBonusCount));
        Assert.Equal((307, 408, 5, 11, 11),
            (Player.PremiumCurrency, Player.GameCurrency, Player.EnergyState.GetCurrentEnergy(), Player.BonusPrestige, Player.Prestige));

        // Two hours given one after the other add up to 7200 seconds; the second does not replace
        // the first.
        RewardsApply([new(StoreReward.heart_infinite, 3600), new(StoreReward.heart_infinite, 3600)]);
        Assert.Equal(7200, Player.EnergyState.TimeLeftToZero());
    }

    [Fact]
    public void A_line_of_a_pack_has_its_form()
    {
        var line = Rewards.Read((Table)Json.Parse("""{"RewardName":4,"countS":"50","SpriteID":"coin_icon"}""")!);
        Assert.Equal(new Rewards(StoreReward.coin, 50, "coin_icon"), line);
        // An empty sprite is left out of the written form, and the count is written as text.
        Assert.Equal("""{"RewardName":4,"countS":"50"}""", Json.Write((line with { SpriteID = "" }).ToHashtable()));
        Assert.Throws<FormatException>(() => Rewards.Read(new Table { ["countS"] = "5" }));
        Assert.Throws<FormatException>(() => Rewards.Read(new Table { ["RewardName"] = "4.5", ["countS"] = "5" }));
        // A number without a named kind is still read, and a count that is no whole number becomes
        // 0, whereas a missing or fractional kind throws.
        Assert.Equal(new Rewards((StoreReward)(-1), 0), Rewards.Read(new Table { ["RewardName"] = -1, ["countS"] = "2.5" }));
        Assert.Null(FlyRewards((StoreReward)99));
        // The unknown kind has written one error; taking it out keeps it from failing the test.
        Assert.Single(Errors.Take());
    }

    [Fact]
    public void Mails_wait_until_they_are_taken()
    {
        Assert.False(Player.GameMails.IsHaveMails);
        foreach (var type in Enum.GetValues<GameMails.MailType>()) Player.GameMails.AddMail(type, "message", 2);
        // Pass writes the changed preferences, and Start then reads the mails back from them.
        Pass(1);
        Start();
        Assert.Equal((8, "message"), (Player.GameMails.Mails.Count, Player.GameMails.Mails[0].MessageLocalizationId));

        var gifts = Player.GameMails.Take(_ => true);
        Assert.Equal("dust coin heart_infinite Bonus_001 Bonus_002 Bonus_003 Bonus_sladge heart",
            string.Join(' ', gifts.Select(gift => gift.Reward)));
        Assert.Equal("dust coins lives quests quests quests quests lives", string.Join(' ', gifts.Select(gift => FlyRewards(gift.Reward)?.Name)));
        RewardsApply(gifts);
        // The second restart shows that taken mails stay away and that their gifts were saved: 2
        // dust on top of 400 and 2 coins on top of 300.
        Pass(1);
        Start();
        Assert.Equal((402, 302, 2, true, false), (Player.GameCurrency, Player.PremiumCurrency, Player.BombBonusCount,
            Player.EnergyState.IsEnergyInfinity, Player.GameMails.IsHaveMails));
    }

    [Fact]
    public void Stores_take_what_there_is_room_for()
    {
        var stock = Player.Resources;
        int Levels(string house) => house == "b_masterHouse_gold" ? 2 : 0;
        stock[ResourceType.Metal1] = 50;
        // Until UpdateStorages has been called there is no room at all, so the 50 are cut to 0.
        Assert.Equal(0, stock[ResourceType.Metal1]);
        stock.UpdateStorages([], Levels);
        stock[ResourceType.Metal1] = 50;
        stock[ResourceType.Metal2] = 5;
        Assert.Equal((30, 0), (stock[ResourceType.Metal1], stock[ResourceType.Metal2]));

        Assert.Equal((3, 1), (ResourceType.Metal1.GetMaxLevel(Levels), ResourceType.Stone4.GetMaxLevel(Levels)));
        Assert.Equal([1, 10 / 60.0], stock.UpdateStorages([new(4, 2), new(10, 10)], Levels));
        // A store that does not show its filling reports 0, and the share of the other one rises
        // from 10/60 to 0.5.
        Assert.Equal([0, 0.5], stock.UpdateStorages([new(4, 2, ShowsFilling: false), new(10, 10)], Levels));
        stock[ResourceType.Metal1] = 50;
        stock[ResourceType.Metal2] = 50;
        // The two stores add 4 + 10 to the 30 for the first metal and 2 + 10 to the 0 for the
        // second; what goes beyond is lost.
        Assert.Equal((44, 12), (stock[ResourceType.Metal1], stock[ResourceType.Metal2]));

        // Without the stores the room is 30 again while 44 are in stock. Going down to 40 is
        // accepted, so a player can spend from a surplus, but going up to 41 cuts the stock to 30.
        // A negative amount becomes 0.
        stock.UpdateStorages([], Levels);
        stock[ResourceType.Metal1] = 40;
        Assert.Equal(40, stock[ResourceType.Metal1]);
        stock[ResourceType.Metal1] = 41;
        stock[ResourceType.Metal2] = -5;
        Assert.Equal((30, 0), (stock[ResourceType.Metal1], stock[ResourceType.Metal2]));
        Assert.Equal(("Red4", "Yellow3", 1), (ResourceType.Stone4.GetColorName(), ResourceType.Metal3.GetColorName(), ((ResourceType)20).GetLevel()));
    }

    [Fact]
    public void Skins_and_their_reminders_are_kept()
    {
        Player.ElementLevels.SetLevelByKey(ItemLevel.ElementKey.Red, 2);
        Player.ElementLevels.AddShowElementReminder(ItemLevel.ElementKey.Red, 2);
        Pass(1);
        Start();
        Assert.Equal((2, 0), (Player.ElementLevels.GetLevelByKey(ItemLevel.ElementKey.Red),
            Player.ElementLevels.GetLevelByKey(ItemLevel.ElementKey.Blue)));
        Assert.True(Player.ElementLevels.IsShowElementReminder(ItemLevel.ElementKey.Red, 2));
        // The key is written out because it is what lies in the profile; with another spelling,
        // reminders already kept would not be found.
        Assert.True(Player.Get<Table>("element_levels")!.Has("MasterHouse_cRedl2"));
    }
}
