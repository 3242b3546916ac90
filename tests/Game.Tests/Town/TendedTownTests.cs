/*
 * Plays longer stretches of the game mostly by pointer, keys, panels and shop, and checks the
 * purse, what stands in town and the windows that open. Each test begins with Start on a profile
 * of some level, or with StartWithSlowWorks, which must change the prices before the game reads
 * them. PressInPanel and Move both go through Select, which brings a thing into the state where
 * its panel is open. Most steps then wait for an effect instead of a fixed time, since works,
 * questions and holds end over several frames.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;
using SparkVale.TownMap.Shop;

namespace SparkVale.Game.Tests.Town;

/// <summary>A player tends the town by hand.</summary>
public sealed class TendedTownTests : PlayedGame
{
    /// <summary>
    /// The order matters to the first test: it removes entries 1, 4 and 7 and needs both talk
    /// corners (12 and 19) to be left alone by that.
    /// </summary>
    static readonly string[] shopping =
    [
        "d_bench", "flowerbed1", "d_fence1", "d_lantern", "d_bush1", "d_crates", "d_tree_oak", "d_barrels", "d_bench", "d_fence1", "flowerbed2",
        "d_tree_gold", "d_talkCorner", "d_bush2", "d_tree_blossom", "d_fence1", "d_crates", "d_bush3", "d_tree_thin", "d_talkCorner", "d_lantern",
    ];

    Map Map => Game.Town.Map;

    [Fact]
    public void What_was_bought_moved_turned_and_cleared_away_is_so_after_the_next_start()
    {
        Start(Profiles.AtLevel(30));
        SkipRankUps();
        (State.Player.GameCurrency, State.Player.PremiumCurrency) = (1000, 20);
        Assert.Equal(40, Map.Owner.OpenLocation); // by the levels that have been won
        var player = State.Player;

        MapObject[] mine = [.. shopping.Select(Buy)];
        // Checks the whole bill at once, by the price each kind has for level 1.
        Assert.Equal(1000 - mine.Sum(thing => thing.Kind.GetLevel(1)!.Cost.Amount), player.GameCurrency);
        // No two things were given the same cell, although none was moved yet.
        Assert.Equal(mine.Length, mine.Select(thing => (thing.X, thing.Y)).Distinct().Count());

        foreach (var thing in mine.Where((thing, i) => i % 2 == 0 && thing.Kind.Columns <= 2)) Move(thing); // a corner has no other place in sight
        var turned = mine.Where(thing => thing.CanTurn).ToArray();
        Assert.NotEmpty(turned);
        // The array made above keeps this list fixed while the things change.
        foreach (var thing in turned) PressInPanel(thing, "turn");

        // One corner is finished for coins, the other one given up for its price.
        var corners = mine.Where(thing => thing.Upgrade.Upgrading).ToArray();
        // The corners are the things still being worked on, kept in an array because finishing one
        // would drop it from a fresh query. Speeding up takes 3 of the 20 coins.
        PressInPanel(corners[0], "speed up");
        Assert.Equal((1, 17), (corners[0].CurrentLevel.Level, player.PremiumCurrency));
        int dust = player.GameCurrency;
        PressInPanel(corners[1], "stop");
        Pass(1);
        Picture("stop-question");
        // The answer "no" must leave the work going, so the same question is asked again below and
        // then confirmed.
        Press("ui_no");
        WaitUntilNoHolds();
        Assert.True(corners[1].Upgrade.Upgrading);
        PressInPanel(corners[1], "stop");
        Press("ui_panel_stop");
        WaitUntil(() => !corners[1].IsAlive);
        // Giving up removes the corner and pays its 160 dust back.
        Assert.Equal((false, dust + 160), (corners[1].IsAlive, player.GameCurrency));

        // Removes entries 1, 4 and 7, waiting for each to go, so that one question at a time is
        // open.
        for (int i = 1; i < 10; i += 3)
        {
            PressInPanel(mine[i], "remove");
            Press("ui_panel_remove");
            WaitUntil(() => !mine[i].IsAlive);
        }
        WaitUntilNoHolds();

        // Taken before the bench is picked up: a thing in hand is neither paid for nor part of the
        // town, and must leave no trace after the restart.
        var (standing, prestige) = (Standing(), player.Prestige);
        Choose("d_bench"); // still in hand when the game is closed
        Restart();
        Assert.Equal(standing, Standing());
        // Read through State again, as "player" belongs to the game before the restart.
        Assert.Equal((dust + 160, 17, prestige), (State.Player.GameCurrency, State.Player.PremiumCurrency, State.Player.Prestige));
    }

    [Fact]
    public void The_question_whether_to_give_up_a_work_goes_when_the_work_is_done()
    {
        Start(Profiles.AtLevel(30));
        SkipRankUps();
        State.Player.GameCurrency = 1000;
        var corner = Buy("d_talkCorner");
        PressInPanel(corner, "stop");
        Pass(1);
        Assert.True(MessageBox.Visible);
        // The work ends while the question is open, and nobody answers it: the box has to close by
        // itself and the corner has to stay, finished.
        Skip(TimeSpan.FromDays(1));
        WaitUntil(() => !MessageBox.Visible, patience: 2);
        Pass(1);
        Assert.True(corner is { IsAlive: true, Upgrade.Upgrading: false });
    }

    [Fact]
    public void Small_things_are_offered_places_that_leave_room_for_large_ones()
    {
        const int MostLost = 6;
        Start(Profiles.AtLevel(30));
        string[] sights = ["b_playerHouse", "b_waterMill", "b_masterHouse_gold", "b_fountain", "b_linneaHouse"];
        // The measure is how many large places the map still counts, taken before and after
        // fifteen benches.
        int before = Map.CountLargePlaces();
        for (int i = 0; i < 15; i++)
        {
            // Takes five sights in turn, three benches at each, because the offered place depends
            // on where the camera looks.
            Game.Town.Camera.Look(3, Map.Objects.FindExistingObject(sights[i % sights.Length])!.Middle);
            Advance();
            // Confirms at the offered cell without moving the bench, so the loss comes from the
            // map's own choice.
            Assert.True(Map.BuildingProcess.Confirm(Map.BuildingProcess.StartGift(Map.Content.FindObject("d_bench")!)!));
        }
        Assert.InRange(before - Map.CountLargePlaces(), 0, MostLost);
    }

    [Fact]
    public void A_piece_of_street_that_no_house_needs_goes_without_a_question()
    {
        Start(Profiles.AtLevel(30));
        // The piece must cut no house off, cost nothing to clear and have a point in the window
        // that can be clicked.
        var street = Map.Objects.MapObjects.First(thing => thing.Kind.Road && thing.Destroy.IsAllowed && thing.Connect.CountCutOff() == 0
            && thing.CurrentLevel.DestroyCost.PriceOfWork <= 0 && PointOn(thing) != null);
        PressInPanel(street, "remove");
        // No answer is given here, so a question, if one came, would keep the street alive and let
        // the wait run out.
        WaitUntil(() => !street.IsAlive, patience: 5);
    }

    [Fact]
    public void The_player_s_own_house_does_not_ask_for_a_road_to_itself()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        var house = Map.Objects.FindExistingObject("b_playerHouse")!;
        // The cell at the house's own door: its position plus the offset RoadConnect.
        Map.BuildingProcess.Demolish(Map.Cells[house.X + house.Kind.RoadConnect.X, house.Y + house.Kind.RoadConnect.Y]!, paid: () => { });
        // The click below gets the wanted words only once the house has noticed that its street is
        // gone.
        WaitUntil(() => !house.Connect.IsWork);
        house.Select.OnClick();
        WaitUntil(() => Clickable.Says(Scene.Root, "Your house needs a road to its door."));
    }

    [Fact]
    public void A_grey_tree_blossoms_again_for_its_price_and_stays_grey_without_it()
    {
        Start(Profiles.AtLevel(10));
        // One short of the price of 40, so the first try leads to an offer to buy more and leaves
        // the tree as it was. The one added below makes it exactly enough, and 0 remains.
        State.Player.GameCurrency = 39;
        var tree = Map.Objects.MapObjects.First(thing => thing.Identifier == "d_tree_willow_broken");
        PressInPanel(tree, "d_tree_gold");
        WaitUntil(() => FindButton("ui_buy") != null);
        Type(Key.Escape);
        Assert.True(tree.IsAlive);

        State.Player.GameCurrency++;
        PressInPanel(tree, "d_tree_gold");
        var view = (Game.Town.Camera.GetPinch(), Game.Town.Camera.GetPosition()); // the next grey thing stays under the hand
        WaitUntilNoHolds();
        Assert.Equal(view, (Game.Town.Camera.GetPinch(), Game.Town.Camera.GetPosition()));
        // Looks up the cell and not the old object, since a new thing now stands where the grey
        // tree was.
        Assert.Equal(("d_tree_gold", 0), (Map.Cells[tree.X, tree.Y]?.Identifier, State.Player.GameCurrency));
    }

    /// <summary>
    /// Sorted, because the order in which things are loaded need not be the order in which they
    /// were built. The sprite tells a turned thing from one that is not.
    /// </summary>
    string[] Standing() => [.. Map.Objects.MapObjects.Select(thing => $"{thing} {thing.CurrentLevel.Level} {thing.CurrentSprite}").Order()];

    /// <summary>Carries it to the next place where it fits.</summary>
    void Move(MapObject thing)
    {
        foreach (var prize in Game.Town.Prizes.All.ToArray()) prize.Collect(); // one under the pointer would take the press
        WaitUntil(() => Game.Town.Prizes.All.Count == 0);
        // Brings the thing to the middle from far enough away to have many cells in sight for the
        // search.
        Game.Town.Camera.Look(1.5f, thing.Middle);
        Pass(1);
        var at = Select(thing);
        var before = (thing.X, thing.Y);
        var amid = SKRect.Inflate(Scene.View, -150, -150);
        Hands.Press(at);
        // Goes on until the thing is in hand, fits and has left its first cell; its old place
        // would fit as well and prove no move.
        for (int step = 1; !thing.Move.Moving || !thing.Move.Placeable || (thing.Move.X, thing.Move.Y) == before; step++)
        {
            Assert.True(step < 400, $"No place for {thing}");
            // In a growing spiral.
            var way = Vector2.Transform(new(1 + step * 0.1f, 0), Matrix3x2.CreateRotation(step));
            // Each step turns by one radian and goes 0.1 cells further out: step 1 looks 1.1 cells
            // away, at about (0.59, 0.93), and step 400 would be 41 cells away.
            var next = Game.Town.Land.ToWorld(Ground.OfCell(before.X + way.X, before.Y + way.Y));
            // A step that is passed over still counts towards the 400, so the search ends even if
            // the rest lies outside.
            if (!amid.Contains(next.X, next.Y)) continue; // near the window's edge the land moves under the hand
            // Keeps the last point, as the release below must happen where the hand really is.
            Hands.Move(at = next);
            Game.Advance(Frame);
        }
        Hands.Release(at);
        Assert.NotEqual(before, (thing.X, thing.Y));
        Assert.Null(Map.Objects.MovingObject);
    }

    /// <summary>Selects a thing and presses a key of the panel.</summary>
    void PressInPanel(MapObject thing, string key)
    {
        // The panel shows the keys of the selected thing, so the selection has to come first. Keys
        // are found by the name of their node.
        Select(thing);
        Click(Scene.Root.GetInChildren<BottomPanelController>().Single().Node.Find(key)!);
    }

    /// <summary>Returns a point on it. One that is selected already gets no second click.</summary>
    Vector2 Select(MapObject thing)
    {
        // While touches are locked a click would have no effect, and the assertion below would
        // fail.
        WaitUntil(() => TouchLocker.IsOpen);
        if (Map.Objects.SelectedObject is { } other && other != thing) Type(Key.Escape); // it would be above all others
        var at = thing.Select.Selected ? PointOn(thing)!.Value : ClickObject(thing);
        Assert.True(thing.Select.Selected);
        return at;
    }

    void StartWithSlowWorks()
    {
        // Sets the time of each cost to 600 seconds. The costs may lie below "data" or at the top,
        // so the table itself serves when there is no "data". The changed table has to be in place
        // before Start.
        var prices = ShippedData.Table(GameMapObjectsConfig.Name + ".json");
        foreach (var cost in prices.Get<Table>("data", prices).GetAll<Table>("costs")) cost["ct"] = 600;
        OverrideContent(GameMapObjectsConfig.Name + ".json", Json.Write(prices));
        Start(Profiles.AtLevel(30));
    }

    [Theory]
    [InlineData("b_waterMill", "info garden stop")]
    [InlineData("b_tavern", "info puzzle stop")]
    public void While_a_house_is_cleared_away_its_own_key_stays(string house, string keys)
    {
        StartWithSlowWorks();
        SkipRankUps();
        var thing = Map.Objects.FindExistingObject(house)!;
        // Starts the clearing directly, without the panel, because the panel's keys are what is
        // checked.
        thing.Destroy.DestroyObject();
        thing.Select.Select();
        // Compares the active keys by name and order, so an extra key or one in another place
        // fails too.
        Assert.Equal(keys, string.Join(' ', Game.Hud.BottomPanel.Node.Children.Where(key => key.IsActive).Select(key => key.Name)));
    }

    [Fact]
    public void A_slow_clearing_shows_its_bar_and_ends_when_its_time_is_up()
    {
        StartWithSlowWorks();
        var thing = Map.Objects.MapObjects.First(thing => thing is { Destroy.IsAllowed: true, IsInClosedLocation: false, Kind.Road: false });
        Assert.True(Map.BuildingProcess.Demolish(thing));
        WaitUntil(() => thing.GetHUD("Destroy") is { IsShown: true });
        Pass(1);
        Picture("slow-clearing");
        // Ten minutes, less the moments that passed while waiting for the bar.
        Assert.InRange(thing.Destroy.EndTime - Map.Owner.Now, 590, 600);
        // Moves the end close instead of letting ten minutes pass.
        thing.Destroy.EndTime = Map.Owner.Now + 1;
        WaitUntil(() => !thing.IsAlive, patience: 3);
    }

    [Fact]
    public void The_shop_goes_to_each_new_present_once_also_to_the_second_flag()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        // The second round has no new present and shows that the first is not visited twice; the
        // third grants another flag of the same kind.
        foreach (bool isNew in (bool[])[true, false, true])
        {
            if (isNew) Game.Town.Owner.Grants.Add(kind => kind.Identifier == "d_rankFlag" ? 1 : 0);
            // Forces a new window, so that a scroll position from the round before cannot pass for
            // the shop going there by itself.
            DialogsManager.DestroyAllWindows(); // as each level does
            DialogsManager.Show<DecorationsWindow>();
            Pass(2.5);
            var flag = DialogsManager.Get<DecorationsWindow>().Page.GetInChildren<DecorationItem>()
                .Single(item => item.Description.Kind.Identifier == "d_rankFlag");
            // The shop went to the present if the flag's card is left of the window's right edge;
            // otherwise the card lies beyond it.
            Assert.Equal(isNew, flag.Node.WorldPosition.X < Scene.View.Right);
        }
    }

    [Fact]
    public void A_click_on_a_locked_decoration_says_what_it_waits_for()
    {
        Start(Profiles.AtLevel(10));
        Click(Game.Hud.StoreKey);
        var window = DialogsManager.Get<DecorationsWindow>();
        WaitUntil(() => window.IsOpen);
        bool hasArrived = false;
        // Scrolling takes several frames and reports its end through the callback; before that the
        // card may still be moving under the pointer.
        window.ScrollToDecoration("d_picnic", () => hasArrived = true);
        WaitUntil(() => hasArrived);
        var card = window.Page.GetInChildren<DecorationItem>().Single(item => item.Description.Kind.Identifier == "d_picnic");
        Click(card.Node.GetInChildren<UISimpleButton>().Last());
        // The player is at level 10 and the picnic waits for level 20, so the click brings the
        // reason and no purchase.
        WaitUntil(() => Clickable.Says(Scene.Root, "Yours to build once level 20 is won and its job in town is done."));
    }
}
