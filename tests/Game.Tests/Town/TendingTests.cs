/*
 * Checks the rules for tending a town: placing and moving things, buying and selling, streets,
 * building times, renown and where people may walk. A test lays out a SmallTown from strings of
 * identifier, x, y and sometimes a level, acts on it through Select, Move, Upgrade or
 * BuildingProcess, and compares places, money or renown. Things lists what stands and where, so
 * one string shows both what moved and what stayed. Reopen, or Close followed by Load, shows what
 * outlasts the open town, while Wait and Now drive the clock. Sums of renown begin with 7, which
 * the town has before a building or tree adds to it.
 */
using SparkVale.Game.Player;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;

namespace SparkVale.Game.Tests.Town;

public sealed class TendingTests
{
    /// <summary>Carries a thing to another cell and lets it go there.</summary>
    static void Carry(MapObject thing, int x, int y)
    {
        // The click makes the thing the moving object, Pick lifts it and Drag sets the cell it
        // hangs over. Placeable judges that cell, so it can be asked only after the drag.
        thing.Select.OnClick();
        thing.Move.Pick(lift: true);
        thing.Move.Drag(x, y);
        // Drop is called only where there is room. Otherwise cancelling empties the hand and the
        // selection, and the thing keeps its old cell.
        if (thing.Move.Placeable) thing.Move.Drop();
        else thing.Map.Objects.CancelMovingAndSelection();
    }

    /// <summary>
    /// A bench covers its own cell and the next one along x. At 4 2 it would take 4 and 5 and hit
    /// half of the bench at 5 2; at 7 4 its second half falls on the river at x 8. At 3 2 it fits,
    /// because the lifted bench does not block the cell it came from.
    /// </summary>
    [Theory]
    [InlineData(5, 5, "bench 5 5, bench 5 2, tree 2 6")]
    [InlineData(5, 2, "bench 5 2, bench 2 2, tree 2 6")] // the two change places
    [InlineData(4, 2, "bench 2 2, bench 5 2, tree 2 6")] // half on another
    [InlineData(2, 6, "bench 2 2, bench 5 2, tree 2 6")] // another shape
    [InlineData(7, 4, "bench 2 2, bench 5 2, tree 2 6")] // half in the river
    [InlineData(9, 4, "bench 2 2, bench 5 2, tree 2 6")] // still under the veil
    [InlineData(3, 2, "bench 3 2, bench 5 2, tree 2 6")] // half where it stood itself
    public void Things_go_only_where_there_is_room(int x, int y, string after)
    {
        var game = new SmallTown("bench 2 2", "bench 5 2", "tree 2 6");
        Carry(game.Find("bench"), x, y);
        Assert.Equal(after, game.Things);
        // Dropped or refused, the move must leave nothing in the hand and nothing selected.
        Assert.Null(game.Town.Objects.MovingObject);
        Assert.Null(game.Town.Objects.SelectedObject);
        game.Reopen();
        Assert.Equal(after, game.Things);
    }

    [Fact]
    public void A_hook_lets_others_into_its_corner_and_moss_gives_way()
    {
        // The hook encloses 4 4 without covering it, so the tree may stand there and both remain
        // in the list.
        var game = new SmallTown("hook 3 3", "moss 5 5", "moss 6 5", "tree 1 2");
        Carry(game.Find("tree"), 4, 4);
        Assert.Equal("hook 3 3, moss 5 5, moss 6 5, tree 4 4", game.Things);
        // Moss does not refuse the tree as another thing would: the piece at 5 5 disappears from
        // the list, while the one at 6 5 is not touched and stays.
        Carry(game.Find("tree"), 5, 5);
        Assert.Equal("hook 3 3, moss 6 5, tree 5 5", game.Things);
    }

