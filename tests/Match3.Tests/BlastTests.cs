/*
 * Checks what blasts, bonus stars and the hammer do to a board. Most cases are scripts for
 * DrawnBoard.Tell: a drawing, acts after ">", and the drawing that must result. Others build a
 * DrawnBoard, act on it with Do or by a direct call, and read cells, points or the log. Places are
 * a letter for the column and a number for the row, counted from the bottom, while the cells
 * themselves count rows and columns from zero, so that a1 is r0c0.
 */
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class BlastTests
{
    /// <summary>The super chip in the middle of a full board leaves this.</summary>
    [Theory]
    [InlineData('h', """
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b _ b b b b b
        b b b b _ _ _ b b b b
        b b b b b _ b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        """)]
    [InlineData('v', """
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b _ b b b b b
        b b b b _ _ _ b b b b
        b b b b b _ b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        """)]
    [InlineData('o', """
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b _ _ _ b b b b
        b b b _ _ _ _ _ b b b
        b b b _ _ _ _ _ b b b
        b b b _ _ _ _ _ b b b
        b b b b _ _ _ b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        """)]
    [InlineData('H', """
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b _ _ _ b b b b
        _ _ _ _ _ _ _ _ _ _ _
        b b b b _ _ _ b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        b b b b b b b b b b b
        """)]
    [InlineData('V', """
        b b b b b _ b b b b b
        b b b b b _ b b b b b
        b b b b b _ b b b b b
        b b b b _ _ _ b b b b
        b b b b _ _ _ b b b b
        b b b b _ _ _ b b b b
        b b b b b _ b b b b b
        b b b b b _ b b b b b
        b b b b b _ b b b b b
        """)]
    [InlineData('+', """
        b b b b b b b b b b b
        b b b b _ _ _ b b b b
        b b b _ _ _ _ _ b b b
        b b _ _ _ _ _ _ _ b b
        b b _ _ _ _ _ _ _ b b
        b b _ _ _ _ _ _ _ b b
        b b b _ _ _ _ _ b b b
        b b b b _ _ _ b b b b
        b b b b b b b b b b b
        """)]
    [InlineData('@', """
        b b b b _ _ _ b b b b
        b b b _ _ _ _ _ b b b
        b b _ _ _ _ _ _ _ b b
        b _ _ _ _ _ _ _ _ _ b
        b _ _ _ _ _ _ _ _ _ b
        b _ _ _ _ _ _ _ _ _ b
        b b _ _ _ _ _ _ _ b b
        b b b _ _ _ _ _ b b b
        b b b b _ _ _ b b b b
        """)]
    public void Each_super_chip_has_its_shape(char chip, string after)
    {
        // The start is derived from the result, so that the two cannot differ in size. Nine lines
        // of 21 characters with their breaks make 197, and index 98 is the sixth cell of the fifth
        // line, f5. This holds just for a drawing with odd numbers of rows and columns.
        char[] board = after.Replace('_', 'b').ToCharArray();
        board[board.Length / 2] = chip;
        DrawnBoard.Tell($"{new string(board)}\n> fire f5\n{after}");
    }

    /// <summary>
    /// The same shape as for 'o' above, with its middle in the top left corner: of five columns,
    /// those from a to c are left, and of five rows, those from 4 down to 2.
    /// </summary>
    [Fact]
    public void At_the_edge_of_the_board_a_blast_ends() => DrawnBoard.Tell("""
        o b b b
        b b b b
        b b b b
        b b b b
        > fire a4
        _ _ _ b
        _ _ _ b
        _ _ b b
        b b b b
        """);

    [Fact]
    public void A_line_beyond_the_edge_is_logged()
    {
        List<string> log = [];
        // The log joins the fresh context before the boards are made, so that it is there when
        // they fire.
        FreshContext.Begin().Add(new Log()).Written += (_, text) => log.Add(text);
        new DrawnBoard("h b\nb b\nH b\nb b").Do("fire a2");
        new DrawnBoard("b b H b").Do("fire c1");
        // The numbers are row and column from zero. The chip at a2 is 1:0, and the cell to its
        // left 1:-1; the one at c1 is 0:2, and the cell below it -1:2.
        Assert.Equal(["SuperElementBaseView: try to send illigal parameters 1:-1", "SuperElementView: try to send illigal parameters -1:2"], log);
    }

    /// <summary>
    /// The chip at b5 reaches c5, and that one c4, which clears d4 and c3. The blasts end at d5,
    /// one cell before the chained chip at e5, so it and its chain stay. The chip at d3 touches the
    /// last blast just at a corner and stays too.
    /// </summary>
    [Fact]
    public void Super_chips_set_each_other_off_but_a_chained_one_only_loses_its_chain() => DrawnBoard.Tell("""
        b b b b b b b
        b h h b v1b b
        b b h b b b b
        b b b h b h b
        b b b b h b H
        b b b b b b b
        > fire b5
        b _ _ b b b b
        _ _ _ _ v1b b
        b _ _ _ b b b
        b b _ h b h b
        b b b b h b H
        b b b b b b b
        """);

    /// <summary>The carpet is hit with the chip that goes. A rock that would withstand the hit takes it for the carpet.</summary>
    [Theory, InlineData("red", 1), InlineData("rock 1", 1), InlineData("rock 3", 2)]
    public void A_move_that_was_left_becomes_a_super_chip(string element, int carpet)
    {
        // With a single cell on the board, the command has no other place to choose. Run gives it
        // to the game directly, without a move by the player.
        var board = new DrawnBoard("E", $"moves: 1\nE = {element} carpet 2");
        board.Run(new TurnTransformationCommand(board.Game));
        Assert.Equal((ElementType.Super, carpet), (board["a1"].Element!.GetElementType(), board["a1"].CarpetView!.Look.Level));
    }

    /// <summary>
    /// The carpet at b2 goes from 3 to 1: one hit comes from the blast of a2, the other from the
    /// ring's own. The carpet at f2 lies outside both and keeps its 3, which shows that the count
    /// is not lowered elsewhere.
    /// </summary>
    [Fact]
    public void A_super_chip_that_another_sets_off_hits_its_carpet_twice() => DrawnBoard.Tell("""
        e = ring carpet 3
        f = blue carpet 3
        b b b b b b b b
        h e b b b f b b
        b b b b b b b b
        > fire a2
        _ _ _ _ b b b b
        _ _ _ _ b b b b
        _ _ _ _ b b b b
        carpets:
        . . . . . . . .
        . 1 . . . 3 . .
        . . . . . . . .
        """);

    /// <summary>
    /// In the drawings ":" and "~" are fences, "|" is a wall. Both c3 and d3 are cleared, yet the
    /// wall between them stands, while the fences around b3 and the one between c2 and d2 are gone.
    /// </summary>
    [Fact]
    public void A_blast_takes_fences_between_its_cells_and_no_walls() => DrawnBoard.Tell("""
        b:b b b
          ~
        b:o:b|b
        b b b:b
        b b b b
        > fire b3
        _ _ _ _
        _ _ _|_
        _ _ _ _
        _ _ _ b
        """);

    /// <summary>
    /// The fence has a cell of the blast on one side only, as the hole beside it cannot be hit.
    /// </summary>
    [Fact]
    public void A_fence_between_the_middle_of_a_blast_and_a_hole_stays() => DrawnBoard.Tell("""
        b b b b
        b o:# b
        b b b b
        > fire b2
        _ _ _ _
        _ _:  _
        _ _ _ _
        """);

    [Fact]
    public void A_fence_breaks_with_the_cell_that_is_hit_first()
    {
        var board = new DrawnBoard("""
            b b b
            b o:b
            b:b b
            """);
        board["b2"].EmptyCell(isSaveVisualStates: true);
        // The fence between a1 and b1 adds a task to b1, which is next to the middle, and none to
        // a1 in the corner. The fence between the middle and c2 is counted with c2.
        Assert.Equal([1, 2, 2], new[] { "a1", "b1", "c2" }.Select(place => board[place].OldestVisualState!.Tasks.Count));
    }

    /// <summary>
    /// The fence between a1 and b1 does not touch the struck cell and stays, as does the wall
    /// beside b2.
    /// </summary>
    [Fact]
    public void The_hammer_takes_fences_around_its_cell() => DrawnBoard.Tell("""
        b:b|b
          ~
        b:b b
        > hammer b2
        b _|b
        b:b b
        """);

    /// <summary>
    /// Three outcomes: the thing goes and the carpet drops from 2 to 1; the lamp stays, but the
    /// carpet is hit all the same; or the thing stays and shields the carpet, which keeps its 2.
    /// </summary>
    [Theory]
    [InlineData("weight", true, 1), InlineData("bear", true, 1), InlineData("rock 3", true, 1), InlineData("lamp", false, 1)]
    [InlineData("box 2", false, 2), InlineData("gun north red 3", false, 2), InlineData("granite", false, 2)]
    public void A_stroke_leaves_only_what_has_layers_or_gives_something_away(string element, bool isGone, int carpet)
    {
        var board = new DrawnBoard("E", $"E = {element} carpet 2");
        board["a1"].BombEmptyCell(isSaveVisualStates: false);
        Assert.Equal((isGone, carpet), (board["a1"].IsCellEmpty, board["a1"].CarpetView!.Look.Level));
    }

    [Fact]
    public void The_hammer_strikes_nothing_that_it_cannot_harm()
    {
        // The two weights differ just by the carpet: the one at a1 can be taken for its sake, the
        // bare one at a2 cannot. The sand source, the star and the empty cell are refused as well.
        var board = new DrawnBoard("""
            O T1b s
            o S * _
            """, "o = weight carpet 1\nS = sand-source");
        var cells = board.Game.GameFieldController.Cells.Where(board.Game.BonusController.BombBonus.CanTake);
        Assert.Equal(["r0c0", "r1c1", "r1c2", "r1c3"], cells.Select(cell => cell.ToString()));
    }

    /// <summary>
    /// Each cell is hit once, so what has layers is still there: the box goes from X to x, the
    /// granite from Q to q, and the lamp from L to 1.
    /// </summary>
    [Fact]
    public void Two_bonus_stars_take_the_whole_board() => DrawnBoard.Tell("""
        X b h s
        b * * C
        b Q S L
        > stars b2 c2
        x _ _ _
        _ _ _ _
        _ q _ 1
        """);

    [Fact]
    public void Two_bonus_stars_bring_dust_of_their_own()
    {
        var board = new DrawnBoard("* *");
        board.Do("swap a1 b1");
        // There is no other chip on the board, so the points cannot come from chips that the stars
        // clear.
        Assert.Equal(20, board.Game.ScoreController.Points);
    }

    [Fact]
    public void Two_super_chips_on_one_another_both_go_off()
    {
        const string Chips = "hvo+HV@";
        // Each chip is measured by itself in both places first, since the boxes that its blast
        // reaches depend on the column.
        var alone = Chips.ToDictionary(chip => chip, chip => (Left: Layers("fire e5", (4, chip)), Right: Layers("fire f5", (5, chip))));
        foreach (char first in Chips)
            foreach (char second in Chips)
                // They have changed places when they go off.
                Assert.Equal(alone[second].Left.Zip(alone[first].Right, (one, other) => one + other - 3),
                    Layers("swap e5 f5", (4, first), (5, second)));
    }

    /// <summary>How much is left of boxes with three layers around the chips in the middle row; 3 for the chips' own places.</summary>
    static List<int> Layers(string act, params (int Column, char Chip)[] chips)
    {
        string[] rows = [.. Enumerable.Repeat("% % % % % % % % % %", 9)];
        // A cell takes two characters, so column 4 is at index 8. Row index 4 is the middle one of
        // nine, which is row 5 from either end.
        foreach (var (column, chip) in chips) rows[4] = rows[4][..(2 * column)] + chip + rows[4][(2 * column + 1)..];
        // Without new chips nothing can match beside the boxes, and the layers that are missing
        // are those the blasts took.
        var board = new DrawnBoard(string.Join('\n', rows), "drops: nothing\ndrops a1: blue");
        board.Do(act);
        // The two middle places are left out, whether a chip or a box stood there. So the lists
        // hold the same 88 cells in the same order and can be zipped. A box that is gone counts as
        // 0.
        return [.. board.Game.GameFieldController.Cells.Where(cell => !cell.IsHole && cell is not { Row: 4, Column: 4 or 5 })
            .Select(cell => cell.ElementView is BoxView box ? box.Look.Level : 0)];
    }

    /// <summary>The swap matches the last chips of their colour, so that the star has nothing to fire at.</summary>
    [Fact]
    public void A_bonus_star_that_was_swapped_in_vain_still_survives_every_blast() => DrawnBoard.Tell("""
        r r * r
        > swap d1 c1
        b b b *
        > hit d1
        b b b *
        """);

    /// <summary>
    /// The star takes the reds at b3, d3, c1 and the one it changed places with, now at b2. The box
    /// at c2 lies beside two of them and drops from three layers to one; the one at c3 had a single
    /// layer and is gone. Then the green chip falls to a2, and the blue one slides from d2 under
    /// the box to c1.
    /// </summary>
    [Fact]
    public void A_bonus_star_takes_all_of_a_colour_and_touches_what_is_beside_them() => DrawnBoard.Tell("""
        drops: nothing
        drops a1: blue
        g r x r
        r * % b
        b k r k
        > swap b2 a2
        _ _ _ _
        g _ x _
        b k b k
        """);
}
