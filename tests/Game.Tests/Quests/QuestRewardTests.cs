/*
 * Checks what a won quest gives in town: buildings, letters, coins, cleared ground, locations and
 * jigsaw pieces. Several tests start a small story with a chosen reward through StartWithReward,
 * win its levels with WinLevels and let PlayOn or a PlayerBot carry it further; others begin from
 * a profile at some level. What was paid is read from State.Player, and what was built from the
 * map. Errors that a test provokes have to be announced before the step that causes them.
 */
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Quests;

/// <summary>From the popup of a quest to what it changes in town.</summary>
public sealed class QuestRewardTests : StoryInTown
{
    /// <summary>
    /// Raises the player's house by a level and pays 5 coins, so a reward lost or given twice shows
    /// in either number.
    /// </summary>
    const string House = """{"id": "b_playerHouse", "isupgrade": true, "premiumCoinsCount": 5}""";

    /// <summary>
    /// Built from the player's saved collections at every use, so it also holds after a cut; one
    /// letter reads as letter_3 x1.
    /// </summary>
    static string[] Letters => [.. State.Player.UsedSingleItemsCollections.GetAll<Table>("data").Select(item => $"{item["id"]} x{item["count"]}")];

    [Fact]
    public void All_rewards_of_the_story_stand_in_their_order()
    {
        Start();
        // Counts how often the story has given each building, which is the level that building
        // should have by then.
        Dictionary<string, int> levels = [];
        // The loop has no step of its own, because the body wins the levels and plays on until the
        // story is complete.
        for (PlayOn(); !Story.IsMainGameComplete;)
        {
            // Both are noted before the levels are won, as playing on may change the puzzle and
            // open a location.
            var (puzzle, open) = (Story.CurrentPuzzle!, Map.Owner.OpenLocation);
            var reward = WinLevels().Reward;
            PlayOn();
            // A reward that names a lower location, or none, must not close one that is already
            // open.
            Assert.Equal(Math.Max(open, reward.Location), Map.Owner.OpenLocation);
            Stands(reward.BuildingInfo);
            // A new puzzle means this quest was the last of the old one, so the building from the
            // old puzzle's chest must stand as well.
            if (Story.CurrentPuzzle != puzzle) Stands(puzzle.Reward.BuildingInfo);
        }
        Assert.DoesNotContain(Map.Objects.MapObjects, thing => thing.IsBrokenNow || thing.IsInClosedLocation || !thing.Connect.IsWork);
        Assert.Equal(Enumerable.Range(1, 7).Select(number => $"letter_{number} x1"), Letters);
        int prestige = State.Player.Prestige;
        Restart();
        // Prestige is unchanged and no stars are left, so loading the finished game pays nothing
        // again.
        Assert.Equal((prestige, 0), (State.Player.Prestige, State.Player.QuestStars));

        void Stands(BuildingDescription building)
        {
            // A reward with an empty id gives no building.
            if (building.Id == "") return;
            var thing = Assert.Single(Map.Objects.MapObjects, thing => thing.Identifier == building.Id);
            // Exactly one such thing may stand. The first gift expects level 1 and the second
            // level 2, at the described position; an alpha of 1 means it is fully visible.
            levels[building.Id] = levels.GetValueOrDefault(building.Id) + 1;
            Assert.Equal((building.Position, levels[building.Id], 1f),
                (new System.Numerics.Vector2(thing.X, thing.Y), thing.CurrentLevel.Level, thing.Alpha));
        }
    }

