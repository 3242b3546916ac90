using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops.Store;

/// <summary>The packs of dust that coins buy, the smallest first.</summary>
public sealed class GameCurrencyConfig : BaseGameConfig
{
    public const string Name = "default-gamecurrency";

    /// <param name="cost">In coins.</param>
    public sealed record Item(string title, int amount, int cost, string spriteName)
    {
        public Table ToHashtable() => new() { ["title"] = title, ["amount"] = amount, ["cost"] = cost, ["spriteName"] = spriteName };
    }

    public GameCurrencyConfig(Table data) : base(Name, data)
    {
        List = [.. data.GetAll<Table>("data")
            .Select(pack => new Item(pack.GetText("title"), pack.GetInt("amount"), pack.GetInt("cost"), pack.GetText("spriteName")))];
        if (List.Any(pack => pack.amount <= 0 || pack.cost <= 0)) throw new FormatException("A pack of dust lacks its amount or its price");
        if (!List.SequenceEqual(List.OrderBy(pack => pack.amount))) throw new FormatException("The packs of dust are out of order");
    }

    public static GameCurrencyConfig Instance => LoadOnce(Name, data => new GameCurrencyConfig(data));

    public IReadOnlyList<Item> List { get; }

    protected override bool OffersNothing => List.Count == 0;

    public override string GetJsonData() => Write(List.Select(pack => pack.ToHashtable()));

    /// <summary>
    /// Coins for any amount, at the rate of the largest pack that it reaches, rounded up. Less than the smallest pack costs a quarter more.
    /// </summary>
    /// <returns>Null when no dust is for sale.</returns>
    public int? GetPriceForDust(int dustCount)
    {
        if (List.Count == 0) return null;
        var (cost, amount) = List.LastOrDefault(pack => pack.amount <= dustCount) is { } reached
            ? (reached.cost, reached.amount) : (List[0].cost * 5m, List[0].amount * 4m);
        return (int)Math.Min(int.MaxValue, Math.Ceiling(Math.Max(0, dustCount) * cost / amount));
    }
}
