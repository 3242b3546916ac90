using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

public enum CurrencyType
{
    /// <summary>Shown as dust.</summary>
    Game = 0,

    /// <summary>Shown as coins.</summary>
    Premium = 1,
}

/// <summary>What one level of a thing in the town costs, asks for, takes and gives. Never changed once read.</summary>
public sealed record Cost
{
    /// <summary>The wonder tower shortens building, more with each of its levels.</summary>
    static readonly double[] WonderTowerFactors = [1, 0.95, 0.9, 0.85, 0.8, 0.7];

    public bool ShowInStore { get; init; }
    public int SortNumber { get; init; } = -1;
    public int RequiredUserLevel { get; init; } = 1;
    public string RequiredQuestId { get; init; } = "";
    public int RequiredPrestigeRank { get; init; }
    public bool DisableCost { get; init; }

    /// <summary>What must stand in town first. It belongs to a kind's level, and is no part of the list of prices.</summary>
    public (string Building, int Level)[] RequiredBuildings { get; init; } = [];

    public CurrencyType Currency { get; init; }
    public int Amount { get; init; }

    /// <summary>Added to the price when just so many of the kind stand already.</summary>
    public (int Amount, int Standing)[] Surcharges { get; init; } = [];

    /// <summary>In seconds, without the help of the wonder tower.</summary>
    public int BuildTime { get; init; }

    /// <summary>Only read and written: nothing counts with it.</summary>
    public float FactorCreateTime { get; init; } = 1;

    public bool NoUseWonderEffect { get; init; }

    /// <summary>Coins that end the whole work at its start; below 0 when nothing speeds it up.</summary>
    public int SpeedUpCost { get; init; }

    public int Prestige { get; init; }
    public int BonusCoins { get; init; }

    /// <summary>Reads an entry of the list of prices.</summary>
    /// <exception cref="FormatException">A value is missing without which the price would be wrong.</exception>
    public static Cost Read(Table table)
    {
        foreach (string key in (string[])["rul", "bcl", "dc", "fct", "nuwe", "ct", "sucs", "p"])
            if (!table.Has(key)) throw new FormatException($"A price lacks \"{key}\"");
        // Read as 0 or false, these would give a thing away.
        foreach (string key in (string[])["rul", "fct", "ct"])
            if (double.IsNaN(table.GetNumber(key, double.NaN))) throw new FormatException($"\"{key}\" of a price is no number");
        foreach (string key in (string[])["dc", "nuwe"])
            if (table.GetBool(key, true) != table.GetBool(key, false)) throw new FormatException($"\"{key}\" of a price is neither true nor false");
        bool listed = table.GetBool("sis");
        var price = table.Get<Table?>("currency", null) ?? [];
        var surcharges = table.Get<List<object?>?>("bcl", null) ?? throw new FormatException("\"bcl\" of a price is no list");
        if (surcharges.Count % 2 != 0) throw new FormatException("\"bcl\" of a price holds half a pair");
        return new()
        {
            ShowInStore = listed,
            SortNumber = listed ? table.GetInt("sn", -1) : -1,
            RequiredUserLevel = table.GetInt("rul"),
            RequiredQuestId = table.GetText("rqi"),
            RequiredPrestigeRank = table.GetInt("rpr"),
            DisableCost = table.GetBool("dc"),
            Currency = price.GetInt("type") == 1 ? CurrencyType.Premium : CurrencyType.Game,
            Amount = Math.Max(0, price.GetInt("cost")),
            Surcharges = [.. surcharges.Chunk(2).Select(pair => (Whole(pair[0]), Whole(pair[1])))],
            BuildTime = Math.Max(0, table.GetInt("ct")),
            FactorCreateTime = (float)table.GetNumber("fct"),
            NoUseWonderEffect = table.GetBool("nuwe"),
            SpeedUpCost = table.GetInt("sucs"),
            Prestige = Math.Max(0, table.GetInt("p")),
            BonusCoins = Math.Max(0, table.GetInt("bc")),
        };

        static int Whole(object? number) => Convert.ToInt32(number, CultureInfo.InvariantCulture);
    }

    /// <summary>The entry of the list of prices from which it is read again.</summary>
    public Table ToHashtable()
    {
        return new()
        {
            ["sis"] = ShowInStore,
            ["sn"] = ShowInStore ? SortNumber : -1,
            ["rul"] = RequiredUserLevel,
            ["currency"] = new Table { ["cost"] = Text(Amount), ["type"] = (int)Currency },
            ["bcl"] = Surcharges.SelectMany(pair => (object?[])[pair.Amount, pair.Standing]).ToList(),
            ["rqi"] = RequiredQuestId,
            ["rpr"] = Text(RequiredPrestigeRank),
            ["dc"] = DisableCost,
            ["fct"] = FactorCreateTime,
            ["nuwe"] = NoUseWonderEffect,
            ["ct"] = BuildTime,
            ["sucs"] = Text(SpeedUpCost),
            ["p"] = Text(Prestige),
            ["bc"] = Text(BonusCoins),
        };

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The price when so many of the kind stand already.</summary>
    public int GetCoinsCost(int standing) => Amount + Surcharges.FirstOrDefault(s => s.Standing == standing).Amount;

    /// <summary>Seconds that the work takes in a town whose wonder tower has this level, 0 without one.</summary>
    public int CreateTime(int wonderTower = 0)
    {
        if (NoUseWonderEffect || wonderTower < 1) return BuildTime;
        double shorter = Math.Round(BuildTime * WonderTowerFactors[Math.Min(wonderTower, 5)]);
        int step = shorter < 60 ? 1 : shorter <= 300 ? 60 : BuildTime < 86_400 ? 300 : 3600;
        return step * (int)Math.Round(shorter / step);
    }

    /// <summary>The time of a work as players read it: whole minutes, hours or days.</summary>
    /// <param name="byDays">False rounds even the longest work to hours.</param>
    public int RoundedTime(int wonderTower = 0, bool byDays = true) => Misc.RoundTime(CreateTime(wonderTower), byDays);

    /// <summary>Coins that end a work now that has so many seconds left.</summary>
    public int LastTimeToCoins(double secondsLeft, int wonderTower = 0, bool byDays = true)
    {
        int total = RoundedTime(wonderTower, byDays);
        if (SpeedUpCost <= 0 || total == 0) return 0;
        return (int)Math.Ceiling(SpeedUpCost * Math.Clamp(secondsLeft / total, 0, 1) - 1e-6);
    }
}
