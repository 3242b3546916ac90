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
        char[] board = after.Replace('_', 'b').ToCharArray();
        board[board.Length / 2] = chip;
        DrawnBoard.Tell($"{new string(board)}\n> fire f5\n{after}");
    }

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

    [Fact]
    public void The_hammer_takes_fences_around_its_cell() => DrawnBoard.Tell("""
        b:b|b
          ~
        b:b b
        > hammer b2
        b _|b
        b:b b
        """);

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
}
