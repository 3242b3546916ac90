using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Social;

/// <summary>What is told about the town; the names go out as they stand.</summary>
public enum CityEventCategory : byte
{
    StartGame, Button, Quest, InitGameState, BuyDecoration, UpdateBuilding, BuyHealth, BuyDust, BuyNoDustWindow, BuyPremiumCoin,
    Restore, Remove, MillDust,
}

public static class Analytics
{
    /// <summary>At which the player is.</summary>
    public static string Quest => Context.Current.Get<GameQuestsManager>().CurrentQuest?.ID ?? "endgame";

    public static void SendCityAnalytic(CityEventCategory categoryName, Table eventData) =>
        Context.Current.Get<IAnalytics>().TagEvent("CityEvent", categoryName.ToString(), eventData);
}
