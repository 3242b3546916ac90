/*
 * Checks what the game reports to analytics, and how achievements count play time and days.
 * AnalyticsTests is itself the analytics port: the game's calls land in its two lists, events and
 * attributions, which the tests compare as text. AnalyticsFiles is tested on its own, by reading
 * back the files it writes. PlatformAchievementTests adds an Achievements component to a bare
 * scene and moves the clock with Play or Skip.
 */
using System.Text;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;

namespace SparkVale.Game.Tests.Online;

public sealed class AnalyticsTests : PlayedGame, IAnalytics
{
    readonly List<string> events = [], attributions = [];

    /// <summary>
    /// Set in the constructor, so that the port is in place before a test starts the game.
    /// </summary>
    public AnalyticsTests() => OwnPorts = ports => ports with { Analytics = this };

    /// <summary>
    /// Quotes are dropped to keep the expected texts readable, so the text "2" and the number 2
    /// look alike in these lists.
    /// </summary>
    void IAnalytics.ReportEvent(string name, Table parameters) => events.Add(name + Json.Write(parameters).Replace("\"", ""));
    void IAnalytics.ReportError(string name, string stackTrace) => events.Add(name);
    void IAnalytics.TrackAttribution(string name, Table values) => attributions.Add(name + Json.Write(values).Replace("\"", ""));

    [Fact]
    public void A_start_and_a_level_are_reported_under_their_names()
    {
        Start();
        SkipToLevel(2);
        // Single also fails when the start is reported twice.
        Assert.Equal("CityEvent{InitGameState:{premiumCoin:300,gameCoin:400}}", Assert.Single(events, line => line.Contains("InitGameState")));
        Assert.Contains(events, line => line.StartsWith("Match3Events{1:{StartGame:{FirstTarget:", StringComparison.Ordinal));
        Assert.Contains("StartGame{1:}", attributions);
    }

    [Fact]
    public void A_change_of_skin_is_reported()
    {
        string kinds = File.ReadAllText(Path.Combine(ShippedData.Folder("content"), "town/objects.json"));
        // The bench needs a possible skin for the panel to offer its button. The replacement
        // relies on the exact spacing in the shipped file; if that changes, nothing is replaced
        // and the button is missing.
        OverrideContent("town/objects.json", kinds
            .Replace("""{"identifier": "d_bench",""", """{"identifier": "d_bench", "possibleSkins": ["d_bench"],"""));
        Start(Profiles.AtLevel(10));
        var map = Game.Town.Map;
        map.BuildReward(map.Content.FindObject("d_bench")!, 42, 72, level: 1, isNewCitizen: false, isInvisible: false).Select.Select();
        Pass(1);
        Click(Game.Hud.BottomPanel.GetButton("d_bench")!);
        WaitUntilNoHolds();
        Assert.Equal($"CityEvent{{Restore:{{Name:d_bench,Quest:{Analytics.Quest},Status:Success}}}}", events[^1]);
    }

    /// <summary>
    /// A null means that no attribution is expected. Each row is tagged twice, first for an
    /// ordinary player and then for one in an A/B test, where only the row with true is still
    /// attributed.
    /// </summary>
    [Theory]
    [InlineData("Match3Events", "7", """{"FinishGame":{"LevelSessionID":"s"}}""", "FinishGame{7:}", false)]
    [InlineData("Match3Events", "7", """{"StartGame":{}}""", null, false)]
    [InlineData("Tutorial", "3", "\"2\"", "Tutorial{3:}", false)]
    [InlineData("Match3Events", "7", """{"BuyPremiumCoinM3":{"AppPurchaseSKU":"s","AppPurchasePrice":"2"}}""",
        "BuyPremiumCoin{currency:USD,revenue:2,quantity:1,s:}", true)]
    [InlineData("CityEvent", "BuyPremiumCoin", """{"AppPurchaseSKU":"s","AppPurchasePrice":2}""", null, false)]
    [InlineData("CityEvent", "endgame", """{"AppPurchaseSKU":"s","AppPurchasePrice":"2"}""", null, false)]
    public void Some_events_are_attributed_and_of_a_tester_only_payments(string category, string sub,
        string attributes, string? attributed, bool forTesterToo)
    {
        Launch();
        Analytics.TagEvent(category, sub, Json.Parse(attributes));
        Assert.Equal(attributed, attributions.SingleOrDefault());

        // SingleOrDefault throws on two entries, so the first round has to be cleared away.
        attributions.Clear();
        ABTestingData.Instance.AddUserData(ABTestingData.FilterType.AbTestId, "1");
        ABTestingData.Instance.AddUserData(ABTestingData.FilterType.AbTestName, "Autumn");
        Analytics.TagEvent(category, sub, Json.Parse(attributes));
        Assert.StartsWith($"Autumn{{{category}:{{{sub}:", events[^1]);
        Assert.Equal(forTesterToo ? attributed : null, attributions.SingleOrDefault());
    }

