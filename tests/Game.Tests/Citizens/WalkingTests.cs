/*
 * Lets citizens walk, work, go home and come out again while the map changes around them, and
 * checks where they end up and how they are drawn. Two scales run through the tests: map objects
 * stand on cells with X and Y, while walkers move on steps, two to a cell side, with Row taken
 * from Y and Column from X. That is why places are written as (y * 2, x * 2) and halved again for
 * a lookup in Map.Cells. Most tests start the town, put someone in place or change the map, and
 * then let time pass until a state or a position changes.
 */
using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Citizens;

public sealed class WalkingTests : PeopledTown
{
    [Theory]
    [InlineData(TownContent.NiceTown)]
    [InlineData(TownContent.BrokenTown)]
    public void Every_door_can_be_reached_from_the_gate(string snapshot)
    {
        StartFeast();
        if (snapshot == TownContent.BrokenTown) Map.Arrangement.LoadTownDestruction();
        var reached = new HashSet<Cell> { Walkways.Outside };
        // Spreads out from the gate step by step. Closed steps and doors are added to reached but
        // never queued, so a door counts when an open step lies beside it, and no way leads
        // through one.
        for (var next = new Queue<Cell>(reached); next.TryDequeue(out var at);)
            foreach (var step in Walkways.CreateAroundCells(at))
                if (reached.Add(step) && Map.Navigation.GetGround(step) == CellType.Open) next.Enqueue(step);

        var houses = Map.Objects.MapObjects.Where(thing => thing.HasDoor).ToList();
        // Guards the check below, which would pass on an empty list.
        Assert.True(houses.Count >= 13);
        Assert.All(houses, house =>
        {
            Assert.Contains(Walkways.GetTargetPosition(house, CellType.Door)!.Value, reached);
            // The flood shows that a way exists; this shows that the route finder used by the
            // walkers finds one as well.
            Assert.True(Ways.Routes.Find(Walkways.Inside, Ways.FindApproach(house)!.Value, []));
        });
    }

    [Fact]
    public void Whoever_is_clicked_while_they_come_out_of_a_door_is_soon_seen_whole()
    {
        Start();
        var figure = Game.Town.Land.Add(new Node("figure"));
        figure.Appear();
        // The bounce has to begin while the figure is still appearing; neither effect may leave it
        // half faded or out of size.
        Pass(0.1);
        ScenarioCitizenTalk.Bounce(figure);
        Pass(0.5);
        Assert.Equal((1, Vector2.One), (figure.Alpha, figure.Scale));
    }

    [Fact]
    public void A_newcomer_walks_in_through_the_gate_keeps_to_the_streets_works_and_goes_in_at_a_door()
    {
        StartFeast();
        People.PutCharacter(CitizenName.GirlAssistant, isNew: true);
        var linnea = People.GetCitizen(CitizenName.GirlAssistant)!;
        Assert.Equal(Walkways.Outside, linnea.Model.Minion);
        WaitUntil(() => linnea.MoveLogic.State != StateType.EntryToCity);
        Assert.Equal(Walkways.Inside, linnea.Model.Minion);

        var (states, onStreet) = (new HashSet<StateType>(), new List<bool>());
        // Stops as soon as she has both worked and come out of a home, or gives up after 9000
        // steps of 0.1.
        for (int frame = 0; frame < 9000 && !states.IsSupersetOf([StateType.Work, StateType.ExitFromHome]); frame++)
        {
            var before = linnea.Model.WorldPosition;
            Advance(0.1);
            var (state, at) = (linnea.MoveLogic.State, linnea.Model.Minion);
            states.Add(state);
            // A larger move within one step would be a jump and not a walk.
            Assert.InRange((linnea.Model.WorldPosition - before).Length(), 0, 0.1f);
            if (state == StateType.Travel) onStreet.Add(Map.Cells.IsRoad(at.Column / 2, at.Row / 2));
            // While at home she stands on the door's step, hidden from view.
            if (state == StateType.HomeLife) Assert.Equal((CellType.Door, false), (Map.Navigation.GetGround(at), linnea.Model.IsShown));
        }
        // GoHome is not part of the loop's condition, but she cannot come out of a home without
        // having gone there.
        Assert.Superset(new HashSet<StateType> { StateType.Work, StateType.GoHome, StateType.ExitFromHome }, states);
        // The average of ones and zeros is the share of travel spent on roads; short cuts over
        // open ground are allowed up to 45 percent.
        Assert.InRange(onStreet.Average(isOn => isOn ? 1 : 0), 0.55, 1);
    }