    [Fact]
    public void Only_one_thing_is_selected_and_a_ruin_stays_where_it_is()
    {
        var game = new SmallTown("tree 2 2", "tree 4 4", "b_hut 5 6 0");
        // The objects are listed in the order of the strings, and numbers count from 0 within a
        // kind, so the second tree is tree-1.
        var (first, second, ruin) = (game.Town.Objects.MapObjects[0], game.Town.Objects.MapObjects[1], game.Town.Objects.MapObjects[2]);
        first.Select.OnClick();
        second.Select.OnClick();
        Assert.False(first.Select.Selected);
        Assert.Same(second, game.Town.Objects.MovingObject);
        // The click has already put this tree in the hand. Lifting it once more must not be
        // reported as putting it down.
        second.Move.Pick(lift: true);
        Assert.DoesNotContain("PutDown tree-1", game.News);
        // A building at level 0 can be selected but does not become the moving object, so it
        // cannot be carried off.
        ruin.Select.OnClick();
        Assert.True(ruin.Select.Selected);
        Assert.Null(game.Town.Objects.MovingObject);
        game.Town.Objects.CancelMovingAndSelection();
        Assert.Null(game.Town.Objects.SelectedObject);
    }

    [Fact]
    public void What_is_bought_is_paid_when_it_stands_and_can_be_sent_back_before()
    {
        var game = new SmallTown("tree 4 4") { Dust = 25 };
        game.Town.ViewCentre = (4, 4);
        var (town, process) = (game.Town, game.Town.BuildingProcess);
        var missing = new List<int>();
        // Collects the amounts, so that the list shows how often the event came as well as what it
        // said.
        process.MoneyIsMissing += (_, amount, _) => missing.Add(amount);

        var tree = process.StartPurchaseProcess(game.Kind("tree"))!;
        Assert.Equal(1, Math.Abs(tree.X - 4) + Math.Abs(tree.Y - 4)); // beside the one in view
        Assert.Null(process.StartPurchaseProcess(game.Kind("tree"))); // one hand, one tree
        // Nothing has been paid while the tree is in the hand, so cancelling has no money to give
        // back and just removes the tree.
        process.Cancel(tree);
        Assert.Equal((25, "tree 4 4"), (game.Dust, game.Things));

        tree = process.StartPurchaseProcess(game.Kind("tree"))!;
        tree.Move.Drag(8, 4); // the river
        // A refused Confirm takes no money and leaves the tree in the hand, which is why it can be
        // dragged on to 6 6.
        Assert.False(process.Confirm(tree));
        tree.Move.Drag(6, 6);
        Assert.Equal(25 - 10, process.NextPrice(tree.Kind)); // as the shop says it
        int coinsWhenTold = 0;
        // Keeps the coins as they are at the moment of Placed and ignores other news. The 12 below
        // shows that the tree's coins are credited before listeners are told.
        town.Happened += (news, _) => coinsWhenTold = news == TownNews.Placed ? game.Coins : coinsWhenTold;
        Assert.True(process.Confirm(tree));
        Assert.Equal((10, 12, 12), (game.Dust, game.Coins, coinsWhenTold)); // the second tree is 5 dearer, and holds two coins
        Assert.Equal("tree-1", tree.UniqueIdentifier);
        // Each of the two trees brings 3, on top of the 7.
        Assert.Equal(7 + 3 + 3, game.Prestige);

        game.Dust = 9;
        tree = process.StartPurchaseProcess(game.Kind("tree"))!;
        Assert.False(process.Confirm(tree));
        Assert.Equal([1], missing);

        // Closing with an unpaid tree in the hand must neither keep the tree nor cost dust: 9 is
        // left, and the two paid trees stand.
        game.Town.Close(); // with a tree in hand
        game.Town.Load();
        Assert.Equal((9, "tree 4 4, tree 6 6"), (game.Dust, game.Things));

        // A gift takes the same way through Confirm but costs nothing, so the 9 dust stay.
        Assert.True(process.Confirm(process.StartGift(game.Kind("tree"))!));
        Assert.Equal(9, game.Dust);
    }

    [Fact]
    public void Something_new_is_not_offered_behind_a_house()
    {
        var game = new SmallTown("b_hut 2 2 0");
        game.Town.ViewCentre = (4, 4);
        var tree = game.Town.BuildingProcess.StartGift(game.Kind("tree"))!;
        // The offered cell is 3 + 1 = 4 steps from the view centre, so the search goes on past
        // cells that it refuses.
        Assert.Equal((1, 3), (tree.X, tree.Y));
    }

