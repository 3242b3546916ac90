/*
 * Checks how a town is loaded from a saved table and written back, using a SmallTown whose clock,
 * map and player values the tests set directly. Things are given as short texts of identifier,
 * column, row and sometimes a level, as in "b_forge 5 6 0". A test usually prepares the table or
 * the player first, calls Load or Reopen, and compares Things, which lists what stands. To see
 * what would be saved, it calls Changes and then Save.
 */
using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Town;

public sealed class SavedTownTests
{
    [Fact]
    public void A_town_comes_back_exactly_as_it_was_left()
    {
        var game = new SmallTown("b_playerHouse 3 5", "road 2 5", "bench 5 2", "b_forge 5 6 0");
        game.Find("bench").RotateSprite();
        game.Find("b_forge").Upgrade.Upgrade();
        game.Wait(20);
        string before = game.Things;
        var saved = game.Map;

        game.Reopen();
        game.Wait(10);
        Assert.Equal(before, game.Things);
        Assert.Equal(1, game.Find("bench").CurrentSprite);
        // The upgrade takes 60 seconds: 20 passed before the town was reopened and 10 after, which
        // leaves 30.
        Assert.Equal(30, game.Find("b_forge").Upgrade.TimeLeft);
        Assert.True(saved.Has("gardens") && saved.Has("prizes") && saved.Has("b_treeOfLife"));

        game.Town.Close();
        // With the clock a day back, the wait must not grow by that day: 30 seconds after loading,
        // 30 are left.
        game.Now -= 86_400; // somebody has set the clock back
        game.Town.Load();
        game.Now += 30;
        Assert.Equal(30, game.Find("b_forge").Upgrade.TimeLeft);

        game.Town.Close();
        game.Now += 86_400;
        game.Town.Load();
        // The day spent away is what finishes the forge; Wait(0) adds no time of its own.
        game.Wait(0);
        Assert.Equal(1, game.Find("b_forge").CurrentLevel.Level);
    }

    [Fact]
    public void A_damaged_or_unknown_record_costs_only_its_own_place_and_is_written_back()
    {
        // Starts from a tree at 3 3, which would be accepted as it is, and overwrites or adds the
        // given values, so a case is refused for its own oddity.
        Table Tree(params (string Key, object? Value)[] values)
        {
            var table = new Table { ["identifier"] = "tree", ["x"] = 3, ["y"] = 3 };
            foreach (var (key, value) in values) table[key] = value;
            return table;
        }
        object?[] bad =
        [
            null, "a text", new Table(), Tree(("identifier", "b_rocket")), Tree(("identifier", 5)), Tree(("x", "three")), Tree(("x", 3.5)),
            Tree(("x", 8)), Tree(("y", -4)), Tree(("x", int.MaxValue), ("y", int.MaxValue)), Tree(("level", -1)), Tree(("instance", "first")),
            Tree(("currentSprite", -3)), Tree(("destroying", true)),
            Tree(("destroying", true), ("destroyStartTime", 5.0), ("destroyEndTime", double.NaN)),
            Tree(("upgrading", true), ("upgradeStartTime", 0.0), ("upgradeEndTime", 1e300)), SmallTown.Record("tree 1 2"),
        ];
        var game = new SmallTown();
        game.Map = new() { ["objects"] = (List<object?>)[SmallTown.Record("tree 1 2"), .. bad, SmallTown.Record("tree 6 6")], ["weather"] = "rain" };
        game.Town.Load();
        Assert.Equal("tree 1 2, tree 6 6", game.Things);

        game.Town.Changes();
        game.Town.Save();
        var written = game.Map.Get<List<object?>>("objects")!;
        // The two accepted trees are written first, and the refused records follow unchanged in
        // their old order. The last of these is a second tree on 1 2, where one already stands.
        Assert.Equal(bad, written.Skip(2));
        Assert.Equal("rain", game.Map["weather"]);
    }

    [Fact]
    public void What_a_later_version_has_added_to_a_thing_is_kept_until_the_player_changes_it()
    {
        var game = new SmallTown();
        var house = (Table)SmallTown.Record("b_playerHouse 3 5 9")!;
        house["flag"] = "blue";
        game.Map = new() { ["objects"] = new List<object?> { house } };
        game.Town.Load();
        Assert.Equal("b_playerHouse 3 5", game.Things);

        // The house has no level 9 here, yet the number is kept as saved, along with the unknown
        // flag. An upgrade that leads nowhere does not count as a change, so both survive it.
        Assert.Equal((9, "blue"), Saved());
        game.Find("b_playerHouse").Upgrade.Upgrade(); // there is no second level
        Assert.Equal((9, "blue"), Saved());

        (int, string) Saved()
        {
            game.Town.Changes();
            game.Town.Save();
            var saved = (Table)game.Map.Get<List<object?>>("objects")![0]!;
            return (saved.GetInt("level"), saved.GetText("flag"));
        }
    }

