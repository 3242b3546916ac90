/*
 * Plays whole levels on small drawn boards and checks the order of windows, lives, results and
 * analytics, along with boosters, lessons and the end of a level. One Player stands in for
 * windows, profile and watcher and writes what it is asked into a single log, so the order between
 * them can be compared. Start opens a game and confirms the goals; tests then act through Swipe,
 * Use or clicks and press the button of the latest window with OnOK. The test framework makes a
 * new instance for each test, so log, lives and learnt terms last for one test but are shared by
 * all games started in it.
 */
using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>The course of a level, as windows and profile see it.</summary>
public sealed class LevelTests
{
    /// <summary>Writes down what the level asks for; the player answers when the test does.</summary>
    sealed class Player : IDialogAdapter, IPlayerAdapter, ITestAdapter
    {
        public readonly List<string> Log = [];
        public readonly List<Table> Events = [];
        /// <summary>
        /// The button of the window shown last. Each Show overwrites it, and it is null after a
        /// window that has nothing to confirm, so a test has to press it before the next window
        /// comes.
        /// </summary>
        public Action? OnOK;

        /// <summary>Whose turns it watches.</summary>
        public GameController? Watched;

        /// <summary>
        /// Outlives a single game, which is how a second Start in the same test meets a player who
        /// has seen the lesson.
        /// </summary>
        readonly HashSet<string> learnt = [];
        int lives = 5;

        public AnalyticsAdapter Analytics { get; }

        /// <summary>
        /// Made in the constructor because the callback uses Events, which a field initializer may
        /// not do.
        /// </summary>
        public Player() => Analytics = new((level, data) => Events.Add(data));

        public void ShowStartTargetsInfoDialog(Action onOK) => Show("goals", onOK);
        public void ShowWinGameDialog(Action onOK) => Show("won", onOK);
        public void ShowLoseGameDialog() => Show("lost", null);
        public void ShowFinalDialog(Action onOK) => Show("reward", onOK);
        public void ShowBonusStoreDialog(BonusController.BonusType type) => Show($"shop {type}", null);
        public void HideAllWindows() { }

        public int BombBonusCount { get; set; } = 1;
        public bool IsEnergyInfinity => false;
        public bool IsLifeMissing => lives < 5;
        public bool IsLifeCounted => true;
        public int GetGameLife() => lives;

        /// <summary>
        /// A positive amount takes lives away: 1 turns 5 into 4 and logs "life -1", and -1 gives it
        /// back as "life 1".
        /// </summary>
        public void ChangeGameLife(int amount)
        {
            lives -= amount;
            Log.Add($"life {-amount}");
        }
        public int GetStartingBonusCount(Match3StartingBonusType type) => 2;
        public void TakeStartingBonus(Match3StartingBonusType type) => Log.Add($"{type} -1");
        public bool HasLearnt(string term) => learnt.Contains(term);
        public void Learn(string term) => learnt.Add(term);
        public void SendLevelResult(LevelResult result, QuestType questType, int usedLives, string eventId) =>
            Log.Add($"result {result.Result}, stars {result.StarCount}, lives {usedLives}");
        public void BackToTown() => Log.Add("town");

        public void OnLevelInit() => Log.Add("built");
        public void StarBonusInit() => Log.Add("boosters");
        public void OnLevelStart() => Log.Add("start");
        /// <summary>
        /// Asks the match logic at the moment of the call, so the log shows whether the turn was
        /// reported too early, while chips were still being worked on.
        /// </summary>
        public void OnTurnFinish() => Log.Add(Watched!.MatchLogic.IsActive ? "in a turn" : "turn");
        public void OnLevelComplite() => Log.Add("finale");
        public void OnLevelFinish() => Log.Add("finish");

        void Show(string window, Action? onOK)
        {
            Log.Add(window);
            OnOK = onOK;
        }
    }

