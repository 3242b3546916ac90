/*
 * Plays the game's first tutorials as a player would and checks what is seen, said, heard and
 * reported on the way. A test begins with Launch() for a new game or with
 * Start(Profiles.AfterIntro), lets a PlayerBot play until a condition holds, and then acts or
 * asserts itself at that point. The language, the window's size and the ports are set before the
 * start, so that the game comes up with them. A test that puts this object in as the Analytics
 * port gets the tutorial steps in a list, which it compares with the expected order.
 */
using SparkVale.Citizens;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Accounts;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using Id = SparkVale.Tutorials.Tutorial.Type;

namespace SparkVale.Game.Tests.Tutorials;

/// <summary>In each frame of these tests <see cref="Pupil"/> checks that no script has left a hold, and that the bubble hides no target.</summary>
public sealed class OnboardingTests : Pupil, IAnalytics
{
    /// <summary>
    /// Steps in the order in which they were reported, repeats included. It stays empty unless the
    /// test sets OwnPorts before it starts the game; xUnit makes a new object for every test case,
    /// so nothing is carried over.
    /// </summary>
    readonly List<string> reported = [];

    /// <summary>
    /// Looked up at every use, because a test may launch the game more than once.
    /// </summary>
    static TutorialOverlay Overlay => TutorialOverlay.Instance;

    /// <summary>
    /// Turns each pair of the table into one entry: key 20 with value 10 becomes "20.10". Events
    /// with another name are passed over, so the comparisons of whole lists see tutorial steps
    /// alone.
    /// </summary>
    void IAnalytics.ReportEvent(string name, Table parameters)
    {
        if (name == "Tutorial") reported.AddRange(parameters.Select(step => $"{step.Key}.{step.Value}"));
    }

    void IAnalytics.ReportError(string name, string stackTrace) { }

    void IAnalytics.TrackAttribution(string name, Table values) { }

    [Fact]
    public void The_first_star_takes_a_click_as_soon_as_it_is_seen_and_the_bubble_lets_none_through()
    {
        Start(Profiles.AfterIntro);
        new PlayerBot(this).PlayUntil(() => Game.Synchronizer.caseTransition!.State == Shell.CaseState.HideIn);
        WaitUntil(() => Game.Synchronizer.IsInTown);
        var star = GameQuestsSingleton.Instance.QuestObjects.GetCurrentQuestObject()!.PopupQuestTouchInstance;
        // The star is still growing at 0.9 of its size. The lock is checked with no time passing
        // in between, so a lock that opens a moment after the star is seen would fail here.
        WaitUntil(() => star is { IsShown: true, Node.Scale.X: > 0.9f });
        Assert.True(TouchLocker.IsOpen);

        WaitUntil(() => Overlay.Message is { IsDisplaying: true, Node.Alpha: 1 });
        var words = Overlay.Message.Label!.Node.WorldPosition;
        var house = Game.Town.Map.Objects.FindExistingObject("b_townHall_broken")!;
        var (camera, middle) = (Game.Town.Camera, new System.Numerics.Vector2(Scene.View.MidX, Scene.View.MidY));
        // The offset below is measured through the camera, so it would be wrong if the camera
        // moved on afterwards.
        WaitUntil(() => !camera.IsZooming);
        // How far the ground under the bubble's words lies from the ground in the middle of the
        // view. Aiming the camera at the house less this offset brings the house under the words:
        // if the words are 3 units from the middle along an axis, the camera aims 3 units short of
        // the house. The pinch is kept, since the offset holds for one zoom only.
        var below = TownMap.Ground.ToWorld(Game.Town.Land.ToLocal(words)) - TownMap.Ground.ToWorld(Game.Town.Land.ToLocal(middle));
        camera.ZoomTo(camera.GetPinch(), house.Middle - below, 0.1f);
        WaitUntil(() => !camera.IsZooming);
        // The house now lies behind the words, so a click that went through the bubble would
        // select it.
        Click(words);
        Assert.Null(Game.Town.Map.Objects.SelectedObject);

        ClickObject(Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!);
        Pass(1);
        Assert.True(star.IsShown, "A click on its house has taken the star away");
        Assert.False(Overlay.Message.Covers(Game.Hud.BottomPanel.Box!.Value), "The bubble hides the keys of the house");
    }