    [Fact]
    public void Looking_at_the_town_of_somebody_else_changes_nobody()
    {
        var game = new SmallTown("b_playerHouse 3 5", "road 2 5", "tree 6 6") { Prestige = 500 };
        var theirs = game.Map;
        // Set before Load, so that loading already runs as a visit. Assert.Same later asks for the
        // very same table object: a save that put an equal copy in its place would fail.
        game.IsVisited = true;
        game.Town.Load();
        game.Find("tree").Select.OnClick();
        game.Find("tree").Move.Pick(lift: true);
        game.Find("tree").Move.Drag(5, 5);
        game.Town.Changes();
        game.Town.Advance();
        game.Town.Close();
        Assert.Equal(500, game.Prestige);
        Assert.Same(theirs, game.Map);
    }

    [Fact]
    public void A_new_version_lays_out_anew_only_what_the_player_has_not_seen()
    {
        var game = new SmallTown("tree 3 3", "bench 9 3")
        { Shipped = ["moss 1 5", "tree 9 6", "tree 10 6", "b_rocket 9 2"], IsTownBroken = true, MapVersion = "1" };
        game.Town.Load();
        // Where the player has been, the tree at column 3 stays and the shipped moss at column 1
        // is not added. Farther on, the bench at 9 3 gives way to the two shipped trees, and
        // b_rocket is left out as an unknown thing.
        Assert.Equal("tree 3 3, tree 9 6, tree 10 6", game.Things);
        Assert.Equal("2", game.MapVersion);
        game.Reopen();
        Assert.Equal("tree 3 3, tree 9 6, tree 10 6", game.Things);
    }

    [Fact]
    public void The_story_looks_back_and_comes_back_to_the_ruins()
    {
        var game = new SmallTown("tree 3 3") { Shipped = ["b_forge 4 4", "tree 9 3"], MapVersion = "" };
        game.Town.Arrangement.LoadTownFlashback();
        Assert.Equal(("b_forge 4 4, tree 9 3", 30, 7 + 20 + 3), (game.Things, game.OpenLocation, game.Prestige));
        game.OpenLocation = 20;
        game.Town.Arrangement.LoadTownDestruction();
        Assert.Equal(("b_forge 4 4, tree 9 3", 0, "2"), (game.Things, game.Prestige, game.MapVersion));
    }

    [Theory]
    [InlineData(TownContent.BrokenTown)]
    [InlineData(TownContent.NiceTown)]
    public void The_towns_that_ship_with_the_game_stand_whole(string town)
    {
        FreshContext.Begin();
        var files = new Folder(Path.Combine(AppContext.BaseDirectory, "content"));
        var prices = (Table)Json.Parse(System.Text.Encoding.UTF8.GetString(files.Read("default-mapobjects.json")!))!;
        var content = new TownContent(files.Read, new GameMapObjectsConfig(prices));
        var player = new SmallTown { OpenLocation = 80 };
        var records = content.GetTown(town);
        player.Map = new() { ["objects"] = records };
        var map = new Map(player, content);
        map.Load();

        // Equal counts mean that no shipped record was refused.
        Assert.Equal(records.Count, map.Objects.MapObjects.Count);
        if (town == TownContent.NiceTown)
            Assert.All(map.Objects.MapObjects, thing => Assert.True(!thing.Kind.IsNeedRoadConnect || thing.Connect.IsConnected));
        map.Changes();
        map.Save();
        // Encoded bytes are compared, so a change in the order of the records shows up as well.
        Assert.Equal(BinMsg.Encode(records), BinMsg.Encode(player.Map["objects"]));
    }

    [Fact]
    public void A_ruin_whose_quest_is_long_done_is_restored_when_the_town_loads()
    {
        var game = new SmallTown("b_tavern_broken 3 3") { IsTownBroken = true };
        game.Reopen();
        Assert.Equal("b_tavern_broken 3 3", game.Things);
        game.FinishedQuest = "loc00q00";
        string started = "";
        // The names are joined, so the text equals "b_tavern" only if the event came exactly once.
        // The handler has to be in place before Reopen, as loading raises the event.
        game.Town.BuildingProcess.OnBuildingProcessStarted += thing => started += thing.Identifier;
        game.Reopen();
        Assert.Equal(("b_tavern 3 3", "b_tavern"), (game.Things, started));
    }

    [Fact]
    public void Only_a_list_of_what_stands_changes_the_renown()
    {
        var game = new SmallTown { Prestige = 500, Map = [] };
        game.Town.Load();
        Assert.Equal(500, game.Prestige);
        // Without "objects" the 500 are left alone; with a list, even an empty one, the renown is
        // counted anew and just the bonus remains.
        game.Map = new() { ["objects"] = new List<object?>() };
        game.Town.Load();
        Assert.Equal(game.BonusPrestige, game.Prestige);
    }
}
