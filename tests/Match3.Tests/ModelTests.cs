/*
 * Checks single rules of the game's model: how levels of boxes, chains, stones and lamps change,
 * how tasks are queued, how elements are made from records, and how the board counts, aligns and
 * drops things. Simple models are created and changed on their own. Whatever needs a board around
 * it gets one from a drawing through DrawnBoard, or from a level record through Build. Nothing is
 * shared between the tests except that helper.
 */
using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class ModelTests
{
    /// <summary>
    /// Starting at 2, a step of 5 would lead to 7: box and carpet stop at 3, while the chain stays
    /// at 2 as if nothing had happened. Downwards the three agree, and 2 - 5 ends at 0.
    /// </summary>
    [Theory]
    [InlineData(3, -1, 2, 2)]
    [InlineData(1, -1, 0, 0)]
    [InlineData(2, -5, 0, 0)]
    [InlineData(2, 1, 3, 3)]
    [InlineData(2, 5, 3, 2)]
    public void Boxes_and_carpets_stop_at_their_third_level_and_a_chain_ignores_what_leads_beyond(int level, int by, int after, int chainAfter)
    {
        var (box, carpet) = (new BoxModel(new() { m_BoxLevel = (BoxLevels)level }), new CarpetModel((CarpetLevels)level));
        var chain = new ChainModel((ChainLevels)level);
        box.ChangeBoxLevel(by);
        carpet.ChangeCarpetLevel(by);
        chain.ChangeChainLevel(by);
        Assert.Equal((after, after, chainAfter), ((int)box.Level, (int)carpet.Level, (int)chain.Level));
    }

    /// <summary>
    /// The middle is row 1, column 1. A diagonal cell is a neighbour but not a close one, a cell
    /// two columns away is neither, and a cell counts as its own neighbour without being close to
    /// itself.
    /// </summary>
    [Theory, InlineData(0, 0, true, false), InlineData(1, 1, true, false), InlineData(-1, 0, true, true), InlineData(0, 2, false, false)]
    public void Neighbours_are_close_when_one_step_leads_there(int up, int right, bool areNeighbours, bool areClose)
    {
        var game = new DrawnBoard("b b b b\nb b b b\nb b b b").Game;
        CellView middle = game.GameFieldController.GetCellView(1, 1)!, other = game.GameFieldController.GetCellView(1 + up, 1 + right)!;
        Assert.Equal((areNeighbours, areClose), (Common.AreCellsNeighbors(middle, other), Common.AreCellsCloseNeighbors(middle, other)));
    }

    /// <summary>
    /// Row 0 is the lowest row, as on the board, so the array reads 4 5 6 above 1 2 3. Turned
    /// clockwise the top row becomes the right column, which gives 1 4, 2 5, 3 6 from top to bottom
    /// and so 3 6 as row 0. Seen with row 0 on top it would look like a turn the other way.
    /// </summary>
    [Fact]
    public void A_quarter_turn_and_another_back_change_nothing()
    {
        int[,] drawn = { { 1, 2, 3 }, { 4, 5, 6 } };
        int[,] turned = Common.RotateMatrixClockwise(drawn);
        Assert.Equal(new[,] { { 3, 6 }, { 2, 5 }, { 1, 4 } }, turned);
        Assert.Equal(drawn, Common.RotateMatrixCounterClockwise(turned));
    }

    [Fact]
    public void Tasks_run_in_the_order_in_which_they_came_unless_one_wants_to_be_the_first()
    {
        var game = new DrawnBoard("b").Game;
        TaskBase[] tasks = [new WaitTask(game, 0, 0), new WaitTask(game, 0, 0), new WaitTask(game, 0, 0)];
        // The third task comes last but asks to be first, so it passes the two that are waiting,
        // and they keep their order.
        foreach (var task in tasks) game.TaskManager.AddTask(task, firstTask: task == tasks[2]);
        Assert.Equal([tasks[2], tasks[0], tasks[1]], game.TaskManager.AccumulatedTasks);
    }

    [Fact]
    public void Levels_end_where_they_end_and_a_lamp_begins_anew()
    {
        var (rock, doll) = (new GameElementMultilevelStone(StoneLevels.Level2), new GameElementCrowd());
        var (diamond, lamp) = (new GameElementDiamond(), new GameElementLamp());
        // Three steps bring each of them to its end. The rock needs only one to get from Level2 to
        // Level1, so the other two show that it stays there.
        for (int i = 0; i < 3; i++)
        {
            rock.DropDownStoneLevel();
            doll.ChangeCrowdLevel();
            diamond.DropDownDiamondLevel();
            lamp.Upgrade();
        }
        Assert.Equal((StoneLevels.Level1, CrowdLevels.Level_Kill, DiamondLevels.Level4, GameElementLamp.MaxLampGrade),
            (rock.Level, doll.Level, diamond.Level, lamp.CurrentGrade));
        // A fourth step tells them apart: the diamond refuses it with an exception, while the lamp
        // goes from its highest grade back to the lowest.
        Assert.Throws<ArgumentOutOfRangeException>(diamond.DropDownDiamondLevel);
        lamp.Upgrade();
        Assert.Equal(GameElementLamp.MinLampGrade, lamp.CurrentGrade);
        Assert.Equal(5, GameElementChipMoves.GetTurnCountByLevel(ChipMovesLevels.Level5));
        Assert.Throws<ArgumentOutOfRangeException>("level", () => GameElementChipMoves.GetTurnCountByLevel(ChipMovesLevels.Level5 + 1));
    }

    /// <summary>
    /// The star is unlocked first so that the test does not depend on the state it is created in.
    /// </summary>
    [Fact]
    public void A_star_survives_a_hit_while_it_is_locked()
    {
        var star = new GameElementBonusStar();
        star.Unlock();
        Assert.True(star.TryKill());
        star.Lock();
        Assert.False(star.TryKill());
    }

    [Fact]
    public void Whatever_stands_in_a_level_is_made_again_from_its_record()
    {
        var random = Enumerable.Range(0, 50).Select(seed => RandomLevel.Create(seed));
        // Random levels from fixed seeds join those of the game, so more kinds of elements are
        // tried and a failure can be repeated.
        foreach (var level in LevelFolder.Read([], []).Select(written => written.Level).Concat(random))
        {
            var game = Build(level);
            foreach (var view in game.GameFieldController.Cells.Select(cell => cell.ElementView).OfType<GameElementBaseView>())
            {
                if (view is GameElementIceView) continue; // it has a list of its own
                var copy = game.GameObjectsFactory.CreateGameElement(view.GetDescription())!;
                // Type and look are compared for the element, and the look for what is inside it.
                // Where nothing is inside, both sides are null and count as equal.
                Assert.Equal((view.GetType(), view.Look, view.Inner?.Look), (copy.GetType(), copy.Look, copy.Inner?.Look));
            }
        }
    }

    [Fact]
    public void The_default_board_needs_no_file()
    {
        // Built from a record made in code, without a level text or a folder. The drawing at the
        // end is the opposite case: a board that has no coloured element.
        var field = Build(DefaultLevel.LoadDefaultEmpty()).GameFieldController;
        Assert.Equal((21, false), (field.GetGameCellsCount(), field.IsGameFieldWithoutColorElements()));
        Assert.True(field.GetCellView(0, 0)!.IsHole);
        Assert.Equal((Color.White, ElementType.Stone), (field.Cells[2].Element!.GetColorForMatch(), field.Cells[3].Element!.GetElementType()));
        Assert.True(new DrawnBoard("s x").Game.GameFieldController.IsGameFieldWithoutColorElements());
    }

    /// <summary>
    /// The field has 12 columns and 9 rows. In the last case 3 columns are empty on the left and 8
    /// on the right, which gives (8 - 3) / 2 = 2.5 to the right; 1 row is empty below and 6 above,
    /// which gives (6 - 1) / 2 = 2.5 up. In the second case the first and last columns each hold a
    /// chip, so nothing moves sideways.
    /// </summary>
    [Theory]
    [InlineData("b b b b b b b b b b\nb b b b b b b b b b", 1, 3.5f)]
    [InlineData("# # # # # # # # # # # b\nb b b b b b b b b b b #", 0, 3.5f)]
    [InlineData("# # # b\n# # # b\n# # # #", 2.5f, 2.5f)]
    public void The_board_moves_by_half_of_the_rows_and_columns_that_are_holes_on_one_side_only(string drawing, float right, float up) =>
        Assert.Equal((right, up), new DrawnBoard(drawing).Game.GameFieldController.AlignGameField());

    [Fact]
    public void A_chip_needs_a_colour_and_a_gift_is_counted_with_its_own()
    {
        var log = new List<string>();
        // The listener has to be in the context before the factory is asked for an element, or its
        // message would be missed.
        FreshContext.Begin().Add(new Log()).Written += (_, text) => log.Add(text);
        var game = new DrawnBoard("b").Game;
        Assert.Null(game.GameObjectsFactory.CreateGameElement(new() { m_type = ElementType.Color6 }));
        Assert.Equal(["Tried to create color element with no color"], log);
        // A missing colour is logged and gives null, but a chip with moves and no valid level is
        // an exception.
        Assert.Throws<ArgumentOutOfRangeException>(() => game.GameObjectsFactory.CreateGameElement(new() { m_type = ElementType.ChipMoves }));
        Assert.Equal("Gift_None", new GameElementGift(new()).StatisticKey);
    }

    [Fact]
    public void The_levels_of_the_game_hide_only_what_can_be_hidden()
    {
        var fields = LevelFolder.Read([], []).Select(level => Build(level.Level).GameFieldController);
        // Cells without an element have a null record and go under a null key, which a lookup
        // allows. A type that stands in no level gives an empty sequence.
        var records = fields.SelectMany(field => field.Cells).Select(cell => cell.ElementView?.GetDescription()).ToLookup(record => record?.m_type);
        Assert.All(records[ElementType.Sand], sand => Assert.True(GameElementSand.CanHideInSand(sand!.m_storedType)));
        Assert.All(records[ElementType.SecretsBox], box => Assert.True(GameElementSecretsBox.CanHideElement(box!.m_storedType)));
        // The gun is a counterexample: a check that said yes to everything would pass the two
        // lines above.
        Assert.False(GameElementSand.CanHideInSand(ElementType.Gun) || GameElementSecretsBox.CanHideElement(ElementType.Gun));
    }

    [Fact]
    public void The_board_tells_its_free_super_chips_its_plain_chips_and_its_gaps()
    {
        // The 1 is a chain between b2 and c2. It holds both super chips, so neither counts as free
        // until the hit on b2 breaks it.
        var board = new DrawnBoard("x o1+\nr g _");
        Assert.Empty(BasePartLogic.CalculateSuperCells(board.Game));
        board.Do("hit b2");
        Assert.Equal([board["b2"], board["c2"]], BasePartLogic.CalculateSuperCells(board.Game));
        Assert.True(BasePartLogic.IsAllElementsColor6([board["a1"], board["b1"]]));
        // One super chip among the cells is enough for a no, and so is a cell that is null.
        Assert.False(BasePartLogic.IsAllElementsColor6([board["a1"], board["b2"]]) || BasePartLogic.IsAllElementsColor6([null]));
        Assert.Equal((true, false), (board["b2"].Element!.CanBeUsePossibleMatch, board["a2"].Element!.CanBeUsePossibleMatch));
        var moves = board.Game.GameElementMove;
        Assert.Equal([true, false, true], "abc".Select(column => moves.CanDropLeftOrRight(CandidateType.Down_Left, board[$"{column}1"])));
    }

    [Fact]
    public void A_box_falls_only_when_it_is_allowed_to()
    {
        // Both boxes have a gap below them, but only a2 is given leave to move, so c2 shows what
        // happens without it.
        var board = new DrawnBoard("x Q x\n_ Q _");
        ((BoxModel)board["a2"].Element!).AllowMovement = true;
        board.Do("fall");
        Assert.Equal((true, false), (board["a1"].Element is BoxModel, board["c1"].Element is BoxModel));
    }

    [Fact]
    public void The_board_counts_only_what_was_added_to_it_and_play_only_what_goes_in_it()
    {
        var stats = new DrawnBoard("b").Game.GameFieldControllerStats;
        // Taking away a name that was never added is an error, while asking for its count, as for
        // Weight below, gives 0.
        Assert.Throws<InvalidOperationException>(() => stats.DeleteFromStatistic("Bear"));
        stats.AddToStatistic("Bear");
        stats.AddToStatistic("Bear");
        stats.DeleteFromStatistic("Bear", toZero: true);
        stats.Destroy("Bear");
        // The count of a known name may go below zero. Destroy leaves StatsDestroy empty here.
        Assert.Equal((-1, 0, 0), (stats.GetCountFromStatistic("Bear"), stats.GetCountFromStatistic("Weight"), stats.StatsDestroy.Count));
    }

    /// <summary>
    /// The instant stage keeps no cue waiting, and the fixed seed makes each run build the same
    /// board.
    /// </summary>
    static GameController Build(GameFieldDescription level) => new(new(), level, new InstantStage(), new Unseen(), new Unseen(), seed: 1);
}