    /// <summary>
    /// Goes through the whole onboarding in two languages and window shapes. Moments() plays on
    /// between two turns of the loop, so the body looks at the overlay as it stands at that moment.
    /// </summary>
    [Theory]
    [InlineData("en", 1280, 1024)]
    [InlineData("ru", 2560, 1080)]
    public void Arrows_and_bubbles_lead_from_an_empty_folder_to_the_first_decoration(string language, int width, int height)
    {
        (Language, OwnPorts) = (language, ports => ports with { Analytics = this });
        this.UseDesktopShops();
        Resize(width, height);
        Launch();
        HashSet<string> said = [];
        foreach (string moment in Moments())
        {
            // A moment is a string of what is on the screen, joined by " | ". The names of windows
            // come in this way as well as texts, which is why StarterPackWindow can be looked for
            // at the end.
            said.UnionWith(moment.Split(" | "));
            // A long text may be shrunk to fit its lines, but to no less than 0.85 of its size.
            if (Overlay.Message is { IsDisplaying: true, Label: { } label })
                Assert.True(label.Layout.LineCount <= label.Lines && label.Layout.Scale > 0.85f, $"The text doesn't fit: {moment}");
            if (moment.EndsWith(Terms.Text("Tutorial/tutorial_step_110.40"), StringComparison.Ordinal)) Assert.True(Game.Hud.IsShown);
            if (!Overlay.Arrow.IsRunning) continue;

            // While the camera flies or the arrow fades in, the two boxes aren't yet where the
            // player will see them.
            WaitUntil(() => !Game.Town.Camera.IsZooming && Overlay.Arrow.Node.Alpha == 1);
            var (arrow, target) = (Overlay.Arrow.Box, Overlay.Arrow.Target!.Box!.Value);
            // The whole arrow has to be in view, but for the target its middle is enough, as a
            // large building may reach over the edge.
            Assert.True(Scene.View.Contains(arrow) && Scene.View.Contains(target.MidX, target.MidY), $"Not in the window: {moment}");
            // Growing the arrow's box by 42 on each side allows a gap of nearly 42 to the target:
            // an arrow 40 away passes, one 43 away fails.
            Assert.True(SKRect.Inflate(arrow, 42, 42).IntersectsWith(target), $"The arrow is not at its target: {moment}");
        }

        Assert.Empty(Mishaps.Faults(this));
        // The stored list is compared with its order, so each tutorial must have been completed
        // once and in its turn.
        Assert.Equal(Onboarding, State.Player.Get<int[]>("tutorials")!.Select(id => (Id)id));
        // These texts must have been seen, in whatever order. The list isn't the same as that of
        // the reported steps: 20.60 and 130.80 are seen without being reported, while 40.20 and
        // 70.20 are reported without being looked for here.
        string steps = "20.10 20.20 20.30 20.40 20.50 20.60 20.70 30.10 40.10 50.10 50.20 60.10 70.10 80.10 90.10 100.10 100.30 110.30 110.40 " +
            "130.10 130.20 130.30 130.40 130.50 130.60 130.70 130.80 140.10 140.20 140.30";
        Assert.All(steps.Split(' '), step => Assert.Contains(Terms.Text($"Tutorial/tutorial_step_{step}"), said));
        Assert.Equal("20.10 20.20 20.30 20.40 20.50 30.10 40.10 40.20 50.10 50.30 60.10 70.10 70.20 80.10 90.10 100.10 100.20 100.30 " +
            "130.10 130.20 130.30 130.40 130.50 130.60 130.70 140.10 140.20 140.30", string.Join(' ', reported));
        Assert.Contains("StarterPackWindow", said);
        Assert.True(Game.Hud.StoreKey.AttachedButton.IsReachable && Game.Hud[HudPlace.ToDoList].IsInSight);
    }

