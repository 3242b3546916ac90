/*
 * Checks the requests for help that citizens make while the player is short of lives: when they
 * arise, what each answer costs, and what survives a restart or damaged data. Tests begin with
 * StartWithRequest, which leaves one life and one open request. From there they answer through the
 * window with Give, or call Answer directly, and bring on further requests with WaitForNext. The
 * manager, the player and the windows are reached through shared instances, so the helpers read
 * the current state at each call.
 */
using SparkVale.Citizens;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Desires;

public sealed class RequestTests : PlayedGame
{
    static CharacterHelpDesiresManager Requests => CharacterHelpDesiresManager.Instance;
    static CharacterHelpDesireInfoWindow Window => DialogsManager.Get<CharacterHelpDesireInfoWindow>();
    static (int Lives, int Dust) Purse => (State.Player.EnergyState.GetCurrentEnergy(), State.Player.GameCurrency);
    /// <summary>
    /// The number on display may lag behind the purse, because a life that was won has to fly to
    /// its counter first.
    /// </summary>
    static int LivesShown => Payouts.Instance.Shown(RewardBase.FlyRewards(RewardBase.StoreReward.heart)!.Value, Purse.Lives);

    static ScenarioCitizen Asker(CharacterHelpDesire request) => SpecialCitizensController.Instance.GetCitizen(request.Character)!;
    static void SetLives(int lives) => State.Player.EnergyState.ChangeEnergy(lives, forceDropTimer: true);

    /// <summary>
    /// The configuration is parsed anew at each call, so changes do not add up from one call to the
    /// next. A value that cannot be read throws a FormatException out of here.
    /// </summary>
    static void Configure(Action<Table> change)
    {
        var data = (Table)Json.Parse(BaseGameConfig.TryGetFromResources(CharacterHelpDesiresConfig.Name))!;
        change(data);
        Requests.GeneralLoad(new(data));
    }

