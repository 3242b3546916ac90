/*
 * Parses the store's offers once into a list in the table's order, which shops and the purchase
 * code search by pack ID or SKU.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops.Store;

/// <summary>The offers of the store.</summary>
public sealed class GameCoinsConfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "default-coinssettings";

    /// <summary>How often in a day the starter pack opens by itself.</summary>
    public const int StarterPerDay = 5;

    public static GameCoinsConfig Instance => LoadOnce(Name, data => new GameCoinsConfig(data));

    /// <summary>
    /// Read eagerly: a single malformed offer throws FormatException, and the whole config fails
    /// with it.
    /// </summary>
    public IReadOnlyList<Coins> List { get; } = [.. data.GetAll<Table>("data").Select(offer => new Coins(offer))];

    protected override bool OffersNothing => List.Count == 0;

    public override string GetJsonData() => Write(List.Select(offer => offer.ToHashtable()));

    public Coins? GetModelByID(string id) => List.FirstOrDefault(offer => offer.ID == id);
    /// <summary>
    /// The first match wins; on null, ProcessPurchase leaves the transaction unconfirmed.
    /// </summary>
    public Coins? GetModelBySku(string product) => List.FirstOrDefault(offer => offer.inAppPurchaseSKU == product);
}