    [Fact]
    public void Everybody_keeps_going_whatever_the_player_builds_and_clears()
    {
        StartFeast();
        var life = new StreetLife(this);
        // No assertion stands in this test itself, so a failure shows up as an error out of
        // StreetLife or the town.
        life.Live(seconds: 240, meddleEvery: 1);
        life.TripToTheBoard();
        life.Live(seconds: 5);
    }

    [Fact]
    public void Who_is_built_on_steps_aside_and_who_is_walled_in_comes_out_elsewhere()
    {
        StartFeast();
        var (x, y) = (30, 63);
        Place(Bertram, new(y * 2, x * 2)).MoveLogic.Resume();
        // The bench goes onto the very cell he stands on, so he must find a walkable one within
        // the given patience.
        Map.BuildReward(Map.Content.FindObject("d_bench")!, x, y, level: 1, isNewCitizen: false);
        WaitUntil(() => Map.Cells.IsWalkable(Bertram.Model.Minion.Column / 2, Bertram.Model.Minion.Row / 2), patience: 2);

        (x, y) = (45, 50);
        // Clears the cells less than 5 away across and less than 4 along, so that nothing but the
        // four benches shuts him in. The list is copied first because removing changes the
        // collection being read.
        foreach (var thing in Map.Objects.MapObjects.Where(thing => Math.Abs(thing.X - x) < 5 && Math.Abs(thing.Y - y) < 4).ToList())
            Map.Objects.Remove(thing);
        foreach (var (right, up) in ((int, int)[])[(-2, 0), (2, 0), (0, -2), (0, 2)])
            Map.Objects.Build(Map.Content.FindObject("d_bench")!, x + right, y + up, level: 1);
        Place(Bertram, new(y * 2, x * 2)).MoveLogic.Resume();
        // More than three cells away along Y means that he is out of the cleared patch, not just
        // beside a bench.
        WaitUntil(() => Math.Abs(Bertram.Model.Minion.Row / 2 - y) > 3, patience: 45);
    }

    [Fact]
    public void Who_looks_at_a_bench_steps_aside_when_another_is_put_beside_it()
    {
        StartFeast();
        var bench = Map.AddObject(Map.Content.FindObject("d_bench")!, forceBuild: true)!;
        var before = Place(Bertram, Walkways.GetTargetPosition(bench)!.Value).Model.Minion;
        // One bench width lower in X, so the two stand side by side.
        Map.Objects.Build(bench.Kind, bench.X - bench.Kind.Columns, bench.Y, level: 1);
        Bertram.MoveLogic.Resume();
        WaitUntil(() => Bertram.Model.Minion != before, patience: 2);
    }

