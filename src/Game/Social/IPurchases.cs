namespace SparkVale.Game.Social;

/// <summary>The numbers stand in the configuration of the offers.</summary>
public enum ProductType { Consumable, NonConsumable, Subscription }

public enum InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

/// <summary>The names go out with the analytics.</summary>
public enum PurchaseFailureReason { PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, UserCancelled, PaymentDeclined, Unknown }

/// <param name="Id">The game's name for it.</param>
/// <param name="StoreId">Its name in the store that is called <paramref name="Store"/>.</param>
public sealed record ProductDefinition(string Id, ProductType Type, string Store, string StoreId);

/// <summary>What the store says of a product now.</summary>
/// <param name="Price">As the player reads it.</param>
public sealed record ProductMetadata(string Price, bool IsAvailable, bool HasReceipt);

/// <summary>The store in which coins are bought. It answers on the main thread, at once or in a later frame.</summary>
public interface IPurchases
{
    /// <summary>The name of the running platform, by which the products' store ids are chosen.</summary>
    string Platform => OperatingSystem.IsMacOS() ? "OSXEditor" : "WindowsEditor";

    void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products);

    /// <summary>Null for a product that it does not know.</summary>
    ProductMetadata? Find(string product);

    void Buy(string product);
}

public interface IStoreListener
{
    void OnInitializeFailed(InitializationFailureReason reason);

    /// <summary>A store may deliver a transaction more than once, and long after it was asked for.</summary>
    /// <returns>True when the goods are safe with the player. Otherwise the store delivers them again at the next start.</returns>
    bool ProcessPurchase(string product, string transaction);

    void OnPurchaseFailed(string product, PurchaseFailureReason reason);
    void OnInitialized();
}

/// <summary>Never gets ready, so nothing is offered.</summary>
public sealed class NoPurchases : IPurchases
{
    public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products) { }
    public ProductMetadata? Find(string product) => null;
    public void Buy(string product) { }
}