    /// <summary>
    /// Columns are a to f from the left and rows 1 to 3 from the bottom. Moving the blue chip of d2
    /// left to c2 makes b b b in a2 to c2, which meets the goal of 3 blue with the first of two
    /// moves. Many tests replace parts of this text, so a change to its wording can make a Replace
    /// miss without notice.
    /// </summary>
    const string Board = """
        moves: 2
        colours: blue, green, red, yellow, black, white
        goals: 3 blue
        boosters: hammer
        board:
          r g r g r g
          b b r b g y
          g r g r y k
        """;

    readonly Player player = new();

    GameController Start(string text, params BonusSettings[] bonuses) => Start(LevelText.Read(text), bonuses);

    /// <summary>
    /// The bonuses are set after Open and before the goals are confirmed, as the level begins with
    /// that button. The fixed seed keeps the drops the same from run to run.
    /// </summary>
    GameController Start(GameFieldDescription level, params BonusSettings[] bonuses)
    {
        var game = new GameController(new() { LevelPath = "7", Stars = 2 }, level, new InstantStage(), player, player, seed: 3);
        game.Open();
        game.IntroductoryBonusesController.SetBonuses(bonuses);
        player.OnOK!();
        return game;
    }

    /// <summary>
    /// Plays press, drag and release on one cell. Up and right are steps of one cell, so 0 and -1
    /// drag to the left; the release clears the selection for the next input.
    /// </summary>
    static void Swipe(GameController game, string from, int up, int right)
    {
        game.SwapElementsController.SelectedCell = Cell(game, from);
        game.SwapElementsController.Drag(60 * right, 60 * up);
        game.SwapElementsController.SelectedCell = null;
    }

    /// <summary>
    /// Needs a board that still has a move: the index throws on an empty list.
    /// </summary>
    static void MakeAnyMove(GameController game)
    {
        var (from, to) = game.PossibleMatchController.Moves()[0];
        game.SwapElementsController.DetectClick(from);
        game.SwapElementsController.DetectClick(to);
    }

    /// <summary>
    /// The booster has to be active before the clicks, or they would count as an ordinary choice of
    /// chips. A hammer takes one place, a free swap two.
    /// </summary>
    static void Use(GameController game, BonusBase booster, params string[] places)
    {
        booster.Activate();
        foreach (string place in places) game.SwapElementsController.DetectClick(Cell(game, place));
    }

    /// <summary>
    /// Turns a place into row and column: "d2" gives row 1 and column 3.
    /// </summary>
    static CellView Cell(GameController game, string place) => game.GameFieldController.GetCellView(place[1] - '1', place[0] - 'a')!;

    [Fact]
    public void A_won_level_gives_back_its_life_at_once_and_its_reward_at_the_end()
    {
        var game = Start(Board);
        Swipe(game, "d2", 0, -1);
        // The life goes with the first move and comes back with the win, before the window shows.
        // The result is sent already here, so a player who closes the game now keeps the win.
        Assert.Equal(["goals", "life -1", "result 1, stars 2, lives 0", "life 1", "won"], player.Log);
        player.OnOK!();
        Assert.Equal("reward", player.Log[^1]);
        Assert.True(game.ScoreController.Points > 0, "The move that was left has become a super chip");
        player.OnOK!();
        // The result is sent a second time when the reward is confirmed, before the way back to
        // town.
        Assert.Equal(["result 1, stars 2, lives 0", "town"], player.Log[^2..]);

        // Each event is a table with one key, its name, so the joined keys give the order of the
        // events.
        Assert.Equal(["StartGame", "CompleteTargets", "FinishGame"], player.Events.SelectMany(data => data.Keys));
        var complete = player.Events[1].Get<Table>("CompleteTargets")!;
        Assert.Equal((1, 3), (complete.GetInt("TurnCount"), complete.Get<Table>("ElementsCount")!.GetInt("Color6_Blue")));
        Assert.Equal("Color6:Blue", complete.Get<Table>("FirstTarget")!.GetText("Target"));
    }

