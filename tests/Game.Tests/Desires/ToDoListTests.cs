/*
 * Checks the to-do lists that ask the player to clear objects off the map, from their start
 * through their timers to the chest. A list goes from OnTimer to Queued, Active, Satisfied and
 * Rewarded, though it may skip steps. Most tests start with the first list in hand, clear objects
 * directly or by pointer, and then read the list, the button or the window. Several restart or cut
 * the game off and compare what the saved records bring back. The manager, the map and the saved
 * data are shared, so the order of the steps counts.
 */
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using static SparkVale.Desires.CharacterDesireState;

namespace SparkVale.Game.Tests.Desires;

public sealed class ToDoListTests : PlayedGame
{
    const string First = "loc01q01", Second = "loc02q02", Willow = "d_tree_willow_broken";

    static CharacterLocationDesiresManager Lists => CharacterLocationDesiresManager.Instance;
    static CharacterLocationDesireInformationWindow Window => DialogsManager.Get<CharacterLocationDesireInformationWindow>();
    static List<object?> Saved => State.Player.UsedLocationDesires.Get<List<object?>>("data")!;
    ToDoListButton Button => Game.Hud[HudPlace.ToDoList].Node.Get<ToDoListButton>()!;
    Map Map => Game.Town.Map;

    /// <summary>The first list is in hand, and nothing of it is done.</summary>
    void StartWithList()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        Assert.Equal((First, Active), (Lists.ActiveDesire!.QuestId, Lists.ActiveDesire.State));
    }

    /// <summary>
    /// The object is looked up in open locations, so closed quarters do not help. If none is left,
    /// the test ends here with an exception.
    /// </summary>
    void ClearAway(string id) => Map.Objects.FindExistingObjectInOpenLocations(id)!.Destroy.DestroyObject(isForce: true);

    void ClearAll()
    {
        // An entry may ask for several objects of a kind, so each is repeated until complete. The
        // Advance afterwards lets the list notice that it is done.
        foreach (var entry in Lists.ActiveDesire!.Entries)
            while (!entry.IsComplete) ClearAway(entry.BuildingId);
        Advance();
    }

    void RestartWith(params object?[] records)
    {
        // The extra key stands for data this game does not know; a later test checks that it is
        // still there after saving.
        State.Player.UsedLocationDesires = new() { ["data"] = records.ToList(), ["later"] = 1 };
        Restart();
    }

    [Fact]
    public void The_list_first_shows_the_grey_tree_beside_the_pond_as_others_stand_behind_houses()
    {
        StartWithList();
        var tree = Map.Objects.FindExistingObjectInOpenLocations("d_tree_willow_broken")!;
        Assert.Equal((35, 54), (tree.X, tree.Y));
    }

    /// <summary>A player once paid for a flower bed that stood behind a house.</summary>
    [Fact]
    public void Whatever_a_list_asks_for_can_be_seen()
    {
        // At half zoom the cutout of 120 by 110 comes to about 60 by 55 pixels, 3300 in all, so
        // roughly one in 25 has to change when the object vanishes.
        const int Enough = 130;
        Start(Profiles.AtLevel(81));
        var lists = BaseGameConfig.LoadOnce(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)).AllList;
        var asked = Map.Objects.MapObjects.Where(thing => lists.Any(list => list.IsBuildingInDesire(thing.Identifier))).ToArray();
        Assert.All(asked, thing =>
        {
            Game.Town.Camera.Look(3, Map.Cell2WorldPosition(thing.X, thing.Y));
            var with = Look(1);
            var without = Look(0);
            // The second look left the object invisible; it is shown again so that the pictures of
            // its neighbours are taken of a whole town.
            thing.Alpha = 1;
            Assert.True(with.Zip(without).Count(pair => pair.First != pair.Second) > Enough, $"{thing.Identifier} at {thing.X} {thing.Y} is hidden");

            SKColor[] Look(float alpha)
            {
                thing.Alpha = alpha;
                // The new alpha reaches the picture only once the game has run on, so this comes
                // before the snapshot.
                Advance();
                var foot = Game.Town.Land.ToWorld(Ground.OfCell(thing.X, thing.Y));
                using var picture = SKBitmap.FromImage(Snapshot(SKRect.Create(foot.X - 60, foot.Y - 90, 120, 110), zoom: 0.5f));
                return picture.Pixels;
            }
        });
    }

    [Fact]
    public void A_player_finishes_a_list_with_the_pointer_and_gets_its_chest()
    {
        StartWithList();
        Assert.Equal("0/3", Button.Progress);
        var signals = new List<Tutorial.Signal>();
        Tutorial.Instance.Signalled += signals.Add;
        var bot = new PlayerBot(this) { IsHelpful = true };
        bot.PlayUntil(() => Lists.ActiveDesire!.State == Satisfied && IsTownAtRest);
        // The button does not follow the list at once but counts every three seconds, hence a
        // little more than that.
        WaitUntil(() => Button.IsChecked, patience: 3.2f);
        Assert.Equal((7, 7), (signals.Count(s => s == Tutorial.Signal.TODOWindowOpened), signals.Count(s => s == Tutorial.Signal.TODOWindowClosed)));

        bot.PlayUntil(() => FindButton("ui_take") != null && DialogsManager.IsWindowActive(ChestRewardWindow.WindowName));
        // The purse is read with the chest already on show, so the difference is the chest alone
        // and not what the bot earned on the way.
        var (dust, coins) = (State.Player.GameCurrency, State.Player.PremiumCurrency);
        bot.PlayUntil(() => IsTownAtRest);
        Assert.Equal((dust + 40, coins + 15, Rewarded), (State.Player.GameCurrency, State.Player.PremiumCurrency, Lists.ActiveDesire!.State));
        Assert.True(Button.IsChecked);
        Click(Game.Hud[HudPlace.ToDoList].Button);
        WaitUntil(() => Window.IsOpen);
        Assert.Equal((null, null, 3), (Window.TakeRewardButton, Window.GetChestIcon(), Window.TaskItemsCount()));
    }

    [Fact]
    public void The_chest_of_an_unfinished_list_says_so_and_stays_shut()
    {
        StartWithList();
        Click(Game.Hud[HudPlace.ToDoList].Button);
        WaitUntil(() => Window.IsOpen);
        Click(Window.GetChestIcon()!);
        Press("all_right");
        WaitUntil(() => !SparkVale.Game.Ui.MessageBox.Visible);
        Assert.Equal((true, Active), (Window.IsOpen, Lists.ActiveDesire!.State));
    }

    [Fact]
    public void The_button_counts_anew_every_three_seconds()
    {
        StartWithList();
        while (Lists.ActiveDesire!.GetCompletedGroupsCount() == 0)
            ClearAway(Lists.ActiveDesire.Entries.First(entry => !entry.IsComplete).BuildingId);
        // The wait ends just as the button has counted, which sets the start for the times below:
        // after 2.5 seconds it still shows the old number, and after 3.2 it has counted again.
        WaitUntil(() => Button.Progress == "1/3", patience: 3.2f);
        ClearAll();
        Pass(2.5);
        Assert.Equal(("1/3", false), (Button.Progress, Button.IsChecked));
        Pass(0.7);
        Assert.True(Button.IsChecked);
    }

    [Fact]
    public void No_new_list_is_promised_after_the_last()
    {
        StartWithList();
        Assert.True(Lists.IsAnyToCome);
        var all = BaseGameConfig.LoadOrNone(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data)).AllList;
        // The saved records are made from the configuration itself, so no list remains that could
        // still come.
        foreach (var list in all) list.State = Rewarded;
        RestartWith([.. all.Select(list => list.ToHashtable())]);
        Click(Game.Hud[HudPlace.ToDoList].Button);
        Pass(1);
        Assert.False(Lists.IsAnyToCome);
        Picture("to-do-last");
    }

    [Fact]
    public void A_cut_before_the_chest_is_taken_keeps_it_and_a_cut_after_pays_no_second_one()
    {
        StartWithList();
        ClearAll();
        int dust = State.Player.GameCurrency;
        foreach (bool takes in (bool[])[false, true])
        {
            // In the first round the cut comes with the chest open but not taken, so the list
            // stays Satisfied and the dust is unchanged. In the second it comes right after the
            // click, and the 40 dust and the Rewarded state must both be saved by then.
            Click(Game.Hud[HudPlace.ToDoList].Button);
            Press("ui_take");
            WaitUntil(() => DialogsManager.Get<ChestRewardWindow>().GetRewardButton != null);
            if (takes) Click(DialogsManager.Get<ChestRewardWindow>().GetRewardButton!);
            CutOff();
            Assert.Equal(takes ? (Rewarded, dust + 40) : (Satisfied, dust), (Lists.ActiveDesire!.State, State.Player.GameCurrency));
        }
        // The quest is reported again, and this must not bring back a list that has been paid.
        Lists.OnQuestRewarded(First);
        Pass(2);
        Assert.Equal(Rewarded, Assert.Single(Lists.UsedList).State);
    }

    [Fact]
    public void The_next_list_waits_for_its_timer_and_for_the_chest_and_counts_what_is_gone_or_out_of_reach()
    {
        StartWithList();
        ClearAway(Willow);
        Lists.OnQuestRewarded(Second);
        Advance();
        // The clock goes back thirty days while the second list is on its timer. Seven seconds
        // later that timer has still run out, so the step back does not lengthen the wait.
        CutOff(after: TimeSpan.FromDays(-30));
        Assert.Equal([Active, OnTimer], Lists.UsedList.Select(list => list.State));
        Assert.Equal(1, Lists.ActiveDesire!.Entries.First().CurrentProgress);
        Pass(7);
        Assert.Equal([Active, Queued], Lists.UsedList.Select(list => list.State));

        ClearAll();
        // These trees are removed, not destroyed by the player. None is then within reach when the
        // second list begins, and its entry has to count as done, or the list could not be
        // finished.
        Map.Objects.MapObjects.Where(thing => thing.Identifier == Willow && !thing.IsInClosedLocation).ToList().ForEach(Map.Objects.Remove);
        Lists.OnGatheredDesireReward(Lists.ActiveDesire);
        Assert.Equal(Second, Lists.ActiveDesire.QuestId);
        Assert.True(Lists.ActiveDesire.Entries.Single(entry => entry.BuildingId == Willow).IsComplete); // the others stand in closed quarters
        ClearAll();
        // The records are turned round to show that the list in hand is found by its state and not
        // by its place in the save.
        RestartWith([.. Saved.AsEnumerable().Reverse()]);
        Assert.Equal((Second, Satisfied), (Lists.ActiveDesire!.QuestId, Lists.ActiveDesire.State));
    }

    [Fact]
    public void Lists_whose_time_ran_out_while_the_game_was_closed_come_in_the_order_in_which_they_began()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        CharacterLocationDesire Waiting(string quest, int ends, string building) => new()
        {
            QuestId = quest,
            State = OnTimer,
            Timeout = ends,
            TimerEndTime = State.Player.Time.RealTime + ends,
            PossibleBuildings =
                [new() { PhraseLocalizationId = "todo_trees", PossibleBuildings = [new() { BuildingId = building, CountInLocation = 1 }] }],
        };
        State.Player.UsedLocationDesires = new()
        {
            ["data"] = new List<object?> { Waiting("long", 100, Willow).ToHashtable(), Waiting("short", 5, "d_gone").ToHashtable() },
        };
        Restart(after: TimeSpan.FromDays(1));
        var told = new List<string>();
        // The long list is already in hand when the handlers are added, so its beginning is not
        // told.
        Lists.OnDesireActivated += list => told.Add($"{list.QuestId} begins");
        Lists.OnDesireSatisfied += list => told.Add($"{list.QuestId} is done");
        WaitUntil(() => Lists.ActiveDesire != null);
        ClearAway(Willow);
        ClearAway(Willow); // one more than it asks for
        Lists.OnGatheredDesireReward(Lists.ActiveDesire!);
        Assert.Equal(["long is done", "long is done", "short begins"], told);
        // The short list asks for an object the map does not have, so it is done as soon as it
        // begins.
        Assert.Equal(Satisfied, Lists.ActiveDesire!.State);
    }

    [Fact]
    public void Damaged_records_are_mended_or_kept_and_a_list_whose_objects_are_gone_is_done()
    {
        StartWithList();
        var sound = (Table)Saved[0]!;
        var unreadable = new Table { ["questId"] = Second, ["state"] = "?" };
        // The text and the record with an unknown state cannot be used, while the one with a bad
        // timeout is mended.
        RestartWith("rubbish", unreadable, sound.With(new() { ["timeout"] = "soon" }));
        Lists.OnQuestRewarded(Second);
        Assert.Equal((First, Active), (Assert.Single(Lists.UsedList).QuestId, Lists.ActiveDesire!.State));
        // All three records are still saved, and the reward for the second quest has added none,
        // though its own record is unreadable.
        Assert.Equal((3, 1), (Saved.Count, State.Player.UsedLocationDesires.GetInt("later")));

        var foreign = Lists.ActiveDesire;
        foreign.QuestId = "elsewhere";
        foreach (var entry in foreign.Entries) entry.BuildingId = "d_unknown";
        // The unknown building is reported once on loading and once more when the window opens, so
        // each step has its own expected error.
        Errors.Expect("AvailableObjects: d_unknown");
        RestartWith(foreign.ToHashtable());
        Assert.Equal(("elsewhere", Satisfied), (Lists.ActiveDesire!.QuestId, Lists.ActiveDesire.State));
        Errors.Expect("invalid building from AvailableObjects: d_unknown");
        Click(Game.Hud[HudPlace.ToDoList].Button);
        WaitUntil(() => FindButton("ui_take") != null);
    }

    [Fact]
    public void A_damaged_configuration_costs_no_saved_list()
    {
        OverrideContent($"{CharacterLocationDesiresConfig.Name}.json", """{"data": [{"questId": 7}]}""");
        Errors.Expect("is left out");
        StartWithList();
        // The second quest has no list in this configuration and gets none, while the first lives
        // on from its saved record.
        Assert.False(Lists.OnQuestRewarded(Second));
        ClearAll();
        Assert.Equal(Satisfied, Lists.ActiveDesire!.State);
    }

    [Fact]
    public void A_long_list_scrolls_and_a_tutorial_can_switch_its_buttons_off()
    {
        StartWithList();
        var lines = Lists.ActiveDesire!.PossibleBuildings;
        var twin = new CharacterLocationDesire();
        // The copy goes through a table so that the added lines are separate objects. Clearing one
        // tree then counts in entries 0 and 3 alike.
        twin.SetHashtable(Lists.ActiveDesire.ToHashtable());
        lines.AddRange(twin.PossibleBuildings);
        ClearAway(Willow);
        Assert.Equal([1, 0, 0, 1, 0, 0], Lists.ActiveDesire.Entries.Select(entry => entry.CurrentProgress));
        Click(Game.Hud[HudPlace.ToDoList].Button);
        WaitUntil(() => FindButton("ui_todo_show") != null);
        // Unscrolled, the first line is fully shown; 22 further a quarter of it is hidden, and at
        // 200 it is out of sight.
        Assert.Equal([1, 0.75f, 0], ((float[])[0, 22, 200]).Select(position => Window.GetItem(0)!.GetShownPartSize(264, position)));

        Window.GetItem(0)!.SetIconPosition(scale: 2, new(3, 4));
        var icons = Window.GetaskItemsContent().Children.Select(line => line.Find("icon")!).ToArray();
        // The last line is out of view, so its icon is scaled to 0. The scale of 2 set above goes
        // to the picture inside the icon, not to the icon itself.
        Assert.Equal((1, 0, 2), (icons[0].Scale.X, icons[^1].Scale.X, icons[0].Find("picture")!.Scale.X));

        Window.DisableButton(false);
        for (int i = 0; i < Window.TaskItemsCount(); i++) Window.GetItem(i)!.DisableButton(i == 1);
        Type(Key.Escape);
        Click(Window.GetItem(0)!.ShowDecorationButton!);
        Click(Window.GetItem(1)!.GetProgressButton()!);
        WaitUntilNoHolds();
        Assert.Equal("d_lantern_broken", Map.Objects.SelectedObject!.Identifier);
    }
}