    [Fact]
    public void A_street_is_bought_piece_by_piece_as_long_as_there_is_money()
    {
        var game = new SmallTown("road 2 2") { Dust = 5 };
        // With the view on the cell beside the road, the first piece is offered at 2 3 and
        // continues the street.
        game.Town.ViewCentre = (2, 3);
        int missing = 0;
        game.Town.BuildingProcess.StreetEnds += (_, amount) => missing = amount;
        game.Town.BuildingProcess.StartPurchaseProcess(game.Kind("road"));
        while (game.Town.Objects.MovingObject is { } piece) Assert.True(game.Town.BuildingProcess.Confirm(piece));
        Assert.Equal("road 2 2, road 2 3, road 2 4", game.Things);
        Assert.Equal((1, 1), (game.Dust, missing));

        // It goes on the way that the player has turned, also past another street.
        game = new SmallTown("road 4 2") { Dust = 6 };
        game.Town.BuildingProcess.StartPurchaseProcess(game.Kind("road"));
        // The two pieces lie at 3 3 and 4 3, so the street now runs along x. The next piece must
        // be offered at 5 3, although 4 3 also touches the road at 4 2. Of the 6 dust, 2 are left,
        // enough for that piece.
        foreach (int x in (int[])[3, 4])
        {
            game.Town.Objects.MovingObject!.Move.Drag(x, 3);
            Assert.True(game.Town.BuildingProcess.Confirm(game.Town.Objects.MovingObject));
        }
        Assert.Equal((5, 3), (game.Town.Objects.MovingObject!.X, game.Town.Objects.MovingObject.Y));

        // Dust is offered at a dead end too: the street may go on elsewhere.
        game = new SmallTown("tree 4 3", "tree 4 5", "tree 3 4", "tree 5 4") { Dust = 2 };
        game.Town.BuildingProcess.StreetEnds += (_, amount) => missing = amount;
        var last = game.Town.BuildingProcess.StartPurchaseProcess(game.Kind("road"))!;
        // The four neighbours of 4 4 hold trees, so no further piece can be offered. The event
        // still reports 2, the price of a piece with no dust left.
        last.Move.Drag(4, 4);
        Assert.True(game.Town.BuildingProcess.Confirm(last));
        Assert.Equal((0, 2), (game.Dust, missing));
    }

    /// <summary>
    /// With no neighbour the next piece goes to y - 1, and if that is blocked to y + 1. A road on
    /// one side sets the direction: from 3 4 through 4 4 it leads to 5 4. If a tree stands there,
    /// the choice falls back to 4 3.
    /// </summary>
    [Theory]
    [InlineData(4, 3)]
    [InlineData(4, 5, "tree 4 3")]
    [InlineData(5, 4, "road 3 4")]
    [InlineData(4, 3, "road 3 4", "tree 5 4")]
    public void The_next_piece_of_a_street_lies_straight_on_if_it_can(int x, int y, params string[] around)
    {
        var game = new SmallTown(["road 4 4", .. around]);
        Assert.Equal((x, y), Road.NextTo(game.Town.Cells[4, 4]!));
    }

