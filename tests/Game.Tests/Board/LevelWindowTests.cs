/*
 * Plays levels through their windows, from the play key to reward, defeat, pause or closing the
 * game, and checks what each step costs in coins, lives and boosters. Lose, Begin and
 * BeginLongLevel start the game or a level and bring it to a known point; Move then makes the
 * first move, from which on leaving has a price. The tests press buttons by their term keys, wait
 * until the rules and the touch lock are ready, and compare Purse, the boosters or the words
 * shown. Restart and CutOff start the game again to see what it tells about a level that was
 * broken off.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Tutorials;
using GameConfig = SparkVale.Game.Player.GameConfig;

namespace SparkVale.Game.Tests.Board;

public sealed class LevelWindowTests : PlayedGame
{
    /// <summary>
    /// Needs a level in play; in the town there is none and this would throw.
    /// </summary>
    GameController Rules => Levels.Level!.Game;

    int Rings => Rules.GameFieldControllerStats.GetCountFromStatistic(GameFieldControllerStatsKeyGenerator.GenerateKey(SuperElementType.FireRing));

    /// <summary>
    /// Read anew at each use. As a tuple, coins and lives can be kept before a step and compared in
    /// one assertion after it.
    /// </summary>
    static (int Coins, int Lives) Purse => (State.Player.PremiumCurrency, State.Player.EnergyState.GetCurrentEnergy());

    /// <summary>Begins a level that nobody can win, makes its only move, and waits for the window that follows.</summary>
    void Lose(QuestType questType = QuestType.PlayLine)
    {
        Start();
        // One turn can never collect 500 pieces, so the first move is sure to lose the level.
        Clicker.ShortenLevel(Context.Current.Get<IFiles>(), turns: 1, quantity: 500);
        if (questType == QuestType.PlayLine) Click(Game.Hud.PlayKey);
        else
        {
            // Index 2 lies behind the first stage of the chain, so there is progress to lose and
            // the warnings speak of it.
            Levels.InitFromTown(new() { LevelPath = "1", QuestType = questType, LevelIndex = 2 });
            Game.Synchronizer.SwitchToMatch3();
        }
        Press("ui_play");
        Move();
    }

    void Move()
    {
        // A click made while the board still moves or the touch lock is closed would be lost.
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        var (from, to) = Rules.PossibleMatchController.Moves()[0];
        Click(Levels.Level!.Centre(from));
        Click(Levels.Level!.Centre(to));
        // Waits for turn 1 exactly, so this serves for the first move of a try only; after a
        // replay the count begins at 0 again.
        WaitUntil(() => Rules.CurrentTurn == 1);
    }

    /// <summary>
    /// With neither button asked for, a PlayLine level still goes on to the next one, while a
    /// GameEvent level leads to the town. With the town button alone, a PlayLine level leads there
    /// too.
    /// </summary>
    [Theory]
    [InlineData(QuestType.PlayLine, true, true, true)]
    [InlineData(QuestType.PlayLine, false, true, false)]
    [InlineData(QuestType.PlayLine, false, false, true)]
    [InlineData(QuestType.GameEvent, false, false, false)]
    public void After_the_reward_comes_the_next_level_or_a_click_anywhere_leads_to_the_town(QuestType type, bool hasNext, bool hasExit, bool goesOn)
    {
        Start();
        Levels.InitFromTown(
            new() { LevelPath = "1", Number = 1, Stars = 1, QuestType = type, ShowPlayNextLevelButton = hasNext, ShowExitToTownButton = hasExit });
        Game.Synchronizer.SwitchToMatch3();
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        WaitUntil(() => (goesOn ? FindButton("level_x", 2) : FindButton("ui_tap_to_continue")) != null);
        Click(new(1200, 690)); // it was meant for the fireworks
        Pass(1.5);
        // The click during the fireworks must not have answered the window: its button is still
        // there.
        Assert.NotNull(goesOn ? FindButton("level_x", 2) : FindButton("ui_tap_to_continue"));
        Assert.Equal(goesOn && hasExit, FindButton("ui_m3_to_town") != null);
        // Where the way leads to the town, this click closes the window. Where it goes on, a click
        // beside the button does nothing, and the button itself has to be pressed.
        Click(new(1200, 690));
        if (goesOn) Press("level_x", 2);
        Assert.Equal(goesOn ? 2 : 1, Levels.Entry.Number); // before the reward has flown
        var stars = Scene.Get(Layer.Windows).GetInChildren<BalanceCounter>().Single(counter => counter.Target == RewardBase.Target.Stars);
        WaitUntil(() => !DialogsManager.IsWindowActive("M3RewardGameWindow"));
        // The one star has to be counted and the counter at rest by the time the window is gone,
        // not later.
        Assert.Equal((1, true), (stars.CurrentValue, stars.IsAtRest));
        WaitUntil(() => goesOn ? Screen?.Game.MatchParams.Number == 2 : Screen == null);
    }

    [Fact]
    public void Escape_alone_costs_no_life()
    {
        Lose();
        WaitUntil(() => FindButton("ui_m3_give_up") != null);
        Type(Key.Escape);
        // The button must be back within a short patience, so Escape has neither given up the
        // level nor left the player without a window.
        WaitUntil(() => FindButton("ui_m3_give_up") != null, patience: 1);
        Assert.Equal(0, Rules.UsedLives);
    }

    [Fact]
    public void The_goals_are_there_soon_after_the_play_key()
    {
        Start();
        Click(Game.Hud.PlayKey);
        // Taken after the click and from the clock of the scene, so the limit of 2.5 is in game
        // time and does not depend on the speed of the computer.
        double start = Game.Scene.Clock.Now;
        WaitUntil(() => PlayedLevel.FindKey(Game.Scene, "ui_play") != null);
        Assert.InRange(Game.Scene.Clock.Now - start, 0, 2.5);
    }

    [Fact]
    public void No_moves_are_offered_for_a_board_that_can_have_none()
    {
        // Two cells can never hold three of a colour in a row, so further moves would be of no
        // use.
        using var level =
            new PlayedLevel(SparkVale.Levels.LevelText.Read("moves: 5\ncolours: red, blue\ngoals: 9 red\nboard:\n  r b"), begins: false);
        level.Press("ui_play");
        level.WaitUntil(() => level.FindButton("ui_m3_give_up") != null);
        Assert.Null(level.FindButton("ui_m3_play_on"));
    }

    [Fact]
    public void More_moves_become_dearer_and_bring_boosters_along()
    {
        Lose();
        // The third part is one coin short of the third price: 409 - 90 = 319, 319 - 120 = 199,
        // and then 200 is asked.
        State.Player.PremiumCurrency = 90 + 120 + 199;
        foreach (var (left, rings) in new[] { (319, 0), (199, 1) })
        {
            WaitUntil(() => PlayedLevel.FindKey(Game.Scene, "ui_m3_play_on") != null); // matches that follow may earn rings, too
            int before = Rings;
            Press("ui_m3_play_on");
            WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
            Assert.Equal(left, Purse.Coins);
            Assert.Equal(before + rings, Rings);
            // Gives the bought moves up and lets the rules go on, so that the window for a level
            // without moves comes again.
            Rules.GiveUpTurns();
            Rules.Continue();
        }
        Press("ui_m3_play_on"); // 200, and one coin is missing
        WaitUntil(() => FindButton("ui_no_coins_shop") != null);
        Type(Key.Escape);
        Assert.Equal(199, Purse.Coins);
        // Now there are exactly 200 coins; the purchase leaves none and gives 15 turns.
        State.Player.PremiumCurrency++;
        Press("ui_m3_play_on");
        WaitUntil(() => Rules.IsReady);
        Assert.Equal((0, 15), (Purse.Coins, Rules.TurnsLeftLogic));
    }

    [Fact]
    public void Whoever_has_thought_of_giving_up_pays_as_after_a_first_purchase()
    {
        Lose(QuestType.GameEvent);
        // The first purchase costs 90 and the two after it 120 each: 330, 240, 120, 0. The third
        // does not rise to 200, since the player pressed the give-up button each time.
        State.Player.PremiumCurrency = 90 + 120 + 120;
        foreach (int left in (int[])[240, 120, 0])
        {
            Press("ui_m3_give_up");
            Press("ui_m3_play_on");
            WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
            Assert.Equal(left, Purse.Coins);
            Rules.GiveUpTurns();
            Rules.Continue();
        }
    }

    [Fact]
    public void A_way_to_the_shop_makes_no_moves_cheaper_for_who_has_thought_of_giving_up()
    {
        Lose(QuestType.GameEvent);
        State.Player.PremiumCurrency = 90;
        Press("ui_m3_play_on");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        Rules.GiveUpTurns();
        Rules.Continue();
        Press("ui_m3_give_up");
        // The 90 coins are spent, so this leads to the shop instead of a purchase.
        Press("ui_m3_play_on");
        WaitUntil(() => FindButton("ui_no_coins_shop") != null);
        Type(Key.Escape);
        WaitUntil(() => FindButton("ui_m3_play_on") != null);
        State.Player.PremiumCurrency = 120;
        int before = Rings;
        Press("ui_m3_play_on");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        // All 120 coins are gone and one ring has come: the price and the booster are those of a
        // second purchase, unchanged by the visit to the shop.
        Assert.Equal((0, before + 1), (Purse.Coins, Rings));
    }

    [Fact]
    public void A_level_that_is_not_there_leads_back_to_the_town_and_costs_nothing()
    {
        Start();
        var before = Purse;
        // Has to be announced before the level is loaded, as the load reports an error that names
        // it.
        Errors.Expect("missing");
        Levels.InitFromTown(new() { LevelPath = "missing", QuestType = QuestType.PlayLine });
        Game.Synchronizer.SwitchToMatch3();
        // Without this wait the next one could be over at once, because the game is still in the
        // town when the switch begins.
        WaitUntil(() => !Game.Synchronizer.IsInTown);
        new PlayerBot(this).PlayUntil(() => Game.Synchronizer.IsInTown && IsTownAtRest);
        Assert.Equal(before, Purse);
    }

    [Fact]
    public void Whoever_declines_the_best_booster_plays_again_without_it()
    {
        Lose();
        Press("ui_m3_give_up");
        State.Player.EnergyState.ChangeEnergy(1, false);
        var before = Purse;
        Press("ui_exit_replay");
        WaitUntil(() => FindButton("ui_take") != null);
        // Escape turns the offer of the booster down, and the window with the play key must follow
        // all the same.
        Type(Key.Escape);
        Press("ui_play");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        // Neither a coin nor a life is gone, and the new try has not begun to count turns.
        Assert.Equal((before, 0), (Purse, Rules.CurrentTurn));
    }

    /// <summary>
    /// Without a booster in stock, 70 of the 100 coins buy one; with one in stock, the 30 coins
    /// stay untouched. Both rows therefore end with 30 coins and one booster.
    /// </summary>
    [Theory, InlineData(0, 100), InlineData(1, 30)]
    public void Whoever_plays_for_the_last_life_is_offered_the_best_booster(int boughtSinceTheStart, int coins)
    {
        Lose();
        Press("ui_m3_give_up");
        State.Player.EnergyState.ChangeEnergy(1, false);
        (State.Player.PremiumCurrency, State.Player.SecondStartingBonusCount) = (coins, boughtSinceTheStart);
        Press("ui_exit_replay");
        Press("ui_take"); // a star for 70 coins, unless there is one
        Press("ui_play");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        // Life and booster are both still there when the level is ready; the first move takes
        // them.
        Assert.Equal((30, 1, 1), (Purse.Coins, Purse.Lives, State.Player.SecondStartingBonusCount));
        Move();
        Assert.Equal((0, 0), (Purse.Lives, State.Player.SecondStartingBonusCount));

        // No life is left: the way leads to the town, and there to a rest.
        Press("ui_m3_give_up");
        WaitUntil(() => PlayedLevel.FindKey(Game.Scene, "ui_m3_to_town") != null);
        Assert.Null(PlayedLevel.FindKey(Game.Scene, "ui_exit_replay"));
        Press("ui_m3_to_town");
        // Just enough for the refill, which costs 90 coins and brings five lives.
        State.Player.PremiumCurrency = 90;
        Press("ui_lives_refill");
        Press("ui_ok");
        WaitUntil(() => TouchLocker.IsOpen);
        Assert.Equal((0, 5), Purse);
    }

    /// <param name="lives">0 stands for endless ones, which run out in the middle of the level.</param>
    [Theory]
    [InlineData(QuestType.PlayLine, 5, false, "ui_exit_free", true, "ui_exit_free")]
    [InlineData(QuestType.PlayLine, 5, true, "ui_exit_life", true, "ui_exit_free")]
    [InlineData(QuestType.PlayLine, 1, true, "ui_exit_last", false, "ui_exit_life")]
    [InlineData(QuestType.PlayLine, 0, true, "ui_exit_free", true, "ui_exit_free")]
    [InlineData(QuestType.GameEvent, 5, true, "ui_m3_event_warning_life", false, "ui_m3_event_warning")]
    [InlineData(QuestType.GameEvent, 1, true, "ui_exit_last", false, "ui_m3_give_up_life")]
    [InlineData(QuestType.GameEvent, 0, true, "ui_m3_event_warning", false, "ui_m3_event_warning")]
    public void The_pause_says_what_leaving_costs_and_offers_a_replay_only_with_a_life(
        QuestType type, int lives, bool hasMoved, string says, bool offersReplay, string saysWithAnotherLife)
    {
        Start();
        Begin(type, lives);
        if (hasMoved) Move();
        WaitUntil(() => Rules.IsReady);
        // Two minutes outlast the endless lives that Begin grants, so a row with 0 lives shows
        // that what counts is how the level was begun.
        Skip(TimeSpan.FromSeconds(120));
        Type(Key.Escape);
        WaitUntil(() => FindButton("ui_exit_leave") != null);
        Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text(says)));
        Assert.Equal(offersReplay, FindButton("ui_exit_replay") != null);

        // The window stays open meanwhile, so its words and its replay button have to follow the
        // lives while it is shown.
        Skip(TimeSpan.FromSeconds(GameConfig.LifeRestoreTime)); // the pause lasts until a life has come back
        Advance();
        Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text(saysWithAnotherLife)));
        // With a life back, PlayLine offers a replay in each row, also where it did not before; an
        // event never does.
        Assert.Equal(type == QuestType.PlayLine, FindButton("ui_exit_replay") != null);
    }

    /// <summary>A long level; behind the first one of its chain, if it belongs to one and no other is asked for.</summary>
    void Begin(QuestType type, int lives, int stage = 2)
    {
        State.Player.EnergyState.ChangeEnergy(lives, false);
        // Endless lives come on top of a count of 0, so the order matters: first the count is set,
        // then they begin.
        if (lives == 0) State.Player.EnergyState.OnEnergyInfinity(60);
        Clicker.ShortenLevel(Files, turns: 9, quantity: 500);
        // PlayLine is no chain, so its index is 0 whatever stage is asked for.
        Levels.InitFromTown(new() { LevelPath = "1", QuestType = type, LevelIndex = type == QuestType.PlayLine ? 0 : stage });
        Game.Synchronizer.SwitchToMatch3();
        Press("ui_play");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
    }

    /// <summary>Closing the window of the program: the first time after a move it asks, the second time it closes.</summary>
    [Theory]
    [InlineData(QuestType.PlayLine, 5, "ui_exit_life", "ui_level_quit")]
    [InlineData(QuestType.GameEvent, 5, "ui_m3_event_warning_life", "ui_level_quit_both")]
    [InlineData(QuestType.GameEvent, 0, "ui_m3_event_warning", "ui_level_quit_chain")]
    [InlineData(QuestType.GameEvent, 1, "ui_exit_last", "ui_level_quit")]
    [InlineData(QuestType.PlayLine, 0, null, null)]
    public void Who_would_lose_something_by_closing_the_game_is_asked_once_and_the_next_start_says_what_it_was(
        QuestType type, int lives, string? question, string? later)
    {
        Start();
        Begin(type, lives);
        // Before the first move nothing is at stake, so the game closes without a question.
        Assert.True(Game.MayClose());
        Move();
        Skip(TimeSpan.FromSeconds(120));
        if (question != null)
        {
            Assert.False(Game.MayClose());
            WaitUntil(() => FindButton("ui_settings_quit") != null);
            Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text(question)));
            // The second request counts as an answer only when some time has passed since the
            // question.
            Pass(1);
        }
        Assert.True(Game.MayClose());
        Restart();
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(later == null ? [] : [Terms.Text(later)], Told);
        // The first start has told the loss and thereby settled it; a second one must be silent.
        Restart();
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(Told);
    }

    /// <summary>Nobody is there to note it when the power fails. The stages that were won before stay.</summary>
    /// <param name="lives">0 stands for endless ones.</param>
    [Theory]
    [InlineData(QuestType.PlayLine, 5, 0, true)]
    [InlineData(QuestType.GameEvent, 5, 0, true)]
    [InlineData(QuestType.PlayLine, 0, 0, false)]
    [InlineData(QuestType.PlayLine, 5, GameConfig.LifeRestoreTime + 1, false)]
    public void A_game_that_was_killed_says_what_it_cost_while_that_is_missing(QuestType type, int lives, int away, bool isTold)
    {
        Start();
        Begin(type, lives);
        Move();
        // After more than LifeRestoreTime the life has come back, so nothing is missing and
        // nothing is told.
        CutOff(TimeSpan.FromSeconds(away));
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(isTold ? [Terms.Text("ui_level_quit")] : [], Told);
        CutOff();
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(Told);
    }

    [Fact]
    public void A_level_that_was_given_up_has_been_paid_for_when_the_game_is_killed()
    {
        Lose();
        Press("ui_m3_give_up");
        Press("ui_exit_replay");
        WaitUntil(() => FindButton("ui_play") != null);
        CutOff();
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(Told);
        // The life is gone but was taken when the player gave up, so the start after the cut has
        // no news of it.
        Assert.False(State.Player.EnergyState.IsEnergyFull);
    }

    /// <summary>
    /// A query that is run at each use, so it shows the alerts of the present start even after
    /// Restart or CutOff.
    /// </summary>
    static IEnumerable<string> Told => AlertMessage.All.SelectMany(alert => alert.GetInChildren<Label>()).Select(label => label.Text);

    [Fact]
    public void A_fault_of_the_program_is_not_held_against_the_player()
    {
        Start();
        Begin(QuestType.GameEvent, lives: 5);
        Move();
        // An end that is not orderly clears the level of blame, so the cut that follows costs
        // neither a life nor a message.
        Game.Quit(isOrderly: false);
        CutOff();
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(Told);
        Assert.True(State.Player.EnergyState.IsEnergyFull);
    }

    [Fact]
    public void A_level_that_was_lost_and_then_won_has_not_been_broken_off()
    {
        Lose();
        Press("ui_m3_give_up");
        Press("ui_exit_replay");
        Press("ui_play");
        Move();
        Rules.ForceWinMatchGame();
        WaitUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        // The win has settled the level, so the request is granted at once although a move was
        // made.
        Assert.True(Game.MayClose());
        Restart();
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(Told);
    }

    [Fact]
    public void Out_of_moves_the_first_close_points_at_what_giving_up_costs()
    {
        Lose();
        WaitUntil(() => FindButton("ui_m3_give_up") != null);
        // No new question appears here: the window for a level without moves is already open and
        // now names the price itself.
        Assert.False(Game.MayClose());
        Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text("ui_m3_give_up_life")));
        Skip(TimeSpan.FromSeconds(GameConfig.LifeRestoreTime + 1));
        Advance();
        // The life that has come back changes the words while the window stays open.
        Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text("ui_m3_give_up_free")));
    }

    [Theory]
    [InlineData(QuestType.PlayLine, false, false)]
    [InlineData(QuestType.PlayLine, true, false)]
    [InlineData(QuestType.PlayLine, false, true)]
    [InlineData(QuestType.GameEvent, false, false)]
    public void Neither_a_double_click_nor_a_pause_answers_whether_to_close_the_game(QuestType type, bool isPaused, bool isLost)
    {
        if (isLost) Lose();
        else
        {
            Start();
            Begin(type, lives: 5);
            Move();
        }
        WaitUntil(() => isLost ? FindButton("ui_m3_give_up") != null : Rules.IsReady);
        if (isPaused) Type(Key.Escape);
        WaitUntil(() => !isPaused || FindButton("ui_continue") != null);
        Assert.False(Game.MayClose());
        Pass(0.3);
        // Only 0.3 seconds after the question this is taken for a double click and refused; after
        // one more second the same request is granted.
        Assert.False(Game.MayClose());
        Pass(1);
        Assert.True(Game.MayClose());
        // A lost level has no button to stay with, so the rest does not apply to it.
        if (isLost) return;
        Press(type == QuestType.GameEvent ? "ui_m3_stay" : "ui_continue");
        Assert.False(Game.MayClose()); // who has just said that they stay is asked anew
    }

    [Fact]
    public void Who_leaves_a_level_when_closing_the_game_leaves_the_game_but_not_after_another_thought()
    {
        var desktop = new Desk();
        OwnPorts = ports => ports with { Desktop = desktop };
        Start();
        BeginLongLevel();
        Move();
        WaitUntil(() => Rules.IsReady);
        Game.MayClose();
        // Going on takes back the wish to close the game, so leaving the level later has to lead
        // to the town and not out of the program.
        Press("ui_continue");
        WaitUntilNoHolds();
        Type(Key.Escape);
        Press("ui_exit_leave");
        WaitUntil(() => Screen == null && IsTownAtRest);
        Assert.False(desktop.HasQuit);

        BeginLongLevel();
        Move();
        Game.MayClose();
        Press("ui_settings_quit");
        // Once the player has chosen to quit, MayClose must agree without asking again, or the
        // window of the program could not close.
        Assert.True(desktop.HasQuit && Game.MayClose());
    }

    /// <summary>What a level still asks or tells must not lie over the next one.</summary>
    /// <param name="duringLastMove">The player wants to close the game while the last move is under way; else they begin anew in the middle of it.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void No_window_of_a_lost_level_is_left_in_the_next_try(bool duringLastMove)
    {
        Start();
        BeginLongLevel();
        Move();
        if (duringLastMove)
        {
            Assert.False(Game.MayClose());
            // The moves run out while the question about closing is still open, so two windows of
            // the same level compete.
            End();
            Press("ui_m3_give_up");
            Press("ui_exit_replay");
        }
        else
        {
            WaitUntil(() => Rules.IsReady);
            Type(Key.Escape);
            Press("ui_exit_replay");
            // Here the old level runs out of moves after the player has asked for a new try, and
            // its window must not appear any more.
            End();
        }
        Press("ui_play");
        // A window left over from the first try would keep the touch lock closed, and the wait
        // would fail.
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen, patience: 5);

        void End()
        {
            Rules.GiveUpTurns();
            Rules.Continue();
        }
    }

    [Fact]
    public void Who_closes_the_game_over_the_pause_of_an_event_and_stays_can_still_leave_for_the_town()
    {
        var desktop = new Desk();
        OwnPorts = ports => ports with { Desktop = desktop };
        Start();
        Begin(QuestType.GameEvent, lives: 5);
        Move();
        WaitUntil(() => Rules.IsReady);
        Type(Key.Escape);
        WaitUntil(() => FindButton("ui_exit_leave") != null);
        Assert.False(Game.MayClose());
        Press("ui_m3_stay");
        WaitUntilNoHolds();
        Type(Key.Escape);
        // The first press leaves the pause and brings the warning about the chain; the second
        // confirms it.
        Press("ui_exit_leave");
        Press("ui_exit_leave");
        // Either outcome ends the wait, so a game that quits by mistake fails at the assertion
        // below and not by running out of time.
        WaitUntil(() => desktop.HasQuit || Screen == null && IsTownAtRest);
        Assert.False(desktop.HasQuit);
    }

    [Fact]
    public void Who_is_asked_over_a_shop_whether_to_close_the_game_and_starts_the_level_again_leaves_the_shop()
    {
        Lose();
        // Without a coin the button for more moves opens the shop, over which the question is then
        // asked.
        State.Player.PremiumCurrency = 0;
        Press("ui_m3_play_on");
        WaitUntil(() => FindButton("ui_no_coins_shop") != null);
        Assert.False(Game.MayClose());
        Press("ui_exit_replay");
        Press("ui_play");
        WaitUntilNoHolds();
        Assert.Equal(0, Rules.CurrentTurn);
    }

    /// <summary>
    /// Quitting is only noted here, so a test can go on after the game has asked for it.
    /// </summary>
    sealed class Desk : IDesktop
    {
        public bool HasQuit { get; private set; }
        public bool IsFullScreen { get; set; }
        public void Quit() => HasQuit = true;
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_pack_of_hammers_holds_three_and_is_the_only_one_sold_during_a_level(bool asksForAnother)
    {
        Start();
        // A pack costs 120 coins: of the 125 set below, 5 remain, and the hammers go from 0 to 3.
        BeginLongLevel();
        (State.Player.BombBonusCount, State.Player.PremiumCurrency) = (0, 125);
        var hammer = Screen!.Hud.Place(TutorialGameStepElementHighlightedObjectType.BombBonus)!.Value;
        if (!asksForAnother) Click(new(hammer.MidX, hammer.MidY));
        else
        {
            // A request for another bonus is reported as an error, yet the window that opens still
            // sells the hammers.
            Errors.Expect("unknown bonus");
            Rules.BonusController.ShowAddBonusWindow(BonusController.BonusType.SwapBonus);
        }
        Press("ui_buy");
        WaitUntil(() => TouchLocker.IsOpen);
        Assert.Equal((3, 5), (State.Player.BombBonusCount, Purse.Coins));
    }

    [Fact]
    public void A_starting_booster_that_is_bought_is_chosen_and_comes_along()
    {
        Start();
        Clicker.ShortenLevel(Files, turns: 9, quantity: 500);
        (State.Player.SecondStartingBonusCount, State.Player.PremiumCurrency) = (0, 175);
        Click(Game.Hud.PlayKey);
        ClickNamed(nameof(Match3StartingBonusType.Star));
        Press("ui_buy");
        Press("ui_play");
        Move();
        // The pack of three cost 170 coins, and the first move has used one of them, although the
        // player never chose it by hand after buying.
        Assert.Equal((2, 5), (State.Player.SecondStartingBonusCount, Purse.Coins));

        int third = State.Player.ThirdStartingBonusCount;
        // A number outside the enum must not be taken for the last booster; neither this call nor
        // the next may change its count.
        Rules.Player.TakeStartingBonus((Match3StartingBonusType)3); // there is no such booster
        new Match3PurchaseableBonusItem((Match3PurchaseableBonusType)4, CountInPack: 1, Price: 0).IncrementInState();
        Assert.Equal(third, State.Player.ThirdStartingBonusCount);
        // Nine turns less the one played: the counter has to get to 8 by itself within a short
        // time.
        WaitUntil(() => Screen!.Node.GetInChildren<TurnUIFormatter>().Single().Node.Get<GainCounter>()!.Shown == 8, patience: 2);
    }

    [Fact]
    public void Leaving_a_chain_from_the_pause_is_warned_of_and_costs_a_life()
    {
        Start();
        Clicker.ShortenLevel(Files, turns: 9, quantity: 500);
        Levels.InitFromTown(new() { LevelPath = "1", QuestType = QuestType.GameEvent, LevelIndex = 2 });
        Game.Synchronizer.SwitchToMatch3();
        Press("ui_play");
        Move();
        WaitUntil(() => Rules.IsReady);
        Type(Key.Escape);
        Press("ui_exit_leave");
        // Leaving a chain takes two steps: the first press only brings the warning, which has a
        // button to stay.
        WaitUntil(() => FindButton("ui_m3_stay") != null);
        Press("ui_exit_leave");
        WaitUntil(() => Screen == null && TouchLocker.IsOpen);
        Assert.Equal(4, Purse.Lives);
    }

    [Fact]
    public void A_level_that_belongs_to_nothing_can_be_left_after_a_move_but_not_begun_anew()
    {
        Start();
        Clicker.ShortenLevel(Files, turns: 9, quantity: 500);
        Levels.InitFromTown(new() { LevelPath = "1", QuestType = QuestType.None });
        Game.Synchronizer.SwitchToMatch3();
        Press("ui_play");
        Move();
        WaitUntil(() => Rules.IsReady);
        Type(Key.Escape);
        WaitUntil(() => FindButton("ui_exit_leave") != null);
        // Without a quest there is nothing to begin anew from, but the life is still charged for
        // the move.
        Assert.Null(FindButton("ui_exit_replay"));
        Press("ui_exit_leave");
        WaitUntil(() => Screen == null && TouchLocker.IsOpen);
        Assert.Equal(4, Purse.Lives);
    }

    /// <summary>
    /// Reports that notifications are allowed, which the question about reminders needs, and sends
    /// none.
    /// </summary>
    sealed class Device : INotifications
    {
        public bool IsAllowed => true;
        public void Show(int id, TimeSpan delay, string title, string message, bool isLoud) { }
        public void Cancel(int id) { }
        public void ClearShown() { }
    }

    [Fact]
    public void After_the_prizes_of_the_sixth_level_the_player_chooses_reminders_and_is_thanked()
    {
        OwnPorts = ports => ports with { Notifications = new Device() };
        Start();
        Levels.InitFromTown(new() { LevelPath = "6", Number = 6, Stars = 1, QuestType = QuestType.PlayLine });
        Game.Synchronizer.SwitchToMatch3();
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        Press("level_x", 7);
        WaitUntil(() => FindButton("ui_m3_push_no") != null);
        // Read when the question is open, so the 200 coins below are the thanks for the choice and
        // not part of the level's prizes.
        int coins = Purse.Coins;
        DeviceSettings.AreRemindersMuted = true; // by an earlier profile on this computer
        Press("ui_ok"); // grey while all switches are off
        Assert.False(State.Player.GamePush.IsSettingsOn);
        // The last switch is the one for gifts; the one for lives stays off, and one switch is
        // enough for the key to work.
        Click(DialogsManager.Get<M3LocalPushWindow>().Page.GetInChildren<UISimpleToggle>().Last());
        Press("ui_ok");
        WaitUntil(() => DialogsManager.IsWindowActive("M3GameTaskWindow") && Levels.Entry.Number == 7);
        Assert.True(State.Player.GamePush is { IsSettingsOn: true, IsGiftPushOn: true, IsLifePushOn: false });
        Assert.False(DeviceSettings.AreRemindersMuted);
        Assert.Equal(coins + 200, Purse.Coins);
    }

    [Fact]
    public void The_suitcase_opens_on_a_bright_town_after_the_question_about_reminders()
    {
        OwnPorts = ports => ports with { Notifications = new Device() };
        Start();
        Levels.InitFromTown(new() { LevelPath = "6", Number = 6, Stars = 1, QuestType = QuestType.PlayLine, ShowExitToTownButton = true });
        Game.Synchronizer.SwitchToMatch3();
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        Press("ui_tap_to_continue");
        WaitUntil(() => FindButton("ui_m3_push_no") != null);
        Press("ui_m3_push_no");
        WaitUntil(() => Screen == null);
        // No darkening from the windows before may be left over the town.
        Assert.Equal(0, TouchLocker.Night);
    }

    [Fact]
    public void The_hand_cursor_shows_over_a_tile_and_over_a_house_but_not_beside_them()
    {
        Start(Profiles.AtLevel(10));
        // A point at the upper edge of the screen, away from the tiles.
        var beside = new Vector2(640, 2);
        var fountain = Game.Town.Map.Objects.FindExistingObject("b_fountain")!;
        Game.Town.Camera.Look(3, fountain.Middle);
        Pass(1);
        Assert.True(IsHandAt(PointOn(fountain)!.Value));
        // The bot stops as soon as the board is ready, so the lesson is still open when the cursor
        // is checked first.
        new PlayerBot(this) { IsQuick = false }.PlayUntil(() => Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
        var tile = Screen!.Centre(Rules.PossibleMatchController.Moves()[0].From);
        Assert.Equal((true, true), (IsHandAt(tile), IsHandAt(beside))); // the lesson takes a click anywhere
        Press("match3.skip.all.tutorial");
        Pass(1);
        Assert.Equal((true, false), (IsHandAt(tile), IsHandAt(beside)));

        // The pointer is moved and one step of the game run before asking, as the answer is worked
        // out for the new place only then.
        bool IsHandAt(Vector2 at)
        {
            Hover(at);
            Advance();
            return Scene.Input.IsOverClickable;
        }
    }

    [Fact]
    public void A_level_without_points_has_no_dust_counter_over_its_reward()
    {
        // Swapping c1 and d1 turns "r r b r" into "r r r b", which meets the goal of three reds
        // with a single move.
        var text = SparkVale.Levels.LevelText.Read("moves: 5\npoints: off\ncolours: red, blue, green\ngoals: 3 red\nboard:\n  r r b r");
        using var level = new PlayedLevel(text);
        level.Click(level["c1"]);
        level.Click(level["d1"]);
        level.WaitUntil(() => level.FindButton("ui_tap_to_continue") != null);
        // The window may hold counters that are not shown, so only those awake are looked at.
        var shown = level.Scene.Get(Layer.Windows).GetInChildren<BalanceCounter>().Where(counter => counter.IsAwake)
            .Select(counter => counter.Target);
        Assert.Equal((true, false), (shown.Contains(RewardBase.Target.Stars), shown.Contains(RewardBase.Target.Dust)));
    }

    /// <summary>
    /// Starts from the play key in the town, unlike Begin, and leaves the lives as they are. The
    /// 500 pieces cannot be had in nine turns, so the level never ends in a win by chance.
    /// </summary>
    void BeginLongLevel()
    {
        Clicker.ShortenLevel(Files, turns: 9, quantity: 500);
        Click(Game.Hud.PlayKey);
        Press("ui_play");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
    }

    [Fact]
    public void Who_buys_lives_to_play_plays()
    {
        Start();
        State.Player.EnergyState.ChangeEnergy(0, false);
        Click(Game.Hud.PlayKey);
        Press("ui_lives_refill");
        // The refill must lead back to the window of the level, with no second click on the play
        // key in the town.
        Press("ui_play");
        WaitUntil(() => Rules.IsReady);
    }

    /// <summary>In the first stage and with the last life no progress goes, and endless lives that have run out since have cost none.</summary>
    [Theory]
    [InlineData(QuestType.GameEvent, 1, 2, "ui_m3_give_up_last")]
    [InlineData(QuestType.GameEvent, 5, 1, "ui_m3_give_up_life")]
    [InlineData(QuestType.PlayLine, 0, 0, null)]
    public void Nobody_is_threatened_with_a_loss_that_does_not_come(QuestType type, int lives, int stage, string? warning)
    {
        Start();
        Begin(type, lives, stage);
        Move();
        Rules.GiveUpTurns();
        Rules.Continue();
        Skip(TimeSpan.FromSeconds(120));
        Press("ui_m3_give_up");
        // Without a warning, giving up goes straight on to the window for a new try; otherwise a
        // second button has to confirm it.
        if (warning == null) Press("ui_play");
        else
        {
            Game.Advance(1);
            Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text(warning)));
            Press("ui_m3_give_up_sure");
            WaitUntil(() => Levels.Level == null);
        }
        // The rows with a warning lose one life, 1 to 0 and 5 to 4, while endless lives leave the
        // player with all five.
        Assert.Equal(warning == null ? 5 : lives - 1, Purse.Lives);
    }

    [Fact]
    public void A_chain_of_levels_is_given_up_only_on_the_second_word()
    {
        Lose(QuestType.GameEvent);
        Press("ui_m3_give_up");
        Pass(0.9);
        Assert.Null(FindButton("ui_m3_give_up_sure")); // nobody clicks a warning away that they have not seen
        foreach (string term in (string[])["ui_m3_event_warning_life", "ui_m3_offer_only_moves"])
            Assert.True(Clickable.Says(Scene.Get(Layer.Windows), Terms.Text(term)));
        Press("ui_m3_give_up_sure");
        WaitUntil(() => Levels.Level == null && TouchLocker.IsOpen);
        Assert.Equal(4, Purse.Lives);
    }

    [Fact]
    public void A_booster_is_introduced_three_times_and_given_once()
    {
        Start(Profiles.AfterIntro);
        Clicker.ShortenLevel(Context.Current.Get<IFiles>(), turns: 1, quantity: 500, BonusActivityModel.BonusType.SecondIntroductoryBonus);
        // The first time is counted with the present, the others when the player leaves.
        foreach (int times in (int[])[1, 1, 2, 3])
        {
            Click(Game.Hud.PlayKey);
            WaitUntil(() => PlayedLevel.FindKey(Game.Scene, "ui_play") != null);
            // The booster stays at 3 each time, so it was given once. The shown count is 1 at the
            // first opening and still 1 at the second, since the first leaving adds nothing; each
            // later leaving adds one.
            Assert.Equal((3, times), (State.Player.SecondStartingBonusCount, State.Player.SecondStartingBonusTutorialShownCount));
            Hands.Type(Key.Escape);
            WaitUntil(() => Levels.Level == null && TouchLocker.IsOpen);
        }
    }

    [Fact]
    public void The_hint_about_a_booster_waits_for_a_click_also_when_the_level_is_played_again()
    {
        Start(Profiles.AfterIntro);
        Clicker.ShortenLevel(Context.Current.Get<IFiles>(), turns: 1, quantity: 500, BonusActivityModel.BonusType.SecondIntroductoryBonus);
        // One introduction is already behind the player, so the present is not due and the hint
        // alone is tested.
        State.Player.SecondStartingBonusTutorialShownCount = 1;
        Click(Game.Hud.PlayKey);
        Press("ui_play");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        Type(Key.Escape);
        Press("ui_exit_replay");
        var arrow = TutorialOverlay.Instance.Arrow;
        WaitUntil(() => arrow is { IsRunning: true, Box.IsEmpty: false });
        // Showing the arrow does not count yet, nor did leaving the first try; only the click on a
        // booster raises it to 2 and stops the arrow.
        Assert.Equal(1, State.Player.SecondStartingBonusTutorialShownCount);
        ClickNamed(nameof(Match3StartingBonusType.Lightnings)); // any of them will do
        Assert.Equal((2, false), (State.Player.SecondStartingBonusTutorialShownCount, arrow.IsRunning));
    }

    [Fact]
    public void Whatever_is_clicked_in_whatever_order_the_game_goes_on()
    {
        // A fixed seed gives the same clicks in each run, so a failure can be repeated. One
        // clicker serves all 40 storms of 30 clicks, 1200 in all, and each storm goes on from
        // where the last one ended.
        using var clicker = new Clicker(seed: 1);
        for (int storm = 0; storm < 40; storm++) clicker.Storm(clicks: 30);
    }
}
