using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>What the server is told about the player to choose a trial for them, and in which trial they are.</summary>
public sealed class ABTestingData
{
    /// <summary>The names are the keys of the store and of the request.</summary>
    public enum FilterType
    {
        LastDateEntryGame, ApplicationVersion, DateStartGame, IsNewUser, LastCompleteQuest, BuyPremiumCoinCount, AbTestId, AbTestName,
        TypeOperatingSystem,
    }

    /// <summary>What the server's filters know this game by, on every system.</summary>
    public const string GetOS = "Android";

    const string VersionKey = "ABTestVersionApp", CachedQuests = "default_quests.json";

    /// <summary>Those that the game reads.</summary>
    static readonly string[] fileTypes = ["CONFIG", "LEVEL"];

    public static ABTestingData Instance => Context.Current.Get(static () => new ABTestingData());

    public Prefs.Data TestingData { get; } = Prefs.Load("ABTestingData");

    public bool IsAbTester => Has(FilterType.AbTestId);
    public string AbTestId => TestingData.Get(nameof(FilterType.AbTestId), "");
    public string AbTestName => TestingData.Get(nameof(FilterType.AbTestName), "");

    static IFiles Files => Context.Current.Get<IFiles>();

    /// <summary>Whole seconds since 1970.</summary>
    internal static int Now => (int)GameTime.OnDevice(Context.Current.Get<Scene>().Clock);

    /// <summary>Whether it lies in one of these folders. A file of another type would be read by nobody, and stay for ever.</summary>
    public static bool IsRead(string file) => fileTypes.Any(type => file.StartsWith($"{FolderOf(type)}/", StringComparison.Ordinal));

    /// <summary>Where the files of a type lie in the player's folder.</summary>
    public static string FolderOf(string type) => $"ab_testing_{type}s";

    public void AddUserData(FilterType key, object value) => TestingData.Set($"{key}", value);

    /// <summary>Counting begins with the first reading of the filters.</summary>
    public void AddBuyPremiumCoin() => AddUserData(FilterType.BuyPremiumCoinCount, TestingData.Get(nameof(FilterType.BuyPremiumCoinCount), -1) + 1);

    public void ClearUserData() => TestingData.DeleteAll();

    public void ClearABTestFiles()
    {
        foreach (string type in fileTypes) Try(() => Files.DeleteFolder(FolderOf(type)));
    }

    public void ClearAbTestData()
    {
        TestingData.DeleteKey(nameof(FilterType.AbTestId));
        TestingData.DeleteKey(nameof(FilterType.AbTestName));
    }

    /// <summary>Brings the filters up to date, and returns the store's own table.</summary>
    public Table GetTestingData()
    {
        AddUserData(FilterType.ApplicationVersion, Version.Application);
        if (!Has(FilterType.DateStartGame)) AddUserData(FilterType.DateStartGame, Now);
        AddUserData(FilterType.IsNewUser, Has(FilterType.IsNewUser) ? 0 : 1);
        if (!Has(FilterType.BuyPremiumCoinCount)) AddUserData(FilterType.BuyPremiumCoinCount, 0);
        if (!Has(FilterType.TypeOperatingSystem)) AddUserData(FilterType.TypeOperatingSystem, GetOS);
        return TestingData.GetData();
    }

    /// <summary>The files of a trial were made for one version of the game. Called before any configuration is read.</summary>
    public void LeaveOutdatedTrial()
    {
        if (Prefs.Platform.Get(VersionKey, "") == Version.Application) return;
        LeaveTrial();
        AddUserData(FilterType.ApplicationVersion, Version.Application);
        Prefs.Platform.Set(VersionKey, Version.Application);
    }

    public void LeaveTrial()
    {
        ClearABTestFiles();
        ClearAbTestData();
        Delete(CachedQuests);
    }

    internal static void Delete(string file) => Try(() => Files.Delete(file));

    /// <summary>A folder that cannot be changed is no reason to keep the player from the game.</summary>
    static void Try(Action change)
    {
        try { change(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warning(error.Message); }
    }

    bool Has(FilterType key) => TestingData.HasKey($"{key}");
}
