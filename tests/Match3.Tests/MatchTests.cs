/*
 * Draws small boards as text and checks which matches are found, which moves and hints are
 * offered, and what a swap leaves behind. The top row of a drawing is the highest one, and a1 is
 * the cell at the bottom left. Some tests ask the matcher or the move finder of the drawn game
 * directly; the others run a command through DrawnBoard.Do and compare the whole board, drawn
 * again, with the expected one. In the data of a test a bar is a wall, unless the test turns it
 * into a line break first.
 */
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class MatchTests
{
    /// <summary>The shape around c3, the super chip it earns, and how many cells match.</summary>
    [Theory]
    [InlineData("_ _ _ _ _|_ _ _ _ _|_ b b b _|_ _ _ _ _|_ _ _ _ _", SuperElementType.None, 3)]
    [InlineData("_ _ _ _ _|_ _ _ _ _|b b b b _|_ _ _ _ _|_ _ _ _ _", SuperElementType.SmallLightning_h, 4)]
    [InlineData("_ _ b _ _|_ _ b _ _|_ _ b _ _|_ _ b _ _|_ _ _ _ _", SuperElementType.SmallLightning_v, 4)]
    [InlineData("_ _ _ _ _|_ _ _ _ _|b b b b b|_ _ _ _ _|_ _ _ _ _", SuperElementType.BigLightning_v, 5)]
    [InlineData("_ _ b _ _|_ _ b _ _|_ _ b _ _|_ _ b _ _|_ _ b _ _", SuperElementType.BigLightning_h, 5)]
    [InlineData("_ _ b _ _|_ _ b _ _|_ _ b b b|_ _ _ _ _|_ _ _ _ _", SuperElementType.FireRing, 5)]
    [InlineData("_ _ b _ _|_ _ b _ _|_ b b b _|_ _ _ _ _|_ _ _ _ _", SuperElementType.FireRing, 5)]
    [InlineData("_ _ b _ _|_ _ b _ _|b b b b _|_ _ _ _ _|_ _ _ _ _", SuperElementType.FireSpark, 6)]
    [InlineData("_ _ b _ _|_ _ b _ _|b b b b b|_ _ _ _ _|_ _ _ _ _", SuperElementType.SphereOfFire, 7)]
    [InlineData("_ _ b _ _|_ _ b _ _|b b b b b|_ _ b _ _|_ _ b _ _", SuperElementType.SphereOfFire, 7)] // one arm stays
    [InlineData("_ _ _ _ _|_ _ b _ _|_ b b b b|_ _ b _ _|_ _ _ _ _", SuperElementType.FireRing, 5)] // the left one stays
    public void A_shape_earns_its_super_chip(string board, SuperElementType reward, int size)
    {
        // Here the bar only keeps the five rows on one line of data; no shape has a wall.
        var drawn = new DrawnBoard(board.Replace('|', '\n'));
        var match = drawn.Game.Matcher.FindMatch(drawn["c3"], drawn["c3"])!;
        Assert.Equal((reward, size), (match.SuperSellReward, match.MatchedCells.Length));
        // Without a cell to start from, the matcher searches the whole board and must come to the
        // same size, also where an arm of the shape is left out.
        Assert.Equal(size, drawn.Game.Matcher.FindMatch()!.MatchedCells.Length);
    }

    [Fact]
    public void The_largest_match_of_the_board_comes_first_and_bees_alone_make_none()
    {
        var board = new DrawnBoard("""
            b b b _ _
            Z Z Z Z Z
            r r r r _
            """, "Z = bee green");
        // Four r win over three b although the b are drawn first. The five bees between them are
        // the longest row and of one colour, and still do not count.
        Assert.Equal(4, board.Game.Matcher.FindMatch()!.MatchedCells.Length);
        board.Do("match a1 b1 c1 d1");
        Assert.Equal(3, board.Game.Matcher.FindMatch()!.MatchedCells.Length);
        board.Do("match a3 b3 c3");
        // Once both rows of chips are matched away, a match could only come from the bees.
        Assert.Null(board.Game.Matcher.FindMatch());
    }

    /// <summary>What the player may do, and nothing that would be taken back or refused.</summary>
    [Theory]
    [InlineData("b b r b", "c1-d1")]
    [InlineData("b b r|b", "")] // a wall
    [InlineData("b b T b", "")] // nothing can be dragged onto a bear
    [InlineData("b b _ b", "d1-c1")] // into an empty cell
    [InlineData("r * g", "a1-b1 b1-c1")]
    [InlineData("* s *", "")]
    [InlineData("r h g", "a1-b1 b1-c1")]
    [InlineData("r1h g", "")] // chained
    public void Moves_are_those_that_do_something(string board, string moves)
    {
        // The bar is not replaced here, so it stays a wall within a single row.
        var drawn = new DrawnBoard(board);
        // Entries that lead from a cell to itself are left out. A swap of two chips is listed
        // once, from left to right, while a move into a gap starts at the chip: d1-c1.
        string found = string.Join(' ', drawn.Game.PossibleMatchController.Moves().Where(move => move.From != move.To)
            .Select(move => $"{Name(move.From)}-{Name(move.To)}"));
        Assert.Equal(moves, found);
    }

    static string Name(CellView cell) => $"{(char)('a' + cell.Column)}{cell.Row + 1}";

    /// <summary>The element that would go, where to, and what lights up.</summary>
    [Theory]
    [InlineData("r h * g * * b b r b", "j1-i1: j1 g1 h1")] // a match before two stars
    [InlineData("r h * g * *", "e1-f1: f1")] // two stars before one
    [InlineData("r h * g * s", "c1-d1: d1")]
    [InlineData("r h s *", "b1-c1: c1")] // at least a super chip
    [InlineData("_ g _ _ _ _|b r b b k b|_ b _ _ g g", "b1-b2: b1 a2 c2 d2")] // four before three
    [InlineData("g b g|b g b|g b g", "b2-a2: b2 a3 a1")] // the lowest and leftmost of equals
    public void The_hint_shows_the_best_move(string board, string expected)
    {
        var drawn = new DrawnBoard(board.Replace('|', '\n'));
        // PossibleCell is the chip to drag, MissingCell where it goes, and BaseCells what lights
        // up. In the first case the b of j1 goes to i1 and joins g1 and h1, which is preferred to
        // swapping the stars of e1 and f1.
        var hint = drawn.Game.MatchHelperController.FindPossibleMatch()!;
        Assert.Equal(expected, $"{Name(hint.PossibleCell)}-{Name(hint.MissingCell)}: {string.Join(' ', hint.BaseCells.Select(Name))}");
    }

    /// <summary>Else it is shuffled.</summary>
    [Theory]
    [InlineData("s s o", true)]
    [InlineData("r * s", true)]
    [InlineData("r|* s *|g", false)]
    [InlineData("s * * s", true)]
    [InlineData("* F s", false)]
    [InlineData("r g r r", true)]
    [InlineData("r1g r r", false)]
    public void A_board_has_a_move_while_a_super_chip_a_star_or_a_match_is_left(string board, bool hasMove) =>
        Assert.Equal(hasMove, new DrawnBoard(board, "F = flower red 1").Game.PossibleMatchController.HasPossibleMatches());

    /// <summary>
    /// After the swap row 2 holds five b and row 1 has r from b1 to d1. Both go, and the five earn
    /// a V in c2, the cell the finger ends on. With c1 gone the V falls there, the r of c3 comes
    /// down to c2, and new b fill the top.
    /// </summary>
    [Fact]
    public void Both_chips_of_a_swap_match_the_finger_gets_the_super_chip_and_it_costs_one_move() => Swap("""
        r g r g r
        b b r b b
        g r b r g
        """, "c1 c2", 1, """
        b b b b b
        r b r b r
        g g V g g
        """);

    [Fact]
    public void A_swap_that_matches_nothing_is_taken_back() => Swap("""
        r g r
        b r b
        """, "a1 a2", 0, """
        r g r
        b r b
        """);

    /// <summary>
    /// Without the wall the swap would put three b side by side, so only the wall can be what stops
    /// it.
    /// </summary>
    [Fact]
    public void What_is_chained_or_behind_a_wall_stays() => Swap("""
        b b r|b
        """, "c1 d1", 0, """
        b b r|b
        """);

    /// <summary>
    /// The swap makes no row of three. The h goes off in d2, where it was dragged, and takes d1,
    /// d3, c2 and e2 with it; c3 and e3 fall one row, and five new b come in.
    /// </summary>
    [Fact]
    public void A_super_chip_goes_off_wherever_it_is_swapped() => Swap("""
        r r g g r
        g r h r g
        r g r g r
        """, "c2 d2", 1, """
        r r b b b
        g r g b r
        r g r b r
        """);

    /// <summary>
    /// The drawing is compared as a whole, so chips that fall or come in count as well. The cells
    /// are named in the order of the drag, and turns is what the swap costs: 0 when it is refused
    /// or taken back.
    /// </summary>
    static void Swap(string before, string cells, int turns, string after)
    {
        var board = new DrawnBoard(before);
        board.Do("swap " + cells);
        Assert.Equal(after, board.ToString());
        Assert.Equal(turns, board.Game.CurrentTurn);
    }
}
