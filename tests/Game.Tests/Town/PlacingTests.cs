/*
 * Moves, builds and removes things in a SmallTown, a little map written as lines of kind, x, y and
 * sometimes level. Most tests pick a thing up with Lift or receive a new one from BuildingProcess,
 * end the move by Drop, Confirm or Cancel, and compare cells or the text in Things. Others ask the
 * same map about streets, stubs and ways. Reopen loads the town again where the saved state
 * matters.
 */
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;

namespace SparkVale.Game.Tests.Town;

public sealed class PlacingTests
{
    /// <summary>
    /// Leaves the thing in the hand; the caller ends the move or checks it while it is carried.
    /// </summary>
    static MapObject Lift(MapObject thing, int x, int y)
    {
        thing.Move.Pick(lift: true);
        thing.Move.Drag(x, y);
        return thing;
    }

    [Fact]
    public void What_is_removed_from_the_hand_takes_no_cells()
    {
        var game = new SmallTown("road 2 2");
        var street = Lift(game.Find("road"), 4, 4);
        game.Town.Objects.Remove(street);
        Assert.False(street.Move.Drop());
        // Picking it up again must not bring a removed thing back either: its old cell and both
        // places it was carried to stay empty.
        Assert.False(Lift(street, 5, 5).Move.Drop());
        Assert.Null(game.Town.Objects.MovingObject);
        Assert.All((int[])[2, 4, 5], i => Assert.Null(game.Town.Cells[i, i]));
    }

    [Fact]
    public void A_partner_that_is_removed_before_the_swap_stays_away()
    {
        var game = new SmallTown("tree 2 2", "road 4 4");
        var tree = Lift(game.Find("tree"), 4, 4);
        // The drop would have sent the street to the tree's old cell (2, 2). As it is gone by
        // then, that cell stays empty.
        game.Town.Objects.Remove(game.Find("road"));
        tree.Move.Drop();
        Assert.Equal((null, tree), (game.Town.Cells[2, 2], game.Town.Cells[4, 4]));
    }

    [Theory]
    [InlineData("tree", 4, 4, "tree 5 2, tree 4 4")] // the old one goes where the new one was offered
    [InlineData("bench", 4, 4, "tree 4 4")] // another shape
    public void A_new_thing_may_take_the_place_of_one_like_it(string kind, int x, int y, string after)
    {
        var game = new SmallTown("tree 4 4");
        var thing = game.Town.Objects.AddObject(game.Kind(kind), 5, 2)!;
        thing.Move.Drag(x, y);
        game.Town.BuildingProcess.Confirm(thing);
        Assert.Equal(after, game.Things);
    }

    [Fact]
    public void A_decoration_without_room_beside_a_new_building_is_paid_back()
    {
        // The loop then plants trees until no room is left within reach, so what the hut pushes
        // aside has nowhere to go.
        var game = new SmallTown("bench 3 3");
        while (game.Town.Cells.GetSpace(game.Kind("tree"), 3, 3, 20) is var (x, y)) game.Town.Objects.Build(game.Kind("tree"), x, y, level: 1);
        int dust = game.Dust, trees = game.Town.Objects.GetBuildingCount("tree");
        game.Town.Objects.Build(game.Kind("b_hut"), 3, 3, level: 1);
        Assert.Equal(CellType.Close, game.Town.Navigation.GetGround(new(Row: 6, Column: 6))); // nobody walks through it
        game.Town.Save();
        game.Reopen();
        Assert.Equal((game.Find("b_hut"), null), (game.Town.Cells[3, 3], game.Find("bench")));
        // The hut drives out the bench and two trees, and the three together pay 30. This is
        // compared after reopening, so it was saved as well.
        Assert.Equal((trees - 2, dust + 30), (game.Town.Objects.GetBuildingCount("tree"), game.Dust));
    }

    [Fact]
    public void The_free_corner_of_a_hook_needs_no_room_but_a_cell()
    {
        var game = new SmallTown("hook 3 3", "tree 4 7");
        // At (3, 6) the hook's free corner, one step on in x and y, lies on the tree at (4, 7) and
        // does no harm. At (6, 7) that corner would be (7, 8), and the place is refused.
        var hook = Lift(game.Find("hook"), 3, 6);
        Assert.True(hook.Move.Placeable);
        hook.Move.Drag(6, 7);
        Assert.False(hook.Move.Placeable);
        game.Town.Objects.CancelMovingAndSelection();
        Assert.Equal((true, "hook 3 3, tree 4 7"), (hook.Move.Placeable, game.Things)); // at rest nothing is refused
    }

    [Fact]
    public void A_thing_that_may_not_stand_somewhere_knows_the_cells_in_its_way()
    {
        var game = new SmallTown("hook 3 3", "tree 4 7");
        var hook = Lift(game.Find("hook"), 3, 7);
        Assert.False(hook.Move.Placeable);
        // At (3, 7) the step one to the right meets the tree: (3 + 1, 7) is the only cell
        // reported.
        Assert.Equal([(4, 7)], hook.Kind.Footprint.Select(step => (hook.Move.X + step.X, hook.Move.Y + step.Y)).Where(cell => !hook.Move.IsFree(cell.Item1, cell.Item2)));
    }

