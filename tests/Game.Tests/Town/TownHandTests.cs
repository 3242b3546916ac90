/*
 * Plays the town through its pointer, camera and pages and checks what it answers. StartIn brings
 * up the game and waits until the town rests; LookAt then points the camera at a cell, and
 * OnCanvas turns a cell into the place where the pointer must press. Clicks, drags and the wheel
 * go in through these places, and Pass, Advance or WaitUntil let the game react before the result
 * is read. Much that is checked here depends on time, such as glides, locks and follows, so moving
 * a wait can change what a test proves.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;

namespace SparkVale.Game.Tests.Town;

/// <summary>What the town answers to the pointer.</summary>
public sealed class TownHandTests : PlayedGame
{
    void StartIn(bool testTown)
    {
        // The test town has to be chosen before Start.
        if (testTown) this.UseTestTown();
        Start();
        SkipRankUps();
        // Waits for the town to come to rest, so that no opening movement or lock takes the first
        // click.
        WaitUntil(() => IsTownAtRest);
    }

    TownMap.Town Town => Game.Town;
    Map Map => Town.Map;

    Vector2 OnCanvas(float x, float y) => Town.Land.ToWorld(Ground.OfCell(x, y));

    void LookAt(float x, float y)
    {
        // Zoom 3 is the value that a later test reads back with GetPinch to show that the wheel
        // did nothing.
        Town.Camera.Look(3, Map.Cell2WorldPosition(x, y));
        Pass(0.1);
        Look();
    }

    MapObject Build(string identifier)
    {
        var thing = Map.BuildOnFreeGround(identifier);
        // The object is brought into view at once, so a test can click it without looking for it
        // first.
        LookAt(thing.X, thing.Y);
        return thing;
    }

    /// <summary>Presses a place and moves on by so many cells along y, without letting go.</summary>
    void Pull(float x, float y, int cells)
    {
        // The pointer stays down when this returns. The caller has to let go itself, and can look
        // at the drag in between.
        Hands.Press(OnCanvas(x, y));
        Hands.Move(OnCanvas(x, y + cells));
        Advance();
    }

    [Fact]
    public void A_click_that_was_meant_for_a_talk_selects_nothing_and_who_looks_elsewhere_has_done_with_a_thing()
    {
        StartIn(testTown: true);
        var bench = Build("d_bench");
        // Holds the scene and the touch lock together for a moment, as a talk would. The first
        // click after the lock opens must still be swallowed, while the next one selects the
        // bench.
        using (Holds.Of(TownHolds.Scenes.Take("talk"), TouchLocker.Lock("talk"))) Pass(0.1);
        WaitUntil(() => TouchLocker.IsOpen);
        Click(OnCanvas(bench.X, bench.Y));
        Assert.Null(Map.Objects.SelectedObject);
        ClickObject(bench);
        Assert.Same(bench, Map.Objects.SelectedObject);
        // Looking 30 cells away in both directions is enough to drop the selection.
        LookAt(bench.X + 30, bench.Y + 30);
        Assert.Null(Map.Objects.SelectedObject);
    }

    [Fact]
    public void Whatever_stands_in_the_open_quarter_answers_a_click_even_waste_ground()
    {
        StartIn(testTown: false);
        Assert.All(Map.Objects.MapObjects.Where(thing => !thing.IsInClosedLocation), thing => Assert.True(thing.Kind.Selectable, thing.Identifier));
        // Waste ground is looked at by its middle, so that the click falls inside the plot.
        var waste = Map.Objects.FindExistingObject("plot44")!;
        Town.Camera.Look(3, waste.Middle);
        ClickObject(waste);
        Assert.Equal(waste, Map.Objects.SelectedObject);
    }

    [Fact]
    public void While_something_new_waits_for_its_place_the_cursor_promises_no_click_on_anything_else()
    {
        StartIn(testTown: true);
        var bench = Build("d_bench");
        var at = OnCanvas(bench.X, bench.Y);
        Hover(at);
        Assert.True(Scene.Input.IsOverClickable);
        // From here the hand holds the gift. The bench that was clickable a moment ago must refuse
        // both the click and the cursor's promise, while the gift itself still answers.
        var fresh = Map.BuildingProcess.StartGift(bench.Kind)!;
        Click(at);
        Assert.Equal((null, false), (Map.Objects.SelectedObject, Scene.Input.IsOverClickable));
        Hover(OnCanvas(fresh.X, fresh.Y));
        Assert.True(Scene.Input.IsOverClickable);
    }

    [Fact]
    public void An_arrow_is_a_handle_and_a_map_object_without_events_takes_neither_click_nor_drag()
    {
        StartIn(testTown: true);
        var bench = Build("d_bench");
        ClickObject(bench);
        // Starts a glide on purpose, so that the pull begins while the camera is still moving.
        Town.Camera.SetTargetPosition(default); // the land that glides stops under the hand
        Pass(0.1);
        // The press lies 1.2 cells beside the bench, halfway along its rows: with one row at its
        // own y, with two rows half a cell further. It thus hits the arrow and not the bench.
        Pull(bench.X - 1.2f, bench.Y + (bench.Kind.Rows - 1) / 2f, cells: 2);
        // During the drag Move.Y runs ahead by two cells while the bench's own Y still holds the
        // old place.
        Assert.Equal((true, bench.Y + 2), (bench.Move.Moving, bench.Move.Y));
        WaitUntil(() => !Town.Camera.IsZooming);
        var place = Town.Camera.GetPosition();
        Scene.Input.Press(new(200, 500), 2); // a second finger leaves the land alone
        Scene.Input.Move(new(400, 500), 2);
        Pass(0.3);
        Scene.Input.Release(new(400, 500), 2);
        Assert.Equal(place, Town.Camera.GetPosition());
        LetGo();
        Map.Objects.CancelMovingAndSelection();

        LookAt(bench.X, bench.Y);
        // With events off the click does nothing, so the selection is made directly. The pull and
        // the wheel then have a selected object to work on and must still move neither it nor the
        // camera.
        bench.DisableEvents = true;
        Click(OnCanvas(bench.X, bench.Y));
        Assert.Null(Map.Objects.SelectedObject);
        bench.Select.Select();
        place = Town.Camera.GetPosition();
        Pull(bench.X, bench.Y, cells: 2);
        Hands.Wheel(OnCanvas(bench.X, bench.Y), 1);
        Pass(0.3);
        Assert.Equal((false, place, 3), (bench.Move.Moving, Town.Camera.GetPosition(), Town.Camera.GetPinch()));
    }

    [Fact]
    public void A_piece_of_street_that_houses_need_is_moved_only_after_a_question()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        WaitUntil(() => IsTownAtRest);
        // Looks for a street piece that more than two houses depend on, leaving out the entry
        // street and closed quarters, since the question comes up for a piece that others need.
        var piece = Map.Objects.MapObjects.First(thing => thing is { IsEntryStreet: false, IsInClosedLocation: false } && thing.Connect.CountCutOff() > 2);
        var (home, renown) = ((piece.X, piece.Y), State.Player.Prestige);
        LookAt(piece.X, piece.Y);
        // Searches the offsets -4 to 4 both ways for an open, empty cell where the piece would
        // still cut off more than two. If the move mended the street, no question would be asked.
        // First throws if there is no such cell.
        var (x, y) = (from right in Enumerable.Range(-4, 9) from up in Enumerable.Range(-4, 9) select (X: home.X + right, Y: home.Y + up))
            .First(cell => Map.Cells.IsOpen(cell.X, cell.Y) && Map.Cells.IsEmpty(cell.X, cell.Y) && piece.Connect.CountCutOff(cell) > 2);

        Carry();
        // The piece counts as standing at home until the question is answered, though it was let
        // go elsewhere.
        Assert.Equal(home, (piece.X, piece.Y));
        Picture("street-question");
        Press("ui_no");
        WaitUntil(() => !piece.Move.Moving && IsTownAtRest);
        Assert.Equal((home, renown), ((piece.X, piece.Y), State.Player.Prestige));

        Hands.Press(OnCanvas(piece.X, piece.Y));
        Hands.Move(OnCanvas(x, y));
        Advance();
        // A lock in the middle of a drag makes the game end it. The piece must go home without a
        // question, because the player has not let go; LetGo afterwards only lifts the pointer.
        using (TouchLocker.Lock("scene")) Advance(); // the game ends the drag
        Assert.Equal((home, false), ((piece.X, piece.Y), DialogsManager.IsAnyWindowActive()));
        LetGo();

        Carry();
        Press("ui_panel_move");
        // Clicks in every frame for a second after the answer, to show that such clicks do not
        // take back the move. The renown falls because the houses are now cut off.
        for (double time = 0; time < 1; time += Frame)
        {
            Hands.Click(new(640, 400)); // whoever clicks on at once undoes nothing
            Advance();
        }
        Assert.Equal((x, y), (piece.X, piece.Y));
        Assert.True(State.Player.Prestige < renown);

        void Carry()
        {
            // A second Carry may find the piece selected already, and then the click is left out.
            if (!piece.Select.Selected) ClickObject(piece);
            LookAt(home.X, home.Y);
            Hands.Press(OnCanvas(piece.X, piece.Y));
            Hands.Move(OnCanvas(x, y));
            Advance();
            LetGo();
            // Ends only when the question is on screen, so the caller can answer at once.
            WaitUntil(() => FindButton("ui_no") != null);
        }
    }

    [Fact]
    public void What_makes_room_slides_there_and_the_ground_around_the_arrows_keeps_the_selection()
    {
        StartIn(testTown: true);
        var (kind, two) = (Map.Content.FindObject("d_bench")!, Build("d_bench"));
        var one = Map.BuildReward(kind, 48, 67, level: 1, isNewCitizen: false, isInvisible: false);
        // Both places are noted before the exchange, because the cells of the two benches change
        // with it.
        var (from, to) = (Ground.OfCell(two.X, two.Y), Ground.OfCell(one.X, one.Y));
        ClickObject(one);
        // This point lies beside the bench on the ground near its arrows, where a click must not
        // count as a click on empty land.
        Click(OnCanvas(one.X + 2.4f, one.Y - 0.4f));
        Assert.True(one.Select.Selected);
        one.Move.Pick(lift: true);
        one.Move.Drag(two.X, two.Y);
        one.Move.Drop();
        // After a quarter of a second the bench that makes way is about halfway, give or take a
        // tenth of the distance. The bench from the hand is at its place at once, without a slide.
        Pass(0.25);
        Assert.InRange(Vector2.Distance(Vector2.Lerp(from, to, 0.5f), Town.Things.NodeOf(two).Position), 0, Vector2.Distance(from, to) / 10);
        Assert.Equal(from, Town.Things.NodeOf(one).Position);
        // Together 0.55 seconds have passed, and the slide must have ended exactly on the cell.
        Pass(0.3);
        Assert.Equal(to, Town.Things.NodeOf(two).Position);
    }

    [Theory]
    [InlineData("b_magicSphere", "building_sphere_select")]
    [InlineData("d_heartPond", "building_d_heartPond_select")]
    [InlineData("d_tree_oak", "building_bush_tree_2_select")]
    [InlineData("road", "building_road_select")]
    public void A_click_sounds_like_what_it_hits(string identifier, string sound)
    {
        StartIn(testTown: true);
        Build(identifier).Select.OnClick();
        Pass(0.3);
        // SingleOrDefault throws if two select sounds were asked for, so this checks the name and
        // also that it came once.
        Assert.Equal(sound, Sound.Asked.SingleOrDefault(name => name.EndsWith("_select")));
    }

    [Fact]
    public void An_eagle_cries_when_it_is_clicked()
    {
        StartIn(testTown: true);
        var eagle = Town.Land.Find("Sky/Eagles/eagle")!;
        // The eagle is set to a known place on the canvas. Its position is read again after the
        // frame, since it may have moved by then.
        eagle.Position = Town.Land.ToLocal(new(400, 400));
        Advance();
        Click(eagle.WorldPosition);
        Assert.Contains("eagle_click", Sound.Asked);
    }

    [Fact]
    public void A_closed_location_is_shown_for_a_while_or_until_a_click_on_the_ground_and_has_its_quest_s_icon()
    {
        StartIn(testTown: false);
        var location = Map.Content.Plan.Locations.Single(place => place.Id == 30);
        LookAt(location.X, location.Y);
        Click(OnCanvas(location.X, location.Y));
        // In the frame of the click the location is chosen and touch is locked, but the title is
        // still missing. It appears after about half a second, when the camera has reached 4.8 and
        // touch is free again.
        Assert.Equal((location, false, true), (Town.Darkness.SelectedLocation, Town.Darkness.HasTitle(location), TouchLocker.Locked));
        Assert.InRange(WaitUntil(() => Town.Darkness.HasTitle(location)), 0.4, 0.6);
        Assert.Equal((4.8f, false), (Town.Camera.GetPinch(), TouchLocker.Locked));
        Town.Camera.Look(MapPanZoom.Nearest, Town.Camera.GetPosition());
        Advance();
        Assert.InRange(Town.Node.Find("Locations/title")!.Scale.X, 1.5f, 2); // near by it grows with the signs
        Town.Camera.Look(4.8f, Town.Camera.GetPosition());
        Pass(1);
        Assert.False(Game.Features.IsTownQuiet); // no offer opens over it
        // A second click must not start the showing anew: 2.5 to 3 seconds remain, counted on from
        // the second that has already passed.
        Click(OnCanvas(location.X, location.Y)); // it is shown already
        Assert.InRange(WaitUntil(() => Town.Darkness.SelectedLocation == null), 2.5, 3);
        // Directly after the end a click on the same place does nothing, because the haze is still
        // coming back; 0.8 seconds later it works again.
        Click(OnCanvas(location.X, location.Y));
        Assert.Null(Town.Darkness.SelectedLocation);
        Pass(0.8); // its haze is back

        Click(OnCanvas(location.X, location.Y));
        WaitUntil(() => Town.Darkness.HasTitle(location) && TouchLocker.IsOpen);
        // Free ground is needed here, as the click has to end the showing without selecting an
        // object.
        var (x, y) = Map.RoomFor(Map.Content.FindObject("d_bench")!);
        LookAt(x, y);
        Click(OnCanvas(x, y));
        Assert.Equal((null, null), (Town.Darkness.SelectedLocation, Map.Objects.SelectedObject));

        var icon = Context.Current.Get<GameQuestsManager>().Config.GetQuestById("loc01q00")!.CustomIcon;
        (icon.Type, icon.Path) = (PuzzleQuestCustomIconDescription.IconType.NonAtlas, "icon/map");
        // Something has to be selected first, so that choosing the location can be seen to clear
        // it.
        Assert.True(Map.Objects.FindExistingObject("road")!.Select.Select());
        Town.Darkness.SelectLocation(location);
        Assert.Null(Map.Objects.SelectedObject);
        DialogsManager.Show<LocationInfoUUI>();
        Pass(0.6);
        Assert.Contains(DialogsManager.Get<LocationInfoUUI>().Page.GetInChildren<Sprite>(), sprite => sprite.Picture == icon.Path);

        DialogsManager.DestroyAllWindows();
        (icon.Type, icon.NameInAtlas) = (PuzzleQuestCustomIconDescription.IconType.CollectionAtlas, "nothing");
        // The expected error is announced before the page is shown, because showing it is what
        // raises the error for the unknown name.
        Errors.Expect("Wrong collection name in custom icon for current quest");
        DialogsManager.Show<LocationInfoUUI>();
        Look();

        DialogsManager.DestroyAllWindows();
        icon.Type = default;
        Town.Darkness.SelectLocation(location);
        DialogsManager.Show<LocationInfoUUI>();
        Pass(0.6);
        Assert.Single(DialogsManager.Get<LocationInfoUUI>().Page.GetInChildren<MapObjectIcon>()); // one of its sleeping houses
    }

    [Fact]
    public void The_page_of_a_work_ends_it_for_coins_with_one_fanfare()
    {
        StartIn(testTown: true);
        var corner = Map.BuildingProcess.StartGift(Map.Content.FindObject("d_talkCorner")!)!;
        Map.BuildingProcess.Confirm(corner);
        // Gives exactly the price, so that a balance of 0 proves the whole sum was taken, and
        // taken once.
        State.Player.PremiumCurrency = corner.Upgrade.SpeedUpPrice;
        corner.Select.Select();
        DialogsManager.Show<BuildInformationUUI>();
        // Sounds from starting the work are cleared, so the count below holds only those of
        // finishing it.
        Sound.Asked.Clear();
        Press("ui_finish_now");
        Assert.Equal((1, 0), (corner.CurrentLevel.Level, State.Player.PremiumCurrency));
        Pass(2);
        Assert.Null(FindButton("ui_finish_now"));
        // The two names are counted together: either may be heard, but not both and neither of
        // them twice.
        Assert.Single(Sound.Asked, name => name is "building_complete" or "mine_bonus_level_up_2");
    }

    [Fact]
    public void The_camera_follows_a_quest_s_object_for_its_time_if_the_quest_asks_for_it()
    {
        StartIn(testTown: true);
        var bench = Build("d_bench");
        LookAt(bench.X - 6, bench.Y);
        var (objects, quest) = (GameQuestsSingleton.Instance.QuestObjects, new PuzzleQuest { CameraFollowingTime = 3 });
        objects.TryToFollowQuestObject(quest, new MapObjectQuest(Town, bench));
        // The quest has a following time but has not asked for the camera, and the time alone must
        // not start it.
        Assert.False(Town.Camera.IsFollowing);

        // A short follow is already running when the quest asks. The quest's 3 seconds must
        // replace the 0.5, so the follow ends after 2.5 to 3.1 seconds.
        Town.Follow(Town.Things.NodeOf(bench), seconds: 0.5f);
        quest.IsCameraFollowingCharacter = true;
        objects.TryToFollowQuestObject(quest, new MapObjectQuest(Town, bench));
        Assert.InRange(WaitUntil(() => !Town.Camera.IsFollowing), 2.5, 3.1);
        // The camera comes to rest 0.84 above the cell's position along y, for an object and for a
        // dark quarter alike, within 0.05.
        Assert.InRange(Vector2.Distance(Town.Camera.GetPosition(), Map.Cell2WorldPosition(bench.X, bench.Y) + new Vector2(0, 0.84f)), 0, 0.05);

        var quarter = Map.Content.Plan.Locations[1];
        objects.TryToFollowQuestObject(quest, new DarknessPartQuest(Town, quarter));
        WaitUntil(() => !Town.Camera.IsFollowing);
        Assert.InRange(Vector2.Distance(Town.Camera.GetPosition(), Map.Cell2WorldPosition(quarter.X, quarter.Y) + new Vector2(0, 0.84f)), 0, 0.05);
    }

    [Fact]
    public void A_building_that_takes_no_time_counts_as_built_once()
    {
        StartIn(testTown: true);
        var achievements = GameQuestsSingleton.Instance.AchievementManager;
        int before = achievements.GetValue("built");
        Assert.True(Map.BuildingProcess.Confirm(Map.BuildingProcess.StartGift(Map.Content.FindObject("d_runes")!)!));
        // With no building time, Confirm also finishes the building. Start and end fall together,
        // and the count must still rise by one and not by two.
        Assert.Equal(before + 1, achievements.GetValue("built"));
    }

    [Fact]
    public void The_peg_goes_back_to_its_cell()
    {
        StartIn(testTown: true);
        var peg = Build("indicator");
        // The home cell is noted before the drag. The target is free ground for this kind, so the
        // return is not caused by lack of room.
        var (home, free) = ((peg.X, peg.Y), Map.RoomFor(peg.Kind));
        peg.Move.Pick(lift: true);
        peg.Move.Drag(free.X, free.Y);
        peg.Move.Drop();
        Assert.Equal(home, (peg.X, peg.Y));
    }
}
