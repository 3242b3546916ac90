using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>What is told about the town; the names go out as they stand.</summary>
public enum CityEventCategory : byte
{
    StartGame, Button, Quest, InitGameState, BuyDecoration, UpdateBuilding, BuyHealth, BuyDust, BuyNoDustWindow, BuyPremiumCoin,
    Restore, Remove, MillDust,
}

public static class Analytics
{
    public static void SendCityAnalytic(CityEventCategory categoryName, Table eventData) =>
        Context.Current.Get<IAnalytics>().TagEvent("CityEvent", categoryName.ToString(), eventData);
}
