/*
 * Puts special buildings into the test town and checks what each test's building does beyond
 * standing there: bonuses, crafting queues, stores, fog, notes of the day. The constructor sets up
 * the town and plays the story on, then a test places its building with Build and moves time on
 * with Pass, Skip or a restart. Results are read from State.Player, from the signs over the
 * building and from its nodes. LookAt only frames a building for a picture, but it lets 0.6 s go
 * by, which counts in tests that measure time.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Tests.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;
using SparkVale.TownMap.Signs;

namespace SparkVale.Game.Tests.Houses;

/// <summary>The buildings that only the test town has.</summary>
public sealed class WonderTests : StoryInTown
{
    /// <summary>
    /// Looked for among the sounds asked for, as the mark of a laboratory at work.
    /// </summary>
    const string Hum = "laboratory_building_tesla";

    public WonderTests()
    {
        // Chosen before Start, so that the game begins in this town and not in the shipped one.
        this.UseTestTown();
        Start();
        PlayOn();
        SkipRankUps();
    }

    MapObject Build(string identifier, int level = 1) => Map.BuildOnFreeGround(identifier, level);

    void LookAt(MapObject thing)
    {
        // Aims a little beside the middle, then waits for the view to settle before the picture,
        // which is cut to a field 400 wide and 540 high.
        Game.Town.Camera.Look(2.4f, thing.Middle + new System.Numerics.Vector2(0, 0.8f));
        Pass(0.6);
        Picture($"wonder-{thing.Identifier}", new SKRect(440, 80, 840, 620));
    }

    [Fact]
    public void The_tree_wilts_without_working_time_and_keeps_its_level_with_it()
    {
        var thing = Build(TreeOfLife.Identifier, level: 3);
        var tree = (TreeOfLife)thing.Building;
        Assert.Equal(3, State.Player.CurrentTreeBonus.CoinsDailyBonus);
        // A negative extension uses up the working time. Within 2.1 s the tree has to fall from
        // level 3 to 0 and its bonus has to end.
        tree.ExtendWorkingTime(-5);
        Pass(2.1);
        Assert.Equal((0, TreeItemInfo.None), (thing.CurrentLevel.Level, State.Player.CurrentTreeBonus));

        tree.ExtendWorkingTime(60);
        Advance();
        // Of the 60 seconds, 30 pass while the game is cut off, so the tree is still active on
        // return, now at level 1. The later skip of 30 seconds uses up the rest.
        CutOff(after: TimeSpan.FromSeconds(30));
        // The object from before the cut-off belongs to the former game, so it is looked up again.
        thing = Find(TreeOfLife.Identifier)!;
        Pass(2);
        LookAt(thing);
        Assert.Equal((1, 1, true), (thing.CurrentLevel.Level, State.Player.CurrentTreeBonus.CoinsDailyBonus, State.Player.IsTreeActive));
        Skip(TimeSpan.FromSeconds(30));
        WaitUntil(() => thing.CurrentLevel.Level == 0 && !State.Player.IsTreeActive);
    }

    [Theory, InlineData("b_laboratory"), InlineData("b_academy")]
    public void A_laboratory_shows_its_own_queue_and_holds_it_while_it_is_raised(string identifier)
    {
        bool isAcademy = identifier == "b_academy";
        var (active, passive) = (State.Player.Bonuses.Craftings[0], State.Player.PassiveBonuses.Craftings[0]);
        // The academy works on the passive queue and the laboratory on the active one. Filling
        // both shows that a building follows its own and ignores the other.
        var (own, other) = isAcademy ? (passive, active) : (active, passive);
        MapObject[] things = [Build(identifier), Build(identifier), Build(identifier)];
        own.Add(0, craftTime: 40);
        other.Add(0, craftTime: 40);
        WaitUntil(() => things[0].GetHUD("ProgressBar") != null);
        LookAt(things[0]);
        // There is one order for three buildings, so the third has no progress to show.
        Assert.Null(things[2].GetHUD("ProgressBar"));
        Assert.Equal(!isAcademy, Sound.Asked.Contains(Hum));

        things[0].Upgrade.Upgrade();
        // Longer than the 40 seconds of an order. The other queue finishes, while the own queue
        // stands still because its building is being raised.
        Skip(TimeSpan.FromSeconds(50));
        Assert.Equal((true, false), (own.IsCrafting(), other.IsCrafting()));
        Assert.Equal(!isAcademy, Game.Town.Things.NodeOf(things[0]).Find("Hum") is { IsActive: true });
        // Ends the raising now instead of waiting for its full time.
        things[0].Upgrade.EndTime = Map.Owner.Now;
        WaitUntil(() => things[0].CurrentLevel.Level == 2);
        // Nearly the whole 40 seconds must be left, which proves that the 50 skipped ones were not
        // charged to the order.
        Assert.InRange(own.Craftings[0].CurentLeftTime, 35, 40);
        Skip(TimeSpan.FromSeconds(40));
        WaitUntil(() => things[0].GetHUD("ProgressBar") == null);

        things[0].Select.Select();
        own.Add(0, craftTime: 40);
        // The key is named like the building without its first two characters, so b_academy gives
        // academy.
        Click(Game.Hud.BottomPanel.GetButton(identifier[2..])!);
        CraftingWindow window = isAcademy ? DialogsManager.Get<AcademyWindow>() : DialogsManager.Get<LaboratoryWindow>();
        // The only button in the list belongs to the one order, and clicking it gives that order
        // up.
        Click(Orders().GetInChildren<UISimpleButton>().Single());
        WaitUntil(() => Orders().Children.Count == 0);
        Assert.Empty(own.Craftings);

        // A function and not a variable, so that each use reads the content the list has at that
        // moment.
        Node Orders() => window.Page.GetInChildren<ScrollList>().Single().Content;
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_laboratorys_queue_goes_on_when_the_work_is_given_up_or_the_building_goes(bool isRemoved)
    {
        var (thing, queue) = (Build("b_laboratory"), State.Player.Bonuses.Craftings[0]);
        queue.Add(0, craftTime: 40);
        WaitUntil(() => Sound.Asked.Contains(Hum));
        // Raising the building holds its queue, as the test above shows. Both ways out of the
        // raising have to let the queue go on, or the order would hang for good.
        thing.Upgrade.Upgrade();
        Pass(1);
        if (isRemoved) Map.Objects.Remove(thing);
        else Map.BuildingProcess.CancelWork(thing);
        // Exactly the craft time; the short wait afterwards covers the seconds that were already
        // worked or held.
        Skip(TimeSpan.FromSeconds(40));
        WaitUntil(() => !queue.IsCrafting(), patience: 3);
    }

    [Theory, InlineData("b_collectorHouse", "collections", "CollectionsWindow"), InlineData("b_library", "library", "LibraryWindow")]
    public void A_house_that_is_awake_has_a_key_to_its_window(string identifier, string key, string window)
    {
        Build(identifier).Select.Select();
        Pass(1);
        Click(Game.Hud.BottomPanel.GetButton(key)!);
        WaitUntil(() => DialogsManager.IsWindowActive(window));
    }

    [Fact]
    public void Storages_fill_one_after_the_other_and_show_nothing_while_they_are_raised()
    {
        MapObject[] things = [Build("b_storage"), Build("b_storage")];
        State.Player.Resources[ResourceType.Metal1] = 50;
        LookAt(things[0]);
        // The 50 pieces go to the first storage until it is full, and the second shows what is
        // left over.
        Assert.Equal([3, 1], things.Select(Stages));
        things[0].Upgrade.Upgrade();
        // A storage that is being raised shows no stage, although the resources are still owned.
        WaitUntil(() => Stages(things[0]) == 0);
        things[0].Upgrade.FinishNow();
        Assert.Equal(60, State.Player.Resources.GetResourceStorageCapacity(ResourceType.Metal1)); // at once
        // The raised storage now has room for all 50, so the second one becomes empty.
        WaitUntil(() => Stages(things[0]) == 2 && Stages(things[1]) == 0);

        static int Stages(MapObject thing) => ((Storage)thing.Building).FillingStages.Count(stage => stage.IsActiveInScene);
    }

    [Fact]
    public void Wind_power_counts_while_a_street_leads_to_it_and_the_furnace_waits_for_all_master_houses()
    {
        var (wheel, furnace) = (BuildAtStreet("b_windPower"), BuildAtStreet(Solar.Identifier));
        Assert.Equal(4, State.Player.Resources.MaxCountBuildings);
        LookAt(wheel);
        LookAt(furnace);
        Assert.NotNull(furnace.GetHUD("InformerConnection"));
        foreach (string colour in (string[])["ruby", "gold", "water"]) Build("b_masterHouse_" + colour);
        // The fourth house starts asleep, so the furnace keeps its sign until this raising is
        // done.
        Build("b_masterHouse_emerald", level: 0).Upgrade.Upgrade();
        WaitUntil(() => furnace.GetHUD("InformerConnection") == null);

        // ToList fixes the set before the removal, which changes the collection it comes from. The
        // same list serves to put the streets back.
        var streets = Map.Objects.MapObjects.Where(thing => thing.Kind.Road).ToList();
        foreach (var street in streets) Map.Objects.Remove(street);
        // The wheel still stands, but without a street it adds nothing; with the streets back, the
        // 4 return.
        Assert.Equal(0, State.Player.Resources.MaxCountBuildings);
        foreach (var street in streets) Map.BuildReward(street.Kind, street.X, street.Y, level: 1, isNewCitizen: false, isInvisible: false);
        Assert.Equal(4, State.Player.Resources.MaxCountBuildings);

        MapObject BuildAtStreet(string identifier)
        {
            var kind = Map.Content.FindObject(identifier)!;
            // Takes the first connected street piece of location 20 that has room for the kind on
            // its right, and throws when there is none. The cells of the wheel are taken by the
            // time the furnace is placed, so the two do not collide.
            var street = Map.Objects.MapObjects.First(piece =>
                piece is { Kind.Road: true, LocationId: 20 } && Map.Roads.HasPath(piece.X, piece.Y) && Map.Cells.IsFree(kind, piece.X + 1, piece.Y));
            return Map.BuildReward(kind, street.X + 1, street.Y, level: 1, isNewCitizen: false, isInvisible: false);
        }
    }

    [Fact]
    public void A_master_house_that_the_player_places_gives_its_skin()
    {
        var kind = Map.Content.FindObject("b_masterHouse_ruby")!;
        var (x, y) = Map.Cells.GetSpace(kind, 46, 62, 20)!.Value;
        // A value set on purpose, so that the comparison below shows that confirming the house has
        // written the skin.
        State.Player.ElementLevels.SetLevelByKey(ItemLevel.ElementKey.Red, 2);
        var house = Map.Objects.AddObject(kind, x, y)!;
        Assert.True(Map.BuildingProcess.Confirm(house));
        Assert.Equal(house.CurrentLevel.Level, State.Player.ElementLevels.GetLevelByKey(ItemLevel.ElementKey.Red));

        // Announced before the call that logs it. A colour that has no element key reports the
        // error and answers Black.
        Errors.Expect("Incorrect color of Master House b_masterHouse_ruby: Black");
        Assert.Equal(ItemLevel.ElementKey.Black, ((MasterHouse)house.Building).InformerColorToElementKey((InformerMaster.InformerColor)9));
    }

    [Fact]
    public void The_swamp_has_fog_once_its_location_is_open()
    {
        var thing = Build("water");
        // The lower location comes first, so that the fog is seen to be off before the next one
        // brings it in.
        Game.Town.Owner.OpenLocation = 20;
        WaitUntil(() => !((Swamp)thing.Building).HasFog);
        Game.Town.Owner.OpenLocation = 30;
        WaitUntil(() => ((Swamp)thing.Building).HasFog);
        Pass(2);
        LookAt(thing);
    }

    [Fact]
    public void The_tower_floats_the_runes_shimmer_and_the_peg_tells_its_cell()
    {
        var (tower, runes, peg) = (Build("b_wonderTower"), Build("d_runes"), Build("indicator"));
        var top = Game.Town.Things.NodeOf(tower).Children.Single();
        LookAt(tower);
        var before = top.Position;
        Pass(4.3);
        LookAt(runes);
        // The top must have moved in the meantime and still keep within 19 to 25 of its centre, so
        // it floats around the middle and does not drift away.
        Assert.NotEqual(before, top.Position);
        Assert.InRange((top.Position - new System.Numerics.Vector2(0, -0.1f * Ground.Unit)).Length(), 19, 25); // its middle lies 0.1 higher

        peg.Move.Pick(lift: true);
        peg.Move.Drag(40, 60);
        // Read before Drop, since the text has to follow the peg while it is being dragged.
        Assert.Equal("40,60", ((CoordinatesIndicator)peg.Building).CoordinatesText);
        peg.Move.Drop();
        LookAt(peg);
    }

    [Fact]
    public void What_the_prices_do_not_name_is_not_free()
    {
        // Covers a name without any price and a known thing at a level without one. Neither cost
        // may count as met, or such things could be had for nothing.
        Assert.False(Map.Owner.Meets(Map.Content.Prices.GetCost("d_unknown", 1, isDestr: false)));
        Assert.False(Map.Owner.Meets(Map.Content.Prices.GetCost("d_bench", 9, isDestr: true)));
    }

    [Fact]
    public void The_players_house_notes_each_day_until_it_is_awake()
    {
        const string Day = "prize-b_playerHouse-0";
        Assert.True(State.Player.IsNewDate(Day));
        // Puts the house to sleep, which is the state in which it notes the days.
        Find("b_playerHouse")!.Upgrade.SetActiveLevel(0);
        Restart();
        Pass(2);
        Skip(TimeSpan.FromDays(1));
        WaitUntil(() => !State.Player.IsNewDate(Day));
        float before = State.Player.GetEventTime(Day);
        Restart(after: TimeSpan.FromHours(1));
        // A start one hour later, on a house still asleep, renews the note with a later time.
        Assert.True(State.Player.GetEventTime(Day) > before);
        Find("b_playerHouse")!.Upgrade.Upgrade();
        Skip(TimeSpan.FromDays(1));
        Pass(2);
        // A day after the raising the note is a day old, so the house no longer renews it.
        Assert.True(State.Player.IsNextDay(Day));
    }
}
