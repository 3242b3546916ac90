/*
 * Reads an event's chest from its record into one ChestRewardSettings, which the event window
 * shows and the chest window is given through IRewards. Describe passes the present values to the
 * keys and stores what comes back, a count and a prize place for each kind of reward.
 */
using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Game.Events;

/// <summary>What an event's chest holds.</summary>
public sealed class EventReward : StoryRecord, IRewards
{
    /// <summary>
    /// The title starts empty rather than null, because Describe hands it to the keys as a text.
    /// </summary>
    ChestRewardSettings chest = new() { Title = "" };

    /// <summary>
    /// Returns the same object on each call, so a change made by a caller changes this reward.
    /// </summary>
    public ChestRewardSettings GetChestRewards() => chest;

    protected override void Describe(RecordKeys keys)
    {
        chest.Title = keys.Text("_titleLocalizationId", chest.Title!);
        (chest.PremiumCurrencyCount, chest.PremiumCurrencyPrizePlace) =
            Item("_premiumCoins", chest.PremiumCurrencyCount, chest.PremiumCurrencyPrizePlace);
        (chest.GameCurrencyCount, chest.GameCurrencyPrizePlace) = Item("_gameCoins", chest.GameCurrencyCount, chest.GameCurrencyPrizePlace);
        (chest.IntroFirstBonusCount, chest.IntroFirstBonusPrizePlace) =
            Item("_firstStartBonus", chest.IntroFirstBonusCount, chest.IntroFirstBonusPrizePlace);
        (chest.IntroSecondBonusCount, chest.IntroSecondBonusPrizePlace) =
            Item("_secondStartBonus", chest.IntroSecondBonusCount, chest.IntroSecondBonusPrizePlace);
        (chest.IntroThirdBonusCount, chest.IntroThirdBonusPrizePlace) =
            Item("_thirdStartBonus", chest.IntroThirdBonusCount, chest.IntroThirdBonusPrizePlace);
        (chest.InMatchBonusCount, chest.InMatchBonusPrizePlace) = Item("_hammerBonus", chest.InMatchBonusCount, chest.InMatchBonusPrizePlace);
        (chest.Prestige, chest.PrestigePrizePlace) = Item("_prestige", chest.Prestige, chest.PrestigePrizePlace);
        (chest.UnlimitedLifesTime, chest.LifesPrizePlace) = Item("_infinityLife", chest.UnlimitedLifesTime, chest.LifesPrizePlace);
        // Derived from the time and not read from a key: a time of 0 gives 0 lives, any other
        // gives -1.
        chest.LifesCount = chest.UnlimitedLifesTime == 0 ? 0 : -1;

        (int Count, int Order) Item(string key, int count, int order)
        {
            // Both functions pass the table through unchanged; the two numbers are taken out of it
            // below.
            var item = keys.Nested(key, new Table { ["RewardCount"] = count, ["RewardOrder"] = order }, table => table, table => table)!;
            return (item.GetInt("RewardCount"), item.GetInt("RewardOrder"));
        }
    }
}