    [Fact]
    public void The_popup_counts_levels_gives_way_and_takes_the_stars_when_all_are_won()
    {
        StartWithReward(House);
        List<Tutorial.Signal> signals = [];
        Tutorial.Instance.Signalled += signals.Add;
        ClickNamed("Quest");
        Assert.Equal(("0/1", false), (Popup.LevelsCount, Popup.IsStarFly));

        // Selecting another object makes the popup give way almost at once. The selection is then
        // cancelled, so it is not what keeps the popup hidden in the next check.
        ClickObject(Find("b_playerHouse")!);
        WaitUntil(() => !Popup.IsShown, patience: 0.1);
        Map.Objects.CancelMovingAndSelection();
        // While a scene holds the town, winning the levels must not bring the popup back. The hold
        // ends with the block.
        using (TownHolds.Scenes.Take("test"))
        {
            WinLevels();
            Pass(0.2);
            Assert.False(Popup.IsShown);
        }
        // With the quests held, a click sends no stars, although the count already reads 1/1.
        using (TownHolds.Quests.Take("test")) Popup.OnClick();
        Assert.Equal(("1/1", false), (Popup.LevelsCount, Popup.IsStarFly));

        ClickNamed("Quest");
        // The star is owned at once, but the displayed number stays at 0 while it still flies.
        Assert.Equal((1, 0), (State.Player.QuestStars, Payouts.Instance.Shown(RewardBase.Target.Stars, State.Player.QuestStars)));
        WaitUntil(() => !Popup.IsStarFly);
        Assert.False(Popup.Node!.IsActive); // it has burst, and doesn't come back to shrink away
        PlayOn();
        // The quest has used up its star, and the house rose by one level.
        Assert.Equal((2, 0), (Find("b_playerHouse")!.CurrentLevel.Level, State.Player.QuestStars));
        // Other signals are filtered out by name; those of the quest must come once each and in
        // this order.
        Assert.Equal(["QuestRewardTaken", "QuestFinishDialogStarted", "QuestCompleted", "QuestStartDialogStarted", "QuestTaken"],
            signals.Select(signal => $"{signal}").Where(name => name.StartsWith("Quest", StringComparison.Ordinal)));
    }

    /// <summary>
    /// The expected text ends after the comma where no letter is given. The letter's case keeps the
    /// house at level 1 and pays no coins.
    /// </summary>
    [Theory]
    [InlineData(House, "2 levels, 5 coins, ")]
    [InlineData("""{"id": "", "type": 2, "collection": "letter_3"}""", "1 levels, 0 coins, letter_3 x1")]
    public void A_cut_before_in_and_after_the_frame_of_the_change_loses_nothing_and_pays_nothing_twice(string reward, string expected)
    {
        // Cuts before the change, in its frame, one frame later and well after it. A new game for
        // every cut keeps one run's savings out of the next.
        foreach (int frames in (int[])[-1, 0, 1, 150, 300])
        {
            using var game = new QuestRewardTests();
            Assert.Equal(expected, game.CutOffIn(reward, frames));
        }
    }

    /// <param name="frames">After the one in which the town changes; below 0, while the camera flies.</param>
    string CutOffIn(string reward, int frames)
    {
        StartWithReward(reward);
        int coins = State.Player.PremiumCurrency;
        WinLevels();
        ClickNamed("Quest");
        if (frames < 0) Pass(2.5);
        else WaitUntil(() => State.Player.WasCurrentQuestRewarded);
        Pass(frames * Frame);
        // The remainder keeps its sign in C#, so -1 gives a day back, 1 a day ahead, and 0, 150
        // and 300 no shift. The cut is thus also tried with a clock that has moved either way.
        CutOff(after: TimeSpan.FromDays(frames % 2));
        PlayOn();
        // Prizes still lying in town are waited for, so the totals are not taken too early.
        WaitUntil(() => Game.Town.Prizes.All.Count == 0);
        Assert.Equal("tst00q01", Story.CurrentQuest!.ID);
        return $"{Find("b_playerHouse")!.CurrentLevel.Level} levels, {State.Player.PremiumCurrency - coins} coins, {string.Join(' ', Letters)}";
    }

    /// <summary>
    /// The second value is the error that must be reported, the third the object that must stand in
    /// the end; null means none. The first three rewards name something unknown. The others ask for
    /// taken ground, a cell at 500, 500, or an upgrade of a building that is then built.
    /// </summary>
    [Theory]
    [InlineData("""{"id": "b_nothing"}""", "AvailableObjects: b_nothing", null)]
    [InlineData("""{"type": 3, "id": "", "location": 200}""", "no location 200", null)]
    [InlineData("""{"type": 4, "id": "S02"}""", "AvailableObjects: S02", null)]
    [InlineData("""{"id": "d_market", "positionX": 35, "positionY": 56, "isclean": true, "ctpositions": [{"ct_x": 36, "ct_y": 57}]}""",
        null, "d_market")]
    [InlineData("""{"id": "d_market", "positionX": 500, "positionY": 500}""", null, "d_market")]
    [InlineData("""{"id": "b_masterHouse_gold", "isupgrade": true, "positionX": 35, "positionY": 56}""", null, "b_masterHouse_gold")]
    public void A_reward_that_is_unknown_or_has_no_room_never_blocks_the_story_or_costs_the_player_s_bench(
        string reward, string? error, string? built)
    {
        StartWithReward(reward);
        if (error != null) Errors.Expect(error);
        WinLevels();
        PlayOn();
        // The checks below run on what was saved, not just on what the running town shows.
        Restart();
        Assert.Equal("tst00q01", Story.CurrentQuest!.ID);
        Assert.NotNull(Find("d_bench"));
        // Equality demands both directions: the two rewards at column 35 must leave a warning
        // about the bench, and the other four must not.
        Assert.Equal(reward.Contains("\"positionX\": 35"), Errors.Warnings.Exists(line => line.StartsWith("d_bench", StringComparison.Ordinal)));
        Assert.Equal(built, Find(built ?? "")?.Identifier);
    }