    /// <summary>
    /// The swap puts the special chip between two green ones, g then the chip then g, so no three
    /// stand in a row and the goal is met by its effect alone. The log must still show the life
    /// taken before it is given back.
    /// </summary>
    [Theory]
    [InlineData("h g g r y k")]
    [InlineData("* g g r y k")]
    public void The_life_comes_back_also_when_the_first_move_wins_without_a_match(string row)
    {
        var game = Start(Board.Replace("g r g r y k", row).Replace("3 blue", "1 green"));
        Swipe(game, "a1", 0, 1);
        Assert.Equal(["goals", "life -1", "result 1, stars 2, lives 0", "life 1", "won"], player.Log);
    }

    [Fact]
    public void The_counter_counts_the_moves_down_as_they_are_made_and_as_they_become_super_chips()
    {
        var game = Start(Board.Replace("moves: 2", "moves: 4"));
        List<int> shown = [];
        // Added after Start, so only changes during play are noted: 3 for the swap, then 2, 1 and
        // 0 as the three remaining moves are turned into chips.
        game.OnTurnAction += shown.Add;
        Swipe(game, "d2", 0, -1);
        player.OnOK!();
        Assert.Equal([3, 2, 1, 0], shown);
    }

    [Fact]
    public void A_forced_win_leaves_no_moves_to_spend()
    {
        var game = Start(Board);
        game.ForceWinMatchGame();
        Assert.Equal(("won", 0), (player.Log[^1], game.TurnsLeftLogic));
        // The report counts both moves of the level as used, though none was made.
        Assert.Equal(2, player.Events[^1].Get<Table>("CompleteTargets")!.GetInt("TurnCount"));
    }

    [Fact]
    public void Out_of_moves_the_player_buys_some_or_goes()
    {
        // The goal of 500 is out of reach with two moves, so the level has to be lost.
        var game = Start(Board.Replace("3 blue", "500 blue"));
        for (int i = 0; game.State == GameState.Playing; i++)
        {
            // Also ends the loop: if a swap cost nothing, the game would stay in Playing and the
            // test would never finish.
            Assert.True(i < 2, "Each swap costs a move");
            MakeAnyMove(game);
        }
        Assert.Equal("lost", player.Log[^1]);
        Assert.True(player.Events[^1].Has("FailGame_0"));
        game.BuyTurns(5, first: true);
        Assert.Equal((GameState.Playing, 5), (game.State, game.TurnsLeftLogic));
        // The first purchase also puts a ring chip on the board.
        Assert.Contains(game.GameFieldController.Cells, cell => cell.Element is GameElementSuper { SuperElementType: SuperElementType.FireRing });
        // The life went with the first move and the way to town is taken once, so repeated calls
        // must add nothing. The last three log entries show it: no "life -1" after "lost", and one
        // result.
        game.DecrementPlayerEnergy();
        game.DecrementPlayerEnergy();
        game.OnBackToTownClick();
        game.OnBackToTownClick();
        Assert.Equal(["lost", "result 0, stars 2, lives 1", "town"], player.Log[^3..]);
    }

    [Fact]
    public void A_program_that_ends_in_the_middle_leaves_a_result()
    {
        Start(Board).Quit();
        // Before the first move no life has been used, so the result says lives 0; after one move
        // it says 1. The goal is raised for the second game because the same swipe would win the
        // first.
        Assert.Equal("result 0, stars 2, lives 0", player.Log[^1]);
        var game = Start(Board.Replace("3 blue", "500 blue"));
        Swipe(game, "d2", 0, -1);
        game.Quit();
        Assert.Equal("result 0, stars 2, lives 1", player.Log[^1]);
    }

