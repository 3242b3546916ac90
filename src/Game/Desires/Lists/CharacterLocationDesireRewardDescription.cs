/*
 * Keeps the contents of a to-do list's chest in one ChestRewardSettings value, filled from the
 * list's record by Describe and given to the chest window through GetChestRewards.
 */
using SparkVale.Quests;

namespace SparkVale.Desires;

/// <summary>What the chest of a to-do list holds.</summary>
public sealed class CharacterLocationDesireRewardDescription : StoryRecord, IRewards
{
    /// <summary>
    /// A struct that starts at its default: amounts and places are 0 and the texts null, hence the
    /// empty strings that Describe puts in for Builds and Title.
    /// </summary>
    ChestRewardSettings chest;

    /// <summary>
    /// LifesCount has no key of its own and follows from the time: 30 gives -1, 0 gives 0. The
    /// result is a changed copy, so the field stays as it was read.
    /// </summary>
    public ChestRewardSettings GetChestRewards() => chest with { LifesCount = chest.UnlimitedLifesTime != 0 ? -1 : 0 };

    /// <summary>
    /// The initializer reads the old chest throughout, because the field is assigned only when the
    /// new value is finished.
    /// </summary>
    protected override void Describe(RecordKeys keys) => chest = new()
    {
        PremiumCurrencyCount = keys.Int("coins", chest.PremiumCurrencyCount),
        PremiumCurrencyPrizePlace = keys.Int("coinsPlace", chest.PremiumCurrencyPrizePlace),
        GameCurrencyCount = keys.Int("dust", chest.GameCurrencyCount),
        GameCurrencyPrizePlace = keys.Int("dustPlace", chest.GameCurrencyPrizePlace),
        Prestige = keys.Int("prestige", chest.Prestige),
        PrestigePrizePlace = keys.Int("prestigePlace", chest.PrestigePrizePlace),
        UnlimitedLifesTime = keys.Int("infLifesTime", chest.UnlimitedLifesTime),
        LifesPrizePlace = keys.Int("infLifesTimePlace", chest.LifesPrizePlace),
        IntroFirstBonusCount = keys.Int("IntroFirstBonusCount", chest.IntroFirstBonusCount),
        IntroFirstBonusPrizePlace = keys.Int("IntroFirstBonusPlace", chest.IntroFirstBonusPrizePlace),
        IntroSecondBonusCount = keys.Int("IntroSecondBonusCount", chest.IntroSecondBonusCount),
        IntroSecondBonusPrizePlace = keys.Int("IntroSecondBonusPlace", chest.IntroSecondBonusPrizePlace),
        IntroThirdBonusCount = keys.Int("IntroThirdBonusCount", chest.IntroThirdBonusCount),
        IntroThirdBonusPrizePlace = keys.Int("IntroThirdBonusPlace", chest.IntroThirdBonusPrizePlace),
        InMatchBonusCount = keys.Int("InMatchBonusCount", chest.InMatchBonusCount),
        InMatchBonusPrizePlace = keys.Int("InMatchBonusPlace", chest.InMatchBonusPrizePlace),
        Builds = keys.Text("decoration", chest.Builds ?? ""),
        ScrollPrizePlace = keys.Int("decorationPlace", chest.ScrollPrizePlace),
        Title = keys.Text("ChestTitle", chest.Title ?? ""),
    };
}
