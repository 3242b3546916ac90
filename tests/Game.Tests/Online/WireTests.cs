/*
 * Runs the game's server controllers against a LocalServer whose replies, faults and recorded
 * requests the tests control. The constructor starts that server, then synchronizes the profile so
 * that a name and an id exist before any request. Most tests script a reply with Say, Faults or
 * Tamper, call a controller through Await, and compare the result or what server.Last and
 * server.Count have recorded. Answers come in while frames are advanced, so waiting goes through
 * Pass, Advance or WaitUntil.
 */
using System.Text;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.StandIn;

namespace SparkVale.Game.Tests.Online;

/// <summary>What goes out, letter by letter, and what is made of replies.</summary>
public sealed class WireTests : PlayedScene
{
    readonly LocalServer server = new();

    static ServerIO Io => ServerIO.Instance;

    public WireTests()
    {
        server.Serve(this).Start();
        State.Player.Synchronize("Ада Ли", () => { });
        Pass(0.1);
    }

    /// <summary>
    /// Turns a request with a callback into a returned value. After the first answer it lets
    /// another 0.1 seconds pass, so that a callback called twice fails in Assert.Single; without
    /// any answer WaitUntil throws after a minute.
    /// </summary>
    T Await<T>(Action<Action<T>> ask)
    {
        List<T> answers = [];
        ask(answers.Add);
        WaitUntil(() => answers.Count > 0);
        Pass(0.1);
        return Assert.Single(answers);
    }

    /// <summary>
    /// The same callback serves success and failure, so the result is either a GameState or a
    /// ServerException and the caller has to check its type. The profile asked for is the bot's,
    /// not the player's own.
    /// </summary>
    object Load() => Await<object>(done => Io.ServerGameStateController.GetGameState(Neighbours.Bot.GameId, done, done));

    [Fact]
    public void Query_and_body_are_escaped_each_in_its_own_way()
    {
        // The pairs with the empty string and with the int are both missing from the expected
        // text. The hex digits are lower-case, the tilde stays, and Я becomes its two UTF-8 bytes,
        // d0 af.
        Assert.Equal("a=x+%2b%2f%21%27()*-._~%d0%af",
            ServerUtils.BuildQueryString(new() { ["a"] = "x +/!'()*-._~Я", ["empty"] = "", ["number"] = 7 }));
        // The body differs from the query: hex digits are upper-case, the tilde is escaped, the
        // exclamation mark and apostrophe stay, and a literal plus stands unchanged beside the one
        // made from the space.
        Assert.Equal("x++%2F%3D!\"'(),%7E%7B", ServerUtils.EscapeURL("x +/=!\"'(),~{"));
        // The number is 2^53 + 1, the first whole number that a double cannot hold, so a detour
        // through double would change its last digit.
        Assert.Equal("[\"\\u042f\",9007199254740993]", ServerUtils.AsciiJson(new List<object> { "Я", 9007199254740993 }));
    }

    /// <summary>
    /// A refused setting gives null. The first address has no slash at its end, so the true case
    /// also shows that one is added; plain http passes for localhost but not for a named host.
    /// </summary>
    [Theory]
    [InlineData("https://vale.example/api", "k", true), InlineData("http://localhost:9999/", "k", true)]
    [InlineData("http://vale.example/", "k", false), InlineData("https://vale.example/", null, false), InlineData(null, "k", false)]
    [InlineData("file:///tmp/", "k", false), InlineData("nowhere", "k", false)]
    public void A_server_needs_a_key_and_is_never_spoken_to_in_the_clear_over_a_network(string? address, string? key, bool isUsed) =>
        Assert.Equal(isUsed, ServerConfig.From(new() { Server = address, Key = key })?.server.EndsWith('/') == true);

    [Fact]
    public void The_stand_in_answers_nobody_without_its_key()
    {
        // A key without its first character and a key with one more must both fail, so comparing
        // only a beginning or an end would not do.
        foreach (string wrong in (string[])["", LocalServer.Key[1..], LocalServer.Key + "1"])
            Assert.Equal("{\"error\":\"wrong key\"}", Encoding.UTF8.GetString(
                server.StandIn.Answer(new("GET", $"{LocalServer.Address}test/accounts?key={wrong}", [])).Body));
    }