    [Fact]
    public void A_developers_file_keeps_whole_lines_and_the_newest()
    {
        var files = new AnalyticsFiles(Files, () => Wall);
        // Writes about 200000 characters, so that the oldest lines have to make room.
        for (int i = 0; i < 40; i++) files.ReportError($"{i}", new string('x', 5000));
        byte[] contents = Files.Read(AnalyticsFiles.Events)!;
        var lines = Encoding.UTF8.GetString(contents).TrimEnd().Split('\n').Select(line => (Table)Json.Parse(line)!).ToArray();
        // A line is a little over 5000 bytes, so the file may fall short of the limit by about one
        // line: no more is dropped than needed. That every line parsed above shows none was cut in
        // two.
        Assert.InRange(contents.Length, AnalyticsFiles.Largest - 5100, AnalyticsFiles.Largest);
        Assert.Equal("39", lines[^1]["error"]);

        files.TrackAttribution("paid", []);
        files.ReportEvent("won", []);
        Assert.Contains("won", Encoding.UTF8.GetString(Files.Read(AnalyticsFiles.Events)!));
        Assert.Equal("paid", ((Table)Json.Parse(Encoding.UTF8.GetString(Files.Read(AnalyticsFiles.Attributions)!))!)["event"]);
    }
}

public sealed class PlatformAchievementTests : PlayedScene
{
    /// <summary>
    /// A day counts once it has two increments, and three such days in a row complete it.
    /// </summary>
    readonly Achievement daily = new("daily", count: 3, perDayCount: 2);

    public override void Start()
    {
        base.Start();
        State.Player.Synchronized = true;
        // The component must be in the context and the scene before Initialize. A test may call
        // Start again to play a restart.
        Scene.Root.Add(Context.Current.Add(new Achievements([Achievements.PlayTwoDays, daily]))).Initialize();
        Advance();
    }

    void Play(double hours)
    {
        Skip(TimeSpan.FromHours(hours));
        Prefs.SaveChanged();
    }

    [Fact]
    public void Hours_played_count_once_each_and_not_while_the_game_is_paused()
    {
        Start();
        // Seven half hours are 3.5 hours, of which the three whole ones count.
        for (int half = 0; half < 7; half++) Play(0.5);
        Scene.Pause(true);
        Scene.Pause(false);
        Play(9);
        Start();
        Assert.Equal(3, Achievements.PlayTwoDays.earnedCount);
        // Brings the 3 hours to 48, and a completed achievement is no longer found.
        Play(45);
        Assert.Null(Achievements.GetAchievement("play_2_days"));
    }

    [Fact]
    public void What_was_played_before_a_profile_was_ready_is_not_counted_for_it()
    {
        Start();
        Skip(TimeSpan.FromSeconds(50));
        // Initializing again starts the count afresh, so only the 20 seconds after it belong to
        // the profile, not all 70.
        Context.Current.Get<Achievements>().Initialize();
        Skip(TimeSpan.FromSeconds(20));
        Assert.Equal(20, State.Player.Get<Table>("achievements")!.GetNumber("playtime"), tolerance: 1);
    }

    /// <summary>
    /// Nine in one day are still one day. A day with none or only one breaks the run, so 2, 1, 2, 2
    /// earns 2, and five full days stop at the count of 3.
    /// </summary>
    [Theory]
    [InlineData(new[] { 2, 2 }, 2), InlineData(new[] { 9 }, 1), InlineData(new[] { 2, 0, 2 }, 1), InlineData(new[] { 2, 1, 2, 2 }, 2)]
    [InlineData(new[] { 2, 2, 2, 2, 2 }, 3)]
    public void A_daily_one_is_its_longest_run_of_days(int[] amounts, int earned)
    {
        Start();
        foreach (int amount in amounts)
        {
            for (int i = 0; i < amount; i++) Achievements.Increment(daily.id, 1);
            Play(24);
        }
        Assert.Equal(earned, daily.earnedCount);
    }
}