    [Fact]
    public void Building_takes_its_time_and_can_be_hurried_given_up_and_undone()
    {
        var game = new SmallTown { Dust = 400 };
        var process = game.Town.BuildingProcess;
        // Buys and confirms a forge, which then stands at level 0 while its building time runs.
        MapObject Forge()
        {
            var forge = process.StartPurchaseProcess(game.Kind("b_forge"))!;
            Assert.True(process.Confirm(forge));
            return forge;
        }

        var first = Forge();
        Assert.Equal((0, 60d, 7), (first.CurrentLevel.Level, first.Upgrade.TimeLeft, game.Prestige));
        // The work takes 60 seconds. One second before the end the level and the renown have not
        // changed yet, and hurrying costs the smallest price seen here, 1.
        game.Wait(59);
        Assert.Equal((0, 1), (first.CurrentLevel.Level, first.Upgrade.SpeedUpPrice));
        game.Wait(1);
        Assert.Equal((1, 27), (first.CurrentLevel.Level, game.Prestige));

        first.Upgrade.Upgrade();
        // With the clock 5000 seconds back, the time left must stay at the full 60 and the price
        // at 6.
        game.Now -= 5000; // a clock that was set back does not make it longer
        Assert.Equal((60, 6), ((int)first.Upgrade.TimeLeft, first.Upgrade.SpeedUpPrice));
        game.Coins = 5;
        // One coin short of the price, SpeedUp refuses; with exactly 6 it takes them and finishes
        // at once. Level 2 adds 30 renown to the 27.
        Assert.False(process.SpeedUp(first));
        game.Coins = 6;
        Assert.True(process.SpeedUp(first));
        Assert.Equal((2, 0, 57), (first.CurrentLevel.Level, game.Coins, game.Prestige));

        game.Dust = 100;
        Forge();
        // The work is given up only after reopening, so what was paid must have been kept with it
        // for the full 100 to come back.
        game.Reopen();
        var second = game.Town.Objects.MapObjects[^1];
        process.CancelWork(second);
        Assert.False(second.IsAlive);
        Assert.Equal(100, game.Dust);

        game.Coins = 10;
        var pump = process.StartPurchaseProcess(game.Kind("b_pump"))!;
        Assert.True(process.Confirm(pump));
        Assert.Equal((6, 100), (game.Coins, game.Dust));
        process.CancelWork(pump);
        Assert.Equal((10, 100), (game.Coins, game.Dust)); // what was paid in coins comes back in coins

        var gift = process.StartGift(game.Kind("b_forge"))!;
        process.Confirm(gift);
        process.CancelWork(gift);
        Assert.Equal((false, 100), (gift.IsAlive, game.Dust)); // what was free brings no money
        // Three abandoned works must leave no renown behind: 57 is what the first forge alone
        // gives.
        game.Reopen();
        Assert.Equal(57, game.Prestige);
    }

    [Fact]
    public void Clearing_away_costs_money_and_time_and_takes_the_renown_along()
    {
        var game = new SmallTown("tree 2 2", "tree 3 3") { Dust = 7 };
        var tree = game.Find("tree");
        Assert.True(game.Town.BuildingProcess.Demolish(tree));
        // Demolishing costs 7 at once, but the renown stays at 7 + 3 + 3 until the work is done.
        // Giving it up returns the 7.
        Assert.Equal((0, 13), (game.Dust, game.Prestige));
        game.Town.BuildingProcess.CancelWork(tree);
        Assert.Equal(7, game.Dust);

        game.Town.BuildingProcess.Demolish(tree);
        // The clearing goes on after reopening and is done within 30 seconds; then the tree's 3
        // renown go with it.
        game.Reopen();
        game.Wait(30);
        Assert.Equal(("tree 3 3", 10), (game.Things, game.Prestige));

        var next = game.Town.Objects.Build(game.Kind("tree"), 5, 5, level: 1);
        // One tree is left, so numbering by count would give tree-1 a second time.
        Assert.Equal("tree-2", next.UniqueIdentifier); // 1 is taken
    }