    [Fact]
    public void Starting_boosters_are_paid_with_the_first_move()
    {
        var game = Start(Board, new(Match3StartingBonusType.Lightnings, true), new(Match3StartingBonusType.Star, true),
            new(Match3StartingBonusType.ExplosionAndStar, false));
        // The boosters are on the board by now, but neither they nor the life have been paid for:
        // a player may still leave for free.
        Assert.Equal(["goals"], player.Log);
        var elements = game.GameFieldController.Cells.Select(cell => cell.Element).ToList();
        // Sorted by enum value, because the places of the two chips, and so their order in the
        // cells, come by chance.
        Assert.Equal([SuperElementType.BigLightning_h, SuperElementType.BigLightning_v],
            elements.OfType<GameElementSuper>().Select(chip => chip.SuperElementType).Order());
        Assert.Single(elements.OfType<GameElementBonusStar>());
        var told = player.Events[0].Get<Table>("StartGame")!.Get<Table>("StartBonuses")!;
        Assert.Equal([true, true, false], ((string[])["First", "Second", "Third"]).Select(booster => told.Get<bool>(booster)));
        var super = game.GameFieldController.Cells.First(cell => cell.Element is GameElementSuper);
        // Two clicks on the same super chip set it off, which counts as the first move and brings
        // the payment.
        game.SwapElementsController.DetectClick(super);
        game.SwapElementsController.DetectClick(super);
        Assert.Equal(["Lightnings -1", "Star -1", "life -1"], player.Log[1..4]);
    }

    [Fact]
    public void The_hammer_costs_no_move_and_without_one_there_is_a_shop()
    {
        var game = Start(Board);
        var hammer = game.BonusController.BombBonus;
        hammer.Activate();
        // With the hammer in hand a swipe does nothing: no turn passes and the hammer stays
        // active, although the same swipe would win otherwise.
        Swipe(game, "d2", 0, -1);
        Assert.Equal((0, true), (game.CurrentTurn, hammer.IsActive));
        game.SwapElementsController.DetectClick(Cell(game, "f1"));
        Assert.Equal((0, 0, false), (game.CurrentTurn, hammer.Count, hammer.IsActive));
        // The only hammer is gone, so Activate opens the shop and leaves the booster inactive.
        hammer.Activate();
        Assert.Equal("shop BombBonus", player.Log[^1]);
        Assert.False(hammer.IsActive);
        game.BonusController.AddBonusCount(hammer.Type, 2);
        hammer.Activate();
        Assert.Equal((2, true), (player.BombBonusCount, hammer.IsActive));
    }

    /// <summary>
    /// The first start adds three hammers to the two there, which makes 5. The second fills up to
    /// three: 1 becomes 3, while 7 stays 7 because nothing is taken away.
    /// </summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(7, 7)]
    public void The_first_hammers_are_a_present_and_later_tries_make_up_what_is_missing(int left, int afterwards)
    {
        player.BombBonusCount = 2;
        string lending = Board.Replace("boosters: hammer", "boosters: hammer refilled");
        Start(lending);
        Assert.Equal(5, player.BombBonusCount);
        player.BombBonusCount = left;
        Start(lending);
        Assert.Equal(afterwards, player.BombBonusCount);
    }

    [Fact]
    public void A_lesson_lets_the_player_do_what_it_shows_and_never_takes_every_move()
    {
        var game = Start(Board.Replace("board:", "lesson 0: swap_these\n  swap d2 c2\nboard:"));
        Swipe(game, "b1", 1, 0);
        Assert.Equal(0, game.CurrentTurn);
        Swipe(game, "d2", 0, -1);
        Assert.Equal(1, game.CurrentTurn);
        Assert.Null(game.TutorialController.CurrentStep);
        // Seen once is enough.
        Assert.Null(Start(Board.Replace("board:", "lesson 0: swap_these\n  swap d2 c2\nboard:")).TutorialController.CurrentStep);

        // Swapping a3 and b3 gives g r r g in the top row and no match, so the lesson points at a
        // move that does not exist. The board must not stay locked to those cells, and the swipe
        // from d2 has to count.
        game = Start(Board.Replace("board:", "lesson 0: nothing_works_here\n  touch a3 b3\nboard:"));
        Swipe(game, "d2", 0, -1);
        Assert.Equal(1, game.CurrentTurn);
    }