    [Fact]
    public void Selecting_puts_down_what_is_carried_and_leaves_a_new_thing_in_hand()
    {
        var game = new SmallTown("tree 2 2", "bench 5 2");
        var tree = Lift(game.Find("tree"), 3, 5);
        // Selecting the bench ends the move where the tree is, at (3, 5), and does not send it
        // back.
        Assert.True(game.Find("bench").Select.Select());
        Assert.Equal((false, 3, 5), (tree.Move.Moving, tree.X, tree.Y));

        game.Town.Objects.CancelMovingAndSelection();
        var gift = game.Town.BuildingProcess.StartGift(game.Kind("tree"));
        Assert.False(tree.Select.Select());
        Assert.Same(gift, game.Town.Objects.MovingObject);
    }

    [Fact]
    public void A_drag_changes_the_town_once_when_it_ends()
    {
        var game = new SmallTown("road 2 2");
        var street = Lift(game.Find("road"), 2, 3);
        // Read after the lift, so the comparison covers the dragging alone.
        int saves = 0, version = game.Town.Version;
        game.Town.Saving += _ => saves++;
        for (int x = 3; x < 7; x++)
        {
            street.Move.Drag(x, 3);
            game.Town.Save();
        }
        Assert.Equal((0, version), (saves, game.Town.Version));
        street.Move.Drop();
        game.Town.Save();
        Assert.Equal(1, saves);
    }

    [Fact]
    public void Nothing_is_put_into_a_visitor_s_hand()
    {
        var game = new SmallTown { IsVisited = true };
        Assert.Null(game.Town.BuildingProcess.StartPurchaseProcess(game.Kind("tree")));
    }

    [Fact]
    public void A_thing_that_is_built_at_once_stands_in_view_and_needs_an_empty_hand()
    {
        var game = new SmallTown("tree 3 3");
        // deeds adds up completed buildings and the news of a placed one. It must stay 0 here,
        // though the start is reported once.
        var (started, deeds) = (new List<MapObject>(), 0);
        game.Town.BuildingProcess.OnBuildingProcessStarted += started.Add;
        game.Town.BuildingProcess.OnBuildingProcessCompleted += _ => deeds++;
        game.Town.Happened += (news, _) => deeds += news == TownNews.Placed ? 1 : 0; // achievements and wishes count it
        game.Town.ViewCentre = (11, 4); // it is closed there
        var bench = game.Town.AddObject(game.Kind("bench"), forceBuild: true)!;
        Assert.Equal((false, bench, 20, 0), (bench.NewCreated, started.Single(), bench.LocationId, deeds));
        // A selected thing fills the hand, so the same call as above now gives null.
        game.Find("tree").Select.Select();
        Assert.Null(game.Town.AddObject(game.Kind("bench"), forceBuild: true));
    }

    [Theory]
    [InlineData("b_hut 3 3 0", "obj_b_hut_name_broken obj_b_hut_description_broken")]
    [InlineData("b_hut 3 3 1", "obj_b_hut_name obj_b_hut_description")]
    [InlineData("b_forge 3 3 0", "obj_b_forge_name obj_b_forge_description")]
    [InlineData("b_forge 3 3 2", "obj_b_forge_name obj_b_forge_description_level2")]
    public void The_words_for_a_building_follow_its_level(string building, string terms)
    {
        var thing = new SmallTown(building).Town.Objects.MapObjects[0];
        Assert.Equal(terms, $"{thing.NameTerm} {thing.DescriptionTerm}");
        // The kind's own term does not follow the level of the thing: it depends on Broken alone.
        Assert.Equal(thing.Kind.Broken, thing.Kind.NameTerm.EndsWith("_broken")); // as it begins in the town
    }

    [Fact]
    public void A_new_thing_is_offered_in_the_middle_of_an_empty_meadow()
    {
        var game = new SmallTown();
        game.Town.ViewCentre = (4, 4);
        var tree = game.Town.AddObject(game.Kind("tree"))!;
        Assert.InRange(Math.Abs(tree.X - 4) + Math.Abs(tree.Y - 4), 0, 2);
    }

    [Fact]
    public void A_new_street_is_not_offered_behind_a_tree()
    {
        var game = new SmallTown("tree 3 3");
        game.Town.ViewCentre = (4, 4);
        var street = game.Town.AddObject(game.Kind("road"))!;
        // These cells near the middle of the view lie behind the tree at (3, 3).
        Assert.DoesNotContain((street.X, street.Y), new[] { (4, 4), (5, 5), (4, 3), (3, 4), (5, 4), (4, 5) });
    }