    [Fact]
    public void The_story_goes_on_soon_after_the_jigsaw_s_key_has_its_piece()
    {
        Start(Profiles.AtLevel(10));
        var town = Game.Town;
        var flight = Scene.Routines.Start(town, GameQuestsSingleton.Instance.QuestObjects.PuzzleAnimation(town.Camera.GetPosition()));
        // The first wait is needed because the list is empty before the flight begins, and the
        // second would otherwise pass at once.
        WaitUntil(() => town.Prizes.All.Count > 0);
        WaitUntil(() => town.Prizes.All.Count == 0);
        // Measures the rest of the routine after the piece has arrived, scaled by the game's
        // speed. A longer pause would hold up the story.
        Assert.InRange(WaitUntil(() => !flight.IsRunning) * Main.timeScale, 0.28, 0.34);
        Assert.False(TouchLocker.Locked);
    }

    [Fact]
    public void A_quest_whose_building_is_gone_gives_its_reward_without_a_click()
    {
        StartWithReward("""{"id": "", "type": 2, "collection": "letter_1"}""");
        Map.Objects.Remove(Find("b_playerHouse")!);
        // Without its building the quest has no object to click, which is reported in both states,
        // and the letter must come all the same.
        Errors.Expect("Could not find quest object for quest tst00q00 in state Completed");
        Errors.Expect("Could not find quest object for quest tst00q00 in state Rewarding");
        WinLevels();
        WaitUntil(() => Letters.Length == 1);
    }

    [Fact]
    public void Where_ground_was_cleared_is_shown_until_the_next_quest_and_not_the_place_that_gave_it()
    {
        StartWithReward("""{"id": "", "isclean": true, "ctpositions": [{"ct_x": 36, "ct_y": 57}]}""");
        WinLevels();
        // Stops as soon as the quest is past Rewarding, or is no longer the current one. The next
        // line rules out the second case, so the place is read before the next quest begins.
        new PlayerBot(this).PlayUntil(() => Story.CurrentQuest is not { ID: "tst00q00", State: <= QuestState.Rewarding });
        Assert.Equal("tst00q00", Story.CurrentQuest?.ID);
        Assert.Equal(Map.Cell2WorldPosition(36, 57), GameQuestsSingleton.Instance.QuestObjects.GetCurrentQuestObjectPosition(out var shown));
        // No object comes with the position, because the cleared cell is shown and not a building.
        Assert.Null(shown);
    }

    [Fact]
    public void Where_a_letter_lies_is_said_after_it_was_read_aloud()
    {
        Start(Profiles.AtLevel(14));
        var bot = new PlayerBot(this);
        // Stops while the scene is open and the letter is already owned; the message about where
        // it lies must not be there yet.
        bot.PlayUntil(() => CutSceneManager.Instance.View != null && Letters.Length == 1);
        Assert.Empty(AlertMessage.All);
        var mill = GameQuestsSingleton.Instance.QuestObjects.GetCurrentQuestObject(); // who starts the game now is shown where they talk
        Assert.Equal("b_waterMill", (mill?.PopupQuestTouchInstance.Post?.Bearer as MapObject)?.Identifier);
        bot.PlayUntil(() => IsTownAtRest && !IsStoryWaiting);
        WaitUntil(() => AlertMessage.All.Count == 1);
    }

    [Fact]
    public void The_scroll_of_a_puzzle_that_is_not_finished_leads_to_its_picture_story_and_changes_nothing()
    {
        Start(Profiles.AtLevel(3));
        // Opened directly while quest loc00q03 is still under way; closing the picture story must
        // neither finish the puzzle nor change the quest.
        DialogsManager.Show<PuzzleCompleteWindow>();
        Press("read_button_library_window");
        Click(DialogsManager.Get<ComicsWindowUGUI>().ComicsButton);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(("loc00q03", PuzzleState.Started), (Story.CurrentQuest!.ID, Story.CurrentState));
    }