    [Theory]
    [InlineData("moved")]
    [InlineData("removed")]
    [InlineData("built shut")]
    [InlineData("built shut", true)]
    public void Who_is_inside_comes_out_though_the_house_is(string fate, bool hasQuest = false)
    {
        StartFeast();
        ScenarioCitizen? guest = null;
        // Whoever goes home first will do. If nobody has done so after 3000 steps, guest stays
        // null and the test fails below.
        for (int frame = 0; frame < 3000 && guest == null; frame++)
        {
            Advance(0.1);
            guest = People.GetAllCitizens().Find(citizen => citizen.MoveLogic.State == StateType.HomeLife);
        }
        var house = guest!.Model.TargetObject!;
        // Read before the house is touched, since a moved or removed house no longer tells where
        // its approach was.
        var before = Ways.FindApproach(house)!.Value;
        // "built shut" ends in the last branch, which halves the approach from steps to cells and
        // sets a bench there.
        if (fate == "moved") new StreetLife(this).Move(house, 60, 55);
        else if (fate == "removed") Map.Objects.Remove(house);
        else Map.Objects.Build(Map.Content.FindObject("d_bench")!, before.Column / 2 - 1, before.Row / 2 - 1, level: 1);
        if (hasQuest)
        {
            guest.PopupQuestTouchInstance.Show();
            WaitUntil(() => guest.PopupQuestTouchInstance.IsShown, patience: 0.5);
            Assert.NotEqual(StateType.HomeLife, guest.MoveLogic.State); // they appear at once, on the road into town if the only door is shut
            WaitUntil(() => guest.Model.Sprite.Node.Alpha == 1, patience: 0.5);
        }
        WaitUntil(() => guest.MoveLogic.State == StateType.Travel, patience: 40);
        Assert.True(guest.Model.IsShown);
        // Wherever they come out, it may not be on closed ground.
        Assert.NotEqual(CellType.Close, Map.Navigation.GetGround(guest.Model.Minion));
    }

    [Fact]
    public void Each_woken_house_outside_the_square_brings_two_passers_by_and_an_opening_moves_nobody()
    {
        Start();
        // Fetched once and read again after each change of the town, so it has to be the manager's
        // own list and not a copy.
        var passers = Foundation.Context.Current.Get<CitizensManager>().Citizens;
        Assert.Equal([CitizenName.Councillor, CitizenName.GirlAssistant], People.GetAllCitizenNames());
        Assert.Empty(passers);

        Map.Arrangement.LoadTownFlashback();
        Pass(2);
        // Two for each house with a door, less the three that bring nobody.
        Assert.Equal(2 * (Map.Objects.MapObjects.Count(thing => thing.HasDoor) - 3), passers.Count);
        Assert.Equal(16, passers.DistinctBy(citizen => citizen.Model.Template).Count());
        var (at, held) = (Bertram.Node.Position, Map.Navigation.HeldSteps);
        // Announces a change although nothing on the map has changed: nobody may be moved, and no
        // step taken or given back.
        Map.OnLocationsChanged();
        Assert.Equal((at, held), (Bertram.Node.Position, Map.Navigation.HeldSteps));

        Map.Arrangement.LoadTownDestruction();
        Pass(1);
        Assert.Empty(passers);
    }

    [Fact]
    public void People_are_drawn_before_the_near_walls_of_a_map_object_and_behind_the_far_ones()
    {
        StartFeast();
        // Walks over a margin of two steps around each larger object. For X = 10 and four columns
        // that is columns 18 to 29, where 18 and 19 are near and 28 and 29 are far.
        foreach (var thing in Map.Objects.MapObjects.Where(thing => thing.Kind.Columns >= 4))
            for (int row = thing.Y * 2 - 2; row < (thing.Y + thing.Kind.Rows) * 2 + 2; row++)
                for (int column = thing.X * 2 - 2; column < (thing.X + thing.Kind.Columns) * 2 + 2; column++)
                {
                    bool isNear = row < thing.Y * 2 || column < thing.X * 2;
                    bool isFar = row >= (thing.Y + thing.Kind.Rows) * 2 || column >= (thing.X + thing.Kind.Columns) * 2;
                    // Equal flags mean either a step inside the object or a corner that is near on
                    // one side and far on the other, and neither has a clear order.
                    if (isNear == isFar || !Ways.Routes.IsPassable(column / 2, row / 2)) continue;
                    float depth = Game.Town.Picture.DepthAt(Ground.OfWorld(Bertram.Model.PlaceOf(new(row, column))));
                    // The comparison of depths binds tighter than ==, so this reads: near exactly
                    // when the depth is smaller than the object's.
                    Assert.True(isNear == depth < thing.Depth, $"({row}, {column}) beside {thing}");
                }
    }

