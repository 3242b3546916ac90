using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops.Store;

/// <summary>
/// Talks to the store, one purchase at a time. Whatever it delivers is credited here, asked for or not, and its transaction is noted in the
/// same write of the profile. Only then does the store hear that it is done: so nothing is lost, and nothing is paid twice.
/// </summary>
public sealed class IAPManager : Singleton<IAPManager>, IStoreListener
{
    /// <summary>In the profile: the product of each transaction that has been credited.</summary>
    const string PaidKey = "paidTransactions";

    const string NoPrice = "---";

    sealed record Order(string Product, Action<Payout> Completed, Action<PurchaseFailureReason> Failed);

    ProductDefinition[] products = [];
    Order? underWay;
    bool hasStarted, isInitialized;

    static IPurchases Store => Context.Current.Get<IPurchases>();
    static Table Paid => State.Player.Get<Table?>(PaidKey, null) ?? [];

    /// <summary>The player has its goods. A store may deliver it once more all the same.</summary>
    internal static bool IsPaid(string transaction) => Paid.Has(transaction);

    public bool IsInitialized() => isInitialized;
    public bool AvailableToPurchase(string productId) => GetProductMetadata(productId) is { IsAvailable: true };
    public ProductMetadata? GetProductMetadata(string productId) => isInitialized ? Store.Find(productId) : null;
    public string GetFormattedPrice(string productId) => GetProductMetadata(productId)?.Price ?? NoPrice;

    /// <summary>The store has a receipt for it, or it is sold once and the profile has been paid for it.</summary>
    public bool ItemBought(string productId) => GetProductMetadata(productId) is { HasReceipt: true }
        || GameCoinsConfig.Instance.GetModelBySku(productId)?.productType != ProductType.Consumable && Paid.Any(paid => productId.Equals(paid.Value));

    /// <summary>Once a run, when the player's profile is there: the store may deliver at once what an earlier run has left.</summary>
    public void Start()
    {
        if (hasStarted) return;
        hasStarted = true;
        Log.Info("IAPManager: Start");
        Connect();
    }

    /// <summary>Tries the store again, unless it is ready.</summary>
    public void Connect()
    {
        if (!isInitialized && GameCoinsConfig.Instance.List.Count > 0) InitializePurchasing();
    }

    public void InitializePurchasing()
    {
        if (isInitialized)
        {
            Log.Error("IAPManager: no Initialization occured: IAPManager");
            return;
        }
        Store.Initialize(this, products = [.. GameCoinsConfig.Instance.List.Select(CreateProduct)]);
    }

    static ProductDefinition CreateProduct(Coins offer)
    {
        string store = IAPconfig.GetCurrentPlatform(Store.Platform);
        string storeId = IAPconfig.Instance.GetPlatformSKUID(offer.inAppPurchaseSKU, store);
        if (storeId == "") Log.Error("IAPManager: platformSkuID not found");
        return new(offer.inAppPurchaseSKU, offer.productType, store, storeId);
    }

    /// <summary>At most one of the two callbacks comes, once. A purchase that cannot begin fails at once.</summary>
    /// <param name="onComplete">The goods are credited and saved. Whoever bought them shows the payout, and reports and counts the purchase.</param>
    public void BuySubscription(string productId, Action<Payout> onComplete, Action<PurchaseFailureReason> onFailed)
    {
        if (underWay != null) onFailed(PurchaseFailureReason.ExistingPurchasePending);
        else if (!isInitialized)
        {
            Log.Error("IAPManager: BuyProductID FAIL. Not initialized.");
            onFailed(PurchaseFailureReason.PurchasingUnavailable);
        }
        else if (!AvailableToPurchase(productId))
        {
            Log.Error("IAPManager: BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
            onFailed(PurchaseFailureReason.ProductUnavailable);
        }
        else
        {
            Log.Info($"IAPManager: Purchasing product asychronously: '{productId}'");
            underWay = new(productId, onComplete, onFailed);
            Store.Buy(productId);
        }
    }

    public void OnInitialized()
    {
        Log.Info("IAPManager: OnInitialized: PASS");
        isInitialized = true;
    }

    public void OnInitializeFailed(InitializationFailureReason reason)
    {
        Log.Error("IAPManager: Billing failed to initialize!");
        Log.Error(reason switch
        {
            InitializationFailureReason.PurchasingUnavailable => "IAPManager: Billing disabled!",
            InitializationFailureReason.NoProductsAvailable => "IAPManager: No products available for purchase!",
            _ => "IAPManager: Is your App correctly uploaded on the relevant publisher console?",
        });
    }

    public bool ProcessPurchase(string product, string transaction)
    {
        Log.Info($"IAPManager: ProcessPurchase: PASS. Product: '{product}'");
        if (GameCoinsConfig.Instance.GetModelBySku(product) is not { } offer)
        {
            Log.Error($"IAPManager: ProcessPurchase: FAIL. Unrecognized product: '{product}'");
            return false; // a later configuration may know it
        }
        if (!IsPaid(transaction)) Credit(offer, transaction);
        return !Prefs.IsSavingFailed;
    }

    void Credit(Coins offer, string transaction)
    {
        var payout = Payout.Give(Node, offer.storeRewards.Select(Award.Of),
            notePaid: () => State.Player.Set(PaidKey, Paid.With(new() { [transaction] = offer.inAppPurchaseSKU })));
        if (underWay is { } order && order.Product == offer.inAppPurchaseSKU)
        {
            underWay = null;
            Log.Guard(order.Completed, payout);
        }
        else
        {
            ABTestingData.Instance.AddBuyPremiumCoin();
            TellOfLateGoods(payout);
        }
    }

    /// <summary>For goods that come when their shop is closed.</summary>
    internal static void TellOfLateGoods(Payout payout)
    {
        payout.Dispose();
        AlertMessage.Notify(Terms.Text("ui_store_arrived"));
    }

    public void OnPurchaseFailed(string product, PurchaseFailureReason reason)
    {
        string? storeId = Array.Find(products, known => known.Id == product)?.StoreId;
        string news = $"IAPManager: OnPurchaseFailed: FAIL. Product: '{storeId}', PurchaseFailureReason: {reason}";
        if (reason == PurchaseFailureReason.UserCancelled) Log.Info(news); // the player has only changed their mind
        else Log.Error(news);
        var order = underWay;
        underWay = null;
        Log.Guard(order?.Failed, reason);
        if (reason == PurchaseFailureReason.Unknown) MessageBox.Show(MessageBox.Error.ConnectionProblem, null);
    }
}
