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
        /// <exception cref="FormatException">The kind or the amount is missing, or the kind is no whole number.</exception>
        public static Rewards Read(Table table) =>
            table.Has("countS") && int.TryParse(table.GetText("RewardName"), NumberStyles.Integer, CultureInfo.InvariantCulture, out int kind)
            ? new((StoreReward)kind, table.GetWhole("countS"), table.GetText("SpriteID"))
            : throw new FormatException("A reward lacks its kind or its amount");

        public Table ToHashtable()
        {
            var table = new Table { ["RewardName"] = (int)Reward, ["countS"] = countS.ToString(CultureInfo.InvariantCulture) };
            if (SpriteID != "") table["SpriteID"] = SpriteID;
            return table;
        }
    }

    /// <summary>The counter or button to which a reward flies. A feature makes one of its own with a new name.</summary>
    public readonly record struct Target(string Name)
    {
        public static readonly Target Coins = new("coins"), Dust = new("dust"), Lives = new("lives"), Stars = new("stars"),
            Quests = new("quests"), Prestige = new("prestige");
    }

    /// <summary>What a new pack holds before an editor fills it.</summary>
    public static List<Rewards> InitReward() => [new(StoreReward.coin, 0, "coin_icon")];

    /// <summary>Gives the player every line. It is always the player who gets them, also while somebody else's town is on show.</summary>
    public static void RewardsApply(IEnumerable<Rewards> storeRewards)
    {
        foreach (var line in storeRewards) Apply(line);
    }

    /// <summary>Credits one line, and returns by how much the player's balance has grown. An unknown kind is skipped.</summary>
    public static int Apply(Rewards line)
    {
        var (player, count) = (State.Player, Math.Max(0, line.countS));
        var lives = player.EnergyState;
        int before = lives.GetCurrentEnergy();
        switch (line.Reward)
        {
            case StoreReward.Bonus_001: return player.Earn(Stock.FirstBooster, count);
            case StoreReward.Bonus_002: return player.Earn(Stock.SecondBooster, count);
            case StoreReward.Bonus_003: return player.Earn(Stock.ThirdBooster, count);
            case StoreReward.Bonus_sladge: return player.Earn(Stock.Hammers, count);
            case StoreReward.coin: return player.Earn(Stock.Coins, count);
            case StoreReward.dust: return player.Earn(Stock.Dust, count);
            case StoreReward.Presige:
                player.Earn(Stock.BonusPrestige, count);
                return player.Earn(Stock.Prestige, count);
            case StoreReward.heart: lives.ChangeEnergy(before + Math.Min(count, GameConfig.MaxLifeCount), false); break;
            case StoreReward.heart_infinite when count > 0: lives.OnEnergyInfinity(count); break;
        }
        return lives.GetCurrentEnergy() - before;
    }

    /// <summary>Null, and an error in the log, for a kind that the game doesn't know.</summary>
    public static Target? FlyRewards(StoreReward reward)
    {
        Target? target = reward switch
        {
            StoreReward.coin => Target.Coins,
            StoreReward.dust => Target.Dust,
            StoreReward.heart or StoreReward.heart_infinite => Target.Lives,
            StoreReward.Bonus_001 or StoreReward.Bonus_002 or StoreReward.Bonus_003 or StoreReward.Bonus_sladge => Target.Quests,
            StoreReward.Presige => Target.Prestige,
            _ => null,
        };
        if (target == null) Log.Error("PrizeTarget == null");
        return target;
    }
}