    [Fact]
    public void Only_a_street_without_a_way_around_it_cuts_houses_off_also_those_that_sleep()
    {
        var game = new SmallTown("b_playerHouse 3 2 1", "b_forge 5 5 1", "b_inn 1 6 0",
            "road 2 2", "road 2 3", "road 2 4", "road 2 5", "road 3 4", "road 3 5", "road 4 5", "road 1 1");
        int CutOff(int x, int y) => game.Town.Cells[x, y]!.Connect.CountCutOff();
        // At (2, 2) all three houses are lost, and at (2, 3) the forge and the inn, though the inn
        // has level 0. (3, 4) cuts off none, as (2, 5) and (3, 5) lead around it; (4, 5) only the
        // forge.
        Assert.Equal((3, 2, 0, 1), (CutOff(2, 2), CutOff(2, 3), CutOff(3, 4), CutOff(4, 5)));
        Assert.True(game.Find("b_forge").Connect.IsConnected);
        Assert.False(game.Town.Roads.HasPath(1, 1)); // it touches the others at a corner only
    }

    [Theory]
    [InlineData("b_inn 3 3 1", "r_1000", true, true)]
    [InlineData("b_inn 3 3 0", "r_0000", false, true)] // a ruin
    [InlineData("b_inn 3 2 1", "r_0000", false, true)] // the street lies along the wall, but not at the stub
    public void A_street_joins_the_stub_beside_it(string inn, string picture, bool isShown, bool isOtherShown)
    {
        var game = new SmallTown(inn, "road 2 3");
        var (house, street) = (game.Find("b_inn"), game.Find("road"));
        var (stub, always) = (house.Kind.RoadConnections[0], house.Kind.RoadConnections[1]);
        Assert.Equal((picture, isShown, isOtherShown), (Road.PictureAt(game.Town, 2, 3), stub.IsShown(house), always.IsShown(house)));
        // The stub goes as soon as the street is lifted, before it is dropped anywhere.
        Lift(street, 6, 6);
        Assert.False(stub.IsShown(house));
    }

    [Fact]
    public void A_street_fills_the_corner_before_two_stubs()
    {
        var game = new SmallTown("b_inn 3 3 1", "road 3 2", "road 4 2");
        // The second group of digits is there for the corner; the lone street beside a stub above
        // has only one.
        Assert.Equal(("r_1001_1000", "r_0011_0001"), (Road.PictureAt(game.Town, 3, 2), Road.PictureAt(game.Town, 4, 2)));
    }

    [Fact]
    public void A_drag_keeps_within_forced_bounds()
    {
        var game = new SmallTown("tree 3 3");
        // The drag to (7, 1) is held at the nearest cell inside: x goes from 7 to 4 and y from 1
        // to 2.
        game.Town.Objects.ForceBoundsLimit = ((2, 2), (4, 5));
        Lift(game.Find("tree"), 7, 1).Move.Drop();
        Assert.Equal("tree 4 2", game.Things);
    }

    [Fact]
    public void A_way_over_streets_is_the_shortest_and_crosses_no_corner()
    {
        var roads = new SmallTown("road 2 2", "road 3 2", "road 4 2", "road 4 3", "road 4 4", "road 3 3", "road 5 5").Town.Roads;
        // The start (1, 2) has no street and may still begin a way, but the last line shows that
        // the same cell can't be its end. Places go in as x, y and come back as row, column.
        Assert.Equal([new(2, 1), new(2, 2), new(2, 3), new(3, 3)], roads.Search(1, 2, 3, 3)!);
        // The names number the streets as listed, from 0. The first entry is null because (4, 5)
        // has no street.
        Assert.Equal([null, "road-4", "road-3"], roads.SearchRoads(4, 5, 4, 3).Select(thing => thing?.UniqueIdentifier));
        Assert.Single(roads.Search(6, 6, 6, 6)!);
        // (5, 5) touches (4, 4) at a corner only, so no way leads there.
        Assert.Null(roads.Search(2, 2, 5, 5));
        Assert.Null(roads.Search(2, 2, 1, 2));
    }

    [Fact]
    public void People_find_room_on_rings_around_a_cell_or_meet_before_the_fountain()
    {
        var cells = new SmallTown("tree 3 4", "moss 3 3").Town.Cells;
        // Moss does not keep a person off its cell. Where the search finds no room, as around (40,
        // 40), a fixed place is given.
        Assert.Equal((3, 3), cells.GetPositionForCitizen(4, 4, columns: 1, rows: 1, searchRadiusCoeff: 2));
        Assert.Equal((47, 61), cells.GetPositionForCitizen(40, 40, columns: 2, rows: 3, searchRadiusCoeff: 2));
    }

    [Fact]
    public void A_map_object_turns_through_all_its_pictures_and_a_cleared_town_stays_empty()
    {
        var game = new SmallTown("hook 3 3");
        for (int turn = 0; turn < 6; turn++) game.Find("hook").RotateSprite();
        game.Reopen();
        // Six turns go once around four pictures and two further, and the picture survives
        // reopening.
        Assert.Equal(2, game.Find("hook").CurrentSprite);
        game.Town.Clear();
        game.Reopen();
        Assert.Equal(("", game.BonusPrestige), (game.Things, game.Prestige));
    }
}
