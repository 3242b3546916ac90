namespace SparkVale.Game;

/// <summary>All features of the game, in the order in which they hear of each moment and greet the player.</summary>
public static class Features
{
    public static IFeature[] All() =>
    [
        new DevTools.DevToolsFeature(), // first, so that its log hears the others being installed
        new Shell.SavesFeature(),
        new Server.ServerFeature(), // before all who read a configuration that a trial may replace
        new SparkVale.Quests.StoryFeature(),
        new SparkVale.Quests.StoryWindowsFeature(),
        new SparkVale.Quests.QuestObjectsFeature(),
        new Citizens.CitizensFeature(),
        new Board.BoardFeature(),
        new TownMap.TownBooksFeature(),
        new TownMap.Panels.TownWindowsFeature(),
        new Settings.SettingsFeature(),
        new Hud.HudFeature(),
        new TownMap.Buildings.HousesFeature(),
        new Ranks.RanksFeature(),
        new Daily.DailyFeature(),
        new Tutorials.TutorialsFeature(),
        new Shops.ShopsFeature(),
        new Events.EventsFeature(),
        new Finisher.FinisherFeature(),
        new Collections.CollectionsFeature(),
        new Library.LibraryFeature(),
        new SparkVale.Quests.AchievementsFeature(),
        new Desires.DesiresFeature(),
        new Offers.OffersFeature(),
        new Mail.MailFeature(),
        new Leaderboard.LeaderboardFeature(),
        new Rating.RatingFeature(),
        new Accounts.AccountsFeature(),
        new Social.SocialFeature(),
    ];
}
