/*
 * Plays the game's events from invitation to chest, and checks what becomes of won stages when a
 * level is left, the game is closed or time runs out. Many tests start a profile whose quest has
 * opened the event, reach it by OpenJam, and let a PlayerBot play until a condition holds. Skip
 * moves the clock and Restart begins the game again from what is saved, after which the controller
 * is fetched afresh. BeginStageAfter prepares the tests that need a level in which the first move
 * is made.
 */
using SparkVale.Engine;
using SparkVale.Game.Events;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Events;

public sealed class EventTests : PlayedGame
{
    /// <summary>The jam count's quest is finished.</summary>
    static Profile Invited => Profiles.AtLevel(30);

    /// <summary>
    /// Single throws unless just one event is on, so Jam is for moments when that holds.
    /// </summary>
    static GameEventModel Jam => GameEventController.Instance.ActualEvent.Single();
    static int Won(GameEventModel model) => model.EventLevels.Count(level => State.Player.Events.IsCompleteLevel(model.EventId, level));

    Sprite? JamIcon => Game.Hud.Node.GetInChildren<Sprite>().FirstOrDefault(sprite => sprite.Picture == "icon/jam");

    static bool IsWindowOpen => DialogsManager.IsWindowActive(EventWindow.WindowName);

    bool IsOffered(string term) => FindButton(term) != null;

    /// <summary>
    /// The icon is a sprite within its key, so the key is found among its ancestors; without an
    /// icon this throws.
    /// </summary>
    void OpenJam() => Click(JamIcon!.Node.GetInAncestors<UISimpleButton>()!);

