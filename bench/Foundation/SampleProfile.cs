/*
 * Builds a player's profile of a chosen size for measurements. Everything follows from the loop
 * index, without chance or clock, so the same number of objects gives the same contents each time.
 */
using SparkVale.Foundation;

namespace SparkVale.Bench;

/// <summary>A profile as a player has it after so much building.</summary>
static class SampleProfile
{
    public static Table WithTown(int objects)
    {
        var town = new List<object?>();
        for (int i = 0; i < objects; i++)
        {
            // Object 125 is b_house5, instance 2, in row 3 and column 5. The values mix strings,
            // whole numbers, doubles, bytes and flags, so that an encoder meets several types.
            town.Add(new Table
            {
                ["id"] = $"b_house{i % 60}",
                ["instance"] = i / 60,
                ["row"] = i / 40,
                ["column"] = i % 40,
                ["level"] = i % 5,
                ["flip"] = i % 2 == 0,
                ["upgrade"] = 0.0,
                ["state"] = (byte)(i % 3),
                ["prize"] = 1_700_000_000.0 + i * 977,
                ["skin"] = "",
            });
        }
        var quests = new Table();
        // Twelve places with ten quests each, and keys padded to two digits: 37 becomes loc03q07.
        for (int i = 0; i < 120; i++)
            quests[$"loc{i / 10:00}q{i % 10:00}"] = new Table { ["state"] = 3, ["stars"] = i % 4, ["levels"] = new[] { 1, 1, i % 2 } };
        return new Table
        {
            ["level"] = 40,
            ["name"] = "Ада",
            ["gameCurrencySafe"] = "12450",
            ["premiumCurrencySafe"] = "310",
            ["lastOpenLocation"] = (byte)84,
            ["citizenTasks"] = quests,
            ["map"] = new Table { ["objects"] = town, ["prizes"] = new List<object?>() },
        };
    }
}
