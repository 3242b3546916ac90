using SparkVale.Foundation;
using SparkVale.Game.Social;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Shops.Store;

/// <summary>An offer of the store: coins, perhaps with other things.</summary>
public sealed class Coins
{
    static readonly string[] required = ["okp", "cost", "dest", "sku", "sprite", "isfbl", "IsGold", "IsSilver", "fbpid"],
        requiredOfPack = ["Benefit", "Percent", "BuyFor", "ID", "TitleTerm"];

    readonly Table table;

    /// <exception cref="FormatException">A key is missing, or a line of its rewards is wrong.</exception>
    public Coins(Table table)
    {
        this.table = table;
        if (required.Concat(IsPack ? requiredOfPack : []).FirstOrDefault(key => !table.Has(key)) is { } missing)
            throw new FormatException($"An offer lacks '{missing}'");
        storeRewards = [.. table.GetAll<Table>("Rewards").Select(Rewards.Read)];
    }

    public IReadOnlyList<Rewards> storeRewards { get; }

    public int okPrice => table.GetInt("okp");

    /// <summary>For the analytics only: the player reads the store's own price.</summary>
    public string cost => table.GetText("cost");

    public string descriptionTerm => table.GetText("dest");
    public string inAppPurchaseSKU => table.GetText("sku");
    public string spriteName => table.GetText("sprite");
    public ProductType productType => (ProductType)table.GetInt("productType");

    /// <summary>It is given once for a click, and not sold.</summary>
    public bool isFacebookLike => table.GetBool("isfbl");

    public string facebookPageId => table.GetText("fbpid");
    public bool IsBig => table.GetBool("Big");
    public bool IsGold => table.GetBool("IsGold");
    public bool IsSilver => table.GetBool("IsSilver");

    /// <summary>The coin shop lists it.</summary>
    public bool view => table.GetBool("view", true);

    // Only a pack with a window of its own has these. All but the id and the percentage are terms.

    public string ID => OfPack("ID");
    public string TitleTerm => OfPack("TitleTerm");
    public string CitizenDescription => OfPack("CitizenDescription");
    public string Benefit => OfPack("Benefit");
    public string Percent => OfPack("Percent");
    public string BuyFor => OfPack("BuyFor");

    bool IsPack => table.Has("CitizenDescription");

    public bool HasBoosters => storeRewards.Any(line => line.Reward <= StoreReward.Bonus_sladge);

    /// <summary>Of its first line of that kind; 0 without one.</summary>
    public int GetRewardCount(StoreReward kind) => storeRewards.FirstOrDefault(line => line.Reward == kind).countS;

    /// <summary>For an editor: the offer with which a new one begins.</summary>
    public static Coins Init()
    {
        var draft = new Table();
        foreach (string key in required.Concat(requiredOfPack)) draft[key] = "";
        return new(draft.With(new()
        {
            ["Rewards"] = InitReward().ConvertAll(object? (line) => line.ToHashtable()),
            ["cost"] = "0.99$",
            ["sku"] = "Empty",
            ["CitizenDescription"] = "Дед плохого не посоветует", // "Grandpa gives no bad advice"
            ["Benefit"] = "Выгода", // "You save"
            ["Percent"] = "300",
            ["BuyFor"] = "Купить за", // "Buy for"
        }));
    }

    /// <summary>With every key, also those that were left out when it was read.</summary>
    public Table ToHashtable() => new()
    {
        ["Rewards"] = storeRewards.Select(object? (line) => line.ToHashtable()).ToList(),
        ["okp"] = okPrice,
        ["cost"] = cost,
        ["dest"] = descriptionTerm,
        ["sku"] = inAppPurchaseSKU,
        ["sprite"] = spriteName,
        ["isfbl"] = isFacebookLike,
        ["fbpid"] = facebookPageId,
        ["Big"] = IsBig,
        ["IsGold"] = IsGold,
        ["IsSilver"] = IsSilver,
        ["productType"] = (int)productType,
        ["view"] = view,
        ["CitizenDescription"] = CitizenDescription,
        ["Benefit"] = Benefit,
        ["Percent"] = Percent,
        ["BuyFor"] = BuyFor,
        ["ID"] = ID,
        ["TitleTerm"] = TitleTerm,
    };

    string OfPack(string key) => IsPack ? table.GetText(key) : "";
}
