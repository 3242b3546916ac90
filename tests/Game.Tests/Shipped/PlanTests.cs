/*
 * Checks the town plan and the two shipped towns against each other. Load puts a named town's
 * objects on a fresh map, and the tests compare the cells under those objects with the locations
 * that Town.Plan gives for the same cells. One test needs the plan alone, one runs over both
 * towns, and the last looks at single stretches of ground in the broken and in the nice town.
 */
using SparkVale.Foundation;
using SparkVale.Game.Tests.Town;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Shipped;

public sealed class PlanTests : ContentTest
{
    Map Load(string town)
    {
        var map = new Map(new SmallTown { OpenLocation = 80, Map = new() { ["objects"] = Town.GetTown(town) } }, Town);
        map.Load();
        return map;
    }

    /// <summary>
    /// Both ends count, hence the + 1: Cells(41, 66, 41, 69) yields the four cells from (41, 66) to
    /// (41, 69).
    /// </summary>
    static IEnumerable<(int X, int Y)> Cells(int left, int bottom, int right, int top) =>
        from x in Enumerable.Range(left, right - left + 1) from y in Enumerable.Range(bottom, top - bottom + 1) select (x, y);

    [Fact]
    public void Each_location_s_camera_looks_at_it_and_the_band_in_which_room_is_searched_has_no_hole()
    {
        var plan = Town.Plan;
        Assert.Equal([10, 20, 30, 40, 50, 60, 70, 80], plan.Locations.Select(location => plan.LocationOf(location.X, location.Y)));
        // The limits on the sum and the difference of X and Y cut a slanted rectangle out of the
        // grid, so the grid's corners may lack a location without failing the test.
        var band = Cells(1, 1, plan.Columns, plan.Rows).Where(cell => cell.X + cell.Y is >= 44 and <= 129 && cell.X - cell.Y is >= -40 and <= 60);
        Assert.DoesNotContain(band, cell => plan.LocationOf(cell.X, cell.Y) == MapPlan.NoCell);
    }

    [Theory]
    [InlineData(TownContent.BrokenTown)]
    [InlineData(TownContent.NiceTown)]
    public void All_stands_in_one_location_and_all_streets_hang_together_and_reach_the_houses(string town)
    {
        var map = Load(town);
        var things = map.Objects.MapObjects;
        Assert.All(things, thing => Assert.All(Under(thing), cell => Assert.Equal(thing.LocationId, Town.Plan.LocationOf(cell.X, cell.Y))));

        var streets = things.Where(thing => thing.Kind.Road).Select(thing => (thing.X, thing.Y)).ToHashSet();
        Assert.All(things.Where(thing => thing.Kind.IsNeedRoadConnect), house => Assert.Contains(Under(house).SelectMany(Beside), streets.Contains));
        // A flood fill from any one street. Removing a cell from the set marks it as visited, so a
        // cell that is pushed twice is spread from once, and whatever is left at the end is cut
        // off from the rest.
        for (Stack<(int, int)> open = new([streets.First()]); open.TryPop(out var cell);)
            if (streets.Remove(cell))
                foreach (var next in Beside(cell)) open.Push(next);
        Assert.Empty(streets);

        static IEnumerable<(int X, int Y)> Under(MapObject thing) => thing.Kind.Footprint.Select(cell => (thing.X + cell.X, thing.Y + cell.Y));
        static (int, int)[] Beside((int X, int Y) cell) => [(cell.X + 1, cell.Y), (cell.X - 1, cell.Y), (cell.X, cell.Y + 1), (cell.X, cell.Y - 1)];
    }

    [Fact]
    public void The_ground_that_the_tutorials_need_is_free()
    {
        var plan = (Table)Json.Parse(Content.Text("town/map")!)!;
        var (ruins, feast) = (Load(TownContent.BrokenTown), Load(TownContent.NiceTown));
        var reserved = plan.GetAll<List<object?>>("reservedGround").Append(plan.Get<List<object?>>("entryStreet")!)
            .Select(corners => corners.ConvertAll(number => (int)(double)number!))
            .SelectMany(corners => Cells(corners[0], corners[1], corners[2], corners[3]));
        Assert.All(reserved, cell => Assert.True(ruins.Cells.IsWalkable(cell.X, cell.Y) && Town.Plan.LocationOf(cell.X, cell.Y) <= 20));

        var warlocksWay = Cells(41, 66, 41, 69);
        Assert.All(warlocksWay, cell => Assert.True(feast.Cells.IsWalkable(cell.X, cell.Y)));
        Assert.Equal((1, 0), (ruins.Objects.GetBuildingCount("b_townHall_broken"), feast.Objects.GetBuildingCount("b_townHall_broken")));
    }
}