    [Fact]
    public void Buildings_work_while_a_street_leads_to_the_players_house()
    {
        // The forge stands at the end of a street of four pieces; the corner does not count.
        var game = new SmallTown("b_playerHouse 3 5 0", "road 2 5", "road 2 4", "road 2 3", "b_forge 3 1");
        var (house, forge) = (game.Find("b_playerHouse"), game.Find("b_forge"));
        // At level 0 the house is not yet a goal for streets, so the forge works though it is not
        // connected.
        Assert.True(forge.Connect is { IsConnected: false, IsWork: true }); // nobody is blamed while the house lies in ruins
        Assert.True(game.Town.Objects.IsConnectedBuilding("b_forge-0"));
        Assert.Equal(7 + 20, game.Prestige);

        house.Upgrade.Done();
        Assert.Equal(7 + 20 + 20, game.Prestige);
        Assert.False(forge.Connect.IsWork);
        // An identifier that no building bears counts as connected; a missing b_forge-1 is not
        // reported as cut off.
        Assert.Equal((false, true), (game.Town.Objects.IsConnectedBuilding("b_forge-0"), game.Town.Objects.IsConnectedBuilding("b_forge-1")));
        forge.Select.OnClick();
        Assert.Contains("RoadIsMissing b_forge-0", game.News);
        game.Town.Objects.CancelMovingAndSelection();

        // The piece at 2 2 closes the gap between 2 3 and the forge. Being connected doubles the
        // forge's 20 to 40; the house gives its 20 either way.
        game.Town.BuildingProcess.Confirm(game.Town.Objects.AddObject(game.Kind("road"), 2, 2)!);
        Assert.True(forge.Connect is { IsConnected: true, IsWork: true } && game.Town.Objects.IsConnectedBuilding("b_forge-0"));
        Assert.Equal(7 + 20 + 40, game.Prestige);

        forge.Upgrade.Upgrade();
        game.Wait(60);
        // The forge has 20 + 30 = 50 of its own at level 2, and the street adds the 30 of the
        // newest level, not the whole 50.
        Assert.Equal(7 + 20 + 50 + 30, game.Prestige); // the street doubles what the new level has added
        game.Reopen();
        Assert.Equal(7 + 20 + 50 + 30, game.Prestige);

        // Taking out a middle piece cuts the forge off again. The 30 from the street go, while its
        // own 50 stay.
        game.Town.Objects.Remove(game.Town.Cells[2, 4]!);
        Assert.False(game.Find("b_forge").Connect.IsWork);
        Assert.Equal(7 + 20 + 50, game.Prestige);
    }

    [Fact]
    public void A_level_that_a_house_lacks_is_shown_as_its_first()
    {
        var hut = new SmallTown("b_hut 3 3 0").Find("b_hut");
        hut.Upgrade.SetActiveLevel(7, makeInvisible: true);
        Assert.Equal((1, 1), (hut.CurrentLevel.Level, hut.Alpha)); // no scene waits for that one
    }

    [Fact]
    public void What_the_story_builds_finds_room()
    {
        var game = new SmallTown("tree 3 3", "moss 4 4", "tree 6 6");
        // The forge gets the cell it asks for although a tree stands there. Three things and the
        // forge would make four, so a count of three means that one of them was removed to make
        // room.
        game.Town.BuildReward(game.Kind("b_forge"), 3, 3, level: 1, isNewCitizen: true);
        Assert.Equal("b_forge 3 3", game.Things.Split(", ")[^1]);
        Assert.Equal(3, game.Town.Objects.MapObjects.Count);
        game.Reopen();
        Assert.Equal(3, game.Town.Objects.MapObjects.Count);
    }

    /// <summary>
    /// The first four digits stand for the sides +x, -y, -x and +y. The second four stand for
    /// corners and are left out if none is filled. A corner counts only when both sides next to it
    /// are streets: in the fifth case +x+y is ignored because +x is missing.
    /// </summary>
    [Theory]
    [InlineData("r_0000")]
    [InlineData("r_1001", "+x", "+y")]
    [InlineData("r_1001_1000", "+x", "+y", "+x+y")]
    [InlineData("r_0101", "+y", "-y", "+x+y", "-x-y")]
    [InlineData("r_0111_0011", "+y", "-y", "-x", "-x-y", "-x+y", "+x+y")]
    [InlineData("r_1111_1111", "+x", "-x", "+y", "-y", "+x+y", "+x-y", "-x+y", "-x-y")]
    public void Streets_join_by_themselves(string picture, params string[] around)
    {
        static string At(string way) => $"road {4 + Step(way, 'x')} {4 + Step(way, 'y')}";
        // Reads the sign in front of the axis letter and gives 0 if the letter is absent. "-x+y"
        // gives -1 and 1, so At places a road at 3 5.
        static int Step(string way, char axis) => way.IndexOf(axis) is var i and > 0 ? way[i - 1] == '+' ? 1 : -1 : 0;
        var game = new SmallTown(["road 4 4", .. around.Select(At)]);
        Assert.Equal(picture, Road.PictureAt(game.Town, 4, 4));
    }

