using System.Globalization;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>What the player gets in packs, for coming back each day, and in mails.</summary>
public static class RewardBase
{
    /// <summary>The numbers stand in configurations.</summary>
    public enum StoreReward
    {
        Bonus_001, Bonus_002, Bonus_003,

        /// <summary>Hammers.</summary>
        Bonus_sladge,
        coin, dust, heart,

        /// <summary>Seconds of unlimited lives.</summary>
        heart_infinite,
        Presige,
    }

    /// <summary>One line of a pack.</summary>
    public readonly record struct Rewards(StoreReward Reward, int countS, string SpriteID = "")
    {
        /// <exception cref="FormatException">The kind or the amount is missing.</exception>
        public static Rewards Read(Table table) =>
            table.Has("RewardName") && table.Has("countS") && table.GetInt("RewardName", -1) is >= 0 and var kind
            ? new((StoreReward)kind, table.GetInt("countS"), table.GetText("SpriteID"))
            : throw new FormatException("A reward lacks its kind or its amount");

        public Table ToHashtable()
        {
            var table = new Table { ["RewardName"] = (int)Reward, ["countS"] = countS.ToString(CultureInfo.InvariantCulture) };
            if (SpriteID != "") table["SpriteID"] = SpriteID;
            return table;
        }
    }

    /// <summary>The counter in town to which a reward flies.</summary>
    public enum Target { Coins, Dust, Lives, Quests }

    /// <summary>Gives the player every line. It is always the player who gets them, also while somebody else's town is on show.</summary>
    public static void RewardsApply(IEnumerable<Rewards> storeRewards)
    {
        var player = State.Player;
        foreach (var (reward, count, _) in storeRewards)
        {
            switch (reward)
            {
                case StoreReward.Bonus_001: player.FirstStartingBonusCount += count; break;
                case StoreReward.Bonus_002: player.SecondStartingBonusCount += count; break;
                case StoreReward.Bonus_003: player.ThirdStartingBonusCount += count; break;
                case StoreReward.Bonus_sladge: player.BombBonusCount += count; break;
                case StoreReward.coin: player.PremiumCurrency += count; break;
                case StoreReward.dust: player.GameCurrency += count; break;
                case StoreReward.heart: player.EnergyState.ChangeEnergy(player.EnergyState.GetCurrentEnergy() + count, false); break;
                case StoreReward.heart_infinite: player.EnergyState.OnEnergyInfinity(count); break;
                case StoreReward.Presige:
                    player.BonusPrestige += count;
                    player.Prestige += count;
                    break;
            }
        }
    }

    public static Target? FlyRewards(StoreReward reward) => reward switch
    {
        StoreReward.coin => Target.Coins,
        StoreReward.dust => Target.Dust,
        StoreReward.heart or StoreReward.heart_infinite => Target.Lives,
        StoreReward.Bonus_001 or StoreReward.Bonus_002 or StoreReward.Bonus_003 or StoreReward.Bonus_sladge => Target.Quests,
        _ => null,
    };
}