    /// <summary>What the first step makes is not there yet when the move ends that step.</summary>
    [Fact]
    public void The_second_step_of_a_turn_waits_for_what_the_first_one_makes()
    {
        var game = Start("""
            moves: 5
            colours: blue, green, red, yellow, black, white
            goals: 99 blue
            lesson 0: make_it
              swap c3 c2
            lesson 0: set_it_off
              touch c2
            board:
              r g b r g r
              b b r b g y
              g r g r y k
            """);
        // Moving the blue chip of c3 down completes b b b b in a2 to d2. The super chip made of
        // these four is what the second step wants touched at c2, so that step may begin only
        // after the match is worked out.
        Swipe(game, "c3", -1, 0);
        Assert.Equal("set_it_off", game.TutorialController.CurrentStep?.m_Dialog?.m_LocalizationId);
        Assert.True(game.IsReady);
    }

    [Fact]
    public void A_lesson_without_words_comes_in_every_level()
    {
        var level = LevelText.Read(Board.Replace("board:", "lesson 0: swap_these\n  swap d2 c2\nboard:"));
        // Without a dialog there is no term to remember, so the lesson must come in the second
        // game of the same player as well.
        level.m_Tutorial!.m_Steps![0].m_Dialog = null;
        for (int i = 0; i < 2; i++)
        {
            var game = Start(level);
            Assert.NotNull(game.TutorialController.CurrentStep);
            Swipe(game, "d2", 0, -1);
            Assert.Equal((1, null), (game.CurrentTurn, game.TutorialController.CurrentStep));
        }
    }

    [Fact]
    public void A_skipped_lesson_stays_away_and_lets_the_starting_boosters_come()
    {
        // The boosters would wait for move 1, and both lessons come before them or with them.
        string text = Board + "\nboosters-at: 1\nlesson 0: first\n  swap d2 c2\nlesson 1: second\n  tap";
        var game = Start(text, new BonusSettings(Match3StartingBonusType.Star, true));
        Assert.DoesNotContain(game.GameFieldController.Cells, cell => cell.Element is GameElementBonusStar);
        // Skipping ends both lessons and places the star at once, though no move has been made. A
        // later start shows neither, so the skipped terms count as learnt.
        game.TutorialController.Skip();
        Assert.Null(game.TutorialController.CurrentStep);
        Assert.Single(game.GameFieldController.Cells, cell => cell.Element is GameElementBonusStar);
        Assert.True(game.IsReady);
        Assert.Null(Start(text).TutorialController.CurrentStep);
    }

    [Fact]
    public void A_watcher_hears_of_the_moments_of_a_level_in_their_order()
    {
        // The player takes the windows and the watching, but Unseen takes the profile, which keeps
        // lives and results out of the log.
        var game = new GameController(new(), LevelText.Read(Board), new InstantStage(), player, new Unseen(), seed: 3) { TestAdapter = player };
        player.Watched = game;
        game.Open();
        player.OnOK!();
        Swipe(game, "d2", 0, -1);
        player.OnOK!();
        // The entry "turn" instead of "in a turn" shows that the match logic was at rest when the
        // watcher was told, and it stands before the window of the win.
        Assert.Equal(["built", "goals", "boosters", "start", "turn", "won", "finale", "finish", "reward"], player.Log);
    }

    [Fact]
    public void A_free_swap_clears_its_match_at_once_and_costs_no_move()
    {
        var game = Start(Board.Replace("hammer", "swap"));
        Use(game, game.BonusController.SwapBonus, "d2", "c2");
        Assert.Equal((true, 0), (game.IsLevelWin, game.CurrentTurn));
    }

    [Fact]
    public void A_free_swap_may_lead_into_an_empty_cell()
    {
        var game = Start(Board.Replace("hammer", "swap").Replace("y k", "y _"));
        // The two cells are not neighbours and one of them is empty: the blue chip of d2 has to
        // end up in f1.
        Use(game, game.BonusController.SwapBonus, "d2", "f1");
        Assert.Equal(Color.Blue, Cell(game, "f1").Element?.GetColorForMatch());
    }