    [Fact]
    public void A_save_says_who_the_player_is_and_no_linked_service_can_say_otherwise()
    {
        // This service bears the name of a field that the save itself sends. The id in the request
        // must still be the player's, while the facebook link goes out under its own name.
        State.Player.LinkService("id", "somebody else");
        State.Player.LinkService("facebook", "Ada");
        Io.ServerGameStateController.SaveGameState(null, []);
        var save = server.Last("save");
        Assert.Equal((State.GameID, State.DeviceID, "Ада Ли", "1", "en", "Ada"),
            (save["id"], save["deviceid"], save["name"], save["level"], save["language"], save["facebook"]));
        // With no state to send, the body holds just these two fields; who the player is therefore
        // travels outside it.
        Assert.Equal("empty=true&resources=", Encoding.ASCII.GetString(save.Body));
    }

    [Fact]
    public void Uploads_go_one_at_a_time_and_a_late_one_overwrites_nothing()
    {
        // Saves may already have gone out during the set-up, so the test counts from here.
        int before = server.Count("save");
        server.Faults.Set("save", Fault.Slow);
        foreach (int dust in (int[])[1, 2, 3])
        {
            State.Player.GameCurrency = dust;
            State.Player.Save();
        }
        var first = server.Last("save");
        Assert.Equal(before + 1, server.Count("save"));
        Pass(4.5);
        // The second and third save waited for the slow first one and went out as a single
        // request, with the latest state: three calls, two requests.
        Assert.Equal(before + 2, server.Count("save"));

        // Delivers the first request once more, as if it had been held up on the way. It was made
        // when the currency was 1, and the stored 3 has to survive it.
        server.StandIn.Answer(first);
        Assert.Equal("3", ProfileText.Read(server.Records.Profiles[State.GameID].State)!["gameCurrencySafe"]);
    }

    /// <summary>
    /// The order of the checks shows where a reply has two faults: an error comes before a missing
    /// time, and a missing time before the version. Version 1.9 passes and 2 does not, the time
    /// must be text holding a usable number, and an unreadable state gives an empty profile, not a
    /// failure.
    /// </summary>
    [Theory]
    [InlineData("""{"time":"5","error":null,"version":{"google":1.9,"apple":9},"state":"AAAA"}""", null)]
    [InlineData("""{"time":"5","version":{"google":2}}""", "an update is required")]
    [InlineData("""{"version":{"google":2}}""", "the value of the 'time' can not be empty")]
    [InlineData("""{"time":5}""", "the value of the 'time' can not be empty")]
    [InlineData("""{"time":"1e300"}""", "the value of the 'time' can not be empty")]
    [InlineData("""{"error":"asleep"}""", "server error - asleep")]
    [InlineData("[]", "server return null data")]
    [InlineData("", "error connecting to server")]
    public void A_profile_is_refused_for_its_first_fault(string reply, string? failure)
    {
        server.Say("load", reply);
        if (failure == null) Assert.Empty(Assert.IsType<ServerModels.GameState>(Load()).gamestate);
        else Assert.Equal($"ServerGameStateController: {failure}", Assert.IsAssignableFrom<ServerException>(Load()).Message);
    }

    [Fact]
    public void A_small_text_that_unpacks_to_a_huge_profile_counts_as_damaged()
    {
        // 2 << 20 is 2,097,152 zero bytes, which pack into very little text. The limit therefore
        // has to act on the unpacked size, and going over it gives an empty profile instead of an
        // exception.
        server.Records.Profiles[Neighbours.Bot.GameId].State = ProfileText.Write(new() { ["map"] = new byte[2 << 20] });
        Assert.Empty(Assert.IsType<ServerModels.GameState>(Load()).gamestate);
    }

