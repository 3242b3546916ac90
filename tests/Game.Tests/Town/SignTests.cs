/*
 * Plays a running game and checks the signs of its town: informers, bubbles, arrows, keys and
 * progress bars, and the clicks they take or let through. The constructor starts a game, and since
 * xUnit makes a new instance for each test case, no case sees what another one built. A test puts
 * a thing on the map with Put or a bare node into the land with Walker, and hangs signs on it
 * through CreateHUD, Huds or Signs. It then lets frames run with Advance, Pass or WaitUntil before
 * it reads positions, alphas or visibility, because signs come, go and move over several frames.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Game.Tests.Town;

public sealed class SignTests : PlayedGame
{
    /// <summary>
    /// A building whose informer takes itself down when clicked, so that a test can tell one click
    /// from two by the count and by the sign that is gone.
    /// </summary>
    sealed class Garden(MapObject thing) : TownMap.Buildings.Base(thing)
    {
        public int Clicks { get; private set; }

        public override void ShowInformer() => HangInformer<InformerGarden>("InformerGarden").Crop = CurrencyType.Premium;

        public override void OnInformerClicked()
        {
            Clicks++;
            // Takes the sign away within the click, which is why GetHUD finds nothing right after
            // it.
            HideInformer();
        }
    }

    public SignTests() => Start();

    /// <summary>
    /// Goes through Game on each read, so a test never holds on to a map from before.
    /// </summary>
    Map Map => Game.Town.Map;
    SignBoard Signs => Game.Town.Signs;

    /// <summary>Puts something on free ground near the middle of the window.</summary>
    MapObject Put(string identifier, int dx = 0, int dy = 0)
    {
        // The "!" here and the Value below make an unknown identifier or a lack of free ground
        // fail at once, in the set-up and not in some later assertion.
        var kind = Map.Content.FindObject(identifier)!;
        // The offsets are only a wish: the place comes from GetSpace, which also gets the open
        // location. Code that needs the real cell must read X and Y of the returned thing.
        var (x, y) = Map.Cells.GetSpace(kind, Map.ViewCentre.X + dx, Map.ViewCentre.Y + dy, Map.Owner.OpenLocation)!.Value;
        return Map.BuildReward(kind, x, y, 1, isNewCitizen: false, isInvisible: false);
    }

    /// <summary>
    /// The point is given on the canvas but stored in the land's own coordinates. The node
    /// therefore stays with the ground, and it is at the given canvas point only until the camera
    /// moves.
    /// </summary>
    Node Walker(Vector2 onCanvas) => Game.Town.Picture.People.Add(new Node("walker") { Position = Game.Town.Land.ToLocal(onCanvas) });

    [Fact]
    public void A_sign_that_is_taken_down_on_its_way_in_leaves_no_movement_behind()
    {
        var sign = Put("d_bench").CreateHUD("HelperArrow")!;
        // WaitUntil returns as soon as the sign is shown, so its entrance is still running when
        // Remove is called. A fixed pause here could let the entrance end and the test would prove
        // nothing.
        WaitUntil(() => sign.IsShown);
        sign.Remove();
        Pass(0.5);
        // A movement that outlives its target throws nothing and only writes a warning, so the log
        // is the place to look.
        Assert.DoesNotContain(Errors.Warnings, line => line.Contains("target is null", StringComparison.Ordinal));
    }

    [Fact]
    public void A_building_s_informer_takes_clicks_and_gives_way_to_a_celebration()
    {
        // Must come before Put: the building is made together with the thing, and the cast to
        // Garden below relies on it.
        Map.Buildings.Add("d_bench", thing => new Garden(thing));
        var thing = Put("d_bench");
        var garden = (Garden)thing.Building;
        var informer = garden.Informer!;
        WaitUntil(() => informer.IsShown);
        // Asking for a sign that already hangs returns the same one instead of a second. An empty
        // name gives null, and GetHUD passes over a name that has no sign ("Info", as nothing is
        // selected) and goes on to the next.
        Assert.Same(informer, thing.CreateHUD("InformerGarden"));
        Assert.Null(thing.CreateHUD(""));
        Assert.Same(informer, thing.GetHUD("Info", "InformerGarden"));

        Game.Town.Things.ShowSalute(thing, BuildDoneEffect.EffectType.Upgrade);
        Pass(4);
        Assert.False(informer.IsShown);
        // WaitUntil returns how long it waited. With the 4 seconds before it, the informer comes
        // back 5 to 7 seconds after the salute began.
        Assert.InRange(WaitUntil(() => informer.IsShown), 1, 3);

        foreach (bool isActive in (bool[])[false, true])
        {
            thing.SetActiveHud(isActive);
            Pass(0.3);
            Assert.Equal(isActive, informer.IsShown);
        }
        informer.ShowArrow(ArrowSide.Left);
        Assert.NotNull(informer.Node!.Find("Arrow"));
        informer.DisableArrow();
        // The arrow leaves the tree with the next frame, not within DisableArrow.
        Advance();
        Assert.Null(informer.Node.Find("Arrow"));
        Click(informer.Node);
        // The click counted once, did not go through to the bench below and select it, and left no
        // informer behind.
        Assert.Equal((1, false, null), (garden.Clicks, thing.Select.Selected, thing.GetHUD("InformerGarden")));
    }

    [Fact]
    public void A_building_asks_for_its_street_and_celebrates_when_that_is_back()
    {
        var house = Map.Objects.FindExistingObject("b_playerHouse")!;
        house.Upgrade.Done();
        // Outlasts a salute, which keeps an informer away for 5 to 7 seconds in the test above, so
        // that nothing set off by Done can disturb the waits below.
        Pass(8);
        // RoadConnect is an offset from the house's own cell to the street at its door: with a
        // house at (4, 4) and an offset of (-1, 0) the door is the thing at (3, 4). Single also
        // makes sure that there is just one.
        var door = Map.Objects.MapObjects.Single(thing => (thing.X - house.X, thing.Y - house.Y) == house.Kind.RoadConnect);
        Map.Objects.Remove(door);
        WaitUntil(() => house.GetHUD("InformerConnection") is { IsShown: true });
        Game.Town.Things.ShowSalute(house, BuildDoneEffect.EffectType.Upgrade);
        Pass(1);
        // The pattern treats a missing sign and a hidden one alike, so the test does not depend on
        // which of the two the salute causes.
        Assert.False(house.GetHUD("InformerConnection") is { IsShown: true });
        WaitUntil(() => house.GetHUD("InformerConnection") is { IsShown: true });
        house.Select.Select();
        Pass(0.5);
        // Selecting the house hangs more signs over it, and the warning about the street has to
        // stay among them.
        Assert.True(house.GetHUD("InformerConnection") is { IsShown: true });
        Picture("cut-off-and-selected");
        house.Select.UnSelect();

        // The removed piece still knows its kind and cell, so the same street can be laid in the
        // same place.
        Map.BuildReward(door.Kind, door.X, door.Y, 1, isNewCitizen: false, isInvisible: false);
        Advance();
        Assert.Null(house.GetHUD("InformerConnection"));
        // One frame after the street is back the warning is gone and the celebration already hangs
        // below the house's node, with no salute called for by the test.
        Assert.NotEmpty(Game.Town.Things.NodeOf(house).GetInChildren<BuildDoneEffect>());
    }

    [Fact]
    public void A_bubble_goes_with_its_node_grows_near_by_and_ends_with_it()
    {
        var walker = Walker(new(500, 400));
        var bubble = Signs.Over(walker, 200).Hang(new Bubble("Desire", "icon/coin"));
        // Lets the bubble finish its entrance, or its own movement would be mixed into the
        // positions compared below.
        Pass(0.3);
        var before = bubble.Node!.WorldPosition;
        walker.Position += new Vector2(100, 0);
        Advance();
        // Compared with the walker and not with "before + 100", because the 100 are units of the
        // land and the zoom decides how many that makes in the window.
        Assert.Equal(walker.WorldPosition.X, bubble.Node.WorldPosition.X, 0.1f);
        Assert.Equal(before.Y, bubble.Node.WorldPosition.Y, 0.1f);

        // At 4.7 and above the size stays 1. Below, the numbers follow the square root of 4.7 /
        // zoom: at 4.7 / 2.25 that quotient is 2.25 and the size 1.5.
        foreach (var (zoom, size) in new[] { (9, 1), (4.7f, 1), (4.7f / 2.25f, 1.5f) }) // it grows when the town is near
        {
            Game.Town.Camera.Look(zoom, Game.Town.Middle);
            Advance();
            Assert.Equal(size, bubble.Node.World.M11, 0.001f);
        }
        walker.IsActive = false;
        Advance();
        Assert.False(bubble.IsShown);
        walker.DestroyNow();
        Advance();
        // An inactive bearer only hides the bubble, while a destroyed one takes it off its post
        // for good.
        Assert.Null(bubble.Post);
    }

    [Fact]
    public void A_bubble_shrinks_where_it_hung_and_the_one_above_glides_into_its_place()
    {
        var bench = Put("d_bench");
        // The order puts this one nearer to the bench, whatever the sequence of the two calls.
        var below = bench.Huds.Hang(new Bubble("Below", "icon/coin", order: SignOrder.Informer));
        var above = bench.Huds.Hang(new Bubble("Above", "icon/star"));
        Pass(1);
        var (place, high) = (below.Node!.WorldPosition, above.Node!.WorldPosition.Y);
        below.IsHidden = true;
        float last = high;
        for (int frame = 0; frame < 40; frame++)
        {
            Advance();
            if (below.Node.IsActive) Assert.Equal(0, Vector2.Distance(place, below.Node.WorldPosition), 1f);
            // Y grows downwards, so a step of 0 or more means the upper bubble never goes back up.
            // The upper bound forbids a jump: with 60 units between the two, no frame may move it
            // by more than 20.
            Assert.InRange(above.Node.WorldPosition.Y - last, 0, (place.Y - high) / 3);
            last = above.Node.WorldPosition.Y;
        }
        Assert.Equal(place.Y, last, 1f);

        above.IsHidden = true; // no other bubble is left to hold the post down in the roof
        // The first Advance lets the hiding take effect before anything is compared. After that
        // each frame is checked until the node is switched off.
        for (Advance(); above.Node.IsActive; Advance()) Assert.Equal(0, Vector2.Distance(place, above.Node.WorldPosition), 1f);
    }

    [Fact]
    public void A_bubble_that_shrinks_away_takes_no_second_click()
    {
        int clicks = 0;
        var bubble = Put("d_bench").Huds.Hang(new Bubble("Test", "icon/coin"));
        bubble.Clicked = () =>
        {
            clicks++;
            // Hides the bubble from within its own click, so it is still in sight, and under the
            // pointer, for the frames in which it shrinks.
            bubble.IsHidden = true;
        };
        Pass(1);
        var place = bubble.Node!.WorldPosition;
        Click(place);
        Assert.Equal(1, clicks);
        // Clicks on the same spot in each frame in which the shrinking bubble is still active.
        for (Advance(); bubble.Node.IsActive; Advance()) Scene.Input.Click(place);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_higher_layer_takes_the_click_and_hidden_signs_take_none()
    {
        var clicked = new List<string>();
        // The walkers share one point and the posts have no height, so the three bubbles cover
        // each other and only their layers can decide. "desire" is hung last and still loses to
        // the other two.
        Bubble Hang(string name, int layer, bool isInScenes = false) => Signs.Over(Walker(new(400, 500)), 0)
            .Hang(new Bubble(name, "icon/star") { Layer = layer, IsInScenes = isInScenes, Clicked = () => clicked.Add(name) });
        var (quest, talk) = (Hang("quest", SignLayer.Quest), Hang("talk", SignLayer.Talk, isInScenes: true));
        Hang("desire", SignLayer.Desire);

        ClickThere();
        talk.IsHidden = true;
        ClickThere();
        quest.Post!.IsActive = false;
        ClickThere();
        // Each HideAll is a hold of its own: the signs return when both are disposed, and until
        // then only a bubble with IsInScenes can be clicked.
        var (first, second) = (Signs.HideAll("first"), Signs.HideAll("second"));
        talk.IsHidden = false;
        ClickThere();
        talk.Remove();
        first.Dispose();
        ClickThere();
        second.Dispose();
        ClickThere();
        // Six clicks give five entries. In turn: talk is on top; quest, as talk is hidden; desire,
        // as the post of quest is off; talk, the only one allowed during the holds; nobody, as
        // talk is removed and the second hold remains; desire again.
        Assert.Equal(["talk", "quest", "desire", "talk", "desire"], clicked);

        void ClickThere()
        {
            // Gives a bubble that was just shown or hidden the time to finish.
            Pass(0.3);
            Click(new Vector2(400, 450));
            // A click that meets no bubble goes on to the town and may select something there,
            // which would disturb the next click.
            Map.Objects.CancelMovingAndSelection();
        }
    }

    [Fact]
    public void A_bubble_beyond_the_edge_can_be_followed_until_it_is_seen_or_the_town_is_cleared()
    {
        var far = Map.Content.Plan.Locations[^1];
        var popup = new PopupVisible();
        popup.SetShowParticles(true);
        var bubble = Signs.Over(far).Hang(new Bubble("Quest", "icon/star") { PopupVisible = popup });
        WaitUntil(() => Signs.OutOfSight.Contains(popup));
        // The sound belongs to the moment the bubble comes into sight, so it must not have been
        // asked for yet.
        Assert.DoesNotContain("magic_07", Sound.Asked);

        Game.Town.Camera.Look(4.7f, Map.Cell2WorldPosition(far.X, far.Y));
        WaitUntil(() => !Signs.OutOfSight.Contains(popup) && Sound.Asked.Contains("magic_07"));
        Game.Town.Camera.Look(4.7f, Game.Town.Middle);
        WaitUntil(() => Signs.OutOfSight.Contains(popup));
        Map.Load();
        // No frame runs after Load: the loading itself has to empty the list and take the bubble
        // off its post.
        Assert.Equal((0, null), (Signs.OutOfSight.Count, bubble.Post));
    }

    [Fact]
    public void The_tutorial_about_decorations_offers_only_yes()
    {
        // AddObject leaves the bench as a new thing that waits for an answer, which is why it has
        // the keys of "Build".
        var thing = Map.AddObject(Map.Content.FindObject("d_bench")!)!;
        Pass(0.6);
        var keys = (BuildKeys)thing.GetHUD("Build")!;
        Assert.True(keys.NoButton!.Node.IsActive);
        // The hold lasts to the end of the method, so it still counts when "yes" is clicked.
        using var lesson = TownHolds.FirstDecoration.Take("test");
        Advance();
        Assert.False(keys.NoButton.Node.IsActive);
        Click(keys.YesButton!);
        Advance();
        Assert.Equal((false, null), (thing.NewCreated, thing.GetHUD("Build")));
    }

    [Fact]
    public void A_thing_that_makes_room_for_a_new_one_is_missed_by_nobody()
    {
        foreach (var (name, told) in new[] { ("d_bench", 0), ("d_lantern", 1) })
        {
            var old = Map.AddObject(Map.Content.FindObject(name)!)!;
            Map.BuildingProcess.Confirm(old);
            var other = Map.AddObject(Map.Content.FindObject("d_lantern")!)!;
            // Only the second round puts the new lantern on the cell of the old one, and one alert
            // is expected. In the first round it stays where it was offered, and there is none.
            if (told > 0) other.Move.Drag(old.X, old.Y);
            Map.BuildingProcess.Confirm(other);
            Assert.Equal(told, AlertMessage.All.Count);
        }
    }

    [Fact]
    public void The_grey_tick_says_why_it_is_grey_and_no_longer_than_that()
    {
        var (bench, house) = (Map.AddObject(Map.Content.FindObject("d_bench")!)!, Map.Objects.FindExistingObject("b_playerHouse")!);
        // Remembers a place where the bench fits, for the way back below.
        var (x, y) = (bench.X, bench.Y);
        Pass(0.6);
        var yes = ((BuildKeys)bench.GetHUD("Build")!).YesButton!;
        bench.Move.Drag(house.X, house.Y);
        Pass(0.1);
        Click(yes);
        // The grey tick still takes clicks: it answers with the reason and leaves the bench
        // unconfirmed.
        Assert.Equal((true, Terms.Text("ui_build_no_fit")), (ToolTip.Instance.IsVisiable, ToolTip.Instance.Text));
        bench.Move.Drag(x, y);
        Pass(0.1);
        Click(yes);
        Advance();
        Assert.Equal((false, false), (bench.NewCreated, ToolTip.Instance.IsVisiable));
    }

    [Theory]
    [InlineData(2.2f)]
    [InlineData(4.7f)]
    [InlineData(8)]
    public void A_piece_of_street_never_lies_under_its_own_keys(float zoom)
    {
        // Needs a free cell just above the street, as that is where the new piece goes.
        var street = Map.Objects.MapObjects.First(thing => thing.Kind.Road && Map.Cells.IsEmpty(thing.X, thing.Y - 1));
        var piece = Map.Objects.AddObject(street.Kind, street.X, street.Y - 1)!;
        Pass(0.6);
        var keys = (BuildKeys)piece.GetHUD("Build")!;
        // Three columns and sixteen rows (80 to 680) give 48 places in the window for each zoom.
        foreach (int x in (int[])[200, 640, 1050])
            for (int y = 80; y <= 700; y += 40)
            {
                var (camera, place) = (Game.Town.Camera, Ground.OfCell(piece.Move.X, piece.Move.Y));
                camera.Look(zoom, Map.Cell2WorldPosition(piece.Move.X, piece.Move.Y));
                Advance();
                // With the piece in the middle (640, 360), finds the ground point to look at so
                // that the piece comes to (x, y). For (200, 80) that point lies 440 to the right
                // and 280 below, so looking at it moves the piece as far to the left and up.
                var away = Game.Town.Land.ToLocal(Game.Town.Land.ToWorld(place) + new Vector2(640 - x, 360 - y));
                camera.Look(zoom, Ground.ToWorld(away));
                Advance();
                // Reads the place again instead of trusting x and y, since the piece need not have
                // come exactly there.
                var at = Game.Town.Land.ToWorld(place);
                var half = new Vector2(keys.Size.Width, keys.Size.Height) / 2;
                // Distance from the middle of the keys less half their size: above 0 on either
                // axis is outside. With halves of (80, 40), a point at (100, 10) gives (20, -30)
                // and is clear of them.
                var way = Vector2.Abs(keys.Node!.ToLocal(at)) - half;
                Assert.True(way.X > 0 || way.Y > 0, $"The piece at {at} lies under its keys");
            }
    }

    /// <summary>Whoever clicks on the same spot again and again lays on and on, also where the land has to move, and never hits "no".</summary>
    /// <param name="pauses">Seconds before each further click.</param>
    [Theory]
    [InlineData(0, 1, 10, 0.7)]
    [InlineData(0, -1, 10, 0.7)]
    [InlineData(1, 0, 10, 0.7)]
    [InlineData(-1, 0, 10, 0.7)]
    [InlineData(0, 1, 5, 0.3, 0.3)]
    [InlineData(1, 0, 5, 0.12, 0.7)]
    public void Clicks_on_the_tick_of_a_street_lay_piece_after_piece_and_a_double_click_lays_one(int dx, int dy, int pieces, params double[] pauses)
    {
        var road = Map.Content.FindObject("road")!;
        var (x, y) = Map.ViewCentre;
        // Empties the town so that nothing stands in the way of the row. The copy is needed
        // because Remove changes the list that is being gone through.
        foreach (var thing in Map.Objects.MapObjects.ToArray()) Map.Objects.Remove(thing);
        // The piece behind the first one sets the direction: from (x - dx, y - dy) through (x, y)
        // the row goes on by (dx, dy).
        Map.Objects.Build(road, x - dx, y - dy, level: 1);
        Map.Owner.OpenLocation = 80;
        State.Player.GameCurrency = 1000;
        Game.Town.Camera.Look(2.2f, Map.Cell2WorldPosition(x, y));
        var first = Map.BuildingProcess.StartPurchaseProcess(road)!;
        first.Move.Drag(x, y);
        Pass(0.6);
        Click(((BuildKeys)first.GetHUD("Build")!).YesButton!);
        // Keeps the spot in the window, not the key. Later clicks go there blindly, so the tick of
        // each next piece has to come under the pointer.
        var tick = Scene.Input.Pointers[0].Position;
        for (int click = 1; click < 10; click++)
        {
            // The pauses repeat in turn. With 0.12 and 0.7 the ten clicks form five quick pairs,
            // each of which lays one piece; at 0.3 throughout, every second click is lost, which
            // makes five again; at 0.7 all ten count.
            Pass(pauses[(click - 1) % pauses.Length]);
            Click(tick);
        }
        // Less the piece built at the start. The new one still in hand is not in the count.
        Assert.Equal(pieces, Map.Objects.GetBuildingCount("road") - 1);
        Assert.True(Map.Objects.MovingObject is { NewCreated: true });
    }

    [Fact]
    public void What_is_carried_shows_by_a_tick_or_a_cross_whether_it_fits()
    {
        var (bench, house) = (Put("d_bench"), Map.Objects.FindExistingObject("b_playerHouse")!);
        bench.Move.Pick(lift: true);
        Pass(0.5);
        Assert.True(Shows("tick"));
        bench.Move.Drag(house.X, house.Y);
        Pass(0.5);
        Assert.True(Shows("close"));
        Picture("carried-over-a-house");
        bench.Move.Drop();
        Advance();
        Assert.Null(bench.GetHUD("Fits"));

        // Single fails when both marks are active or neither is, so this also checks that they
        // exclude each other.
        bool Shows(string sign) => bench.GetHUD("Fits")!.Node!.Children.Single(mark => mark.IsActive).Name == sign;
    }

    [Fact]
    public void The_firework_emitter_fires_until_its_work_ends()
    {
        var motions = Foundation.Context.Current.Get<Motions>();
        var salute = Walker(new(640, 300)).Add(new BuildDoneSalute());
        for (int rocket = 0; rocket < 3; rocket++)
        {
            // Waiting in turn for particles and for none tells separate rockets apart; one long
            // burst would not pass three rounds.
            WaitUntil(() => motions.ParticleCount > 0, patience: 3);
            WaitUntil(() => motions.ParticleCount == 0, patience: 3);
        }
        salute.Work = false;
        // Lets the sparks already in the air go out, so that any seen afterwards must come from a
        // new rocket.
        Pass(3);
        // Running out of patience is the wanted result here: no particle appears for 3 more
        // seconds.
        Assert.Throws<TimeoutException>(() => WaitUntil(() => motions.ParticleCount > 0, patience: 3));
    }

    [Theory]
    [InlineData(ArrowSide.Top, -26, -20)] // as near as without a shift
    [InlineData(ArrowSide.Left, -26, 0)]
    public void A_shifted_arrow_swings(ArrowSide side, float from, float to)
    {
        var sign = Signs.Over(Walker(new(640, 360)), 0).Hang(new PlainSign("sign", new(40, 40), order: 0, static _ => { }));
        sign.ShowArrow(side, posX: 10, posY: 10);
        var way = new List<float>();
        for (int i = 0; i < 150; i++)
        {
            Advance();
            // Leaves out frames in which the arrow is missing or still fully transparent. The
            // swing is measured along the direction it points in, Y for the top and X for the
            // side.
            if (sign.Node?.Find("Arrow") is { Alpha: > 0, Position: var at }) way.Add(side == ArrowSide.Top ? at.Y : at.X);
        }
        Assert.Equal((from, to), (MathF.Round(way.Min()), MathF.Round(way.Max())));
    }

    [Fact]
    public void Bubbles_give_way_to_the_name_of_what_is_looked_at_and_to_what_is_carried()
    {
        var thing = Put("d_bench");
        thing.Select.Select();
        Pass(0.5);
        // The star's bearer stands a little to the right of and below the name, so that the bubble
        // above it covers the name.
        var star = Signs.Over(Walker(thing.GetHUD("Info")!.Node!.WorldPosition + new Vector2(30, 40)), 0)
            .Hang(new Bubble("Quest", "icon/star") { Clicked = static () => { } });
        AssertGivesWay(Map.Objects.CancelMovingAndSelection);

        thing.Move.Pick(lift: true);
        thing.Move.Drag(thing.X + 3, thing.Y);
        Pass(0.5);
        // The thing has moved, so the star's walker is carried after it to the middle of its box.
        var box = Game.Town.BoxOf(thing);
        ((Node)star.Post!.Bearer).WorldPosition = new(box.MidX, box.MidY);
        AssertGivesWay(() => thing.Move.Drop());

        // Checks both states: faded out and deaf to touches while something has precedence, and
        // fully back once the given action has ended that. The half seconds let the fading finish.
        void AssertGivesWay(Action end)
        {
            Pass(0.5);
            Assert.Equal((0, false), (star.Node!.Alpha, star.Node.TakesTouches));
            end();
            Pass(0.5);
            Assert.Equal((1, true), (star.Node.Alpha, star.Node.TakesTouches));
        }
    }

    [Fact]
    public void A_quests_bubble_leaves_the_words_of_the_informer_below_it_in_sight()
    {
        var house = Put("d_bench", 0, 0);
        var words = house.CreateHUD("InformerCollection")!;
        var star = house.Huds.Hang(new Bubble("Quest", "icon/star"));
        Pass(1);
        // Goes through many frames because signs move while they hang, and one lucky moment would
        // prove little.
        for (int frame = 0; frame < 400; frame++)
        {
            Advance();
            var text = words.Node!.GetInChildren<Label>().Single();
            // The upper edge of the words, half their height above the middle, has to stay between
            // the origin of the star's body and 60 units below it.
            Assert.InRange(text.Node.ToWorld(new(0, -text.Size / 2)).Y, star.Body!.ToWorld(default).Y, star.Body.ToWorld(new(0, 60)).Y);
        }
    }

    [Fact]
    public void An_informers_words_go_when_a_name_or_the_HUD_would_hide_one_end_of_them()
    {
        var informer = Put("d_bench").CreateHUD("InformerCollection")!;
        Pass(1);
        var tag = informer.Node!.Find("tag")!;
        float middle = tag.WorldPosition.X, end = tag.ToWorld(new(tag.GetInChildren<Label>().Single().Layout.Size.Width / 2, 0)).X;
        // The rectangle below reaches 30 to each side, so it begins 10 units before the end of the
        // words and covers just their last piece.
        var name = Scene.Get(Layer.Tools).Add(new Node("name", end + 20, tag.WorldPosition.Y - 25));
        name.Add(new Uncovered(new(-30, -17, 30, 17))); // over the upper half of the last letter
        Pass(0.3);
        // The words go as a whole, although only one end is covered.
        Assert.Equal(0, tag.Alpha);
        name.Destroy();
        // With the border beyond the end all of the text is free, and the tag must have come back
        // after the name went. A border 5 units inside the end already hides it, and so does one
        // before the middle.
        foreach (var (edge, isSeen) in ((float, bool)[])[(end + 5, true), (end - 5, false), (middle - 5, false)])
        {
            Signs.HidesText = point => point.X > edge;
            Pass(0.3);
            Assert.Equal(isSeen ? 1 : 0, tag.Alpha);
        }
    }

    [Fact]
    public void Every_kind_of_sign_and_arrow_can_be_drawn()
    {
        // Spreads the benches along a diagonal, from (-12, 4) to (3, -11) around the middle, to
        // keep their signs apart.
        var things = Enumerable.Range(0, 6).Select(i => Put("d_bench", 3 * i - 12, 4 - 3 * i)).ToArray();
        things[0].CreateHUD<InformerGarden>("InformerGarden").ShowArrow(ArrowSide.Left);
        things[1].CreateHUD<InformerMaster>("InformerMaster").MasterColor = InformerMaster.InformerColor.Blue;
        things[2].CreateHUD("InformerCollection");
        things[3].CreateHUD<ProgressBar>("ProgressBar").SetProgress(95, 300);
        things[3].CreateHUD<InformerGarden>("InformerGarden").Crop = CurrencyType.Premium;
        things[2].CreateHUD("InformerUpgrade");
        things[4].CreateHUD("InformerRestore");
        things[4].CreateHUD("HelperArrow");
        things[5].Select.Select();
        foreach (var side in (ArrowSide[])[ArrowSide.Top, ArrowSide.Bottom, ArrowSide.Right])
            Signs.Over(Walker(new(160 + 110 * (int)side, 300)), 0).Hang(new Bubble("Puzzle", "icon/jigsaw")).ShowArrow(side);
        SignPost[] others = [Signs.Over(Walker(new(900, 600)), 0), Signs.Over(Map.Content.Plan.Locations[1])];
        // The array is made anew for each post, so no sign hangs on two of them.
        foreach (var post in others)
            foreach (var sign in (Sign[])[new ProgressBar(), new Informer("Informer", things[0], "icon/mail"), new HelperArrow()]) post.Hang(sign);
        Pass(1);
        Assert.All(things.Select(thing => thing.Huds).Concat(others), post => Assert.All(post.Signs, sign => Assert.True(sign.IsShown)));
        // Returns the bar hung above, which still shows its 95 seconds as "01:35".
        var bar = things[3].CreateHUD<ProgressBar>("ProgressBar");
        Assert.True(Clickable.Says(bar.Node!, "01:35"));
        // 11100 seconds, or 3 hours and 5 minutes, to cover a time above one hour as well.
        bar.SetProgress(3 * 3600 + 300, 4 * 3600);
        Advance();
        Assert.True(Clickable.Says(bar.Node!, Misc.GetTime(3 * 3600 + 300)));
        Look();
    }
}