    [Fact]
    public void A_grid_is_laid_out_and_opened_line_by_line()
    {
        var sheet = new Engine.Node();
        // One column and two rows of cells give two by four steps, numbered down the first column
        // and then down the second. Index 6 is therefore row 2 of column 1.
        var steps = new MapObjectNavigationGrid([]).CreateNavCells(columns: 1, rows: 2).ObjectNavCell
            .Select(step => NavCell.Show(sheet, step)).ToList();
        // Opens 1 to 3 down the first column, then 0 and 4 across the top row. With 6 made a door,
        // only 5 and 7 stay closed, which gives OOOOOCDC.
        steps[1].SetLineColumn(steps[3]);
        steps[0].SetLineRow(steps[4]);
        steps[6].SetTypeCell(CellType.Door);
        Assert.Equal("OOOOOCDC", string.Concat(steps.Select(step => $"{step.Step.Type}"[0])));
        Assert.Equal("R=2 , C=1", steps[6].GetCellInfo());
    }

    /// <summary>
    /// The digits are the frames in order. Walking starts over at 0 after 7, work goes back to 2
    /// and skips its first two frames, and the tap repeats 0 to 5.
    /// </summary>
    [Theory]
    [InlineData(MoveState.Travel, MinionDirection.NorthWest, "walk_back", "0123456701234", true)]
    [InlineData(MoveState.Work, MinionDirection.SouthWest, "work_front", "0123456723456", false)]
    [InlineData(MoveState.Talk, MinionDirection.SouthEast, "tap", "0123450123450", true)]
    public void Pictures_follow_what_they_do(MoveState state, MinionDirection direction, string name, string frames, bool isMirrored)
    {
        Start();
        var model = Place(Bertram, new(140, 82)).Model;
        // Another state is shown for a frame first, so that the change to the tested one begins
        // its pictures at 0.
        model.State = MoveState.Sleep;
        Advance();
        model.State = state;
        model.UpdateDirection(direction);
        var shown = new List<string>();
        while (shown.Count < frames.Length)
        {
            Advance();
            // A picture stays up for several frames, so it is noted only when it differs from the
            // last one.
            if (shown.LastOrDefault() != model.Sprite.Picture) shown.Add(model.Sprite.Picture);
        }
        Assert.Equal(frames.Select(frame => $"councillor_{name}_{frame}"), shown);
        Assert.Equal(isMirrored, model.Sprite.FlipX);
    }

    [Fact]
    public void They_can_be_turned_to_a_house_and_forced_onto_its_closed_steps()
    {
        StartFeast();
        var tavern = Find("b_tavern");
        var (row, column) = (tavern.Y * 2, tavern.X * 2);
        // One spot on each side of the tavern: before its first row, past its last row, before its
        // first column, and far beyond its last. The expected directions follow this order.
        Cell[] around = [new(row - 2, column), new(row + tavern.Kind.Rows * 2, column), new(row, column - 2), new(row, column + 40)];
        Assert.Equal([MinionDirection.NorthWest, MinionDirection.SouthEast, MinionDirection.NorthEast, MinionDirection.SouthWest],
            around.Select(Look));

        // The tavern is Rows * 2 steps deep, so adding Rows leads to its middle, where the ground
        // is closed.
        var inside = new Cell(row + tavern.Kind.Rows, column + tavern.Kind.Columns);
        Assert.Null(Ways.FindPathCell(inside, Walkways.Inside));
        // Without force there is no way out of the closed steps. With it the next step is simply
        // one row nearer to the goal.
        Assert.Equal(inside with { Row = inside.Row + 1 }, Ways.FindPathCell(inside, inside with { Row = 160 }, forceCloseCell: true));

        // Select runs this for one spot at a time, so each direction is read before Bertram is
        // moved on.
        MinionDirection Look(Cell from)
        {
            Place(Bertram, from).MoveLogic.LookAtBuilding(tavern);
            return Bertram.Model.Direction;
        }
    }
}