    [Theory]
    [InlineData("tree 1 1", "r_1000", "r_0010")]
    [InlineData("tree 5 3", "r_1000", "r_0000")] // not over what it would take the place of
    public void A_street_in_hand_joins_where_it_hangs(string other, string picture, string neighbour)
    {
        var game = new SmallTown("road 3 3", "road 4 3", "road 6 3", other);
        var piece = game.Town.Cells[4, 3]!;
        // Once lifted, the piece no longer counts at 4 3, so the road at 3 3 stands alone. Over 5
        // 3 it joins the road at 6 3, and that one joins back unless a tree still holds 5 3.
        piece.Move.Pick(lift: true);
        piece.Move.Drag(5, 3);
        Assert.Equal(["r_0000", picture, neighbour], new[] { (3, 3), (5, 3), (6, 3) }.Select(at => Road.PictureAt(game.Town, at.Item1, at.Item2)));
    }

    [Fact]
    public void People_walk_where_nothing_stands()
    {
        var game = new SmallTown("b_playerHouse 3 5", "road 2 5", "tree 5 2");
        var ways = game.Town.Navigation;
        // Walking cells are half as wide as map cells and are asked for by row first, so y comes
        // before x and both are doubled.
        CellType At(int x, int y) => ways.GetNavCellStatus(y * 2, x * 2);
        Assert.Equal([CellType.Close, CellType.Open, CellType.Open, CellType.Close, CellType.Close],
            new[] { At(4, 6), At(2, 5), At(1, 2), At(8, 2), At(9, 4) });

        Carry(game.Find("tree"), 5, 3);
        // The cell that the tree left is open again. Row 7, column 11 is the far quarter of map
        // cell 5 3, so the tree blocks more than the first quarter of its cell.
        Assert.Equal((CellType.Open, CellType.Close), (At(5, 2), ways.GetNavCellStatus(7, 11)));
        game.OpenLocation = 30;
        game.Town.OnLocationsChanged();
        Assert.Equal(CellType.Open, At(9, 4));
    }

    [Theory]
    [InlineData(1000, 3, 900)]
    [InlineData(50, 1, 48)]
    [InlineData(100_000, 5, 68_400)]
    [InlineData(1000, 0, 1000)]
    public void A_wonder_tower_shortens_building(int seconds, int tower, int expected) =>
        Assert.Equal(expected, new Cost { BuildTime = seconds }.CreateTime(tower));

    /// <summary>
    /// 86,400 seconds are one whole day. With the wonder standing the same work takes 100,800,
    /// which is 28 hours, so the cut to whole days no longer applies.
    /// </summary>
    [Theory]
    [InlineData("tree 6 6", 86_400), InlineData("wonder 6 6", 100_800)]
    public void The_longest_works_take_whole_days_until_a_wonder_stands(string other, int seconds)
    {
        var dam = new SmallTown("b_dam 2 3", other).Find("b_dam");
        dam.Upgrade.Upgrade();
        Assert.Equal(seconds, dam.Upgrade.TimeLeft);
    }

    /// <summary>
    /// The anvil needs a forge at level 2: another building or a forge at level 1 makes Replace
    /// return null.
    /// </summary>
    [Theory]
    [InlineData("b_hut 2 3", false), InlineData("b_forge 2 3 1", false), InlineData("b_forge 2 3 2", true)]
    public void What_needs_another_building_is_sold_only_when_that_stands_at_its_level(string other, bool isSold)
    {
        var game = new SmallTown("tree 6 6", other);
        Assert.Equal(isSold, game.Town.BuildingProcess.Replace(game.Find("tree"), game.Kind("anvil"), isFree: false) != null);
    }

    /// <summary>
    /// Rounding goes both ways: 10,000 seconds rise to three hours, and 100,000 fall to one day.
    /// </summary>
    [Theory]
    [InlineData(10_000, 10_800)]
    [InlineData(2000, 2100)]
    [InlineData(100_000, 86_400)]
    public void Long_works_take_round_times(int seconds, int expected) => Assert.Equal(expected, new Cost { BuildTime = seconds }.RoundedTime());
}
