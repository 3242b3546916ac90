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
    static readonly double[] wonderTowerFactors = [1, 0.95, 0.9, 0.85, 0.8, 0.7];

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

    /// <summary>In seconds, without the help of the wonder tower. Below 1 there is nothing to wait for.</summary>
    public int BuildTime { get; init; } = -1;

    /// <summary>Only read and written: nothing counts with it.</summary>
    public float FactorCreateTime { get; init; } = 1;

    public bool NoUseWonderEffect { get; init; }

    /// <summary>Coins that end the whole work at its start; below 0 when nothing speeds it up.</summary>
    public int SpeedUpCost { get; init; }

    public int Prestige { get; init; }
    public int BonusCoins { get; init; }

    /// <summary>Reads an entry of the list of prices.</summary>
    /// <exception cref="FormatException">A value is missing or unreadable without which the price would be wrong.</exception>
    public static Cost Read(Table table)
    {
        foreach (string key in (string[])["rul", "bcl", "dc", "fct", "nuwe", "ct", "sucs", "p"])
            if (!table.Has(key)) throw new FormatException($"A price lacks \"{key}\"");
        if (double.IsNaN(table.GetNumber("fct", double.NaN))) throw new FormatException("\"fct\" of a price is no number");
        bool listed = table.Has("sis") && Switch("sis");
        var price = table.Get<Table?>("currency", null) ?? [];
        var surcharges = table.Get<List<object?>?>("bcl", null) ?? throw new FormatException("\"bcl\" of a price is no list");
        if (surcharges.Count % 2 != 0) throw new FormatException("\"bcl\" of a price holds half a pair");
        return new()
        {
            ShowInStore = listed,
            SortNumber = listed && table["sn"] is { } place ? Whole(place) : -1,
            RequiredUserLevel = Whole(table["rul"]),
            RequiredQuestId = table.GetText("rqi"),
            RequiredPrestigeRank = WholeOrZero(table["rpr"]),
            DisableCost = Switch("dc"),
            Currency = price["type"] is { } type && Whole(type) == 1 ? CurrencyType.Premium : CurrencyType.Game,
            Amount = WholeOrZero(price["cost"]),
            Surcharges = [.. surcharges.Chunk(2).Select(pair => (Whole(pair[0]), Whole(pair[1])))],
            BuildTime = Whole(table["ct"]),
            FactorCreateTime = (float)table.GetNumber("fct"),
            NoUseWonderEffect = Switch("nuwe"),
            SpeedUpCost = WholeOrZero(table["sucs"]),
            Prestige = WholeOrZero(table["p"]),
            BonusCoins = WholeOrZero(table["bc"]),
        };

        // Read as 0 or false, these would give a thing away.
        bool Switch(string key) => table.GetBool(key, true) == table.GetBool(key, false)
            ? table.GetBool(key) : throw new FormatException($"\"{key}\" of a price is neither true nor false");
        static int Whole(object? value) =>
            int.TryParse(Text(value), CultureInfo.InvariantCulture, out int whole) ? whole : throw new FormatException($"A price holds \"{value}\"");
        static int WholeOrZero(object? value) => int.TryParse(Text(value), CultureInfo.InvariantCulture, out int whole) ? whole : 0;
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
    }

    static string? Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture);

    /// <summary>The price when so many of the kind stand already.</summary>
    public int GetCoinsCost(int standing) => Math.Max(0, Amount + Surcharges.FirstOrDefault(s => s.Standing == standing).Amount);

    /// <summary>The price of clearing one of the kind away, or of mending something into it.</summary>
    public int PriceOfWork => GetCoinsCost(1);

    /// <summary>Coins that end the whole work at its start.</summary>
    public int CostInCoinsByTime => Math.Max(0, SpeedUpCost);

    /// <summary>Seconds that the work takes in a town whose wonder tower has this level, 0 without one.</summary>
    public int CreateTime(int wonderTower = 0)
    {
        int whole = Math.Max(0, BuildTime);
        if (NoUseWonderEffect || wonderTower < 1) return whole;
        double shorter = Math.Round(whole * wonderTowerFactors[Math.Min(wonderTower, 5)]);
        int step = shorter < 60 ? 1 : shorter <= 300 ? 60 : whole < 86_400 ? 300 : 3600;
        return step * (int)Math.Round(shorter / step);
    }

    /// <summary>The time of a work as players read it: whole minutes, hours or days.</summary>
    /// <param name="byDays">False rounds even the longest work to hours.</param>
    public int RoundedTime(int wonderTower = 0, bool byDays = true) => Misc.RoundTime(CreateTime(wonderTower), byDays);

    /// <summary>Coins that end a work now that has so many seconds left.</summary>
    public int LastTimeToCoins(double secondsLeft, int wonderTower = 0, bool byDays = true)
    {
        int total = RoundedTime(wonderTower, byDays);
        return total == 0 ? 0 : (int)Math.Ceiling(CostInCoinsByTime * Math.Clamp(secondsLeft / total, 0, 1) - 1e-6);
    }
}
