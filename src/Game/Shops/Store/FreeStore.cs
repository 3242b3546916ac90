using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;

namespace SparkVale.Game.Shops.Store;

/// <summary>
/// The store of the desktop edition. It takes no money and says so. Its receipts, and the transactions that the game has not confirmed yet,
/// are kept on the device.
/// </summary>
public sealed class FreeStore : IPurchases
{
    const string ReceiptsKey = "store-receipts", PendingKey = "store-pending";

    IStoreListener listener = null!;
    IReadOnlyList<ProductDefinition> products = [];

    public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
    {
        (this.listener, this.products) = (listener, products);
        Context.Current.Get<State>().Forgotten += Forget;
        listener.OnInitialized();
        var pending = Read(PendingKey);
        foreach (string transaction in pending.Keys.OfType<string>().ToArray()) Deliver(pending.GetText(transaction), transaction);
    }

    public ProductMetadata? Find(string product) =>
        Definition(product) == null ? null : new(Terms.Text("ui_store_free"), IsAvailable: true, HasReceipt: Read(ReceiptsKey).Has(product));

    public void Buy(string product) => DialogsManager.Get<StoreSheet>().Ask(product, isTaken =>
    {
        if (isTaken) Sell(product);
        else listener.OnPurchaseFailed(product, PurchaseFailureReason.UserCancelled);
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