    [Theory, InlineData(4.9, false), InlineData(5.1, true)]
    public void A_reply_has_five_seconds(double seconds, bool isLate)
    {
        // The delay is put on every reply, just under or just over the limit, and only the late
        // one may end in a ServerWaitException.
        server.Tamper = (_, reply) => reply with { Delay = TimeSpan.FromSeconds(seconds) };
        Assert.Equal(isLate, Load() is ServerWaitException);
    }

    [Theory, InlineData(15, true), InlineData(25, false)]
    public void A_ranking_comes_over_a_slow_line_too(double seconds, bool hasCome)
    {
        // Both delays are beyond the five seconds that a profile gets, so rankings need a longer
        // limit, somewhere between 15 and 25 seconds. Failure arrives as null here, not as an
        // exception.
        server.Tamper = (_, reply) => reply with { Delay = TimeSpan.FromSeconds(seconds) };
        Assert.Equal(hasCome, Await<ServerModels.LeaderboardItem[]?>(Io.ServerPrestigeController.GetPrestigeboard) != null);
    }

    [Fact]
    public void Friends_that_are_asked_for_in_vain_are_the_servers_fault_and_no_matter_of_the_line()
    {
        // The same empty reply to a profile request reads "error connecting to server"; for
        // friends it has to be a ServerErrorException.
        server.Say("get_friends", "");
        Assert.Equal("GetFriends: server error - server return null data",
            Await<object>(done => Io.ServerFriendsController.GetFriends([], done, done)) is ServerErrorException error ? error.Message : null);
    }

    [Fact]
    public void Gifts_are_taken_once_and_those_that_cannot_be_given_stay_on_the_server()
    {
        // Fractions are cut: 0.5 counts as 0 and 2.9 as 2, which gives two hammers. The others
        // each fail for one reason: is_active is 1, the type is unknown, or the count is negative.
        server.Say("get_bonus_resource", """
            {"complete":1,"resources":[
              {"is_active":0.5,"bonus_count":2.9,"bonus_type":"hammer","create_bonus_at":"a"},
              {"is_active":1,"bonus_count":1,"bonus_type":"life","create_bonus_at":"b"},
              {"is_active":0,"bonus_count":1,"bonus_type":"pigeon","create_bonus_at":"c"},
              {"is_active":0,"bonus_count":-9,"bonus_type":"premium currency","create_bonus_at":"d"}]}
            """);
        server.Records.Gifts.AddRange("abcd".Select(id => new Gift(State.GameID, $"{id}", "", 0)));
        // Asking a second time must bring no second mail.
        for (int times = 0; times < 2; times++)
        {
            Io.ServerBonusResourcesController.CheckAddBonusResources();
            Pass(0.2);
        }
        Assert.Equal([new(GameMails.MailType.AddedHammer, "message_added_hammer", 2)], State.Player.GameMails.Mails);
        Assert.Equal([true, false, false, false], server.Records.Gifts.Select(gift => gift.IsTaken));

        Errors.Warnings.Clear();
        // This gift could be given, but the reply lacks the "complete" field of the one before. It
        // must bring one warning and no mail.
        server.Say("get_bonus_resource", """{"resources":[{"is_active":0,"bonus_count":1,"bonus_type":"life","create_bonus_at":"b"}]}""");
        Io.ServerBonusResourcesController.CheckAddBonusResources();
        Pass(0.2);
        Assert.Contains("Server Error Download Bonuses", Assert.Single(Errors.Warnings));
        Assert.Single(State.Player.GameMails.Mails);
    }

    [Fact]
    public void A_player_without_friends_has_the_bot_which_the_server_may_name()
    {
        server.Say("get_friends", """{"bot":{"0":{"id":"5","level":7.9,"name":"Ada"}}}""");
        bool isPrepared = false;
        Friends.Prepare(() => isPrepared = true);
        // No frame has passed yet, so the callback and the bot of level 50 are there without
        // waiting for the server. The server's bot takes its place later, with level 7.9 cut to 7.
        Assert.Equal((true, 50), (isPrepared, Assert.Single(Friends.Get()!).level));
        Pass(0.2);
        var bot = Assert.Single(Friends.Get()!);
        Assert.Equal(("5", 7, "Ada"), (bot.gameId, bot.level, bot.name));
        // Written out and read back, the bot has the game's own translated name again, not the one
        // the server gave.
        Assert.Equal(Terms.Text("bot_name"), Friend.FromHashtable(bot.ToHashtable()).name);
    }

