/*
 * Checks trials, in which the server hands out configuration and level files that stand in for the
 * shipped ones. Offer puts the files on the server and starts the trial, the game joins it when it
 * starts, and InUse tells which files are in effect. The tests then discard the trial, restart,
 * change the version or send files that are damaged or badly named. They look at both the joined
 * state and the files in the home folder.
 */
using System.Text;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Ranks;
using SparkVale.Game.Server;
using SparkVale.Game.Shops.Store;
using SparkVale.StandIn;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Online;

public sealed class TrialTests : OnlineTest
{
    /// <summary>
    /// A single pack of 7 is the mark by which InUse recognises the trial's price list.
    /// </summary>
    const string Config = GameCurrencyConfig.Name, OnePack = """{"data":[{"amount":7,"cost":1}]}""";

    static ABTestingData Trial => ABTestingData.Instance;

    /// <summary>
    /// The conditions sent with the latest request for a trial. It changes with the next request,
    /// so read it before asking again.
    /// </summary>
    Table Filters => (Table)Json.Parse(Server.Last("check_ab_testing")["filters"])!;

    /// <summary>
    /// The files go first and the start comes last, so the trial is complete when the game asks.
    /// Names are escaped because some hold dots, slashes or spaces.
    /// </summary>
    void Offer(params (string Type, string Name, string Text)[] files)
    {
        foreach (var (type, name, text) in files)
            Server.Order($"trial/file?type={type}&name={Uri.EscapeDataString(name)}", Encoding.UTF8.GetBytes(text));
        Server.Order("trial/start?name=Autumn");
    }

    static string Shipped(string level) => ShippedText($"Match3Levels/{level}");
    static string ShippedText(string name) => ShippedData.Text($"{name}.json");

    /// <summary>
    /// The list pattern matches only one pack with amount 7. A level counts as replaced when it
    /// carries a file name.
    /// </summary>
    static (bool Config, bool Level) InUse =>
        (GameCurrencyConfig.Instance.List is [{ amount: 7 }], !string.IsNullOrEmpty(LevelSource.Load("1")!.FileName));

    [Fact]
    public void A_trial_replaces_a_configuration_and_a_level_until_it_is_discarded()
    {
        // Level 1 gets the text of shipped level 2, which is valid. The byte order mark in front
        // must not upset the parser.
        Offer(("CONFIG", $"{Config}.json", "\uFEFF" + OnePack), ("LEVEL", "1.json", "\uFEFF" + Shipped("2"))); // as some editors save them
        Start();
        Assert.Equal((1, 0, "Android"), (Filters.GetInt("IsNewUser"), Filters.GetInt("BuyPremiumCoinCount", -1), Filters["TypeOperatingSystem"]));
        Assert.Equal(("Autumn", (true, true)), (Trial.AbTestName, InUse));

        // A status request without an answer must not end the trial. The count of 1 shows that the
        // restart kept the joined trial and did not ask for a new one.
        Server.Faults.Set("get_ab_test_status", Fault.Drop);
        Restart();
        Assert.Equal((1, (true, true)), (Server.Count("check_ab_testing"), InUse));

        // Discarding works in two steps: the level gives way as soon as the game synchronizes, the
        // price list only after a restart.
        Server.Order("trial/discard");
        Game.Synchronizer.Synchronize();
        Settle();
        Assert.Equal((false, (true, false)), (Trial.IsAbTester, InUse)); // the shop keeps its prices while the game runs
        Restart();
        Assert.Equal((false, (false, false)), (Trial.IsAbTester, InUse));
        Assert.Equal((false, 0), (Filters.Has("AbTestId"), Filters.GetInt("IsNewUser")));
    }

    [Fact]
    public void Prices_and_ranks_count_from_the_start_that_joins_their_trial_and_no_longer_than_it_lasts()
    {
        // The digits 77 go in front of each cost, so "5" becomes 775 and "120" becomes 77120, both
        // above the 770 that AreTried looks for.
        Offer(("CONFIG", $"{GameMapObjectsConfig.Name}.json", ShippedText(GameMapObjectsConfig.Name).Replace("\"cost\": \"", "\"cost\": \"77")),
            ("CONFIG", $"{PrestigeRanksConfig.Name}.json", ShippedText(PrestigeRanksConfig.Name).Replace("\"240\"", "\"241\"")));
        (bool, bool) AreTried() => (Game.Town.Map.Content.FindObject("d_bench")!.GetFirstLevel().Cost.Amount > 770,
            PrestigeRanksManager.Instance.Config.RankPrestige(2) == 241);
        Start();
        Assert.Equal((true, true), AreTried());

        Server.Order("trial/discard");
        Restart();
        Assert.Equal((false, false), AreTried());
    }