    /// <summary>
    /// Writes down windows and lines of talk as they first appear, up to the first line of the next
    /// chapter, and then compares the places of six of them.
    /// </summary>
    [Fact]
    public void Presents_and_ranks_wait_for_the_story_and_no_key_promises_a_level_when_a_talk_is_next()
    {
        Start(Profiles.AfterIntro);
        List<string> order = [];
        var objects = GameQuestsSingleton.Instance.QuestObjects;
        string last = Terms.Text("Quests/loc01q00line01");
        new PlayerBot(this).PlayUntil(() =>
        {
            if (Game.Hud.IsShown && objects.IsRewarding) Assert.False(Game.Hud.PlayKey.Node.IsActiveInScene);
            // An open window goes before a talk; of a talk the last box counts. With neither there
            // is nothing to write down.
            string? now = DialogsManager.GetActiveWindow()?.Node.Name ?? (CutSceneManager.Instance.View?.Boxes is [.., var line] ? line.Text : null);
            if (now != null && !order.Contains(now)) order.Add(now);
            return now == last;
        });
        int[] places = Array.ConvertAll((string[])[Terms.Text("Quests/loc00q03line03"), Terms.Text("Quests/loc00q04line03"), "DailyBonusWindow",
            Terms.Text("Quests/loc00q04line05"), "RankUpWindow", last], order.IndexOf);
        // IndexOf gives -1 for what never came. As the places must also be in ascending order, a
        // first place of 0 or more rules out -1 for the rest: with 0, 2, -1, 5, 6, 9 the sorted
        // list would begin with -1 and differ.
        Assert.True(places[0] >= 0);
        Assert.Equal(places.Order(), places);
    }

    [Fact]
    public void The_bubble_keeps_clear_of_the_house_to_which_the_camera_still_flies_and_answers_a_click_on_its_star()
    {
        Start(Profiles.AfterIntro);
        new PlayerBot(this).PlayUntil(() => Tutorial.IsTutorialActive(Id.SecondQuestNew) && Overlay.Message.IsDisplaying);
        var (camera, house) = (Game.Town.Camera, Game.Town.Map.Objects.FindExistingObject("b_townHall_broken")!);
        // Without a flight under way the test would prove nothing about where the house is going
        // to be.
        Assert.True(camera.IsZooming);
        // Two opposite corners of the house's present box are carried to where they will be after
        // the flight, and make up the box in which the house will land.
        var (from, to) = (Corner(box => new(box.Left, box.Top)), Corner(box => new(box.Right, box.Bottom)));
        SKRect landed = new(from.X, from.Y, to.X, to.Y);
        Assert.False(Overlay.Message.Covers(landed));
        WaitUntil(() => !camera.IsZooming);
        Advance();
        // Checks the forecast itself: if the house came down elsewhere, the bubble's keeping clear
        // of that box would mean nothing.
        Assert.Equal(landed.MidX, Game.Town.BoxOf(house).MidX, tolerance: 2f);

        // The arrow is let in fully first, so that an alpha below 1 after the click shows that the
        // click has started it anew.
        WaitUntil(() => Overlay.Arrow.Node.Alpha == 1);
        ClickNamed("Quest");
        Assert.True(Overlay.Arrow is { IsRunning: true, Node.Alpha: < 1 });

        System.Numerics.Vector2 Corner(Func<SKRect, System.Numerics.Vector2> of) => camera.WhenLanded(of(Game.Town.BoxOf(house)));
    }

    [Fact]
    public void The_list_and_the_store_end_with_the_camera_where_the_story_goes_on()
    {
        Start(Profiles.AfterIntro);
        var (bot, camera) = (new PlayerBot(this), Game.Town.Camera);
        // One bot plays through both lessons, so they must stand in the order of the story.
        foreach (var (lesson, zoom) in new[] { (Id.ToDoList, 3.37f), (Id.Decoration, 3) })
        {
            bot.PlayUntil(() => Tutorial.IsTutorialActive(lesson));
            // Waiting for the end alone would be satisfied at once, before the lesson has begun.
            bot.PlayUntil(() => !Tutorial.IsTutorialActive(lesson));
            WaitUntil(() => !camera.IsZooming);
            Picture($"after-{lesson}");
            Assert.Equal(zoom, camera.GetPinch(), tolerance: 0.05f);
            // The camera may stop up to 1.2 ground units from the spot to which the story's flight
            // would take it.
            Assert.InRange((camera.GetPosition() - Game.Flight.Target!()!.Value).Length(), 0, 1.2f);
        }
    }

