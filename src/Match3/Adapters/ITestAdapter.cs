namespace SparkVale.Adapters;

/// <summary>The moments of a level in their order, for a test that watches it. The level goes the same way with and without.</summary>
public interface ITestAdapter
{
    /// <summary>The board is built, and the window with the goals comes next.</summary>
    void OnLevelInit();

    /// <summary>The player has begun, and the starting boosters come next.</summary>
    void StarBonusInit();

    void OnLevelStart();

    /// <summary>The board has come to rest after a move or a booster.</summary>
    void OnTurnFinish();

    /// <summary>The level is won, and the moves that are left go off next.</summary>
    void OnLevelComplite();

    /// <summary>They have, and the reward comes next.</summary>
    void OnLevelFinish();
}
