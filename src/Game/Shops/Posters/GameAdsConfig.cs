using System.Globalization;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops;

/// <summary>How many posters there are in a day, and what each window gives for one.</summary>
public sealed class GameAdsConfig : BaseGameConfig
{
    public const string Name = "default-Adssettings";

    /// <param name="ID">By which a window selects it.</param>
    public sealed record Item(string ID, int countS, string SpriteID, CurrencyType CurrencyType)
    {
        /// <summary>For an editor: the reward with which a new one begins.</summary>
        public static Item Init() => new("M3", countS: 0, "coin_icon", CurrencyType.Game);

        public Table ToHashtable() => new()
        {
            ["count"] = countS.ToString(CultureInfo.InvariantCulture),
            ["SpriteID"] = SpriteID,
            ["CurrencyType"] = (int)CurrencyType,
            ["ID"] = ID,
        };
    }

    public GameAdsConfig(Table data) : base(Name, data)
    {
        if (data.Get<List<object?>>("data") is [var first, ..])
        {
            AdsPerDay = new Table { ["limit"] = first }.GetInt("limit", -1);
            if (AdsPerDay < 0) throw new FormatException("The list does not begin with the daily limit");
        }
        List = [.. data.GetAll<Table>("data").Select(item =>
            new Item(item.GetText("ID"), item.GetInt("count"), item.GetText("SpriteID"), (CurrencyType)item.GetInt("CurrencyType")))];
    }

    public static GameAdsConfig Instance => LoadOnce(Name, data => new GameAdsConfig(data));

    /// <summary>Posters are offered while the day's count is below this. As that starts at 1, there is one poster fewer.</summary>
    public int AdsPerDay { get; } = 5;

    public IReadOnlyList<Item> List { get; }

    public override string GetJsonData() =>
        Json.Write(new Table { ["data"] = List.Select(object? (item) => item.ToHashtable()).Prepend(AdsPerDay).ToList() }, pretty: true);

    protected override bool OffersNothing => List.Count == 0;
}