    /// <summary>
    /// The level starts with one free swap, so a count of 1 means kept and 0 means spent. Two red
    /// chips are alike, and swapping them would change nothing. A chip and an empty cell differ,
    /// and so do two boxes when only one holds a bear.
    /// </summary>
    [Theory]
    [InlineData("r r g r y k", true)]
    [InlineData("r _ g r y k", false)]
    [InlineData("Z Y g r y k", false)]
    public void No_free_swap_is_spent_on_two_alike(string row, bool isKept)
    {
        var game = Start(Board.Replace("hammer", "swap").Replace("g r g r y k", row) + "\nZ = box 1 with bear\nY = box 1");
        Use(game, game.BonusController.SwapBonus, "a1", "b1");
        Assert.Equal(isKept ? 1 : 0, game.BonusController.SwapBonus.Count);
    }

    [Fact]
    public void No_hammer_is_spent_on_what_it_cannot_harm()
    {
        player.BombBonusCount = 3;
        var game = Start(Board.Replace("g r g r y k", "C C P r y k") + "\nP = pearls 3");
        // This hit lands and leaves two hammers. The clicks after it must neither spend one nor
        // put the hammer away.
        Use(game, game.BonusController.BombBonus, "a1");
        Use(game, game.BonusController.BombBonus, "a1", "c1"); // hit already, and no goal asks for pearls
        Assert.Equal((2, true), (player.BombBonusCount, game.BonusController.BombBonus.IsActive));
    }

    [Fact]
    public void A_board_without_colours_of_its_own_is_redrawn_in_those_that_it_has()
    {
        // Six cells with six different colours allow no match. With no list of colours in the
        // level, the redraw has to repeat colours found on the board until a move exists.
        var level = LevelText.Read("moves: 5\ncolours: red, blue\ngoals: 99 red\nboard:\n  r g b\n  y w k") with { m_RandomColors = null };
        var game = Start(level);
        Assert.True(game.IsReady && game.PossibleMatchController.HasPossibleMatches());
    }

    [Fact]
    public void No_moves_are_sold_for_a_board_that_can_have_none()
    {
        // Two cells can never hold three in a row, so the level is lost on opening, and bought
        // moves would have no use.
        var game = Start("moves: 5\ncolours: red, blue\ngoals: 99 red\nboard:\n  r b");
        Assert.Equal(("lost", false), (player.Log[^1], game.CanBuyTurns));
    }

    [Fact]
    public void Bees_alone_make_no_move()
    {
        // Swapping the last two cells would bring three bees together, which still must not count
        // as a move.
        var game = Start("moves: 5\ncolours: red\ngoals: 99 red\ne = bee red\nboard:\n  e e s e");
        Assert.Equal("lost", player.Log[^1]);
        Assert.Empty(game.PossibleMatchController.Moves());
    }

    [Fact]
    public void A_win_with_any_number_of_moves_left_comes_to_an_end()
    {
        var level = LevelText.Read(Board);
        // More than two billion moves are left after the win, so a finale that took one step for
        // each would not end in any useful time.
        level.m_levelSettings!.m_Turns = int.MaxValue;
        Swipe(Start(level), "d2", 0, -1);
        player.OnOK!();
        Assert.Equal("reward", player.Log[^1]);
    }

    [Fact]
    public void Analytics_count_a_crowd_that_leaves_and_no_granite_that_a_match_has_only_touched()
    {
        var game = Start(Board.Replace("g r g r y k", "C Q C r y k"));
        // The hammer hits the granite once and is counted as Granite_Level2. The blue match in a2
        // to c2 then lies right above all three cells: both crowds leave and are counted, while
        // the granite beside it adds nothing.
        Use(game, game.BonusController.BombBonus, "b1");
        Swipe(game, "d2", 0, -1);
        var counts = player.Events[1].Get<Table>("CompleteTargets")!.Get<Table>("ElementsCount")!;
        Assert.Equal((2, 1, 0), (counts.GetInt("Crowd_Level_Kill"), counts.GetInt("Granite_Level2"), counts.GetInt("Granite_Level1")));
    }

