/*
 * Visits other players' towns and checks that neither profile is changed by it, along with the
 * leaderboard, prestige and pictures that belong to such visits. A visit begins with a click on a
 * leaderboard row or with SwitchToAlien, after which State.Current is the host while State.Player
 * remains the player. Several tests take the bytes of the player's saved profile before and after,
 * and others read the server's records. The last test needs no visit and checks only how board
 * rows are turned into lines.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Accounts;
using SparkVale.Game.Hud;
using SparkVale.Game.Leaderboard;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Quests;
using SparkVale.StandIn;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Online;

public sealed class VisitTests : OnlineTest
{
    /// <summary>
    /// Saves first and lets the preferences settle before reading, so that the file holds this save
    /// and not an earlier one. Two results can be compared byte by byte.
    /// </summary>
    byte[] OwnProfile()
    {
        Me.Save();
        Prefs.Settle();
        return Files.Read("prefs-gamestate.txt")!;
    }

    /// <summary>
    /// Goes the way of a player: opens the board, waits for its rows, scrolls and clicks. It
    /// returns once the chosen town is current and settled, and also serves for the way home with
    /// the player's own id.
    /// </summary>
    void ClickRow(string gameId)
    {
        DialogsManager.Show<LeaderboardWindow>();
        var tab = DialogsManager.Get<LeaderboardWindow>().PrestigeTab;
        WaitUntil(() => !tab.IsLoading);
        Pass(1.5);
        var row = tab.Node.Find($"list/content/row {gameId}")!;
        // The scroll runs as a routine, so time must pass before the row lies where it can be
        // clicked.
        Scene.Routines.Start(tab, tab.ScrollContentToPosition(row));
        Pass(1.1);
        Click(row);
        // The condition also asserts: at each look while the departure lock is held, and at the
        // last one, the HUD must be hidden.
        WaitUntil(() =>
        {
            Assert.False(Game.Hud.IsHudShown);
            return !TouchLocker.Reasons.Contains("departure");
        });
        WaitUntil(() => State.Current.GameId == gameId);
        Settle();
    }

    [Fact]
    public void The_leaderboard_leads_to_a_friend_a_stranger_the_bot_and_home_and_the_profile_is_the_same_to_the_byte()
    {
        Begin();
        this.LogIn();
        Settle();
        // Taken after the login has settled, because the login may itself change the profile.
        byte[] before = OwnProfile();
        foreach (var (host, isFriend) in ((Neighbours.Neighbour, bool)[])[(Neighbours.All[0], true),
            (Neighbours.All[4], false), (Neighbours.Bot, false)])
        {
            ClickRow(host.GameId);
            Assert.Equal((host.Name, isFriend, host == Neighbours.Bot), (State.Current.Name, State.Current.IsFriend, State.Current.IsBot));
            // The town must hold as many things as the host's saved map lists, so none was dropped
            // and none of the player's own was left over.
            Assert.Equal(State.Current.Map.GetAll<Table>("objects").Count(), Game.Town.Map.Objects.MapObjects.Count);
        }
        ClickRow(State.GameID);
        // The same object and not just an equal one, so coming home did not build a second player.
        Assert.Same(Me, State.Current);
        Assert.Equal(before, OwnProfile());
    }

    /// <summary>
    /// A name that equals a text key must not be translated, and one with broken placeholders must
    /// not be formatted. Angle brackets stay in the player's own name but are removed from a name
    /// that comes from the server.
    /// </summary>
    [Theory]
    [InlineData("ui_ok", "ui_ok"), InlineData("{0} {x", "{0} {x"), InlineData("<b>Anna", "bAnna")]
    public void A_players_name_is_neither_term_nor_markup(string name, string fromServer)
    {
        // The server keeps the name in the account and in the profile, so both are changed, and
        // before the game starts to ask.
        Server.Records.Accounts[0] = Server.Records.Accounts[0] with { Name = name };
        Server.Records.Profiles[Neighbours.All[0].GameId].Name = name;
        Begin();
        Me.Name = name;
        Assert.True(IsShown(Layer.Hud, name));
        DialogsManager.Show<LeaderboardWindow>();
        WaitUntil(() => IsShown(Layer.Windows, name) && IsShown(Layer.Windows, fromServer), () => "the leaderboard did not show the names");
        DialogsManager.Get<LeaderboardWindow>().Hide();
        Settle();
        this.LogIn(fromServer);
        Settle();

        // Compares the text as laid out on the screen, so a translation or markup taken out on the
        // way would be noticed.
        bool IsShown(Layer layer, string text) => Scene.Get(layer).GetInChildren<Label>().Any(label => label.Layout.Shown == text);
    }

    [Fact]
    public void The_houses_of_a_visited_town_offer_nothing_and_give_nothing()
    {
        Begin();
        byte[] before = OwnProfile();
        State.SwitchToAlien(Neighbours.All.MaxBy(neighbour => neighbour.Awake)!.GameId);
        Settle();
        Pass(5);
        var buildings = Game.Town.Map.Objects.MapObjects.Select(thing => thing.Building).ToArray();
        Assert.All(buildings, building => Assert.Null(building.Informer));
        // The informers are missing, so the handlers are called directly to show that they do
        // nothing even when reached.
        foreach (var building in buildings)
        {
            building.OnInformerClicked();
            (building as TownMap.Buildings.PrizeBuilding)?.DropPrize();
        }
        Assert.Empty(Game.Town.Prizes.All);
        Assert.False(DialogsManager.IsAnyWindowActive());
        Assert.Equal(before, OwnProfile());
    }

    [Fact]
    public void Nothing_that_can_be_clicked_in_a_visited_town_changes_either_profile()
    {
        Begin();
        byte[] before = OwnProfile();
        State.SwitchToAlien(Neighbours.All[3].GameId);
        Settle();
        var (host, map) = (State.Current, Game.Town.Map);
        // One line of text with the host's currencies, prestige and the place of each thing, so
        // that a single comparison covers purchases, sales and moves.
        string Possessions() => $"{host.GameCurrency} {host.PremiumCurrency} {host.Prestige} "
            + string.Join(' ', map.Objects.MapObjects.Select(thing => $"{thing.Identifier}{thing.X},{thing.Y}"));
        string theirs = Possessions();
        var things = map.Objects.MapObjects.Where(thing => thing.Kind.Selectable && !thing.IsInClosedLocation);
        // One thing for each first letter of the identifier and each answer to whether it can be
        // moved. That keeps the test short: two movable things that begin with d would count as
        // one.
        foreach (var thing in things.DistinctBy(thing => (thing.Identifier[0], thing.Kind.Moveable)).ToArray())
        {
            // Held for a second and then dragged, which is the gesture that would move a thing in
            // the player's own town.
            Hands.Press(ClickObject(thing));
            Pass(1);
            Hands.Move(new(500, 300));
            Pass(0.2);
            LetGo();
            Pass(0.6);
            // The prestige button is left out of the check. Of the rest, only the one that leads
            // home may be offered.
            var buttons = Clickables().Where(target => target.Node.Get<Button>() != null && target.Node != Game.Hud[HudPlace.Prestige].Node);
            Assert.All(buttons, button => Assert.Equal("\"Home\"", $"{button}"));
        }
        Assert.Equal(theirs, Possessions());
        Click(Game.Hud[HudPlace.Home].Button);
        WaitUntil(() => !State.Current.IsAlien);
        Settle();
        Assert.Equal(before, OwnProfile());
    }

    [Fact]
    public void Nobody_welcomes_what_is_built_in_a_visited_town()
    {
        Begin();
        var host = Server.Records.Profiles[Neighbours.Bot.GameId];
        var profile = ProfileText.Read(host.State)!;
        var map = profile.Get("map", new Table());
        double now = Game.Town.Map.Owner.Now;
        // The building work has begun and ends ten seconds from now, so it finishes while the
        // player is watching.
        map["objects"] = new List<object?> { new MapObjectRecord("d_merryGoRound", 26, 46) { Level = 0, Upgrading = new(now, now + 10) }.Write() };
        profile["map"] = map;
        // Written back before the visit starts, since the visit loads the profile from the server.
        host.State = ProfileText.Write(profile);
        State.SwitchToAlien(Neighbours.Bot.GameId);
        Settle();
        var ride = Game.Town.Map.Objects.FindExistingObject("d_merryGoRound")!;
        Assert.True(ride.Upgrade.Upgrading);
        WaitUntil(() => !ride.Upgrade.Upgrading, patience: 12);
        // Sixty steps of 0.1 seconds, so a dialogue that starts up to six seconds after completion
        // is caught.
        for (int i = 0; i < 60; i++)
        {
            Pass(0.1);
            Assert.False(CutSceneManager.Instance.IsDialogPlaying);
        }
    }

    [Fact]
    public void The_players_prestige_is_published_and_never_that_of_a_visited_town()
    {
        Begin();
        Me.Set("tutorials", new[] { (int)Tutorial.Type.MapIntro, (int)Tutorial.Type.MapFlashback });
        Restart();
        State.SwitchToAlien(Neighbours.Bot.GameId);
        Settle();
        // The player's prestige must be above zero, otherwise a value that was never published
        // would pass as equal.
        Assert.Equal((true, Me.Prestige), (Me.Prestige > 0, Server.Records.Profiles[State.GameID].Prestige));
    }

    [Fact]
    public void A_counter_that_runs_up_publishes_its_first_and_its_last_prestige()
    {
        Begin();
        Settle();
        // The start may already have published something, so only the difference is counted.
        int before = Server.Count("prestige");
        // The first request is still under way while the other 19 values come in. They are not
        // sent one by one: when it is answered only the latest goes out, which makes two requests,
        // for 1 and for 20.
        Server.Faults.Set("prestige", Fault.Slow);
        for (int prestige = 1; prestige <= 20; prestige++)
        {
            Io.ServerPrestigeController.PublishPrestige(prestige);
            Advance();
        }
        Settle();
        Assert.Equal((2, "20"), (Server.Count("prestige") - before, Server.Last("prestige")["prestige"]));
        Assert.StartsWith("[0,240,", Server.Last("prestige")["categories"]);
    }

    [Fact]
    public void A_server_that_wants_a_newer_game_leads_to_the_store()
    {
        // These settings replace the ones that point to the server, so address and key have to be
        // given again beside the store page.
        Settings = new() { Server = LocalServer.Address, Key = LocalServer.Key, StorePage = "https://store.example/vale" };
        Begin();
        Server.Faults.Set("load", Fault.Version);
        State.SwitchToAlien(Neighbours.Bot.GameId);
        Press("okey");
        Pass(1);
        Settle();
        Assert.Equal([Settings.StorePage], (RecordedUrls)Context.Current.Get<IUrlOpener>());
        // The refused visit leaves the player in their own town.
        Assert.Same(Me, State.Current);
    }

    [Fact]
    public void A_picture_is_fetched_once_and_one_that_is_huge_broken_or_elsewhere_is_passed_over()
    {
        Begin();
        var node = Scene.Get(Layer.Hud).Add(new Node());
        var avatar = node.Add(new Avatar(node));
        // Makes a new friend for each call, so that the avatar has to load anew. A given picture
        // replaces the body of the reply; without one the server's answer passes unchanged.
        Friend Shown(string url, byte[]? picture = null)
        {
            Server.Tamper = (_, reply) => picture == null ? reply : new(picture);
            avatar.friend = new("test", "1") { imageUrl = url };
            Settle();
            return avatar.friend;
        }
        const string Address = LocalServer.Address + "test/picture?account=101";
        // One pixel wider than allowed and only one high, so the side is what counts and not the
        // number of pixels.
        using var huge = new SKBitmap(Avatar.LargestSide + 1, 1);
        Assert.Null(Shown(Address, huge.Encode(SKEncodedImageFormat.Png, 100).ToArray()).image);
        // The first 300 bytes of a real picture, so it begins properly and then breaks off.
        Assert.Null(Shown(Address, Server.StandIn.Answer(new("GET", Address, [])).Body[..300]).image);
        Assert.Null(Shown("http://127.0.0.1:631/test/picture?account=101").image);
        // Giving the avatar the loaded friend again must not fetch a second time.
        Assert.NotNull((avatar.friend = Shown(Address)).image);
        // The huge, the broken and the good picture. The one from elsewhere was not asked of this
        // server, and the two failures did not keep the same address from being tried again.
        Assert.Equal(3, Server.Count("test/picture"));
    }

    [Fact]
    public void Without_a_network_the_leaderboard_says_so_after_five_seconds()
    {
        Begin();
        Server.HasNetwork = false;
        DialogsManager.Show<LeaderboardWindow>();
        var tab = DialogsManager.Get<LeaderboardWindow>().PrestigeTab;
        // WaitUntil returns the seconds it took. The lower bound shows that the board does not
        // give up early, the upper one that it does not hang.
        Assert.InRange(WaitUntil(() => !tab.IsLoading), 4.9, 5.6);
        Assert.True(Clickable.Says(tab.Node, Terms.Text("error_no_internet")));
        Assert.Equal(0, Server.Count("prestigeboards"));
    }

    /// <summary>
    /// Higher categories come first and a gap marks missing ranks. In the last case the player,
    /// marked by an exclamation mark, is rank 10 in category 3: rank 13 is left out there and in
    /// category 2, while 40 in category 4 stays. In the second case the first row is shown as 1
    /// although it came in as 4.
    /// </summary>
    [Theory]
    [InlineData("3:1 3:2 3:3 3:7 3:8", "#3 1 2 3 … 7 8")]
    [InlineData("2:4 2:5", "#2 1 … 5")]
    [InlineData("2:1 2:13 3:13 3:12 3:10! 3:1 4:1 4:40", "#4 1 … 40 #3 1 … 10 … 12 #2 1")]
    public void Categories_have_headers_and_gaps_and_end_two_ranks_after_the_player(string rows, string lines)
    {
        // A row such as "3:10!" gives category 3, rank 10 and the id "!", its last character.
        // Other rows take their last digit as id, so only the marked one matches the player.
        var items = rows.Split(' ')
            .Select(row => new ServerModels.LeaderboardItem("", row[^1..], int.Parse(row[2..].TrimEnd('!')), 1) { category = row[0] - '0' });
        // Headers become # and the category, rows their rank, and what is neither is a gap.
        Assert.Equal(lines, string.Join(' ', BoardLine.OfPrestige(items, playerId: "!").Select(line => line switch
        {
            BoardLine.Header header => $"#{header.Category}",
            BoardLine.Row row => $"{row.Item.rank}",
            _ => "…",
        })));
    }
}
