using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>The numbers by which a level is played.</summary>
public static class GameConfig
{
    /// <summary>Dust for a bonus star that is set off, and for two at once.</summary>
    public const int MagicDustStar = 6, MagicDustTwoStar = 20;

    /// <summary>A level that gives more moves gives so many: a win spends each one that is left.</summary>
    public const int MostTurns = 999;

    /// <summary>Hammers that the level with their lesson gives, and fills up to at each later try.</summary>
    public const int BombBonusDefaultCount = 3;

    /// <summary>Coins for a single starting booster, when a lost level is played once more.</summary>
    public const int FirstIntroductoryBonusOnePiecePrice = 50, SecondIntroductoryBonusOnePiecePrice = 70, ThirdIntroductoryBonusOnePiecePrice = 90;

    /// <summary>What a move that was left over can become.</summary>
    public static ReadOnlySpan<SuperElementType> SuperCellsTypes =>
        [SuperElementType.SmallLightning_h, SuperElementType.FireRing, SuperElementType.BigLightning_h, SuperElementType.BigLightning_v];

    /// <summary>Dust for a super chip that goes off.</summary>
    public static int GetSuperCellCost(SuperElementType type) => type switch
    {
        SuperElementType.SmallLightning_h or SuperElementType.SmallLightning_v => 2,
        SuperElementType.FireRing or SuperElementType.BigLightning_h or SuperElementType.BigLightning_v => 3,
        SuperElementType.FireSpark => 4,
        SuperElementType.SphereOfFire => 6,
        _ => UnknownCost(),
    };

    static int UnknownCost()
    {
        Log.Error("unknown type of super chips");
        return -1;
    }

    /// <summary>Energy for a super chip that goes off.</summary>
    public static int GetStarBonusPoints(SuperElementType type) => type switch
    {
        SuperElementType.SmallLightning_h or SuperElementType.SmallLightning_v => 100,
        SuperElementType.FireRing or SuperElementType.BigLightning_h or SuperElementType.BigLightning_v => 150,
        SuperElementType.FireSpark => 200,
        SuperElementType.SphereOfFire => 300,
        _ => 0,
    };

    /// <summary>What a bonus star costs, by the level's tier; the last three put it out of reach.</summary>
    public static ReadOnlySpan<int> BonusStarTiers =>
        [5000, 6000, 7000, 8000, 9000, 10000, 11000, 50_000_000, 50_000_000, 50_000_000];

    /// <summary>By how much several super chips at once multiply their energy: for 1, 2, 3, and 4 or more.</summary>
    public static ReadOnlySpan<int> SuperCellCoefficients => [10, 15, 15, 20];
}