    [Fact]
    public void Analytics_count_what_two_bonus_stars_have_hit_and_not_the_stars()
    {
        var game = Start(Board.Replace("g r g r y k", "* * g r y k"));
        Swipe(game, "a1", 0, 1);
        var counts = player.Events[1].Get<Table>("CompleteTargets")!.Get<Table>("ElementsCount")!;
        // At least three, because chips that fall in later can add to the count.
        Assert.True(counts.GetInt("Color6_Blue") >= 3);
        Assert.False(counts.Has("StarBonus"));
    }

    [Fact]
    public void Analytics_count_beyond_the_goal_and_tell_a_downloaded_level_by_its_file()
    {
        // The blue match covers three carpets while the goal asks for one. The overflow count
        // gives all 3, not the 2 beyond the goal.
        string text = Board.Replace("3 blue", "1 carpet").Replace("b b r b", "B B R b") + "\nB = blue carpet 1\nR = red carpet 1";
        var game = Start(LevelText.Read(text) with { FileName = "7.json" });
        Swipe(game, "d2", 0, -1);
        Assert.Equal(3, player.Events[1].Get<Table>("CompleteTargets")!.Get<Table>("FirstTarget")!.GetInt("OverflowTargetCount"));
        Assert.Equal("7.json", game.LevelID);
    }

    [Fact]
    public void Analytics_tell_of_boosters_and_of_a_goal_as_the_level_gives_it()
    {
        // Bought before the level exists, and still reported with its start.
        player.Analytics.AddBuyBonuses("Bomb");
        var game = Start(Board.Replace("moves: 2", "moves: 1").Replace("3 blue", "9 sand").Replace("g r g r g\n", "g r g r S\n"));
        Use(game, game.BonusController.BombBonus, "f1");
        Swipe(game, "d2", 0, -1);
        Assert.Equal(1, player.Events[0].Get<Table>("StartGame")!.Get<Table>("BuyBonusesCount")!.GetInt("Bomb"));
        var lost = player.Events[1].Get<Table>("FailGame_0")!;
        // The goal in play stands at 10, while the report keeps the 9 that the level gives.
        Assert.Equal((10, 9), (game.TargetController.Targets[0].Required, lost.Get<Table>("FirstTarget")!.GetInt("TargetCount")));
        // Four lives, since the first move took one of five.
        Assert.Equal((1, 4), (lost.Get<Table>("InGameBonuses")!.GetInt("Hammer"), lost.GetInt("Lives")));
    }

    [Fact]
    public void A_level_without_a_limit_goes_on_until_it_is_won_and_has_no_moves_left_to_spend()
    {
        var game = Start(Board.Replace("moves: 2", "moves: unlimited").Replace("3 blue", "40 blue"));
        while (game.State == GameState.Playing) MakeAnyMove(game);
        // More than two turns shows that the usual limit of the board did not apply. Without a
        // limit there are no moves to turn into chips, yet the reward has to follow.
        Assert.Equal(("won", true, 0), (player.Log[^1], game.CurrentTurn > 2, game.TurnsLeftLogic));
        player.OnOK!();
        Assert.Equal(("reward", true), (player.Log[^1], game.TargetController.IsTargetsCompleted));
    }

    [Fact]
    public void A_level_without_points_pays_no_dust_for_what_goes_off()
    {
        var game = Start(Board + "\npoints: off");
        Swipe(game, "d2", 0, -1);
        player.OnOK!();
        // The one move left still becomes a chip that goes off, but earns no points; -1 marks that
        // no currency is counted, and the report says so in words.
        Assert.Equal((0, -1), (game.ScoreController.Points, game.GetGameCurrencyCount()));
        Assert.Equal("not calculate points", player.Events[2].Get<Table>("FinishGame")!.GetText("GameCurrencyCount"));
    }

