/*
 * Checks what the HUD shows, where it stands and how it comes and goes. Elements are found by
 * HudPlace, and whether one is there depends on the level, the tutorial, its own condition, open
 * windows and holds. Tests change one of these, let frames or seconds pass, and read the elements
 * in sight; the slide takes time, so IsHudShown can be true before IsShown. Later tests turn to
 * the parts around it: lives, jigsaw count, alerts, banners and music.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Settings;
using SparkVale.Game.Shell;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.StandIn;
using SparkVale.Tutorials;
using static SparkVale.Game.Hud.HudPlace;

namespace SparkVale.Game.Tests.Hud;

public sealed class HudTests : PlayedGame
{
    UguiHud Hud => Game.Hud;

    /// <summary>
    /// Follows the order of the HudPlace values, so the expected lists in the tests have to be
    /// written in that order.
    /// </summary>
    HudElement[] InSight => [.. Enum.GetValues<HudPlace>().Where(Hud.Has).Select(place => Hud[place]).Where(element => element.IsInSight)];
    /// <summary>
    /// Leaves out the two places that these lists are not about.
    /// </summary>
    HudPlace[] Places => [.. InSight.Select(element => element.Place).Except([ToDoList, Dynamic])];

    [Fact]
    public void Tutorials_and_levels_decide_what_is_there()
    {
        Start(Profiles.AtLevel(10));
        Assert.Equal([Lives, Coins, Dust, Stars, Prestige, Store, HudPlace.Puzzle, HudPlace.Settings, HudPlace.Quests], Places);
        (State.Player.Level, Tutorial.Instance.InTown) = (6, Tutorial.Type.Decoration);
        State.Player.GameMails.AddMail(default, "ui_ok", 1);
        // The elements judge their conditions in a frame, so the new level and tutorial show only
        // after this.
        Advance();
        Assert.Equal([Lives, Coins, Stars, Prestige, HudPlace.Puzzle, HudPlace.Settings, Mails, HudPlace.Quests], Places);
        (State.Player.Level, Tutorial.Instance.InTown) = (7, Tutorial.Type.Puzzle);
        Advance();
        Assert.Equal([Lives, Coins, Dust, Stars, Prestige, Store, HudPlace.Settings, Mails, HudPlace.Quests], Places);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1680, 720)]
    [InlineData(1024, 768)]
    [InlineData(700, 1000)]
    public void It_keeps_to_the_edges_of_any_window_and_slides_out_of_it(int width, int height)
    {
        Resize(width, height);
        Start(Profiles.AtLevel(10));
        // Adds an element with a condition that is always met, so that its place is also checked
        // for edges and overlaps.
        Hud.Put(Dynamic, "star", "SettingsWindow", () => true);
        Pass(0.5);
        // Kept for the end of the test, where the same elements must be in sight again.
        var (view, shown) = (Scene.View, InSight);
        foreach (var element in shown)
        {
            var box = element.Box;
            Assert.True(SKRect.Inflate(view, 1, 1).Contains(box), $"{element.Place} leaves the window");
            // The smallest of the four distances counts: an element must lie within 20 of at least
            // one edge, whichever that is.
            Assert.InRange(new[] { box.Left - view.Left, box.Top - view.Top, view.Right - box.Right, view.Bottom - box.Bottom }.Min(), -1, 20);
            // The one match is the element itself. The boxes are shrunk by 1, so that neighbours
            // which only touch do not count as overlapping.
            Assert.Single(shown, other => SKRect.Inflate(other.Box, -1, -1).IntersectsWith(box));
        }

        Click(Hud[HudPlace.Settings].Button);
        WaitUntil(() => !Hud.IsHudShown && !Hud.IsHudMoving);
        Advance();
        Assert.DoesNotContain(shown, element => view.IntersectsWith(element.Box));
        Assert.True(Game.Town.Signs.IsHidden);
        Type(Key.Escape);
        WaitUntil(() => Hud.IsHudShown);
        Pass(0.3);
        Assert.True(Game.Town.Signs.IsHidden); // they come when it has arrived
        WaitUntil(() => Hud.IsShown);
        Assert.Equal(shown, InSight);
        Assert.False(Game.Town.Signs.IsHidden);
    }

    [Fact]
    public void It_comes_back_after_the_last_window_and_the_last_block()
    {
        Start(Profiles.AtLevel(10));
        DialogsManager.Show<SettingsWindow>();
        DialogsManager.Show<LanguageWindow>();
        DialogsManager.Get<LanguageWindow>().Hide();
        Pass(1);
        // One window is closed but the settings are still open, so the HUD stays away.
        Assert.False(Hud.IsHudShown);
        using (TownHolds.Hud.Take("test"))
        {
            // Now no window is left and only the hold keeps the HUD out; it returns when the using
            // block releases it.
            DialogsManager.Get<SettingsWindow>().Hide();
            Pass(1);
            Assert.False(Hud.IsHudShown);
        }
        WaitUntil(() => Hud.IsShown, patience: 1);

        Hud.SmoothSwitchAllHUDButtons(false);
        // Stops in the middle of the slide, so that the turn begins from a place between in and
        // out.
        Pass(0.2);
        Hud.SmoothSwitchAllHUDButtons(true); // against the slide that is under way
        Pass(0.6);
        Assert.True(Hud.PlayKey.AttachedButton.IsReachable);
        Assert.False(Game.Town.Signs.IsHidden);
    }

    [Fact]
    public void A_tutorial_brings_in_one_button_against_its_rule_and_takes_it_out_again()
    {
        Start(Profiles.AtLevel(10));
        var (key, calls) = (Hud[Leaderboards], "");
        Hud.SmoothSwitchAllHUDButtons(false);
        Pass(0.6);
        // Runs while the rest of the HUD is out. The two callbacks write into one string, which
        // shows that each came once and in the right order.
        Scene.Routines.Start(Hud, Hud.SmoothlyRevealHudElement(key, () => calls += "start ", () => calls += "finish"));
        // Switches everything off again except this key, which must not break the reveal that is
        // under way.
        Hud.SwitchHUDButtons(false, key);
        Pass(0.6);
        Assert.Equal([key], InSight);
        Assert.Equal("start finish", calls);
        Assert.True(key.Button.AttachedButton.IsReachable);

        Scene.Routines.Start(Hud, Hud.SmoothlyHideHudElement(key));
        Pass(0.6);
        // Once it is taken out, its own rule counts again, so the return of the whole HUD must not
        // bring it back.
        Hud.SmoothSwitchAllHUDButtons(true);
        Pass(0.6);
        Assert.DoesNotContain(key, InSight);
    }

    [Fact]
    public void A_button_that_comes_late_grows_and_one_that_goes_shrinks_also_while_the_HUD_slides()
    {
        Start(Profiles.AtLevel(10));
        bool isWanted = false;
        // The condition reads the variable each time it is asked, so the loop can call the button
        // in and out by changing it.
        var key = Hud.Put(Dynamic, "star", "SettingsWindow", () => isWanted);
        Hud.SmoothSwitchAllHUDButtons(false);
        Pass(0.6);
        Hud.SmoothSwitchAllHUDButtons(true);
        Pass(0.4);
        foreach (var (wanted, from, to) in new[] { (true, 0f, 1f), (false, 1f, 0f), (true, 0f, 1f) })
        {
            isWanted = wanted;
            Advance();
            Assert.Equal(wanted, key.IsInSight);
            // After one frame the scale is still on the side where it started, so the button grows
            // or shrinks and does not jump. After 0.3 s more it has arrived, and one that left is
            // inactive.
            Assert.InRange(MathF.Abs(key.Node.Scale.X - from), 0, 0.5f);
            Pass(0.3);
            Assert.Equal((to, wanted), (key.Node.Scale.X, key.Node.IsActive));
        }
    }

    [Fact]
    public void Back_from_a_level_it_comes_in_while_the_last_clouds_part()
    {
        Start(Profiles.AtLevel(10));
        new PlayerBot(this).PlayUntil(() => Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
        Type(Key.Escape);
        Press("ui_exit_leave");
        // The clouds are parting from here on. The state is checked again below, because the HUD
        // must come during this phase and not after it.
        WaitUntil(() => Game.Synchronizer.caseTransition!.State == CaseState.HideOut);
        WaitUntil(() => Hud.IsHudShown);
        Assert.Equal(CaseState.HideOut, Game.Synchronizer.caseTransition!.State);
        WaitUntil(() => Hud.PlayKey.AttachedButton.IsReachable);
    }

    [Fact]
    public void A_visit_shows_the_town_s_name_and_the_way_home()
    {
        // The server has to be there before the start, since the visit gets the neighbour's town
        // from it.
        new LocalServer().Serve(this);
        Start(Profiles.AtLevel(10));
        State.SwitchToAlien(Neighbours.All[0].GameId);
        WaitUntil(() => State.Current.IsAlien && Hud.IsShown);
        // In a visit the player's own lives, coins and stores give way to the town's prestige and
        // the way home.
        Assert.Equal([Prestige, HudPlace.Home], Places);
        ClickObject(Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!);
        WaitUntil(() => Clickable.Says(Scene.Root, "The neighbour’s house"));
        Click(Hud[HudPlace.Home].Button);
        WaitUntil(() => !State.Current.IsAlien && Hud.IsShown);
        Assert.Contains(HudPlace.Quests, Places);
    }

    [Fact]
    public void Without_a_store_the_coins_only_say_that_there_is_no_connection()
    {
        Start(Profiles.AtLevel(10));
        Click(Hud[Coins].Button);
        // No server was set up in this test, so the click ends in the message and no shop opens.
        WaitUntil(() => Clickable.Says(Scene.Root, Terms.Text("error_no_internet")));
        Assert.False(DialogsManager.IsWindowActive(CoinsUI.WindowName));
        Press("okey");
        WaitUntil(() => Hud.IsShown);
    }

    [Fact]
    public void Without_a_life_the_play_button_signals_and_opens_the_lives()
    {
        Start(Profiles.AtLevel(10));
        var signals = new List<Tutorial.Signal>();
        Tutorial.Instance.Signalled += signals.Add;
        State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: true);
        Click(Hud.PlayKey);
        Pass(1);
        // The signal of the play button comes even though no level begins, so a tutorial that
        // waits for the click can go on.
        Assert.Contains(Tutorial.Signal.QuestMatchGame, signals);
        Assert.True(DialogsManager.Get<LifesUI>().IsOpen);
        Assert.Null(Screen);
    }

    [Fact]
    public void The_countdown_follows_the_lives()
    {
        Start(Profiles.AtLevel(10));
        var lives = State.Player.EnergyState;
        Assert.Equal(["5"], Read());
        Assert.Equal(Terms.Text("hud_heart_hint"), Hint());
        lives.ChangeEnergy(4, forceDropTimer: true);
        // A life takes 25 minutes, and Read lets 2 seconds pass, so the clock stands a little
        // below 25:00.
        Assert.Matches("^4 24:5.$", string.Join(' ', Read()));
        // 3730 seconds are 1 hour, 2 minutes and 10 seconds; less the 2 seconds in Read, that is
        // still 1h 02min.
        lives.OnEnergyInfinity(3730);
        Assert.Equal(["1h 02min"], Read());
        Picture("endless-lives");
        Assert.True(Hud[Lives].Button.Node.Find("infinity")!.IsActive);
        Assert.Equal(Terms.Text("hud_heart_endless_hint"), Hint());
        // Longer than the endless lives last. Afterwards the usual count is back, and it is full.
        Skip(TimeSpan.FromHours(2));
        Assert.Equal(["5"], Read());

        string[] Read()
        {
            Pass(2);
            // Labels with alpha 0 are left out, so a countdown that is faded away does not count
            // as shown.
            return [.. Hud[Lives].Node.GetInChildren<Label>().Where(label => label.Node.Alpha > 0).Select(label => label.Text)];
        }

        string Hint()
        {
            ToolTip.Instance.Show(Hud[Lives].Button.Node, Hud[Lives].Button.ToolTipText);
            string said = ToolTip.Instance.Text;
            // The tooltip is shared, so it is hidden again before the next reading.
            ToolTip.Instance.Hide();
            return said;
        }
    }

    [Fact]
    public void The_jigsaw_s_count_leaves_out_a_piece_that_lies_on_the_map()
    {
        Start(Profiles.AtLevel(10));
        var (button, story) = (Context.Current.Get<PuzzleButton>(), Context.Current.Get<GameQuestsManager>());
        // Taken before the piece falls. With a count of 7 of 12, the button must then show 6/12
        // until the piece is picked up.
        var (done, all) = (story.GetCompleteQuestPieces(true), story.GetMaxQuestPieces(true));
        Assert.Equal($"{done}/{all}", button.Progress);
        story.CurrentQuest!.State = QuestState.WaitingDialog;
        Game.Town.Prizes.CreateAndDropFromSky(new TownMap.MapPrizes.PuzzleReward(), Vector2.Zero);
        button.UpdateUndoneQuestsCount();
        Assert.Equal($"{done - 1}/{all}", button.Progress);
    }

    [Fact]
    public void It_makes_no_garbage_at_rest()
    {
        Start(Profiles.AtLevel(10));
        Watch[] watches = [.. Hud.Node.GetInChildren<Watch>()];
        Label[] labels = [.. Hud.Node.GetInChildren<Label>()];
        // One frame ahead of the measurement, so that work done only the first time is not
        // counted.
        Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Frame();
        // An object made in each frame would cost at least 24 bytes, or 2400 over the 100 frames,
        // far above this limit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100);

        void Frame()
        {
            // Called directly and with no time passing, so that nothing but the HUD's own work at
            // rest is measured. The searches for watches and labels are done beforehand for the
            // same reason.
            Hud.OnFrame(0);
            Hud.OnLayout();
            Hud.FollowButton.OnFrame(0);
            Hud.FollowButton.OnLayout();
            foreach (var watch in watches) watch.OnFrame(0);
            foreach (var label in labels) _ = label.Layout;
        }
    }

    [Fact]
    public void Three_alerts_hang_at_most_and_a_window_takes_all_but_notices_away()
    {
        Start(Profiles.AtLevel(10));
        Show("1", "2", "3");
        AlertMessage.Notify("disk");
        // The fourth message pushes out the oldest, Level 1.
        Assert.Equal(["Level 2", "Level 3", "disk"], Alerts());
        Show("4", "5", "6");
        // The notice is now the oldest but stays, and the ordinary alerts before Level 5 go
        // instead.
        Assert.Equal(["disk", "Level 5", "Level 6"], Alerts());
        var window = DialogsManager.Get<HealthCompleteWindow>();
        var help = window.Page.Put("icon/star", 640, 200).Node.Add(new HelpTitle("level_x", Kit.Around(60, 60), new Vector2(640, 600)));
        // Supplies the 9 for the help title on the same page, so that a click on the star says
        // Level 9.
        window.Page.Add(new HelpValues());
        window.Show();
        Assert.Equal(["disk"], Alerts());
        Click(help.Node);
        Assert.Contains("Level 9", Alerts());
        WaitUntil(() => Alerts().Length == 0, patience: 3);

        static void Show(params string[] levels)
        {
            foreach (string level in levels) UguiHud.ShowAlertTranslate("level_x", translate: true, [level]);
        }

        static string[] Alerts() => [.. AlertMessage.All.Select(alert => alert.GetInChildren<Label>().Single().Text)];
    }

    [Fact]
    public void An_alert_glides_on_for_a_newer_one()
    {
        Start(Profiles.AtLevel(10));
        AlertMessage.Show("older");
        Pass(0.5);
        var older = AlertMessage.All.Single();
        float top = older.WorldPosition.Y;
        AlertMessage.Show("newer");
        Advance();
        // One frame moves the older alert only part of the way, so it glides. Half a second later
        // it lies 50 to 54 lower and has made room.
        Assert.InRange(older.WorldPosition.Y - top, 1, 25);
        Pass(0.5);
        Assert.InRange(older.WorldPosition.Y - top, 50, 54);
    }

    [Fact]
    public void A_banner_that_hangs_comes_again_and_the_top_panel_turns_back_from_where_it_is()
    {
        Start(Profiles.AtLevel(10));
        float rise = 0.3f * Scene.Size.Height;
        Hud.TopPanel.SwitchStatePanel();
        Pass(0.6);
        Assert.Equal((UIPanelSate.Hide, -rise), (Hud.TopPanel.State, Hud.TopPanel.Node.Position.Y));
        Hud.TopPanel.SwitchStatePanel();
        Hud.LevelRequired.Show(12);
        // Interrupts the way back, so that the panel turns at some point in between.
        Pass(0.2);
        float turn = Hud.TopPanel.Node.Position.Y;
        Hud.TopPanel.SwitchStatePanel();
        Hud.LevelRequired.Show(14);
        Pass(1);
        // Hiding moves the panel by the whole rise from where it turned. With a height of 720 the
        // rise is 216, so a turn at -100 ends at -316.
        Assert.Equal((UIPanelSate.Hide, turn - rise), (Hud.TopPanel.State, Hud.TopPanel.Node.Position.Y));
        var words = Hud.LevelRequired.Node.GetInChildren<Label>().Single();
        // The banner was still hanging with 12 when it was called again, and it must carry the
        // newer number and be in sight.
        Assert.Contains(">14<", words.Text, StringComparison.Ordinal);
        Assert.True(Scene.View.Contains(words.Node.WorldPosition.ToPoint()));
        Hud.LevelRequired.Hide();
        WaitUntil(() => !Hud.LevelRequired.IsShown, patience: 1);
    }

    [Fact]
    public void The_music_wakes_up_with_the_town()
    {
        Start();
        var locations = GameQuestsSingleton.Instance.GameLocationsManager;
        locations.OpenLocation(LocationNumber.Third);
        locations.OpenLocation(LocationNumber.Fifth);
        // Distinct keeps the first time each name was asked for, so this checks the order in which
        // the three pieces came in as the locations opened.
        Assert.Equal(["MapAsleep", "MapStirring", "Map"], Sound.Asked.Where(name => name is "MapAsleep" or "MapStirring" or "Map").Distinct());
    }

    sealed class HelpValues : Component, IHelpTitleParams
    {
        public string[] GetTitleParams() => ["9"];
    }
}