    [Fact]
    public void The_basket_comes_when_all_is_said_about_the_list_and_before_a_hand_can_reach_for_the_next_tree()
    {
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        string last = Terms.Text("Tutorial/tutorial_step_130.80");
        bot.PlayUntil(() => Overlay.Message is { IsDisplaying: true, Label: { } label } && label.Text == last);
        // Stops at whichever comes first. If touches were let in before the window came, no window
        // would be active and the next assertion would fail.
        bot.PlayUntil(() => TouchLocker.IsOpen || DialogsManager.IsAnyWindowActive());
        Assert.True(DialogsManager.IsWindowActive("StarterPackWindow"));
        bot.PlayUntil(() => !DialogsManager.IsAnyWindowActive());
        WaitUntil(() => !Tutorial.IsTutorialActive(Id.ToDoList) && Game.Hud[HudPlace.ToDoList].IsInSight);
        Assert.False(Overlay.Message.IsDisplaying);
    }

    /// <summary>Something may have been mended before the list is explained.</summary>
    [Theory]
    [InlineData(1, "130.10 130.20 130.30 130.40 130.50")]
    [InlineData(3, "130.10 130.20")]
    public void The_list_teaches_no_mending_to_who_has_ticked_its_first_line(int done, string steps)
    {
        OwnPorts = ports => ports with { Analytics = this };
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.ToDoList) && Overlay.Arrow.IsRunning);
        // Fills every entry of the first lines up to its full count, while the lesson is already
        // running. With one line done the lesson still goes on to 130.50; with three it stops
        // after 130.20 and leaves the window with the information open.
        foreach (var line in CharacterLocationDesiresManager.Instance.ActiveDesire!.PossibleBuildings.Take(done))
            line.PossibleBuildings.ForEach(entry => entry.CurrentProgress = entry.CountInLocation);
        bot.PlayUntil(() => !Tutorial.IsTutorialActive(Id.ToDoList));
        // Earlier tutorials report to the same list, so the steps of this one are picked out by
        // their number.
        Assert.Equal(steps, string.Join(' ', reported.Where(step => step.StartsWith("130", StringComparison.Ordinal))));
        Assert.Equal(done == 3, DialogsManager.Get<CharacterLocationDesireInformationWindow>().IsOpen);
        Type(Key.Escape);
        WaitUntil(() => Game.Hud[HudPlace.ToDoList].IsInSight);
    }

    /// <summary>
    /// Here the progress is made before the lesson starts, in contrast to the test above, and one
    /// entry of the first line is enough to leave out texts 130.20, 130.30 and 130.80.
    /// </summary>
    [Fact]
    public void Who_mended_something_before_the_list_came_is_told_less_about_it()
    {
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        bot.PlayUntil(() => CharacterLocationDesiresManager.Instance.ActiveDesire != null);
        CharacterLocationDesiresManager.Instance.ActiveDesire!.PossibleBuildings[0].PossibleBuildings[0].CurrentProgress = 1;
        HashSet<string> said = [];
        // The condition also serves as an observer: it notes the bubble's text whenever the bot
        // asks whether to go on.
        bot.PlayUntil(() =>
        {
            if (Overlay.Message is { IsDisplaying: true, Label: { } label }) said.Add(label.Text);
            return DialogsManager.IsWindowActive("StarterPackWindow");
        });
        // Runs through 130.10 to 130.80 and keeps those that were seen. The result is in the order
        // of the numbers, so it tells which texts came but not when.
        Assert.Equal(["130.10", "130.40", "130.50", "130.60", "130.70"],
            Enumerable.Range(1, 8).Select(step => $"130.{step}0").Where(step => said.Contains(Terms.Text($"Tutorial/tutorial_step_{step}"))));
    }

    [Fact]
    public void The_arrow_comes_to_the_keys_of_the_first_decoration_once_it_stands_where_it_can_and_never_lies_on_it()
    {
        Start(Profiles.AfterIntro);
        var objects = Game.Town.Map.Objects;
        new PlayerBot(this).PlayUntil(() => Tutorial.IsTutorialActive(Id.Decoration) && objects.MovingObject != null);
        var (flowers, house) = (objects.MovingObject!, objects.FindExistingObject("b_playerHouse")!);
        // The house already stands on this cell, so the flowers can't be put down and the arrow
        // has no keys to show: its box has to be empty although the lesson is on.
        flowers.Move.Drag(house.X, house.Y);
        WaitUntil(() => IsBeingTaught);
        Pass(1);
        Assert.True(Overlay.Arrow.Box.IsEmpty);
        // X and Y of the object itself are still those of the cell it came from; Move.X and Move.Y
        // follow the drag. This takes the flowers back to a place where they can stand.
        flowers.Move.Drag(flowers.X, flowers.Y);
        WaitUntil(() => !Overlay.Arrow.Box.IsEmpty, patience: 0.5);
        for (int step = 1; step <= 11; step++) // up to the window's edge, where its keys hang below it
        {
            // Goes one cell along X at each step, and along Y too except at every third. After 11
            // steps that makes 11 cells along X and 8 along Y.
            flowers.Move.Drag(flowers.Move.X + 1, flowers.Move.Y + (step % 3 == 0 ? 0 : 1));
            // Gives the arrow time to follow the flowers before its box is read.
            Pass(0.7);
            var at = Game.Town.Land.ToWorld(Ground.OfCell(flowers.Move.X, flowers.Move.Y));
            Assert.False(Overlay.Arrow.Box.Contains(at.ToPoint()), $"The arrow lies on the flowers after {step} steps");
        }
    }

    /// <summary>The bench command "mishaps" has the long form, with a quit too.</summary>
    [Theory]
    [InlineData("cut off", 4)]
    [InlineData("storm", 1)]
    [InlineData("synchronisation", 3)]
    [InlineData("skip", 1)]
    public void It_reaches_its_end_whatever_happens_on_the_way(string mishap, int stepsApart)
    {
        // Drawn from the test's seed, so that a run can be repeated with the same mishaps.
        var random = new RandomSource(Seed);
        Launch();
        // Indices start at 0, so with 4 the mishap strikes at moments 0, 4, 8 and so on. Where
        // passes the moments on one by one, and each mishap happens while the game stands at its
        // moment; collecting them in a list first would play to the end before anything went
        // wrong.
        foreach (string _ in Moments().Where((_, index) => index % stepsApart == 0)) Mishaps.All[mishap](this, random);
        Assert.Empty(Mishaps.Faults(this));
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("ru", 640, 1280)]
    public void The_lullaby_can_be_read_in_a_window_of_any_shape(string language, int width, int height)
    {
        Language = language;
        Resize(width, height);
        Launch();
        using var night = new DarkCaseTransition(Scene);
        var words = Scene.Get(Layer.Clouds).GetInChildren<Label>().Single();
        var (half, view) = (words.Layout.Size.Width / 2, Scene.View);
        // Both ends of the text are taken from the label's own units to the world, which includes
        // any scale of the nodes above it.
        Assert.True(words.Node.ToWorld(new(-half, 0)).X > view.Left && words.Node.ToWorld(new(half, 0)).X < view.Right);
        // The height of the letters as seen: font size times the shrinking by the layout times the
        // length of one unit in the world. Size 40 at full scale gives 40 and passes; shrunk to
        // 0.85 it gives 34 and fails.
        Assert.True(words.Size * words.Layout.Scale * (words.Node.ToWorld(new(0, 1)) - words.Node.ToWorld(default)).Y > 36);
    }

    /// <summary>
    /// The second Launch() is the cut: it comes in the middle of the flashback's talk, and the same
    /// bot then plays on from there.
    /// </summary>
    [Fact]
    public void The_feast_is_never_seen_under_haze_or_with_the_HUD_even_after_a_cut()
    {
        Launch();
        var bot = new PlayerBot(this) { IsQuick = false };
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.MapFlashback) && CutSceneManager.Instance.IsDialogPlaying);
        Launch();
        int seen = 0;
        bot.PlayUntil(() =>
        {
            var town = Game.Town;
            // As long as there are no clouds yet, or they still cover the town, there is nothing
            // to judge.
            if (Game.Synchronizer.cloudsTransition is not { IsVisible: false }) return false;
            // The whole town hall has gone, so the feast is over and the checks end.
            if (town.Map.Objects.FindExistingObject("b_townHall") == null) return true;
            seen++;
            // 255 is the most a colour channel can have, so the veil darkens nothing on the map.
            Assert.All(town.Map.Objects.MapObjects, thing => Assert.Equal(255, town.Veil.TintOf(thing).Red));
            Assert.True(town.Signs.IsHidden && !Game.Hud.IsHudShown);
            return false;
        });
        // The count makes sure that the checks above did run, and more than 60 times, rather than
        // being skipped until the town changed.
        Assert.True(seen > 60 && Scene.Get(Layer.Clouds).Find("DarkCaseTransition") != null, "The town must change in the dark");

        bot.PlayUntil(() =>
        {
            bool isOver = Game.Town.Owner.OpenLocation == (int)LocationNumber.Second;
            // Holds in both directions: no citizens before the second location is open, and at
            // least one as soon as it is.
            Assert.Equal(isOver, SpecialCitizensController.Instance.GetAllCitizens().Count > 0); // nobody stands where the haze comes
            return isOver;
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_level_that_is_lost_or_left_is_tried_again_without_a_second_prompt(bool isLost)
    {
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        // For each of the three quests the level is entered, ended without a win and left for the
        // town. The tutorial must still be active there but show nothing, so that the bot can
        // enter the same level again.
        foreach (var quest in (Id[])[Id.FirstQuestNew, Id.SecondQuestNew, Id.ThirdQuestNew])
        {
            bot.PlayUntil(() => Tutorial.IsTutorialActive(quest) && Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
            if (isLost)
            {
                Screen!.Game.MakeTurn();
                Screen.Game.GiveUpTurns();
                Screen.Game.Continue();
            }
            else
            {
                Click(Screen!.Hud.PauseKey);
                Press("ui_exit_leave");
            }
            bot.PlayUntil(() => IsTownAtRest);
            Pass(1);
            Assert.True(Tutorial.IsTutorialActive(quest) && !IsBeingTaught);
        }
        // Going on to the daily bonus shows that the failed attempts haven't blocked the story.
        bot.PlayUntil(() => HasLearnt(Id.DailyBonus));
    }

    [Fact]
    public void The_HUD_comes_back_for_the_second_quest_when_the_first_ones_tutorial_was_skipped()
    {
        Start(Profiles.AfterIntro);
        Tutorial.ForceStopTutorial();
        // Getting this far is the whole check: the second quest's lesson has to be learnt although
        // the first one's was broken off.
        new PlayerBot(this).PlayUntil(() => HasLearnt(Id.SecondQuestNew));
    }

    [Fact]
    public void The_warlock_comes_while_others_speak_and_his_music_stays_after_the_curse()
    {
        OwnPorts = ports => ports with { Analytics = this };
        Launch();
        var bot = new PlayerBot(this) { IsQuick = false };
        bot.PlayUntil(() => reported.Contains("20.40"));
        // Between 0.1 and 0.5 he is there but still fading in, at the time when step 20.40 is
        // reported.
        Assert.InRange(SpecialCitizensController.Instance.CreateCitizen(CitizenName.Warlock)!.Model.Sprite.Node.Alpha, 0.1f, 0.5f);

        bot.PlayUntil(() => Sound.Asked.Contains("purple_haze"));
        double dark = Scene.Clock.Now;
        WaitUntil(() => Sound.Asked.Contains("evil_spread"));
        // Measured by the scene's clock from the haze to the first spreading of evil: about nine
        // seconds.
        Assert.InRange(Scene.Clock.Now - dark, 8.4, 9.6);
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.FirstQuestNew) && IsBeingTaught);
        Assert.Equal(6, Sound.Asked.Count(asked => asked == "evil_spread"));
        // Of these three pieces of music the last one asked for has to be DestroyTown, so neither
        // map music has taken its place.
        Assert.Equal("DestroyTown", Sound.Asked.Last(asked => asked is "DestroyTown" or "Map" or "MapAsleep"));
    }

    [Fact]
    public void A_prompt_gives_way_to_a_window_and_is_reported_anew_when_it_comes_back()
    {
        OwnPorts = ports => ports with { Analytics = this };
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        foreach (var (lesson, step) in new[] { (Id.FirstQuestNew, "30.10"), (Id.SecondQuestNew, "70.10") })
        {
            bot.PlayUntil(() => Tutorial.IsTutorialActive(lesson) && reported.Contains(step) && IsTownAtRest);
            // With no window open Escape brings one up, and the second Escape closes it. The
            // lesson stays active all the while; just its prompt goes and returns.
            Type(Key.Escape);
            WaitUntil(() => DialogsManager.IsAnyWindowActive() && !IsBeingTaught, patience: 1);
            Pass(1);
            Type(Key.Escape);
            WaitUntil(() => IsBeingTaught, patience: 2);
        }
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.ThirdQuestNew));
        // The prompts that gave way are in the list twice: 30.10 by itself, and 70.10 together
        // with its follower 70.20. The other steps appear once.
        Assert.Equal("30.10 30.10 40.10 40.20 50.10 50.30 60.10 70.10 70.20 70.10 70.20", string.Join(' ', reported));
    }

    [Fact]
    public void The_prompt_for_a_level_leaves_the_panel_of_what_is_selected_in_sight()
    {
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.ThirdQuestNew) && IsBeingTaught && IsTownAtRest);
        // Selecting a house opens its panel, for which the prompt has to go; when the selection is
        // cancelled, it has to return by itself.
        ClickObject(Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!);
        WaitUntil(() => !IsBeingTaught, patience: 1);
        Game.Town.Map.Objects.CancelMovingAndSelection();
        WaitUntil(() => IsBeingTaught, patience: 2);
    }

    [Fact]
    public void A_jigsaw_that_is_closed_without_digging_waits_under_its_popup()
    {
        Start(Profiles.AfterIntro);
        var bot = new PlayerBot(this);
        // A function and not a value, since the puzzle object may not exist yet and is looked up
        // at each call.
        var popup = () => GameQuestsSingleton.Instance.QuestObjects.GetPuzzleObject()?.PopupPuzzleTouchInstance;
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.PuzzleCompleted) && IsBeingTaught);
        Assert.False(popup()!.IsShown);
        bot.PlayUntil(() => DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName) && IsBeingTaught);
        Type(Key.Escape);
        WaitUntil(() => popup()!.IsShown);
        Click(Game.Hud.PuzzleKey);
        Pass(1.5);
        // The lesson isn't given again when the player opens the jigsaw by its key, though it
        // counts as learnt only after the bot has played on.
        Assert.True(DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName) && !IsBeingTaught);
        bot.PlayUntil(() => HasLearnt(Id.PuzzleCompleted));
    }

    /// <summary>The first chapter's last thanks, with which its jigsaw is whole.</summary>
    PlayerBot PlayToLastThanks()
    {
        Start(Profiles.AfterIntro);
        // Kept under this name so that a test can later go back from the last thanks to the
        // beginning.
        State.Player.SaveGameState("early");
        var bot = new PlayerBot(this);
        bot.PlayUntil(() => CutSceneManager.Instance.IsDialogPlaying && GameQuestsSingleton.Instance.QuestsManager.CurrentQuest
            is { ID: "loc00q04", State: QuestState.FinalDialog });
        return bot;
    }

    [Fact]
    public void A_tutorial_that_begins_leaves_the_choice_of_profile_open()
    {
        var bot = PlayToLastThanks();
        Context.Current.Get<IAccountWindows>().ChooseProfile(50, () => { }, () => { });
        // The tutorial starts while the window for the profiles is open. It has to wait with its
        // prompt until that window is hidden, and must not close it.
        bot.PlayUntil(() => Tutorial.IsTutorialActive(Id.PuzzleCompleted));
        Pass(2);
        Assert.True(DialogsManager.IsWindowActive(nameof(ReplaceProfileWindow)) && !IsBeingTaught);
        DialogsManager.Get<ReplaceProfileWindow>().Hide();
        WaitUntil(() => IsBeingTaught);
    }

    [Fact]
    public void No_tutorial_begins_in_a_town_that_is_being_left()
    {
        var bot = PlayToLastThanks();
        // Loading makes the game leave this town just as the jigsaw's tutorial is due. After the
        // synchronisation the early save's first quest must be active, and the jigsaw must not
        // count as played.
        Assert.True(State.LoadDebugSave("early"));
        bot.PlayUntil(() => Game.Synchronizer.IsSynchronizing);
        WaitUntil(() => Game.Synchronizer.StaysInTown);
        Assert.True(Tutorial.IsTutorialActive(Id.FirstQuestNew));
        Assert.False(Tutorial.IsTutorialPlayed(Id.PuzzleCompleted));
    }

    [Fact]
    public void The_star_of_an_open_quest_points_at_the_play_button_each_time()
    {
        Start(Profiles.AfterIntro);
        new PlayerBot(this).PlayUntil(() => HasLearnt(Id.ThirdQuestNew) && IsTownAtRest);
        string job = Terms.Text(GameQuestsSingleton.Instance.QuestsManager.CurrentQuest!.InfoID);
        // The second round shows that the hint comes again, though the played list holds its id
        // just once afterwards.
        for (int time = 0; time < 2; time++)
        {
            ClickNamed("Quest");
            Assert.Equal(Terms.Text("hud_allert_star", 1, job), Overlay.Message.Label!.Text);
            Assert.Equal(40, Overlay.Arrow.Target!.Box!.Value.Left - Overlay.Arrow.Box.Right, tolerance: 0.1f); // all of the arrow is beside the key
            ClickNamed("Quest");
            Assert.Empty(AlertMessage.All); // nothing is said twice
            // The next round has to begin with no hint running, or its first click would fall into
            // the old one.
            WaitUntil(() => !Tutorial.IsTutorialActive(), patience: 8);
        }
        Assert.Single(State.Player.Get<int[]>("tutorials")!, (int)Id.StarAlert);

        ClickNamed("Quest");
        // MapIntro has been played already, so the start is refused; even so, the attempt ends the
        // hint that was on.
        Assert.False(Tutorial.StartTutorial(Id.MapIntro));
        Assert.False(Tutorial.IsTutorialActive() || IsBeingTaught);

        // A window hides it at once, but it still lasts its three seconds.
        ClickNamed("Quest");
        Pass(1);
        Assert.True(IsBeingTaught);
        Click(Game.Hud[HudPlace.Settings].Button);
        Assert.True(Tutorial.IsTutorialActive(Id.StarAlert) && !IsBeingTaught);
        // One second and this one and a half make 2.5, so the hint is still active; the last half
        // second completes the three.
        Pass(1.5);
        Assert.True(Tutorial.IsTutorialActive(Id.StarAlert));
        Pass(0.5);
        Assert.False(Tutorial.IsTutorialActive());

        // It never lies over the panel of what is selected.
        Type(Key.Escape);
        WaitUntil(() => IsTownAtRest);
        var house = Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!;
        ClickObject(house);
        ClickNamed("Quest");
        // The click on the star takes the selection away, so the panel is gone when the hint
        // appears. Selecting the house again then hides the hint.
        Assert.True(IsBeingTaught && Game.Town.Map.Objects.SelectedObject == null);
        ClickObject(house);
        WaitUntil(() => !IsBeingTaught, patience: 0.5);

        // Nor over what somebody else says.
        WaitUntil(() => !Tutorial.IsTutorialActive(), patience: 8);
        ClickNamed("Quest");
        Assert.True(IsBeingTaught);
        var talk = new DialogDescription { Dialog = [new(CitizenName.Miller, "Quests/loc00q03line03")] };
        // Started as a routine of the town, so the talk runs on beside the test while it waits for
        // the hint to go.
        Scene.Routines.Start(Game.Town, CutSceneManager.Instance.Play(DialogType.Event, talk, showSkip: true));
        WaitUntil(() => !IsBeingTaught, patience: 0.5);
    }
}
