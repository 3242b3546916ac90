using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops.Store;

/// <summary>
/// The store of the desktop edition. It takes no money but time: the larger a pack, the longer there is none after it. What is sold once
/// waits for nothing. Its receipts, and the transactions that the game has not confirmed yet, are kept on the device.
/// </summary>
public sealed class FreeStore : IPurchases
{
    const string ReceiptsKey = "store-receipts", PendingKey = "store-pending";

    /// <summary>So many take a day. A booster takes one, too.</summary>
    const int CoinsOfDay = 25;

    IStoreListener listener = null!;
    IReadOnlyList<ProductDefinition> products = [];

    /// <summary>For tests that buy one pack after another.</summary>
    public bool IsNeverEmpty { get; init; }

    /// <summary>Hours until this store has packs again; 0 while it has some, and in any other store.</summary>
    public static int HoursToDelivery => Context.Current.Get<IPurchases>() is FreeStore { IsNeverEmpty: false } ? Delivery.HoursLeft : 0;

    public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
    {
        (this.listener, this.products) = (listener, products);
        Context.Current.Get<State>().Forgotten += Forget;
        Delivery.NotePassed();
        listener.OnInitialized();
        var pending = Read(PendingKey);
        foreach (string transaction in pending.Keys.OfType<string>().ToArray()) Deliver(pending.GetText(transaction), transaction);
    }

    public ProductMetadata? Find(string product) =>
        Definition(product) == null ? null : new(Price(product), IsAvailable: true, HasReceipt: Read(ReceiptsKey).Has(product));

    public void Buy(string product)
    {
        if (Days(product) is not (> 0 and var days)) Sell(product);
        else if (HoursToDelivery is > 0 and var left)
        {
            AlertMessage.Show(Terms.Text("ui_store_empty", Delivery.When(left)));
            listener.OnPurchaseFailed(product, PurchaseFailureReason.UserCancelled);
        }
        else DialogsManager.Get<StoreSheet>().Ask(product, Delivery.When(days * Delivery.HoursOfDay), isTaken =>
        {
            if (isTaken) Sell(product);
            else listener.OnPurchaseFailed(product, PurchaseFailureReason.UserCancelled);
        });
    }

    string Price(string product) => Days(product) is not (> 0 and var days) ? Terms.Text("ui_store_free")
        : HoursToDelivery is > 0 and var left ? Delivery.When(left)
        : Terms.Counted("ui_store_price", days);

    /// <summary>For which there are no packs after this one.</summary>
    int Days(string product) => Definition(product)?.Type != ProductType.Consumable ? 0
        : GameCoinsConfig.Instance.GetModelBySku(product)!.storeRewards.Sum(line => line.Reward switch
        {
            RewardBase.StoreReward.coin => (line.countS + CoinsOfDay - 1) / CoinsOfDay,
            <= RewardBase.StoreReward.Bonus_sladge => line.countS,
            _ => 0,
        });

    void Sell(string product)
    {
        string transaction = Entropy.NewGuid().ToString("N");
        Write(PendingKey, transaction, product);
        if (Definition(product)?.Type != ProductType.Consumable) Write(ReceiptsKey, product, transaction);
        Prefs.SaveChanged();
        Deliver(product, transaction);
    }

    void Deliver(string product, string transaction)
    {
        if (Days(product) is > 0 and var days && !IAPManager.IsPaid(transaction)) Delivery.Begin(days); // reaches the disk together with the goods
        if (!listener.ProcessPurchase(product, transaction)) return;
        Read(PendingKey).Remove(transaction);
        Prefs.Platform.MarkAsDirty();
    }

    ProductDefinition? Definition(string product) => products.FirstOrDefault(known => known.Id == product);

    static Table Read(string key) => Prefs.Platform.Get<Table?>(key, null) ?? [];
    static void Write(string key, string entry, string value) => Prefs.Platform.Set(key, Read(key).With(new() { [entry] = value }));

    static void Forget()
    {
        Prefs.Platform.DeleteKey(ReceiptsKey);
        Prefs.Platform.DeleteKey(PendingKey);
    }
}
