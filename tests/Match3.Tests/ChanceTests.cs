/*
 * Draws boards over a row of seeds and asserts what has to hold whichever seed is taken: no ready
 * match, a possible move, things that stay put, counts that come out. Each test builds a
 * DrawnBoard, acts on its Game through a controller or a command, and then asks the controllers or
 * compares the drawn text. The seeds are fixed numbers, so a failing one can be run again.
 */
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class ChanceTests
{
    /// <summary>
    /// Takes the place of the single blue that DrawnBoard gives by default, because a default line
    /// is dropped when the settings hold its key.
    /// </summary>
    const string Colors = "colours: blue, green, red, yellow";

    [Fact]
    public void At_the_start_nothing_matches_and_something_can()
    {
        for (int seed = 1; seed <= 200; seed++)
        {
            // The chips that are drawn would match any blue one beside them, and leave one way to move at most.
            var board = new DrawnBoard("""
                . . b b
                . x . .
                b . . x
                b . x .
                """, Colors, seed);
            Assert.Null(board.Game.Matcher.FindMatch());
            Assert.True(board.Game.PossibleMatchController.HasPossibleMatches());
            // Chips out of the bag keep clear of what is placed after them too.
            Assert.Null(new DrawnBoard("? b b\n? g g", $"{Colors}\nbag: 2 chip", seed).Game.Matcher.FindMatch());
        }
    }

    [Fact]
    public void As_many_bears_come_as_the_level_wants_and_never_last()
    {
        var places = new int[3];
        for (int seed = 1; seed <= 100; seed++)
        {
            var board = new DrawnBoard("/ / / .\n. . . .\n. . . .", $"{Colors}\nbears: 1", seed);
            var bears = board.Game.GameFieldController.Cells.Where(cell => cell.Element is GameElementBear);
            // Assert.Single fails unless exactly one bear came, and hands it back. A bear in the
            // fourth column would overrun the three counters and fail the test as well.
            places[Assert.Single(bears).Column]++;
        }
        // The hundred bears have to divide between the first two columns, as the third must get
        // none, so this range bounds the second column to 30 to 70 too.
        Assert.InRange(places[0], 30, 70);
        Assert.Equal(0, places[2]);
    }

    [Fact]
    public void A_shuffle_moves_chips_and_leaves_the_rest()
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            var board = new DrawnBoard("""
                r y s g
                g1r x b
                b y h g
                """, seed: seed);
            string before = board.ToString();
            board.Shuffle(isRedrawn: false);
            string after = board.ToString();
            Assert.NotEqual(before, after);
            // Sorting the characters compares what is on the board regardless of place: a chip
            // lost, gained or recoloured by the shuffle would show here.
            Assert.Equal(before.Order(), after.Order());
            // In the drawing these are the stone, the two chained chips g and r, and the box x.
            // Each must stand where it stood.
            Assert.All([(0, 4), (1, 0), (1, 2), (1, 4)], place => Assert.Equal(At(before, place), At(after, place)));
        }

        // Lines count from the top and places count characters, two to a column, so (0, 4) is the
        // third column of the top line.
        static char At(string board, (int Line, int Place) at) => board.Split('\n')[at.Line][at.Place];
    }

    [Fact]
    public void Where_changing_places_brings_no_move_other_colours_do()
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            // No colour is here three times, so no order of these nine chips holds a match or a
            // move. Only new colours can help.
            var board = new DrawnBoard("""
                r g b
                y w k
                r g b
                """, Colors, seed);
            board.Shuffle(isRedrawn: true);
            // Called for the check of the pictures that comes with drawing; the text itself is not
            // needed.
            board.ToString();
            Assert.True(board.Game.PossibleMatchController.HasPossibleMatches());
            Assert.Null(board.Game.Matcher.FindMatch());
        }
    }

    /// <summary>
    /// One chip of 300 gives 3000 and two that add up to 300 give 4500, so the number of rewards
    /// counts as well as their sum.
    /// </summary>
    [Theory]
    [InlineData(new[] { 300 }, 3000, 0)]
    [InlineData(new[] { 300, 300 }, 4000, 1)]
    [InlineData(new[] { 100, 200 }, 4500, 0)]
    [InlineData(new[] { 200, 200, 200, 200, 200 }, 0, 4)]
    public void Super_chips_that_go_off_together_pay_for_stars(int[] chips, int energy, int stars)
    {
        var board = new DrawnBoard("r g b y\ng b y r", "stars: 0");
        var meter = board.Game.StarBonusController;
        foreach (int points in chips) meter.AddReward(points);
        // The rewards have to be gathered before this call, which reckons them as one group; the
        // command then puts the earned stars on the board.
        meter.CalculateReward(board["a1"], null);
        board.Run(new PlaceStarBonusCommand(board.Game));
        Assert.Equal(energy, meter.LogicEnergyValue);
        Assert.Equal(stars, board.ToString().Count(letter => letter == '*'));
    }

    [Fact]
    public void Where_the_level_says_so_a_star_lands_beside_a_chip_of_a_goal()
    {
        for (int seed = 1; seed <= 10; seed++)
        {
            // The only blue chip stands at the end of a single row, so just one cell is beside it,
            // and the star must replace the g there.
            var board = new DrawnBoard("b g y r g y r g", "stars: 0 near-goals", seed);
            board.Game.StarBonusController.AddReward(500);
            board.Game.StarBonusController.CalculateReward(board["a1"], null);
            board.Run(new PlaceStarBonusCommand(board.Game));
            Assert.Equal("b * y r g y r g", board.ToString());
        }
    }

    [Fact]
    public void Cells_draw_what_is_in_the_bag_each_thing_once()
    {
        // Two stones and one ring can lie in three orders. Twenty seeds must bring all three and
        // nothing else, which also shows that the bag is used up exactly.
        var drawn = Enumerable.Range(1, 20).Select(seed => new DrawnBoard("? ? ?", "bag: 2 stone, 1 ring", seed).ToString());
        Assert.Equal(["o s s", "s o s", "s s o"], drawn.Distinct().Order());
    }
}
