namespace SparkVale.MatchGame;

/// <summary>One goal of a level.</summary>
public abstract class TargetBase
{
    public enum Type
    {
        None = 0, Balloon = 1, Box = 2, Carpet = 3, Color6 = 4, Stone = 5, Unicorn = 6, Weight = 7, LightStar = 8, Diamond = 9,
        Sand = 10, CrystalBall = 11, PearlBank = 12, Bear = 13, MultilevelStone = 14, Flower = 15, Gift = 16,
    }

    /// <summary>The statistic key of what it counts.</summary>
    public abstract string Key { get; }
}
