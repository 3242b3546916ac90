namespace SparkVale.Game.Player;

/// <summary>What the player owns by number.</summary>
public enum Stock { Coins, Dust, Stars, Prestige, BonusPrestige, Hammers, FirstBooster, SecondBooster, ThirdBooster }

// Earning and spending go through Earn and TrySpend, never through += on a property: so no balance wraps or falls below zero.
public sealed partial class GameState
{
    public int this[Stock stock]
    {
        get => stock switch
        {
            Stock.Coins => PremiumCurrency,
            Stock.Dust => GameCurrency,
            Stock.Stars => QuestStars,
            Stock.Prestige => Prestige,
            Stock.BonusPrestige => BonusPrestige,
            Stock.Hammers => BombBonusCount,
            Stock.FirstBooster => FirstStartingBonusCount,
            Stock.SecondBooster => SecondStartingBonusCount,
            Stock.ThirdBooster => ThirdStartingBonusCount,
            _ => throw new ArgumentOutOfRangeException(nameof(stock)),
        };
        set => _ = stock switch
        {
            Stock.Coins => PremiumCurrency = value,
            Stock.Dust => GameCurrency = value,
            Stock.Stars => QuestStars = value,
            Stock.Prestige => Prestige = value,
            Stock.BonusPrestige => BonusPrestige = value,
            Stock.Hammers => BombBonusCount = value,
            Stock.FirstBooster => FirstStartingBonusCount = value,
            Stock.SecondBooster => SecondStartingBonusCount = value,
            Stock.ThirdBooster => ThirdStartingBonusCount = value,
            _ => throw new ArgumentOutOfRangeException(nameof(stock)),
        };
    }

    /// <summary>Adds to a balance, up to the largest number. An amount below zero adds nothing.</summary>
    /// <returns>By how much the balance has grown.</returns>
    public int Earn(Stock stock, int amount)
    {
        int gain = Math.Clamp(amount, 0, int.MaxValue - this[stock]);
        this[stock] += gain;
        return gain;
    }

    /// <summary>Takes the whole amount, or nothing when the balance is lower or the amount is below zero.</summary>
    public bool TrySpend(Stock stock, int amount)
    {
        if (amount < 0 || amount > this[stock]) return false;
        this[stock] -= amount;
        return true;
    }
}

public static class Stocks
{
    public static Stock ToStock(this CurrencyType currency) => currency == CurrencyType.Premium ? Stock.Coins : Stock.Dust;
}
