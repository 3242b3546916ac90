using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>Which events also tell what has come of an installation: a level's start and end, a step of a tutorial, a payment.</summary>
static class AttributionManager
{
    /// <summary>By this name the service knows the game. A service that wants a key brings its own.</summary>
    const string Package = "SparkVale";

    public static void Start(IAnalytics service) => service.StartAttribution(Package);

    /// <param name="name">For a tester it is the trial's, so only their payments count.</param>
    public static void Track(IAnalytics service, string name, string subCategory, object? attributes)
    {
        var table = attributes as Table ?? [];
        if (name == nameof(AnalyticsCategory.Tutorial)) service.TrackAttribution("Tutorial", new() { [subCategory] = "" });
        if (name == nameof(AnalyticsCategory.Match3Events))
            foreach (string moment in (string[])["StartGame", "FinishGame"])
                if (table[moment] is Table level && level.Has("LevelSessionID")) service.TrackAttribution(moment, new() { [subCategory] = "" });

        var purchase = subCategory == nameof(CityEventCategory.BuyPremiumCoin) ? table : table["BuyPremiumCoinM3"] as Table;
        if (purchase?["AppPurchaseSKU"] is string product && purchase["AppPurchasePrice"] is string price)
            service.TrackAttribution("BuyPremiumCoin", new() { ["currency"] = "USD", ["revenue"] = price, ["quantity"] = "1", [product] = "" });
    }
}
