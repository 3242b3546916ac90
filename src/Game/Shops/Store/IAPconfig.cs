using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops.Store;

/// <summary>Under which id each store knows a product.</summary>
public sealed class IAPconfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "default-products";

    /// <summary>The store of each platform, which is also the key of its ids.</summary>
    static readonly Dictionary<string, string> platforms = new()
    {
        ["Android"] = "GooglePlay",
        ["IPhonePlayer"] = "AppleAppStore",
        ["WindowsEditor"] = "WindowsEditor",
        ["OSXEditor"] = "OSXEditor",
    };

    readonly Table[] products = [.. data.GetAll<Table>("IDProduct")];

    public static IAPconfig Instance => LoadOnce(Name, data => new IAPconfig(data));

    /// <summary>The name of the platform's store; empty for a platform without one.</summary>
    public static string GetCurrentPlatform(string platform)
    {
        if (platforms.TryGetValue(platform, out string? store)) return store;
        Log.Error($"can't find platformname '{platform}'");
        return "";
    }

    /// <summary>Empty when the product has no id in that store.</summary>
    public string GetPlatformSKUID(string product, string store) => Array.Find(products, ids => ids.GetText("ID") == product)?.GetText(store) ?? "";
}