    [Fact]
    public void Prestige_is_published_with_its_categories_and_rows_without_a_name_or_rank_are_left_out()
    {
        var prestige = Io.ServerPrestigeController;
        // The categories have to be set before publishing, because they travel with the prestige
        // request as JSON text.
        prestige.SetCategories([0, 240]);
        Assert.Equal(2, Await<int>(done => prestige.PublishPrestige(190, done)));
        Assert.Equal("[0,240]", server.Last("prestige")["categories"]);

        // The first row has no name and the second has its rank as text, so both go. The third
        // stays with rank 3.7 cut to 3, its name stripped of angle brackets and line break, and
        // the unreadable helpgiven left at its default. The error field does not spoil the list.
        server.Say("leaderboards", """
            {"error":"unread","scores":[{"name":"","gameid":"1","rank":1},{"name":"B","gameid":"2","rank":"2"},
              {"name":"<b>C\n","gameid":"3","rank":3.7,"level":4,"score":5,"helpgiven":"many"}]}
            """);
        var rows = Await<ServerModels.LeaderboardItem[]?>(done =>
            prestige.GetLeaderboard("puzzle", ServerModels.TimeInterval.Week, friendsOnly: true, done));
        Assert.Equal([new("bC", "3", 3, 4) { score = 5 }], rows!);
        var asked = server.Last("leaderboards");
        Assert.Equal(("week", "yes", "friends="), (asked["timeinterval"], asked["friendsonly"], Encoding.ASCII.GetString(asked.Body)));

        // With a bot's device id nothing may be published, and the call says so by returning
        // false.
        Prefs.defaultPrefs.Set("device-id", "[BOT][0]");
        Assert.False(prestige.PublishPrestige(1));
    }

    [Theory, InlineData("""{"successful":"yes"}""", true), InlineData("""{"successful":false}""", false), InlineData("{}", false)]
    public void A_link_counts_only_when_the_server_says_so(string reply, bool isLinked)
    {
        // The text "yes" counts as true, while false and a missing field both leave the service
        // unlinked.
        server.Say("social_connect", reply);
        Assert.Equal(isLinked, Await<bool>(done => Io.ServerSocialController.TryConnectToSocial("facebook", "101", done)));
    }

    [Fact]
    public void Pings_go_out_every_two_minutes_until_another_device_has_the_profile()
    {
        ServerException? failure = null;
        Io.PingServer.StartPing(() => true, error => failure = error);
        // 4000 frames of 0.1 seconds are 400 seconds. Pings fall due at 120 and 240 seconds, and
        // the fault is set at 150, so the second ping fails. A third at 360 would show that
        // pinging had not stopped.
        for (int frame = 0; frame < 4000; frame++)
        {
            if (frame == 1500) server.Faults.Set("ping", Fault.Device);
            Advance(0.1);
        }
        Assert.Equal((2, ServerFault.AnotherDevice), (server.Count("ping"), failure?.Fault));
    }

    [Fact]
    public void Configurations_go_up_only_with_the_secret_and_what_comes_down_replaces_nothing()
    {
        var configs = Io.ServerGameConfigController;
        TestZipData.uploadOnServer("a guess");
        Assert.False(Await<bool>(done => configs.LoadGameConfig("default_quests", done)));
        TestZipData.uploadOnServer(LocalServer.Key);
        configs.LoadGameConfigs();
        Assert.True(Await<bool>(done => configs.LoadGameConfig("default_quests", done)));
        // The downloaded text is found in LoadedConfigs only; GetConfig still answers with an
        // empty string, so a download does not change what the game reads.
        Assert.Equal((Content.Text("default_quests"), 1, ""),
            (configs.LoadedConfigs["default_quests"], configs.AmountToLoad, configs.GetConfig("default_quests")));
    }
}
