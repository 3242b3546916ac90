/*
 * Plays small boards through falling, sliding, portals, generators and rising balloons, each told
 * as a drawing before and after an act. DrawnBoard.Tell reads the settings and the board, carries
 * out the acts in turn and compares the drawing after each that has one. Columns that should be
 * filled only from the side or through a portal are given "drops: nothing" for their letter, since
 * new chips from above would hide the effect.
 */
namespace SparkVale.Match3.Tests;

/// <summary>What comes from above is blue unless the level says otherwise.</summary>
public sealed class FallTests
{
    /// <summary>
    /// Each column has two gaps, so its two pieces sink in their old order and two blue chips
    /// follow.
    /// </summary>
    [Fact]
    public void Everything_falls_and_new_chips_follow() => DrawnBoard.Tell("""
        r g
        _ s
        y _
        _ _
        > fall
        b b
        b b
        r g
        y s
        """);

    /// <summary>
    /// The r goes left of the box first. The next chip from above finds that side full and goes
    /// right, and a third stays on top. The outer columns drop nothing, so what lies there can only
    /// have slid in.
    /// </summary>
    [Fact]
    public void What_cannot_fall_straight_slides_to_the_left_before_the_right() => DrawnBoard.Tell("""
        drops a: nothing
        drops c: nothing
          r
        _ x _
        > fall
          b
        r x b
        """);

    [Fact]
    public void Walls_hold_what_is_above_them_and_a_slide_needs_one_free_way_around_its_corner()
    {
        // The way down first is walled off, but the way across and then down is open, so r gets
        // round the corner and a new chip takes its place.
        DrawnBoard.Tell("""
            r x
            -
            _ _
            > fall
            b x
            -
            _ r
            """);
        // With a second wall beside r both ways round the corner are shut, and nothing moves.
        DrawnBoard.Tell("""
            r|x
            -
            _ _
            > fall
            r|x
            -
            _ _
            """);
    }

    /// <summary>
    /// Nothing above can move, so the row below stays empty: no new chip gets past the chained pair
    /// or the granite.
    /// </summary>
    [Fact]
    public void A_chain_holds_its_chips_and_granite_its_place() => DrawnBoard.Tell("""
        r1g Q
        _ _ _
        > fall
        r1g Q
        _ _ _
        """);

    /// <summary>
    /// The lowest chip enters first and sinks furthest, so the column arrives in its old order, y
    /// at the bottom.
    /// </summary>
    [Fact]
    public void A_portal_takes_what_reaches_its_entry_to_its_exit() => DrawnBoard.Tell("""
        portal: a1 c3
        drops c: nothing
        r   _
        g   _
        y   _
        > fall
        b   r
        b   g
        b   y
        """);

    /// <summary>
    /// Were r or Q taken, they would appear in the top row; instead that row fills from above.
    /// </summary>
    [Fact]
    public void A_portal_does_not_take_what_is_chained_nor_what_does_not_move() => DrawnBoard.Tell("""
        portal: a1 a3
        portal: b1 b3
        _ _
        x x
        r1Q
        > fall
        b b
        x x
        r1Q
        """);

    /// <summary>
    /// The w stays although the reds sink and free the cell diagonally below it, because that cell
    /// is fed from the portal's exit above. The gap under x can be filled only from the side, and
    /// gets a blue chip.
    /// </summary>
    [Fact]
    public void Nothing_slides_into_the_way_of_what_comes_out_of_a_portal() => DrawnBoard.Tell("""
        portal: a1 a4
        _ w
        r x
        r k
        _ _
        > fall
        b w
        b x
        r b
        r k
        """);

    /// <summary>
    /// The entry lies right under its own exit, so r could circle without end. It rests once a new
    /// chip fills the exit.
    /// </summary>
    [Fact]
    public void A_ring_of_portals_comes_to_rest() => DrawnBoard.Tell("""
        portal: a1 a2
        r
        _
        > fall
        b
        r
        """);

    /// <summary>
    /// Only blue comes, so each cleared row makes a new match. The board ends as it began, and the
    /// point is that settling ends at all.
    /// </summary>
    [Fact]
    public void A_generator_that_makes_a_match_of_each_drop_gives_way_in_the_end() => DrawnBoard.Tell("""
        b b b
        > settle
        b b b
        """);

    /// <summary>
    /// The column reads from top to bottom, but the first drop lies lowest. "r g r y" thus came as
    /// yellow, red, green, red: yellow at 1, red at 2 and 4, green at 3. An underscore is a cell
    /// left empty once a limit is reached.
    /// </summary>
    [Theory]
    [InlineData("drops: blue, red 0 at 2", "b b r b")]
    [InlineData("drops: blue 0, red 1 every 2, green 1 every 3, yellow 0 at 1", "r g r y")]
    [InlineData("drops: red, blue 0\nlimits: red level 3", "_ r r r")]
    [InlineData("drops: red, blue 0\nlimits: red board 2", "_ _ r r")]
    [InlineData("drops: red, blue 0\nlimits: red board 2\nlimits from 1: red board 1", "_ _ r r")]
    [InlineData("drops: red in green, blue 0", "Z Z Z Z")]
    [InlineData("drops: rock 2, blue 0", "m m m m")]
    public void Generators_drop_what_the_level_says(string settings, string column) => DrawnBoard.Tell($"""
        {settings}
        _
        _
        _
        _
        > fall
        {column.Replace(' ', '\n')}
        """);

    /// <summary>
    /// In the first column both balloons go up one cell, the lower into the place the upper leaves.
    /// The second is held by the wall above it, the last two by their chain.
    /// </summary>
    [Fact]
    public void Balloons_rise_by_one_where_no_wall_or_chain_holds_them_and_chips_stay() => DrawnBoard.Tell("""
        A = balloon
        _ _ _ _ _
          -
        A A r A1A
        A r r g g
        > rise
        A _ _ _ _
          -
        A A r A1A
        _ r r g g
        """);

    /// <summary>
    /// The way is turned round: the balloon goes from the exit at the top to the entry at the
    /// bottom, while the chip on the other exit stays.
    /// </summary>
    [Fact]
    public void Backwards_a_portal_takes_a_balloon_and_no_chip() => DrawnBoard.Tell("""
        A = balloon
        portal: a1 a3
        portal: b1 b3
        A r
        x x
        _ _
        > backwards
        _ r
        x x
        A _
        """);

    /// <summary>
    /// The weight stops at c1. Had the second portal been kept, it would have gone on to e1.
    /// </summary>
    [Fact]
    public void Where_one_portal_ends_and_another_begins_the_latter_is_removed() => DrawnBoard.Tell("""
        portal: a1 c1
        portal: c1 e1
        drops c: nothing
        drops e: nothing
        O   _   _
        > close c1
        > fall
        b   O   _
        """);

    /// <summary>
    /// Closing the exit cell is enough to end the portal. A working portal would have moved the
    /// weight to c1, and a working catcher would have taken it away.
    /// </summary>
    [Fact]
    public void A_portal_or_a_catcher_that_was_removed_takes_nothing() => DrawnBoard.Tell("""
        portal: a1 c1
        catchers: a
        drops c: nothing
        O   _
        > close c1
        > uncatch a1
        > fall
        O   _
        """);
}