    /// <summary>
    /// Both cases find the same match of four. Only the reward depends on the level: one that
    /// allows nothing but rings gives none for a row of four.
    /// </summary>
    [Theory]
    [InlineData("ring", SuperElementType.None)]
    [InlineData("small", SuperElementType.SmallLightning_h)]
    public void A_shape_earns_its_super_chip_only_where_the_level_has_it(string rewards, SuperElementType earned)
    {
        var match = new DrawnBoard("r r r r", $"rewards: {rewards}").Game.Matcher.FindMatch()!;
        Assert.Equal((4, earned), (match.MatchedCells.Length, match.SuperSellReward));
    }

    [Fact]
    public void Starting_boosters_wait_for_the_move_that_the_level_names()
    {
        // With rewards off the swap itself makes no super chip, so the one counted after it can
        // only be the booster's.
        string text = Board.Replace("3 blue", "500 blue") + "\nboosters-at: 1\nrewards: none";
        var game = Start(text, new BonusSettings(Match3StartingBonusType.ExplosionAndStar, true));
        Assert.Equal((0, 0), (Count("Super_FireSpark"), Count("StarBonus")));
        Swipe(game, "d2", 0, -1);
        Assert.Equal((1, 1), (Count("Super_FireSpark"), Count("StarBonus")));

        int Count(string key) => game.GameFieldControllerStats.GetCountFromStatistic(key);
    }

    /// <summary>
    /// Setting off the upper chip by two clicks clears the column during turn 0. The first new chip
    /// still follows the old settings and falls to a1; the granite, due from turn 1, comes second
    /// and lands on a2.
    /// </summary>
    [Fact]
    public void A_generator_takes_up_later_settings_after_the_first_drop_of_their_turn()
    {
        var game = Start("moves: 5\ncolours: red\ngoals: 99 red\ndrops from 1: granite\nboard:\n  v\n  r");
        game.SwapElementsController.DetectClick(Cell(game, "a2"));
        game.SwapElementsController.DetectClick(Cell(game, "a2"));
        Assert.Equal([ElementType.Color6, ElementType.Granite], ((string[])["a1", "a2"]).Select(at => Cell(game, at).Element!.GetElementType()));
    }

    /// <summary>The lesson is about the first star with a chip of the goal beside it, or else with any chip.</summary>
    [Theory]
    [InlineData("r * g * b", "d1 e1")]
    [InlineData("r * g * y", "b1 c1")]
    [InlineData("r * g *|b", "b1 c1")]
    [InlineData("s1* b * s", "d1 c1")]
    [InlineData("s *|b s v", "")]
    public void A_star_lesson_comes_when_a_star_can_be_swapped(string row, string cells)
    {
        // The star comes first in the expected pair, even when its partner stands to its left, as
        // in "d1 c1". A fence between star and chip rules the pair out, which is why the third row
        // falls back to b1 and c1 and the last has no lesson.
        var game = Start($"moves: 5\ncolours: red, green, blue\ngoals: 99 blue\nstar-lesson 0: star\nboard:\n  {row}");
        var lit = game.TutorialController.CurrentStep?.m_HighlightedCells ?? [];
        // Turns row and column back into the notation of the board, the reverse of Cell.
        Assert.Equal(cells, string.Join(' ', lit.Select(cell => $"{(char)('a' + cell.m_CellColumn)}{cell.m_CellRow + 1}")));
        if (cells == "") return;
        // Clicking the lit pair has to be a real move: it costs a turn and ends the lesson.
        foreach (string place in cells.Split(' ')) game.SwapElementsController.DetectClick(Cell(game, place));
        Assert.Equal((1, null), (game.CurrentTurn, game.TutorialController.CurrentStep));
    }
}
