using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>What a level of the tree of life gives.</summary>
/// <param name="UpgradeTimeBonus">A factor on the time that building takes.</param>
public sealed record TreeItemInfo(float ResourcesBonus = 0, int CoinsDailyBonus = 0, int SolarDailyBonus = 0, float UpgradeTimeBonus = 1)
{
    public static TreeItemInfo None { get; } = new();

    public static TreeItemInfo Read(Table data) =>
        new((float)data.GetNumber("resources"), data.GetInt("coinsDaily"), data.GetInt("solarDaily"), (float)data.GetNumber("upgradeTime", 1));
}