    [Fact]
    public void The_jam_count_is_lost_once_then_won_and_its_chest_waits_beyond_the_end_and_pays_once()
    {
        Start(Invited);
        var jam = Jam;
        var bot = new PlayerBot(this);
        int level = State.Player.Level;
        OpenJam();
        bot.PlayUntil(() => Won(jam) == 2 && Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
        // GetIndexBySnake gives index 2 the number 4 and index 3 the number 3, so the third stage
        // is jam4.
        Assert.Equal(("jam4", 3), (Screen!.Game.MatchParams.LevelPath, Screen.Game.MatchParams.Number)); // the path turns back in its second row
        Type(Key.Escape);
        Press("ui_exit_leave"); // before a move that costs nothing
        WaitUntil(() => Screen == null);
        Assert.Equal(2, Won(jam));
        bot.PlayUntil(() => Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
        // This move costs a turn, after which leaving is no longer free.
        var (from, to) = Screen.Game.PossibleMatchController.Moves()[0];
        Click(Screen.Centre(from));
        Click(Screen.Centre(to));
        WaitUntil(() => !Screen.Game.IsZeroTurn);
        Restart(); // closing the game in a level costs a life
        // The loss takes the whole chain: both won stages are gone.
        Assert.Equal(0, Won(jam));

        OpenJam();
        Assert.False(CutSceneManager.Instance.IsDialogPlaying);
        bot.PlayUntil(() => Won(jam) == 6);
        Restart(after: TimeSpan.FromDays(100));
        // The won event still counts, as its chest hasn't been opened.
        Assert.Equal(2, GameEventController.Instance.CountEvents); // the next quarter's has begun
        int coins = State.Player.PremiumCurrency, dust = State.Player.GameCurrency;
        GameEventController.Instance.ShowEventWindow(GameEventController.Instance.ActualEvent[0]);
        bot.PlayUntil(() => State.Player.PremiumCurrency > coins);
        // The coins are seen to rise, and the game is cut off at once; the reward and the end of
        // the event have to be saved by then.
        CutOff();
        Assert.Equal((coins + 100, dust + 150, level), (State.Player.PremiumCurrency, State.Player.GameCurrency, State.Player.Level));
        // Single finds one event again, the new one, as the paid one has gone.
        Assert.NotEqual(jam.EventId, Jam.EventId);
    }

    [Fact]
    public void An_event_is_there_between_its_dates_after_its_quest_and_after_the_event_that_it_follows()
    {
        Start(Invited);
        var events = GameEventController.Instance;
        long now = events.Now;
        // One event for each case: running; 30 seconds ahead; ended in this very second, as the
        // end no longer belongs to it; behind a quest not yet finished; behind an event not yet
        // finished.
        OverrideContent("default_events.json", $$"""
            {"Items": [{{string.Join(",", [
                Event("now", now - 9, now + 60), Event("begins", now + 30, now + 99), Event("ended", now - 9, now),
                Event("story", now - 9, now + 99, quest: "loc07q01"), Event("follows", now - 9, now + 99, after: "now")])}}]}
            """);
        Restart();
        events = GameEventController.Instance;
        Assert.Equal(["now"], events.ActualEvent.Select(model => model.EventId));
        Assert.Equal(["begins"], events.GetPossibleEventsInFuture().Select(model => model.EventId));
        OpenJam(); // nobody has anything to say
        WaitUntil(() => IsWindowOpen && State.Player.Events.IsCompleteDialog("now"));
        DialogsManager.Get<EventWindow>().Hide();

        int Buttons() => Game.Hud.Node.GetInChildren<Sprite>().Count(sprite => sprite.Picture == "icon/jam");
        // A lesson in town holds new keys back until it is over.
        Tutorial.Instance.InTown = Tutorial.Type.StarAlert;
        Skip(TimeSpan.FromSeconds(now + 30 - events.Now));
        events.Init(); // the player comes in the very second in which the next one begins
        Pass(1.5);
        Assert.Equal(1, Buttons()); // no key comes in amid a lesson
        Tutorial.Instance.InTown = Tutorial.Type.None;
        WaitUntil(() => Buttons() == 2, patience: 1); // the next one has begun
        // 30 seconds more reach the end of the first event, now + 60.
        Skip(TimeSpan.FromSeconds(30));
        WaitUntil(() => Buttons() == 1, patience: 10); // and the first one has ended
        // With the first event finished, the one that names it as its dependency may begin.
        State.Player.Events.AddFinishEvent("now");
        events.Init();
        Assert.Equal(["begins", "follows"], events.ActualEvent.Select(model => model.EventId));

        // With two dollar signs only doubled braces insert a value, and the single ones are plain
        // JSON.
        static string Event(string id, long start, long end, string quest = "loc00q01", string after = "") =>
            $$"""{"_eventId":"{{id}}", "_startDate":{{start}}, "_endDate":{{end}}, "_startQuestId":"{{quest}}", "_dependencyEvent":"{{after}}"}""";
    }

    [Fact]
    public void A_player_who_comes_back_without_lives_stays_in_town_and_a_won_event_keeps_its_button_beyond_the_end()
    {
        Start(Invited);
        var (jam, bot) = (Jam, new PlayerBot(this));
        OpenJam();
        bot.PlayUntil(() => IsWindowOpen);
        Assert.Equal(["100", "150", "1", "2", "1h 00min"],
            DialogsManager.Get<EventWindow>().Page.GetInChildren<RewardParams>().Select(reward => reward.Amount.Text));
        bot.PlayUntil(() => Screen is { Game.IsReady: true });
        State.Player.EnergyState.ChangeEnergy(0, forceDropTimer: false);
        // Without this step the bot doesn't wait for lives, and the window about them comes up.
        bot.Steps.RemoveAll(step => step is WaitForLives);
        bot.PlayUntil(() => DialogsManager.IsWindowActive("HealthInProgressWindow"));
        Assert.Equal(1, Won(jam));
        State.Player.EnergyState.ChangeEnergy(5, forceDropTimer: false);
        DialogsManager.Get<SparkVale.Game.Shops.LifesUI>().Hide();
        WaitUntil(() => IsTownAtRest);
        Assert.False(IsWindowOpen);

        foreach (string level in jam.EventLevels) State.Player.Events.AddCompleteLevel(jam.EventId, level);
        // Nine seconds beyond the end; OpenJam below fails if the button has gone.
        Skip(TimeSpan.FromSeconds(jam.EndDate - GameEventController.Instance.Now + 9));
        WaitUntil(() => IsTownAtRest);
        OpenJam();
        WaitUntil(() => IsWindowOpen);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void No_open_window_starts_a_level_after_the_last_second_and_each_says_why(bool areGoalsRead)
    {
        Start(Invited);
        OpenJam();
        new PlayerBot(this).PlayUntil(() => IsWindowOpen);
        // Goes one window further, to the goals shown in the level; its key must refuse as well.
        if (areGoalsRead)
        {
            Press("ui_play");
            WaitUntil(() => Screen != null && DialogsManager.Get<SparkVale.Game.Board.Match3GameTaskWindow>().IsStanding);
        }
        Skip(TimeSpan.FromSeconds(Jam.EndDate - GameEventController.Instance.Now));
        Press("ui_play");
        Assert.Equal(Terms.Text("ui_event_over"), AlertMessage.All.Single().GetInChildren<Label>().Single().Text);
        WaitUntil(() => IsTownAtRest);
    }

    /// <summary>
    /// Of six stages, 2 won means playing the third, and 5 won the last.
    /// </summary>
    [Theory, InlineData(2, false), InlineData(5, true)]
    public void Beyond_the_end_only_the_last_stage_has_anything_to_lose_and_is_worth_more_moves(int won, bool hasMore)
    {
        var jam = BeginStageAfter(won);
        var rules = Screen!.Game;
        // Uses up the moves, so that the level offers more of them.
        rules.GiveUpTurns();
        rules.Continue();
        WaitUntil(() => IsOffered("ui_m3_play_on"));
        Assert.True(rules.AtStake.HasFlag(MatchGame.LevelLoss.Chain));
        Skip(TimeSpan.FromSeconds(jam.EndDate - GameEventController.Instance.Now));
        // After the third stage no next one can be begun, so the chain is no longer at stake; the
        // last stage still leads to the chest.
        Assert.Equal((hasMore, hasMore), (rules.AtStake.HasFlag(MatchGame.LevelLoss.Chain), IsOffered("ui_m3_play_on")));
    }

    [Fact]
    public void The_warning_about_won_stages_goes_with_the_event()
    {
        var jam = BeginStageAfter(2);
        Assert.False(Game.MayClose());
        WaitUntil(() => IsOffered("ui_m3_stay"));
        Skip(TimeSpan.FromSeconds(jam.EndDate - GameEventController.Instance.Now));
        // Nobody presses a key: the end of the event closes the warning.
        WaitUntil(() => !DialogsManager.IsAnyWindowActive());
    }

    /// <summary>The first move decides what is at stake.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_plays_for_the_last_life_keeps_the_won_stages_also_when_another_one_comes_back_meanwhile(bool closesGame)
    {
        var jam = BeginStageAfter(2, lives: 1);
        // A second life comes back after the move that was made on the last one.
        Skip(TimeSpan.FromSeconds(GameConfig.LifeRestoreTime));
        if (closesGame) Restart();
        else
        {
            Type(Key.Escape);
            Press("ui_exit_leave");
            WaitUntil(() => IsWindowOpen);
        }
        // One life had, one regained, one lost: 1 is left, and both stages stay won.
        Assert.Equal((2, 1), (Won(jam), State.Player.EnergyState.GetCurrentEnergy()));
    }

    /// <summary>The next stage, after its first move.</summary>
    GameEventModel BeginStageAfter(int won, int lives = GameConfig.MaxLifeCount)
    {
        Start(Invited);
        var jam = Jam;
        OpenJam();
        new PlayerBot(this).PlayUntil(() => Won(jam) == won && Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
        // Set inside the level and before the move, since the move fixes what is at stake.
        State.Player.EnergyState.ChangeEnergy(lives, forceDropTimer: false);
        var rules = Screen!.Game;
        var (from, to) = rules.PossibleMatchController.Moves()[0];
        Click(Screen.Centre(from));
        Click(Screen.Centre(to));
        WaitUntil(() => rules is { IsZeroTurn: false, IsReady: true });
        return jam;
    }

    [Theory, InlineData(MatchGame.QuestType.GameEvent, EventWindow.WindowName), InlineData(MatchGame.QuestType.Finisher, "FinisherWindow")]
    public void Who_comes_from_a_stage_sees_its_window_again_and_who_comes_from_another_level_does_not(MatchGame.QuestType type, string window)
    {
        Start(Invited);
        LookAt(type);
        WaitUntil(() => DialogsManager.IsWindowActive(window));
        DialogsManager.GetWindowFSMUI(window).Hide();
        LookAt(MatchGame.QuestType.PlayLine);
        WaitUntil(() => IsTownAtRest); // and not in that window

        // Opens a level from town and leaves it before a move; only the type of quest differs
        // between calls.
        void LookAt(MatchGame.QuestType type)
        {
            WaitUntil(() => IsTownAtRest);
            Levels.InitFromTown(new() { LevelPath = "1", QuestType = type, EventId = Jam.EventId });
            Game.Synchronizer.SwitchToMatch3();
            WaitUntil(() => IsOffered("ui_play"));
            Type(Key.Escape);
            WaitUntil(() => Screen == null);
        }
    }

    [Fact]
    public void Whoever_has_earned_the_invitation_in_the_open_town_hears_of_the_next_event_as_it_begins()
    {
        Start(Profiles.AtLevel(15));
        var story = GameQuestsSingleton.Instance.QuestsManager;
        new PlayerBot(this).PlayUntil(() => story.GetQuestCompleteTotalCount("loc01q05") > 0);
        WaitUntil(() => IsTownAtRest);
        // No quarter of a year is longer than 92 days, so the next event has begun, without a
        // restart.
        Skip(TimeSpan.FromDays(92));
        WaitUntil(() => JamIcon != null);
    }

    [Fact]
    public void A_game_that_is_begun_anew_has_no_event_of_the_old_one()
    {
        HasTutorials = true;
        Start(Invited);
        SparkVale.Tutorials.Tutorial.CompleteAllTutorials();
        GameEventController.Instance.Init();
        Assert.Equal(1, GameEventController.Instance.CountEvents);
        State.Reset();
        WaitUntil(() => State.Player.Level == 1 && SparkVale.Tutorials.Tutorial.IsTutorialActive());
        // The events of the old player must not linger in the controller.
        Assert.Equal(0, GameEventController.Instance.CountEvents);
        GameEventController.Instance.Load();
        GameEventController.Instance.NotifyFinishMatch3(new(MatchGame.QuestType.GameEvent, "another", UsedLives: 0, [], []));
        Assert.True(GameEventController.Instance.IsInit); // a result is reason enough to look for events, even while a tutorial runs
    }

    /// <summary>
    /// Nothing at all, JSON that breaks off, and whole JSON with a character numbered 99.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"Items\": [{\"_eventId\": \"cut")]
    [InlineData("{\"Items\": [{\"_character\": 99}]}")]
    public void Damaged_events_and_rounds_stay_away_and_the_progress_is_kept(string text)
    {
        Start();
        State.Player.Events.AddCompleteLevel("old", "jam1");
        State.Player.Finisher.CurrentPlayFinisherId = "round3";
        OverrideContent("default_events.json", text);
        OverrideContent("default_finisher.json", text);
        // Both files get the same text, and each has to report its own error.
        Errors.Expect("default_events");
        Errors.Expect("default_finisher");
        Restart();
        // Asked to start on broken data, the round must neither begin nor lose its saved id.
        Finisher.GameFinisherController.Instance.StartFinisher();
        var rounds = State.Player.Finisher;
        Assert.Equal((0, "round3", false), (GameEventController.Instance.CountEvents, rounds.CurrentPlayFinisherId, rounds.IsFinisherStarted));
        Assert.True(State.Player.Events.IsCompleteLevel("old", "jam1"));
    }

    /// <summary>
    /// The cast makes a value outside the enum, which must be refused by name and not drawn as some
    /// default.
    /// </summary>
    [Fact]
    public void A_level_has_no_way_of_an_unknown_kind() => Assert.Throws<ArgumentOutOfRangeException>("itemType",
        () => new EventQuestLevelItem(new()).Init(new("jam1", isDone: false), MatchGame.QuestType.GameEvent,
            new((EventQuestLevelItem.ItemType)9, 1, true, 6)));

    /// <summary>
    /// Pairs of number and kind in order of index, two to a row. Indexes 2 and 3 carry 4 and 3,
    /// since every second row runs backwards; with eight, indexes 6 and 7 carry 8 and 7, and the
    /// last number, not the last index, gets the end piece.
    /// </summary>
    [Theory]
    [InlineData(6, "1 Right, 2 LeftBottom, 4 RightBottom, 3 LeftTop, 5 RightTop, 6 Left")]
    [InlineData(8, "1 Right, 2 LeftBottom, 4 RightBottom, 3 LeftTop, 5 RightTop, 6 LeftBottom, 8 Right, 7 LeftTop")]
    public void The_path_winds_down_and_ends_at_the_last_number(int count, string path) => Assert.Equal(path,
        string.Join(", ", Enumerable.Range(0, count).Select(i => $"{EventWindow.GetIndexBySnake(i)} {EventWindow.GetTypeByItemIndex(i, count)}")));
}
