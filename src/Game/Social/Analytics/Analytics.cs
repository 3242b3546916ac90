using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>The names of both kinds of category go out as they stand.</summary>
public enum AnalyticsCategory : byte { Match3Events, CityEvent, Tutorial }

public enum CityEventCategory : byte
{
    StartGame, Button, Quest, InitGameState, BuyDecoration, UpdateBuilding, BuyHealth, BuyDust, BuyNoDustWindow, BuyPremiumCoin,
    Restore, Remove, MillDust,
}

/// <summary>The one door through which the game reports what the player does.</summary>
public static class Analytics
{
    /// <summary>
    /// What a <see cref="CityEventCategory.Quest"/> event says of its quest. Reports have always had a Cyrillic first letter in the second.
    /// </summary>
    public const string QuestTaken = "Take", QuestCompleted = "\u0421omplete";

    /// <summary>At which the player is.</summary>
    public static string Quest => IStory.Instance.CurrentQuestId ?? "endgame";

    static IAnalytics Service => Context.Current.Get<IAnalytics>();

    /// <summary>The events of a tester go under the name of their trial.</summary>
    public static void TagEvent(string categoryName, string subCategoryName, object? attributes)
    {
        var (name, parameters) = (categoryName, new Table { [subCategoryName] = attributes });
        if (ABTestingData.Instance is { IsAbTester: true } trial) (name, parameters) = (trial.AbTestName, new Table { [categoryName] = parameters });
        Service.ReportEvent(name, parameters);
        AttributionManager.Track(Service, name, subCategoryName, attributes);
    }

    public static void TagError(string name, string stackTrace) => Service.ReportError(name, stackTrace);

    public static void SendMatch3Analytic(string levelId, Table eventData) => TagEvent(nameof(AnalyticsCategory.Match3Events), levelId, eventData);

    public static void SendCityAnalytic(CityEventCategory categoryName, Table eventData) => SendCityAnalytic($"{categoryName}", eventData);

    /// <summary>Under a quest's id in place of a category, as the coin packs of the town are.</summary>
    public static void SendCityAnalytic(string questId, Table eventData) => TagEvent(nameof(AnalyticsCategory.CityEvent), questId, eventData);

    /// <summary>What the player has done in an area of the interface: "Store" and "enter", "Leaderboard" and "travel".</summary>
    public static void SendButton(string area, object action) =>
        SendCityAnalytic(CityEventCategory.Button, new() { [area] = new Table { [Quest] = action } });

    /// <param name="step">The number of the step that has been passed.</param>
    public static void SendTutorialAnalytic(string tutorialId, int step) =>
        TagEvent(nameof(AnalyticsCategory.Tutorial), tutorialId, ServerUtils.Text(step));

    public static void SendUserResources(CityEventCategory categoryName, int premiumCoin, int gameCoin) =>
        SendCityAnalytic(categoryName, new() { ["premiumCoin"] = ServerUtils.Text(premiumCoin), ["gameCoin"] = ServerUtils.Text(gameCoin) });

    /// <summary>What a player owns as they go into a level.</summary>
    public static void SendCityLevelEvent(CityEventCategory categoryName, string levelName, GameState player) => SendCityAnalytic(categoryName, new()
    {
        [levelName] = new Table
        {
            ["premiumCoin"] = player.PremiumCurrency,
            ["gameCoin"] = player.GameCurrency,
            ["StartBonuses"] = new Table
            {
                ["First"] = player.FirstStartingBonusCount,
                ["Second"] = player.SecondStartingBonusCount,
                ["Third"] = player.ThirdStartingBonusCount,
            },
            ["InGameBonuses"] = new Table { ["Hammer"] = player.BombBonusCount },
        },
    });
}
