using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ranks;

/// <summary>A rank: the prestige with which it begins, and its reward.</summary>
public sealed class PrestigeRankDescription
{
    public int RankNumber { get; init; }
    public int PrestigeAmount { get; init; }
    public CurrencyType CurrencyType { get; init; }
    public int CurrencyAmount { get; init; }

    /// <summary>The decoration of which the player may build more; may be empty.</summary>
    public string DecorationId { get; init; } = "";

    public int DecorationCount { get; init; }

    /// <summary>What is missing or no whole number reads as 0.</summary>
    public static PrestigeRankDescription FromHashtable(Table table) => new()
    {
        RankNumber = table.GetInt("rank"),
        PrestigeAmount = table.GetInt("prestige"),
        CurrencyType = (CurrencyType)table.GetInt("currtype"),
        CurrencyAmount = table.GetInt("curramount"),
        DecorationId = table.GetText("decorid"),
        DecorationCount = table.GetInt("decorcount"),
    };

    /// <summary>A draft of the next rank.</summary>
    public PrestigeRankDescription Clone() => FromHashtable(ToHashtable().With(new() { ["rank"] = RankNumber + 1 }));

    public Table ToHashtable() => new()
    {
        ["rank"] = $"{RankNumber}",
        ["prestige"] = $"{PrestigeAmount}",
        ["currtype"] = (int)CurrencyType,
        ["curramount"] = $"{CurrencyAmount}",
        ["decorid"] = DecorationId,
        ["decorcount"] = $"{DecorationCount}",
    };
}

/// <summary>The ranks into which prestige is divided.</summary>
public sealed class PrestigeRanksConfig : BaseGameConfig
{
    public const string Name = "default-prestige_ranks";

    static readonly string[] required = ["rank", "currtype", "curramount", "decorid", "decorcount"];

    readonly PrestigeRankDescription[] all;

    /// <exception cref="FormatException">A key is missing, the numbers have a gap, or the thresholds don't rise.</exception>
    public PrestigeRanksConfig(Table data) : base(Name, data)
    {
        foreach (var record in data.GetAll<Table>("data"))
            if (Array.Find(required, key => !record.Has(key)) is { } key)
                throw new FormatException($"Rank {record.GetText("rank")} has no \"{key}\"");
        all = [.. data.GetAll<Table>("data").Select(PrestigeRankDescription.FromHashtable).OrderBy(rank => rank.RankNumber)];
        if (all.Length < 2) throw new FormatException("There must be at least two ranks");
        for (int i = 0; i < all.Length; i++)
            if (all[i].RankNumber != i + 1 || i > 0 && all[i].PrestigeAmount <= all[i - 1].PrestigeAmount)
                throw new FormatException($"Rank {all[i].RankNumber} does not follow the one before it");
    }

    public static PrestigeRanksConfig Instance => LoadOnce(Name, data => new PrestigeRanksConfig(data));

    public override string GetJsonData() => Write(all.Select(rank => rank.ToHashtable()));

    /// <summary>The rank of that number, or the nearest one.</summary>
    public PrestigeRankDescription this[int rank] => all[Math.Clamp(rank - 1, 0, all.Length - 1)];

    public PrestigeRankDescription? GetByID(string id) => Array.Find(all, rank => $"{rank.RankNumber}" == id);
    public string[] GetNames() => Array.ConvertAll(all, rank => $"{rank.RankNumber}");
    public int RankPrestige(int rank) => this[rank].PrestigeAmount;

    /// <summary>The prestige with which each rank begins.</summary>
    public int[] GetCategories() => Array.ConvertAll(all, rank => rank.PrestigeAmount);

    /// <summary>The rank that so much prestige earns.</summary>
    public int GetRank(int prestige)
    {
        int rank = 1;
        while (rank < all.Length && prestige >= RankPrestige(rank + 1)) rank++;
        return rank;
    }

    /// <summary>The rank, with the way to the next one as its fraction. The last rank, and less than the first needs, have no way.</summary>
    public float GetRankProgress(int prestige)
    {
        int rank = GetRank(prestige), lower = RankPrestige(rank), upper = RankPrestige(rank + 1);
        return prestige < lower || IsLast(rank) ? all.Length : rank + (prestige - lower) / (float)(upper - lower);
    }

    public bool IsLast(int rank) => rank >= all.Length;
}