    CharacterHelpDesire StartWithRequest()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        Pass(2);
        // With the lives the profile starts with nobody asks; the request comes once they drop to
        // one.
        Assert.Empty(Requests.ActiveDesires);
        SetLives(1);
        Pass(1);
        return Assert.Single(Requests.ActiveDesires);
    }

    void WaitForNext()
    {
        // The extra second carries the clock past the due time: with 200 seconds left it skips
        // 201. A time already past counts as 0, so the clock is not turned back.
        Skip(TimeSpan.FromSeconds(Math.Max(0, Requests.NextDesireGenerationTime - State.Player.Time.RealTime) + 1));
        SetLives(1); // some have come back meanwhile, perhaps all
        Requests.UpdateDesires();
    }

    void Give(CharacterHelpDesire request, SolutionType type)
    {
        var citizen = Asker(request);
        WaitUntil(() => citizen.PopupHelpDesireTouchInstance.IsShown && IsTownAtRest);
        // The popup must be on screen to be hit by the pointer, so the camera is moved to the
        // citizen first.
        Game.Town.Camera.Look(3, citizen.GetCellPosition());
        Click(citizen.PopupHelpDesireTouchInstance.Node!.Get<Engine.Button>()!);
        Click(Window.GetButton(request.SolutionVariants.First(answer => answer.Solution == type))!);
    }

    /// <summary>
    /// The player starts with one life. A wrong answer takes 15 dust and leaves the request open, a
    /// refusal is free and ends it, and the right answer takes 15, brings the lives to 2 and ends
    /// it.
    /// </summary>
    [Theory]
    [InlineData(SolutionType.Wrong, 0, 15, true)]
    [InlineData(SolutionType.Cancel, 0, 0, false)]
    [InlineData(SolutionType.Rewardable, 1, 15, false)]
    public void An_answer_costs_its_price_and_gets_its_line(SolutionType type, int life, int price, bool stays)
    {
        var request = StartWithRequest();
        var after = (Purse.Lives + life, Purse.Dust - price);
        Give(request, type);
        // The purse changes with the click, while the display still shows the old single life.
        // Checking this later would miss the difference.
        Assert.Equal((after, 1), (Purse, LivesShown));
        WaitUntil(() => Asker(request).Talk.IsTalking);
        WaitUntil(() => LivesShown == after.Item1);
        WaitUntilNoHolds();
        Assert.Equal((after, stays, stays), (Purse, Requests.DoesCharacterHaveDesire(request.Character), Asker(request).HasDesire));
    }

    [Fact]
    public void A_request_outlives_a_cut_and_so_does_its_life_before_it_has_flown()
    {
        var before = StartWithRequest();
        CutOff();
        var request = Assert.Single(Requests.ActiveDesires);
        Assert.Equal(Json.Write(before.ToHashtable()), Json.Write(request.ToHashtable()));
        var after = (Purse.Lives + 1, Purse.Dust - 15);
        Give(request, SolutionType.Rewardable);
        // A second answer to the same request is turned down, so it can neither pay nor cost
        // twice.
        Assert.False(Requests.Answer(request, request.RightSolution!));
        // The cut comes before the life has reached its counter. It must already be in the saved
        // profile, and the request must be gone from it.
        CutOff();
        Assert.Equal((after, 0), (Purse, Requests.ActiveDesires.Count));
    }

    [Fact]
    public void Without_the_dust_the_request_stays_and_can_be_answered_once_that_is_bought()
    {
        var request = StartWithRequest();
        // This leaves 14 dust, one less than the answer costs.
        State.Player.TrySpend(Stock.Dust, Purse.Dust - 14);
        foreach (bool buys in (bool[])[false, true])
        {
            Give(request, SolutionType.Rewardable);
            WaitUntil(() => DialogsManager.Get<NoGameCurrencyWindow>().IsOpen && !Window.IsOpen);
            // Buying adds just the missing dust, 14 to 15, and does not answer the request by
            // itself. Closing the offer leaves 14. After the purchase the last Give spends all 15.
            if (buys) Press("ui_buy");
            else Click(DialogsManager.Get<NoGameCurrencyWindow>().Fsm.CloseKey!);
            WaitUntil(() => IsTownAtRest);
            Assert.Equal(((1, buys ? 15 : 14), request), (Purse, Assert.Single(Requests.ActiveDesires)));
        }
        Give(request, SolutionType.Rewardable);
        Assert.Equal((2, 0), Purse);
    }

    [Fact]
    public void The_window_closes_and_takes_no_dust_when_the_last_missing_life_comes_back()
    {
        var request = StartWithRequest();
        new PlayerBot(this) { IsHelpful = true }.PlayUntil(() => Window.IsOpen);
        var answer = Window.GetButton(request.RightSolution!)!;
        int dust = Purse.Dust;
        SetLives(GameConfig.MaxLifeCount);
        // The button is fired directly after the lives are filled, while the window is still open.
        // The answer must then be refused, or the player would pay for a life that no longer fits.
        answer.AttachedButton.Click();
        WaitUntil(() => !Window.IsOpen, patience: 2);
        Assert.Equal(((GameConfig.MaxLifeCount, dust), request), (Purse, Assert.Single(Requests.ActiveDesires)));
    }

    [Fact]
    public void Who_has_gone_indoors_meanwhile_comes_out_to_thank_the_helpful_player()
    {
        var request = StartWithRequest();
        var bot = new PlayerBot(this) { IsHelpful = true };
        bot.PlayUntil(() => Window.IsOpen);
        // The high count makes the citizen head for home, and the next line waits for the arrival.
        Asker(request).Model.NumberObjectsPassed = 100;
        WaitUntil(() => Asker(request).MoveLogic.State == StateType.HomeLife, patience: 300);
        bot.PlayUntil(() => Asker(request).Talk.IsTalking);
        Assert.True(Asker(request).Model.IsShown);
    }

    [Fact]
    public void Whom_the_last_night_has_called_out_of_a_house_gives_thanks_where_they_stand()
    {
        var asker = Asker(StartWithRequest());
        asker.Model.NumberObjectsPassed = 100;
        WaitUntil(() => asker.MoveLogic.State == StateType.HomeLife, patience: 300);
        // These steps build a state by hand: the citizen is no longer at home life but still
        // stands on an inside cell. The phrase must then be spoken without moving them.
        asker.MoveLogic.ForceStop();
        asker.Model.StandOn(Walkways.Inside);
        CharacterPhrasesManager.Instance.ShowCitizenPhrase(asker.CharName, "Thanks!");
        WaitUntil(() => asker.Talk.IsTalking);
        Assert.Equal(Walkways.Inside, asker.Model.Minion);
    }

    [Fact]
    public void Who_is_about_to_go_indoors_stays_to_thank_the_helpful_player()
    {
        var request = StartWithRequest();
        new PlayerBot(this) { IsHelpful = true }.PlayUntil(() => Window.IsOpen);
        var walker = Asker(request).Model;
        walker.NumberObjectsPassed = 100;
        // The click is timed for when the citizen is two cells from the door's target, counted as
        // rows plus columns, for instance one of each. The short patience below leaves no time for
        // a stay indoors.
        WaitUntil(() => walker is { TargetObject.HasDoor: true, State: MoveState.Travel }
            && Math.Abs(walker.Minion.Row - walker.Target.Row) + Math.Abs(walker.Minion.Column - walker.Target.Column) == 2, patience: 300);
        Click(Window.GetButton(request.RightSolution!)!);
        WaitUntil(() => Asker(request).Talk.IsTalking, patience: 4);
    }

    [Fact]
    public void Nobody_asks_for_anything_in_a_visited_town()
    {
        new LocalServer().Serve(this);
        StartWithRequest();
        // Both kinds of record are compared as text, so any change to them during the visit shows.
        string Saved() => Json.Write(State.Player.HelpDesires) + Json.Write(State.Player.UsedLocationDesires);
        string before = Saved();
        State.SwitchToAlien(StandIn.Neighbours.Bot.GameId);
        WaitUntil(() => State.Current.IsAlien && IsTownAtRest);
        // Ten minutes are longer than the first pause of at most 300 seconds, so a request falls
        // due during the visit. It must not appear there; back home there are two, the old one and
        // the new.
        Skip(TimeSpan.FromMinutes(10));
        Pass(2);
        Assert.Equal((before, null), (Saved(), CharacterLocationDesiresManager.Instance.ActiveDesire));
        Assert.DoesNotContain(SpecialCitizensController.Instance.GetAllCitizens(), citizen => citizen.HasDesire);

        State.SwitchToPlayer();
        WaitUntil(() => Requests.ActiveDesires.Count == 2 && CharacterLocationDesiresManager.Instance.ActiveDesire != null);
        Assert.All(Requests.ActiveDesires, request => Assert.True(Asker(request).HasDesire));
    }

    [Fact]
    public void Popups_hide_while_lives_are_full_or_a_tutorial_wants_quiet_and_give_way_to_a_quest()
    {
        var request = StartWithRequest();
        var popup = Asker(request).PopupHelpDesireTouchInstance;
        SetLives(GameConfig.MaxLifeCount);
        WaitUntil(() => popup.IsHidden);
        // While this is held the popup stays hidden even with one life. A quest popup shown
        // meanwhile pushes nothing aside, so the request survives. Once the help popup is visible
        // again, a quest popup ends the request and removes it from the save.
        using (TownHolds.HelpDesires.Take("test"))
        {
            SetLives(1);
            Pass(1);
            Assert.True(popup.IsHidden);
            Asker(request).PopupQuestTouchInstance.Show(); // it takes the place of nothing that can be seen
            Pass(1);
            Asker(request).PopupQuestTouchInstance.Hide();
            Pass(1);
        }
        WaitUntil(() => !popup.IsHidden);
        Asker(request).PopupQuestTouchInstance.Show();
        WaitUntil(() => Requests.ActiveDesires.Count == 0);
        Assert.Empty(State.Player.HelpDesires.GetAll<Table>("desires"));
    }

    [Fact]
    public void Pauses_grow_within_a_series_and_no_clock_makes_them_longer()
    {
        const float growth = 1800;
        StartWithRequest();
        // The first pause is between 180 and 300 seconds, and the lower bound allows for the
        // second that StartWithRequest lets pass.
        Assert.InRange(Requests.NextDesireGenerationTime - State.Player.Time.RealTime, 179, 300);
        for (int i = 0; i < 4; i++) WaitForNext();
        var askers = Requests.ActiveDesires.Select(request => request.Character).Distinct().ToList();
        // The range has grown by three steps, to 180 + 5400 = 5580 and 300 + 5400 = 5700 seconds.
        Assert.Equal((3, (180 + 3 * growth, 300 + 3 * growth)), (askers.Count, Requests.CurrentDesireGenerationTimeRange));
        Assert.DoesNotContain(GameQuestsSingleton.Instance.QuestsManager.CurrentQuest!.InitCharacter, askers);

        Restart(after: TimeSpan.FromDays(-400));
        // The saved due time lies 400 days ahead of the new clock. It has to be brought back to
        // within the longest pause, 5700 seconds from now, while the range itself stays.
        Assert.InRange(Requests.NextDesireGenerationTime - State.Player.Time.RealTime, 0, 300 + 3 * growth);
        Assert.Equal((180 + 3 * growth, 300 + 3 * growth), Requests.CurrentDesireGenerationTimeRange);
        // Five hours away end the series: the range returns to 180 and 300, but the open requests
        // remain.
        Restart(after: TimeSpan.FromHours(5));
        Assert.Equal((3, (180f, 300f)), (Requests.ActiveDesires.Count, Requests.CurrentDesireGenerationTimeRange));

        SetLives(1);
        Give(Requests.ActiveDesires[0], SolutionType.Rewardable);
        WaitForNext();
        SkipToLevel(State.Player.Level + 1);
        Assert.Equal((180 + growth, 300 + growth), Requests.CurrentDesireGenerationTimeRange);

        Skip(TimeSpan.FromHours(5)); // minimised
        // Saving must not count as a return, or the five hours would be forgotten and the range
        // would stay at its grown value.
        State.Player.Save(force: true); // sent to the server, which is no arrival
        SkipToLevel(State.Player.Level + 1);
        Assert.Equal((180, 300), Requests.CurrentDesireGenerationTimeRange);
    }

    [Fact]
    public void A_citizen_who_asks_again_has_one_right_answer_and_never_the_last_one()
    {
        var request = StartWithRequest();
        // With this one definition left, each new request comes from the same citizen and its
        // answers can be compared with the last round's.
        Configure(data => data["data"] = data.GetAll<Table>("data").Where(one => one.GetText("id") == request.Id).ToList<object?>());
        for (int round = 0; round < 8; round++)
        {
            string last = request.RightSolution!.IconTextureName;
            Assert.True(Requests.Answer(request, request.CancelSolution!));
            WaitForNext();
            request = Assert.Single(Requests.ActiveDesires);
            Assert.NotEqual(last, Assert.Single(request.SolutionVariants, answer => answer.Solution == SolutionType.Rewardable).IconTextureName);
        }
    }

    [Fact]
    public void Whoever_gives_the_next_quest_asks_for_nothing_else()
    {
        var request = StartWithRequest();
        Requests.Answer(request, request.CancelSolution!);
        Skip(TimeSpan.FromMinutes(10));
        SetLives(1);
        // A request is due but has not been made, because the manager has not been updated since.
        // The configuration can therefore still be changed before the attempt.
        Assert.Equal((0, true), (Requests.ActiveDesires.Count, Requests.CanGenerateDesireByTimer));
        var story = GameQuestsSingleton.Instance.QuestsManager;
        story.FindPuzzle(); // its first quest is found with the next frame
        var next = story.CurrentPuzzle!.Quests[0].InitCharacter;
        // If the quest giver were not a citizen in town, the test would pass without proving
        // anything.
        Assert.Contains(next, SpecialCitizensController.Instance.GetAllCitizenNames());
        Configure(data =>
        {
            data["initLevel"] = 0;
            foreach (var one in data.GetAll<Table>("data")) one["character"] = (int)next;
        });
        double due = Requests.NextDesireGenerationTime;
        Requests.UpdateDesires();
        Assert.Equal((next, 0), (story.CurrentQuest!.InitCharacter, Requests.ActiveDesires.Count));
        // An attempt that finds nobody to ask still sets a new time, so the next one comes after a
        // further pause.
        Assert.NotEqual(due, Requests.NextDesireGenerationTime);
    }

    [Fact]
    public void The_level_and_the_cap_of_a_run_hold_requests_back()
    {
        StartWithRequest();
        // One has been asked, and each load counts one more.
        foreach (var (level, cap, count) in ((int, int, int)[])[(20, -1, 1), (19, 3, 1), (19, 5, 2)])
        {
            Configure(data => (data["initLevel"], data["sessionDesiresMax"]) = (level, cap));
            Requests.SpecialLoad();
            WaitForNext();
            WaitForNext();
            Assert.Equal(count, Requests.ActiveDesires.Count);
        }
    }

    [Fact]
    public void Damaged_records_and_configurations_cost_only_themselves()
    {
        var sound = StartWithRequest().ToHashtable();
        // Of these five the number, the unknown character and the record without solutions are
        // dropped, and the two equal ones become one request. The unreadable range falls back to
        // 180 and 300.
        object?[] records = [7, sound.With(new() { ["character"] = 99 }), sound.With(new() { ["solutions"] = null }), sound, sound];
        State.Player.HelpDesires = new() { ["version"] = "1.0", ["desires"] = records.ToList(), ["curGenTimeRangeMax"] = "long", ["later"] = 1 };
        Requests.SpecialLoad();
        Assert.Equal((1, (180f, 300f)), (Requests.ActiveDesires.Count, Requests.CurrentDesireGenerationTimeRange));

        Errors.Expect("has no answer that refuses");
        Configure(data => data.GetAll<Table>("data").ToList().ForEach(request => request.Remove("solutions")));
        WaitForNext();
        // The definitions have lost their answers, so no new request is made, but the saved one
        // carries its own and can still be answered.
        Give(Assert.Single(Requests.ActiveDesires), SolutionType.Rewardable);
        Assert.Equal((2, 1), (Purse.Lives, State.Player.HelpDesires.GetInt("later")));
        Assert.Throws<FormatException>(() => Configure(data => data["defGenTimeRangeMin"] = "soon"));

        // The same records under another version are left unread, even the sound ones.
        State.Player.HelpDesires = new() { ["version"] = "1.1", ["desires"] = records.ToList() };
        Requests.SpecialLoad();
        Assert.Empty(Requests.ActiveDesires);
    }
}
