using SparkVale.Game.Ui;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Quests;

/// <summary>A reward that comes in a chest.</summary>
public interface IRewards
{
    ChestRewardSettings GetChestRewards();
}

/// <summary>The kinds of <see cref="StoreReward"/>, by the same names but not all the same numbers, and two scrolls, which are only shown.</summary>
public enum RewardName { Bonus_001, Bonus_002, Bonus_003, Bonus_sladge, coin, dust, heart, heart_infinite, BuildingScroll, Presige, DailyBonusScroll }

/// <summary>One thing in a chest.</summary>
public readonly record struct Reward(RewardName Name, int Quantity, int OrderPlace)
{
    public TypeAmount Type => Name == RewardName.heart_infinite ? TypeAmount.LocalizeAmount : TypeAmount.OneValue;

    /// <summary>What is credited; null for a scroll, which is up to whoever has opened the chest.</summary>
    public StoreReward? Kind => Enum.TryParse($"{Name}", out StoreReward kind) ? kind : null;
}

/// <summary>What a chest holds. The prizes come out in the order of their places; the one whose place is their number is the largest.</summary>
public record struct ChestRewardSettings : IRewards
{
    /// <summary>In <see cref="Builds"/>: the scroll of the daily bonus, which is no building.</summary>
    public const string DailyBonusScroll = "s00recipe01name";

    /// <summary>A term.</summary>
    public string? Title { get; set; }

    public int PremiumCurrencyCount { get; set; }
    public int GameCurrencyCount { get; set; }
    public int IntroFirstBonusCount { get; set; }
    public int IntroSecondBonusCount { get; set; }
    public int IntroThirdBonusCount { get; set; }
    public int InMatchBonusCount { get; set; }

    /// <summary>Below 0: unlimited lives, for <see cref="UnlimitedLifesTime"/> seconds.</summary>
    public int LifesCount { get; set; }

    public int UnlimitedLifesTime { get; set; }

    /// <summary>The building that the scroll stands for.</summary>
    public string? Builds { get; set; }

    public int Prestige { get; set; }
    public int ScrollPrizePlace { get; set; }
    public int LifesPrizePlace { get; set; }
    public int PremiumCurrencyPrizePlace { get; set; }
    public int GameCurrencyPrizePlace { get; set; }
    public int IntroFirstBonusPrizePlace { get; set; }
    public int IntroSecondBonusPrizePlace { get; set; }
    public int IntroThirdBonusPrizePlace { get; set; }
    public int InMatchBonusPrizePlace { get; set; }
    public int PrestigePrizePlace { get; set; }

    public readonly ChestRewardSettings GetChestRewards() => this;

    /// <summary>What is counted, in an order of its own: without the scroll, and whatever the places are.</summary>
    public readonly Reward[] Counted()
    {
        Reward[] all =
        [
            new(RewardName.coin, PremiumCurrencyCount, PremiumCurrencyPrizePlace),
            new(RewardName.dust, GameCurrencyCount, GameCurrencyPrizePlace),
            new(RewardName.Bonus_001, IntroFirstBonusCount, IntroFirstBonusPrizePlace),
            new(RewardName.Bonus_002, IntroSecondBonusCount, IntroSecondBonusPrizePlace),
            new(RewardName.Bonus_003, IntroThirdBonusCount, IntroThirdBonusPrizePlace),
            new(RewardName.Bonus_sladge, InMatchBonusCount, InMatchBonusPrizePlace),
            new(RewardName.Presige, Prestige, PrestigePrizePlace),
            LifesCount < 0 ? new(RewardName.heart_infinite, UnlimitedLifesTime, LifesPrizePlace) : new(RewardName.heart, LifesCount, LifesPrizePlace),
        ];
        return Array.FindAll(all, prize => prize.Quantity > 0);
    }

    /// <summary>In the order of their places; equal places keep the order of <see cref="Counted"/>.</summary>
    public readonly Reward[] Prizes()
    {
        Reward[] scroll = string.IsNullOrEmpty(Builds) ? []
            : [new(Builds == DailyBonusScroll ? RewardName.DailyBonusScroll : RewardName.BuildingScroll, 0, ScrollPrizePlace)];
        return [.. Counted().Concat(scroll).OrderBy(prize => prize.OrderPlace)];
    }
}