    [Fact]
    public void Files_without_a_key_are_used_and_a_trial_is_asked_for_again()
    {
        Offer(("CONFIG", $"{Config}.json", OnePack));
        // Renaming ab_key leaves the files in the reply but takes away the key. The files are
        // used, yet the game does not count as a tester and asks again at the next start, which
        // makes two requests.
        Server.Tamper = (request, reply) => request.Method != "check_ab_testing" ? reply
            : new(Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(reply.Body).Replace("\"ab_key\"", "\"none\"")));
        Start();
        Assert.Equal((false, true, true), (Trial.IsAbTester, Trial.TestingData.HasKey("LastDateEntryGame"), InUse.Config));
        Restart();
        Assert.Equal(2, Server.Count("check_ab_testing"));
    }

    [Fact]
    public void A_trial_keeps_its_whole_name_and_leaves_out_files_that_this_version_does_not_read()
    {
        // Long, with a colon and angle brackets, to show that the name is neither shortened nor
        // taken for markup.
        const string Name = "Autumn <B>: dearer benches and a longer first chapter";
        Server.Order("trial/file?type=SOUND&name=the%20mill.v2.ogg", [1, 2, 3]);
        // Three bytes that are no JSON are enough, since the test only compares what was stored.
        // The sound file is of a type that gets no folder.
        Server.Order("trial/file?type=CONFIG&name=the%20mill.v2.json", [1, 2, 3]);
        Server.Order($"trial/start?name={Uri.EscapeDataString(Name)}");
        Start();
        Assert.Equal((true, Name), (Trial.IsAbTester, Trial.AbTestName));
        Assert.Equal([1, 2, 3], Files.Read("ab_testing_CONFIGs/the mill.v2.json"));
        Assert.False(Directory.Exists(Path.Combine(Home.Path, "ab_testing_SOUNDs")));
    }

    [Fact]
    public void A_new_version_leaves_the_trial_before_anything_is_read()
    {
        Offer(("CONFIG", $"{Config}.json", OnePack));
        Start();
        // Makes the trial look as if an older version had joined it. The game is then launched
        // again on the same home folder, where no trial folder may remain.
        Prefs.Platform.Set("ABTestVersionApp", "0.9");
        Game.Quit();
        Launch();
        Assert.Equal((false, false), (Trial.IsAbTester, InUse.Config));
        Assert.Empty(Directory.GetDirectories(Home.Path, "ab_testing_*", SearchOption.AllDirectories));
    }

    /// <summary>
    /// Names that climb out of the folder, with either slash, a reserved device name, a bad type
    /// and an empty file. One such file is enough to refuse the whole trial.
    /// </summary>
    [Theory]
    [InlineData("CONFIG", "../prefs-gamestate.txt", "x"), InlineData("CONFIG", "..\\a.json", "x"), InlineData("CONFIG", "nul.json", "x")]
    [InlineData("..", "a.json", "x"), InlineData("CONFIG", "..", "x")]
    [InlineData("x/..", "a.json", "x"), InlineData("LEVEL", "2.json", "")]
    public void A_trial_with_a_file_that_leaves_its_folder_or_is_empty_is_not_joined(string type, string name, string text)
    {
        // The first file is good, so a trial that is joined in part would show.
        Offer(("LEVEL", "1.json", Shipped("2")), (type, name, text));
        Start();
        Assert.False(Trial.IsAbTester || Trial.TestingData.HasKey("LastDateEntryGame"));
        // Searches the whole home folder, so a file that was written outside the trial's own
        // folder is found as well.
        Assert.DoesNotContain(Directory.GetFiles(Home.Path, "*", SearchOption.AllDirectories), file => file.Contains("ab_testing")
            || file.EndsWith("a.json", StringComparison.Ordinal));
    }

    [Fact]
    public void A_level_a_story_and_a_shop_that_are_damaged_give_way_to_those_of_the_game()
    {
        // The texts are valid JSON of the wrong shape, so they pass the parser and fail only when
        // their content is read.
        Offer(("LEVEL", "1.json", """{"cells":[]}"""), ("CONFIG", "default_quests.json", """{"data":[7]}"""),
            ("CONFIG", "default-mapobjects.json", "{}"), ("CONFIG", $"{Config}.json", """{"data":7}"""));
        Errors.Expect("Bad file format");
        Errors.Expect("is left out");
        Start();
        Restart();
        // Goes past the first level and its story, so that the replacements are really used. The
        // player stays in the trial although its files are unusable.
        SkipToLevel(3);
        Assert.True(Trial.IsAbTester && GameCurrencyConfig.Instance.List.Count > 0);
    }
}
