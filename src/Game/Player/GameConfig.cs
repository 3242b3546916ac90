namespace SparkVale.Game.Player;

/// <summary>What lives and moves cost, and how long a life takes to come back.</summary>
public static class GameConfig
{
    /// <summary>Coins for each missing life.</summary>
    public const int m_oneRestoringEnergyCost = 18;

    // Coins for one more move
    public const int m_oneStepCostFirstPurchase = 18;
    public const int m_oneStepCostSecondPurchase = 24;
    public const int m_oneStepCostThirdAndFurtherPurchase = 40;

    /// <summary>So many moves are bought at once.</summary>
    public const int m_additionStepsAmount = 5;

    public const int MaxLifeCount = 5;

    /// <summary>Seconds.</summary>
    public const int LifeRestoreTime = 1500;

    /// <summary>Seconds for which an alert is fully seen.</summary>
    public const float AlertDelay = 0.7f;
}
