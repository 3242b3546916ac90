using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

public sealed record DailyPrize(int BuildingLevel, CurrencyType PrizeType, int PrizeCount);

/// <summary>What a kind of garden grows, and how long that takes: the table "garden" of its kind.</summary>
sealed class GardenPlan(Table data)
{
    readonly double[] craftTimes = [.. data.GetAll<double>("seconds")];

    /// <summary>Points of the canvas by which its bubble stands aside from the usual place.</summary>
    public Vector2 CustomBubblePosition { get; } =
        data.GetAll<double>("bubblePosition").ToArray() is [var x, var y] ? new((float)x, (float)y) : default;

    /// <summary>Seconds for the very first prize.</summary>
    public double InitialCraftDelay { get; } = data.GetNumber("firstSeconds", 3);

    public DailyPrize[] DailyPrizes { get; } = [.. data.GetAll<List<object?>>("prizes").Select(row => row.Cast<double>().ToArray())
        .Select(row => new DailyPrize((int)row[0], (CurrencyType)row[1], (int)row[2]))];

    /// <summary>No prize takes longer.</summary>
    public double LongestTime => craftTimes.Append(InitialCraftDelay).Max();

    /// <summary>A level needs a time and a prize for that.</summary>
    public bool GrowsAt(int level)
    {
        foreach (var prize in DailyPrizes)
            if (prize.BuildingLevel == level) return level >= 1 && level <= craftTimes.Length;
        return false;
    }

    public double CraftTime(int level) => craftTimes[level - 1];
}