    [Fact]
    public void A_giver_whose_house_sleeps_comes_to_town_and_an_endless_flight_is_cut_short()
    {
        // Exchanges giver 13 and its house for giver 18 without a building, and adds a camera
        // flight of 9999. PlayOn can only get through if that flight is cut short.
        this.UseTestTown(story => story.Replace("""13, "initBuilding": "b_playerHouse",""", """
            18, "startCamPos": {"posx": 50, "posy": 66, "zoom": 3, "duration": 9999},
            "startDialog": {"dialog": [{"char": 18, "message": "ui_ok", "hideprev": true}]},
            """));
        Start();
        PlayOn();
        // The popup must be the very one the citizen carries, not one on a building.
        Assert.Same(SpecialCitizensController.Instance.GetCitizen(CitizenName.Librarian)!.PopupQuestTouchInstance, Popup);
        WaitUntil(() => Popup.IsShown);
    }

    [Fact]
    public void The_jigsaw_button_counts_a_piece_when_it_arrives_while_the_letter_still_lies()
    {
        Start(Profiles.AtLevel(13));
        var button = Context.Current.Get<PuzzleButton>();
        WinLevels();
        new PlayerBot(this).PlayUntil(() => State.Player.WasCurrentQuestRewarded);
        // The reward is already recorded, but the button still shows the old count while the piece
        // is on its way.
        Assert.Equal("3/6", button.Progress);
        Assert.InRange(WaitUntil(() => button.Progress == "4/6"), 1, 2);
        // The letter is the one prize left in town, so the count rose without waiting for it;
        // taking it up afterwards must not add another piece.
        Assert.IsType<TownMap.MapPrizes.CollectionReward>(Assert.Single(Game.Town.Prizes.All));
        PlayOn();
        Assert.Equal("4/6", button.Progress);
    }

    [Fact]
    public void A_location_s_popup_gives_way_to_its_name_and_the_flight_lands_on_it()
    {
        Start(Profiles.AtLevel(7));
        var (locations, camera) = (GameQuestsSingleton.Instance.GameLocationsManager, Game.Town.Camera);
        var next = locations.GetNextLocation();
        // The start already places the camera within 3 units of the next location, so the flight
        // below is a short one.
        Assert.InRange((camera.GetPosition() - Map.Cell2WorldPosition(next.X, next.Y)).Length(), 0, 3);
        WaitUntil(() => Popup.IsShown);
        locations.Darkness.SelectLocation(next);
        Assert.InRange(WaitUntil(() => !Popup.IsShown), 0.4, 0.7); // when the camera has arrived
        WaitUntil(() => Popup.IsShown, patience: 6);

        Assert.Equal((30, 20), (next.Id, locations.GetLastDarknessPart(LocationNumber.Fifth).Id));
        // Opening a location moves the next one from id 30 to 40, and the last dark part up to
        // Fifth from 20 to 40.
        locations.OpenLocation(LocationNumber.Third);
        Assert.Equal((40, 40, 2),
            (locations.GetNextLocation().Id, locations.GetLastDarknessPart(LocationNumber.Fifth).Id, locations.GetAllOpenedLocation()));
        Assert.Equal((20, 80), (locations.GetLastDarknessPart(LocationNumber.First).Id, locations.GetDarknessPart(LocationNumber.Tenth).Id));
        // Three closings go back to id 0. The fourth finds nothing more to close, reports it and
        // leaves one location counted as open.
        for (int i = 0; i < 3; i++) locations.CloseCurrentLocation();
        Errors.Expect("All locations are already closed");
        locations.CloseCurrentLocation();
        Assert.Equal((0, 1), (State.Player.LastOpenLocationId, locations.GetAllOpenedLocation()));
    }

    [Fact]
    public void Desires_share_three_layers_below_the_quest_s()
    {
        Launch();
        var layers = Popups.Instance.Layers;
        Errors.Expect("unoccupied layer");
        // Three desires get 17, 19 and 21. The fourth finds them taken, reports the error and is
        // given 23, the layer the quest's popup uses.
        Assert.Equal([17, 19, 21, 23], Enumerable.Range(0, 4).Select(_ => layers.GetLayerForDesirePopup()));
        // The freed 19 is handed out again, while releasing 5, which was never given to a desire,
        // changes nothing.
        layers.ReleaseLayer(19);
        layers.ReleaseLayer(5);
        Assert.Equal((19, 23, 25), (layers.GetLayerForDesirePopup(), layers.GetLayerForQuestPopup(), layers.GetLayerForCitizenTalk()));
    }
}
