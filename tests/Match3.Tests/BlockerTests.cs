/*
 * Checks how the things that stand in a player's way take hits, matches beside them and touches of
 * a colour, and what they do between moves. The scripts go through DrawnBoard.Tell, where each
 * drawing must equal the board after the acts above it. Steps such as "sand", "bears", "guns",
 * "lamps" and "catchers" run one phase by itself, so nothing falls or grows unless a script asks
 * for it or makes a swap. "goals" tells what has been collected, and "1/3" also how much is
 * required.
 */
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>
/// The drawings show layers by their signs: a box goes from % over X to x, a rock from M over m to
/// n, granite from Q to q. Digits in place of a thing are its count, as for guns, lamps, flowers
/// and pearls; between two cells they are the strength of a chain.
/// </summary>
public sealed class BlockerTests
{
    /// <summary>
    /// The goal counts boxes and not layers: four layers go here, and two boxes are collected. What
    /// a box holds comes out with its last layer and is not hit by the same stroke.
    /// </summary>
    [Fact]
    public void Boxes_lose_layers_to_hits_and_to_matches_beside_them_and_let_out_what_they_hold() => DrawnBoard.Tell("""
        goals: 2 box
        % = box 3 with red
        _ % x
        b b b
        > match a1 b1 c1
        _ X _
        _ _ _
        > hit b2
        _ x _
        _ _ _
        > hit b2
        _ r _
        _ _ _
        > goals 2
        """);

    /// <summary>Only swaps and falls end there.</summary>
    [Fact]
    public void A_match_counts_across_a_wall_and_opens_the_box_behind_another() => DrawnBoard.Tell("""
        _ x _
          -
        b|b r
        g g b
        > swap c1 c2
        b b b
          -
        b|b b
        g g r
        """);

    /// <summary>
    /// Y and Z both stand for a closed box, and the board prints either as Z. The blue match beside
    /// the red box at c2 does not open it. The hits do: b3 leaves its stone, and c2, which holds
    /// nothing, an empty cell.
    /// </summary>
    [Fact]
    public void A_secrets_box_matches_by_its_colour_and_opens_at_the_first_hit() => DrawnBoard.Tell("""
        Z = secret blue with stone
        Y = secret red
        b Z b
        r r Y
        b b b
        > match a1 b1 c1
        b Z b
        r r Z
        _ _ _
        > hit a3 b3 c3 c2
        _ s _
        r r _
        _ _ _
        """);

    /// <summary>
    /// A match beside the ice does nothing to it. A match with the frozen chip costs one layer in
    /// place of the chip, the next hit takes the other, and a third takes the chip itself.
    /// </summary>
    [Fact]
    public void Ice_thaws_in_two_hits_and_lets_go_what_it_froze() => DrawnBoard.Tell("""
        I = red ice 2
        r r I
        b b b
        > match a1 b1 c1
        r r r
        _ _ _
        ice:
        . . 2
        . . .
        > match a2 b2 c2
        _ _ r
        _ _ _
        ice:
        . . 1
        . . .
        > hit c2
        _ _ r
        _ _ _
        > hit c2
        _ _ _
        _ _ _
        """);

    /// <summary>
    /// Two chains meet at a2, yet the hit there weakens just the one to b2, from 3 to 2. Once that
    /// chain is used up, the next hit on b2 takes the chip. The hit on a1 counts for the other
    /// chain, which drops from 2 to 1.
    /// </summary>
    [Fact]
    public void A_chain_takes_the_hits_of_both_its_cells() => DrawnBoard.Tell("""
        b3r y
        2
        k g w
        > hit a2
        b2r y
        2
        k g w
        > hit b2
        b1r y
        2
        k g w
        > hit b2 b2 a1
        b _ y
        1
        k g w
        """);

    /// <summary>
    /// The chain of 2 drops to 1 and not to 0, though both its cells are hit. The chain of 1 is
    /// gone, but it has used up the hit, and so its two chips stay.
    /// </summary>
    [Fact]
    public void A_blast_over_both_cells_of_a_chain_hits_it_once() => DrawnBoard.Tell("""
        b b b b b
        b b2b b b
        b b o b b
        b b b1b b
        b b b b b
        > fire c3
        b _ _ _ b
        _ b1b _ _
        _ _ _ _ _
        _ _ b b _
        b _ _ _ b
        """);

    /// <summary>
    /// In the first match c2 goes, as no chain holds it, while a2 and b2 lose their chain and stay.
    /// In the second a1 goes, and the chain of 2 is left with 1.
    /// </summary>
    [Fact]
    public void A_match_over_both_cells_of_a_chain_hits_it_once() => DrawnBoard.Tell("""
        r1r r
        b b2b
        > match a2 b2 c2
        r r _
        b b2b
        > match a1 b1 c1
        r r _
        _ b1b
        """);

    /// <summary>
    /// The stone goes at the first hit, which also takes the carpet from 3 to 2. A goal counts a
    /// carpet when its last layer goes: four layers make two here.
    /// </summary>
    [Fact]
    public void A_carpet_is_hit_when_what_stands_on_it_goes_or_nothing_stands_there() => DrawnBoard.Tell("""
        goals: 2 carpet
        T = stone carpet 3
        e = nothing carpet 1
        T x e
        > hit a1 b1 c1
        _ _ _
        carpets:
        2 . .
        > hit a1
        _ _ _
        carpets:
        1 . .
        > hit a1
        _ _ _
        > goals 2
        """);

    /// <summary>
    /// The match beside the rock takes the first of its three layers, and the hits the other two.
    /// </summary>
    [Fact]
    public void Stones_break_at_once_and_rocks_layer_by_layer() => DrawnBoard.Tell("""
        goals: 2 stone, 1 rock
        s M s
        b b b
        > match a1 b1 c1
        _ m _
        _ _ _
        > hit b2
        _ n _
        _ _ _
        > hit b2
        _ _ _
        _ _ _
        > goals 2 1
        """);

    /// <summary>
    /// The match beside whole granite changes nothing, so both blocks are still Q after it. A
    /// direct hit makes it q, and the next one clears it.
    /// </summary>
    [Fact]
    public void Granite_takes_two_hits_and_a_match_beside_it_only_for_the_last() => DrawnBoard.Tell("""
        Q Q _
        b b b
        > match a1 b1 c1
        Q Q _
        _ _ _
        > hit a2
        q Q _
        _ _ _
        > hit a2
        _ Q _
        _ _ _
        """);

    /// <summary>
    /// The signs run from D over d to E. The goal moves at the third hit, when the diamond leaves,
    /// and not when it is cut.
    /// </summary>
    [Fact]
    public void A_diamond_is_cut_twice_and_then_taken() => DrawnBoard.Tell("""
        goals: 1 diamond
        D D
        > hit a1
        d D
        > hit a1
        E D
        > hit a1
        _ D
        > goals 1
        """);

    /// <summary>
    /// A hit opens a petal, and so does a touch of the flower's own colour, but not one of another.
    /// With three petals open the next hit sends it off. Both flowers leave, and the goal stays at
    /// the 1 it asked for.
    /// </summary>
    [Fact]
    public void A_flower_opens_petals_and_sails_away_when_a_goal_wants_it() => DrawnBoard.Tell("""
        goals: 1 flower
        f = flower red 1
        F = flower red 3
        f F
        > hit a1 b1
        2 _
        > touch blue a1
        2 _
        > touch red a1
        3 _
        > hit a1
        _ _
        > goals 1
        """);

    /// <summary>
    /// The match draws one pearl from each bank, and two hits on a2 bring the sum to the four that
    /// are wanted. After that the hit on b2 costs its bank nothing, and it keeps its 2.
    /// </summary>
    [Fact]
    public void A_pearl_bank_throws_a_pearl_at_each_hit_while_a_goal_wants_pearls() => DrawnBoard.Tell("""
        goals: 4 pearl
        p = pearls 3
        p p _
        b b b
        > match a1 b1 c1
        2 2 _
        _ _ _
        > hit a2
        1 2 _
        _ _ _
        > hit a2
        _ 2 _
        _ _ _
        > goals 4
        > hit b2
        _ 2 _
        _ _ _
        """);

    /// <summary>
    /// A hit on an empty ball is lost; the match turns c into B, and after that a hit takes it. The
    /// hammer does the same to the second one, though the goal is already met.
    /// </summary>
    [Fact]
    public void A_crystal_ball_survives_until_a_match_beside_it_has_filled_it() => DrawnBoard.Tell("""
        goals: 1 ball
        c c r
        b b b
        > hit a2
        c c r
        b b b
        > match a1 b1 c1
        B B r
        _ _ _
        > hit a2
        _ B r
        _ _ _
        > goals 1
        > hammer b2
        _ _ r
        _ _ _
        """);

    /// <summary>
    /// The blue match lies beside both guns but lowers just the blue one, from 2 to 1. A direct hit
    /// counts whatever the colour. At 0 a gun clears its line and starts again from its first
    /// number, so a2 shows 2 after the shot.
    /// </summary>
    [Fact]
    public void A_gun_counts_down_and_fires_to_the_edge_of_the_board() => DrawnBoard.Tell("""
        e = gun east blue 2
        n = gun north red 1
        g g w y
        e k y s
        b b b n
        > match a1 b1 c1
        g g w y
        1 k y s
        _ _ _ 1
        > hit a2
        g g w y
        2 _ _ _
        _ _ _ 1
        > hit d1
        g g w _
        2 _ _ _
        _ _ _ 1
        """);

    /// <summary>
    /// If the gun fired first, its shot would be spent on the box, and the red chip would be left
    /// at b1 of the upper row. As the box opens before, the shot takes that chip and the green one
    /// behind it.
    /// </summary>
    [Fact]
    public void A_match_opens_the_box_beside_it_before_the_gun_there_fires() => DrawnBoard.Tell("""
        e = gun east blue 1
        x = box 1 with red
        e x g
        b b b
        > match a1 b1 c1
        1 _ _
        _ _ _
        """);

    /// <summary>
    /// The shot from a1 passes through the second gun and clears d1. It sets that gun off, whose
    /// shot comes back to a1 but does not start the first one again.
    /// </summary>
    [Fact]
    public void Guns_that_aim_at_each_other_fire_once() => DrawnBoard.Tell("""
        e = gun east blue 1
        w = gun west blue 1
        e r w g
        > hit a1
        1 _ 1 _
        """);

    /// <summary>
    /// Of five hits three fill the lamp and two are saved. It is emptied by its throw, and "saved"
    /// then brings it to 2. The two suns count for the goal once the things at b1 and c1 have been
    /// hit.
    /// </summary>
    [Fact]
    public void A_lamp_fills_up_throws_its_stars_and_then_takes_the_hits_it_has_missed() => DrawnBoard.Tell("""
        goals: 3 sun
        suns: 2
        Z = secret red
        L Z g
        > hit a1 a1 a1
        3 Z g
        > hit a1 a1
        3 Z g
        > lamps
        L Z g
        > saved
        2 Z g
        > hit b1 c1
        2 _ _
        > goals 2
        """);

    /// <summary>
    /// Three hits fill the lamp, and "settle" runs the phases after a move. The sand has covered b1
    /// before the stars fly, so the one free chip, d1, is lit. The chip under the sand is reached
    /// through Inner and must stay dark.
    /// </summary>
    [Fact]
    public void A_lamp_throws_its_stars_after_new_sand_has_come_and_none_under_it()
    {
        var board = new DrawnBoard("S b L g", "moves: 1");
        board.Game.MakeTurn();
        board.Do("hit c1 c1 c1");
        board.Do("settle");
        Assert.Equal("S S L g", board.ToString());
        Assert.True(board["d1"].ElementView!.IsHighlighted);
        Assert.False(board["b1"].ElementView!.Inner!.IsHighlighted);
    }

    /// <summary>
    /// Of eight hits three fill the lamp and five are saved. A refill stops at 3, which leaves two,
    /// and the hit that finds the lamp full is saved anew and makes them three. So the second
    /// refill is a whole one too, and after the third throw nothing is left to add.
    /// </summary>
    [Fact]
    public void A_lamp_takes_no_more_missed_hits_at_once_than_it_has_grades_and_saves_the_one_that_finds_it_full() => DrawnBoard.Tell("""
        suns: 1
        L s s
        > hit a1 a1 a1 a1 a1 a1 a1 a1
        > lamps
        L s s
        > saved
        3 s s
        > lamps
        > saved
        3 s s
        > lamps
        > saved
        L s s
        """);

    /// <summary>
    /// A member that has been hit is drawn as "!" and waits. Further hits on it change nothing; the
    /// whole crowd goes when c1, the last one, is hit.
    /// </summary>
    [Fact]
    public void A_crowd_leaves_together_when_each_of_it_has_been_hit() => DrawnBoard.Tell("""
        C C r
        b b b
        C _ C
        > match a2 b2
        ! ! r
        _ _ b
        ! _ C
        > hit a1 b3
        ! ! r
        _ _ b
        ! _ C
        > hit c1
        _ _ r
        _ _ b
        _ _ _
        """);

    /// <summary>
    /// The match gives the first red and a touch the second; white is not wanted and is ignored.
    /// Green comes last and sets off the blast. It hits the box at d3 once, from X to x. The
    /// granite at d2 is hit again by the super chip beside it, and so goes at once.
    /// </summary>
    [Fact]
    public void A_gift_gives_a_thing_to_each_match_of_its_colour_and_explodes_with_the_last() => DrawnBoard.Tell("""
        P = gift red red blue blue green
        goals: 1 gift
        P P s X
        P P h Q
        r r r _
        > match a1 b1 c1
        P P s X
        P P h Q
        _ _ _ _
        > touch white a3
        > touch red a3 b2
        > touch blue a2
        > touch blue b3
        P P s X
        P P h Q
        _ _ _ _
        > touch green b2
        _ _ _ x
        _ _ _ _
        _ _ _ _
        > goals 1
        """);

    /// <summary>
    /// The phases move nothing down, so the weight at c2 stays after the one at c1 has been caught.
    /// The bear at a2 needs its chain broken first, by a hit on the other end.
    /// </summary>
    [Fact]
    public void Bears_go_when_no_chain_holds_them_and_weights_where_a_catcher_is() => DrawnBoard.Tell("""
        goals: 2 bear, 1 weight
        catchers: c
        T1b O
        T r O
        > bears
        T1b O
        _ r O
        > catchers
        T1b O
        _ r _
        > hit b2
        T b O
        _ r _
        > bears
        _ b O
        _ r _
        > goals 2 1
        """);

    /// <summary>
    /// Balloons are caught at the top, here in column a alone, so the one at b1 stays and the goal
    /// reaches 1 of 2. The hit on the bee leaves a green chip.
    /// </summary>
    [Fact]
    public void A_balloon_leaves_only_through_a_catcher_above_it_and_a_bee_outlasts_a_hit() => DrawnBoard.Tell("""
        goals: 2 balloon
        top-catchers: a
        A = balloon
        Z = bee green
        A A Z
        > hit b1
        > hit c1
        A A g
        > catchers
        _ A g
        > goals 1
        """);

    /// <summary>
    /// One cell is covered at each step, and none when there is no room left. A covered chip is
    /// kept and comes back when its sand is cleared. Two new sands raise the goal from 1 to 3,
    /// hence 1/3.
    /// </summary>
    [Fact]
    public void Sand_grows_into_empty_cells_first_then_over_chips_but_not_across_fences() => DrawnBoard.Tell("""
        goals: 1 sand
        # = nothing
        S r _
        s s s
        > sand
        S S _
        s s s
        > sand
        S S S
        s s s
        > sand
        S S S
        s s s
        > hit b2
        S r S
        s s s
        > goals 1/3
        """);

    /// <summary>
    /// The type follows from the neighbours of b2: sand at a2 flows right, and the final number
    /// changes from 4 to 2 when a1 and a3 are sand as well. Sand on all four sides without the
    /// corners gives None. In the last two cases a wall shuts out one neighbour, so that the
    /// opposite one decides.
    /// </summary>
    [Theory]
    [InlineData("r r r\nS r r\nr r r", SandAnimationController.AnimationType.SandRight4)]
    [InlineData("S r r\nS r S\nS r r", SandAnimationController.AnimationType.SandRight2)]
    [InlineData("r r r\nr r S\nr r S", SandAnimationController.AnimationType.SandLeft1)]
    [InlineData("r S S\nr r r\nr r r", SandAnimationController.AnimationType.SandDown1)]
    [InlineData("r r r\nr r r\nr S S", SandAnimationController.AnimationType.SandUp3)]
    [InlineData("S r r\nS r r\nS S r", SandAnimationController.AnimationType.SandUr1)]
    [InlineData("r S S\nr r S\nS r S", SandAnimationController.AnimationType.SandDl1)]
    [InlineData("S S S\nS r S\nS r r", SandAnimationController.AnimationType.SandDownFill3)]
    [InlineData("S S S\nS r S\nS S S", SandAnimationController.AnimationType.SandFullFill)]
    [InlineData("r S r\nS r S\nr S r", SandAnimationController.AnimationType.None)]
    [InlineData("r r r\nS|r S\nr r r", SandAnimationController.AnimationType.SandLeft4)]
    [InlineData("r S r\n  -\nr r r\nr S r", SandAnimationController.AnimationType.SandUp4)]
    public void New_sand_flows_by_what_lies_around_it_and_is_not_fenced_off(string drawing, SandAnimationController.AnimationType type)
    {
        var board = new DrawnBoard(drawing);
        var sands = board.Game.GameFieldController.Cells.Where(cell => cell.ElementView is GameElementSandView).ToList();
        Assert.Equal(type, SandAnimationController.GetType(board.Game, board["b2"], sands));
    }

    /// <summary>
    /// The frozen bear and the one under sand both stay at first. The sand spreads from a2 in spite
    /// of its ice, to b2 and not over the frozen bear. One hit on each frees both bears.
    /// </summary>
    [Fact]
    public void Frozen_sand_grows_and_a_thawed_bear_is_free() => DrawnBoard.Tell("""
        goals: 2 bear
        I = sand ice 1
        J = bear ice 1
        Y = sand with bear
        I r J
        Q Q Y
        > bears
        > sand
        S S T
        Q Q S
        ice:
        1 . 1
        . . .
        > hit c1 c2
        > bears
        S S _
        Q Q _
        ice:
        1 . .
        . . .
        > goals 2
        """);

    /// <summary>
    /// The sand has two neighbours: the wall bars b2 and the fence a1, so it has nowhere to go.
    /// </summary>
    [Fact]
    public void Sand_stops_at_fences_and_chains() => DrawnBoard.Tell("""
        S|r b
        ~ 1
        r g b
        > sand
        S|r b
        ~ 1
        r g b
        """);

    /// <summary>
    /// The super chip goes off at d2, where the swap has put it, and clears the sand at e2. The
    /// sand at e1 then has an empty cell beside it and still does not grow when the board settles.
    /// </summary>
    [Fact]
    public void Sand_does_not_grow_after_a_swap_whose_super_chip_has_cleared_some() => DrawnBoard.Tell("""
        goals: 9 sand
        drops: nothing
        drops a2: blue
        v s h s S
        s s s s S
        > swap c2 d2
        v s _ _ _
        s s s _ S
        > settle
        v s _ _ _
        s s s _ S
        """);

    /// <summary>
    /// The second hit on b1 takes the sand that the first has left. Each bank raises the goal by
    /// one, from 1 to 3, even the one whose sand is gone at once.
    /// </summary>
    [Fact]
    public void A_sand_bank_leaves_sand_unless_it_is_hit_twice() => DrawnBoard.Tell("""
        goals: 1 sand
        B B b
        > hit a1
        S B b
        > hit b1 b1
        S _ b
        > goals 1/3
        > hit a1
        _ _ b
        > goals 2/3
        """);

    [Fact]
    public void New_sand_raises_its_goal_until_that_is_reached()
    {
        var board = new DrawnBoard("S S B B", "goals: 1 sand");
        var goal = board.Game.TargetController.Targets[0];
        board.Do("hit c1");
        // The sand that the bank at c1 leaves raises the goal from 1 to 2. Two are then taken,
        // which meets it, and so the sand from d1 no longer raises it.
        Assert.Equal(2, goal.Required);
        board.Do("hit a1 b1");
        board.Do("hit d1");
        Assert.Equal((2, true), (goal.Required, goal.IsLogicComplete));
    }

    [Fact]
    public void A_sand_source_is_never_cleared() => DrawnBoard.Tell("""
        q = sand-source
        q r
        > hit a1
        S r
        """);

    /// <summary>
    /// The gun turns once for a move: not at the first "guns", before any move, nor at the third.
    /// It must therefore point east when it is hit, and the granite to its right is struck. One
    /// turn more, and it would fire down.
    /// </summary>
    [Fact]
    public void A_gun_that_turns_aims_elsewhere_after_each_move() => DrawnBoard.Tell("""
        drops: nothing
        drops a1: blue
        n = gun north red 1 clockwise
        n Q Q Q
        b b k b
        Q Q Q Q
        > guns
        > swap c2 d2
        1 Q Q Q
        _ _ _ k
        Q Q Q Q
        > guns
        > guns
        > hit a3
        1 q q q
        _ _ _ k
        Q Q Q Q
        """);

    [Fact]
    public void Ice_does_not_hold_a_gun_that_turns()
    {
        var board = new DrawnBoard("b b k b\nn Q Q Q", "drops: nothing\ndrops a1: blue\nn = gun north red 1 clockwise\nice:\n  . . . .\n  1 . . .");
        // The ice is the outer view and the gun its Inner. It is taken before the move, so the
        // same gun is looked at afterwards.
        var gun = board["a1"].ElementView!.Inner!;
        board.Do("swap c2 d2");
        board.Do("guns");
        Assert.Equal((int)GunRotate.East, gun.Look.Kind);
    }

    [Fact]
    public void A_chip_with_moves_brings_them_at_once_and_shows_them_when_it_has_landed()
    {
        var board = new DrawnBoard("m r", "m = moves red 3");
        board.Do("hit a1");
        // The order of these checks matters. The 3 moves are added to the logic at once, while the
        // counters still wait; printing the board lets them catch up, and so the view is read
        // after that.
        Assert.Equal((23, false), (board.Game.TurnsLeftLogic, board.Game.TargetController.AreVisualStatesUpdated));
        Assert.Equal("_ r", board.ToString());
        Assert.Equal((23, true), (board.Game.TurnLeftView, board.Game.TargetController.AreVisualStatesUpdated));
    }

    [Fact]
    public void After_a_fault_no_counter_waits_for_what_was_on_its_way()
    {
        var board = new DrawnBoard("b b m r", "m = moves red 3");
        board.Do("hit a1 b1 c1");
        var goals = board.Game.TargetController;
        Assert.False(goals.AreVisualStatesUpdated);
        // Recover brings the shown counts up to the logic at once. The check after "goals 2" makes
        // sure that the two blue chips are not counted a second time later.
        board.Game.Recover(new InvalidOperationException());
        Assert.Equal((2, 23, true), (goals.Targets[0].CountView, board.Game.TurnLeftView, goals.AreVisualStatesUpdated));
        board.Do("goals 2");
        Assert.Equal(2, goals.Targets[0].CountView);
    }

    [Fact]
    public void A_crowd_waits_for_the_one_under_ice()
    {
        // The first hit on b1 is spent on the ice, so a1 is marked and has to wait. The second one
        // reaches the member itself, and both leave.
        var board = new DrawnBoard("C F r", "F = crowd ice 1");
        board.Do("hit a1 b1");
        Assert.Equal("! C r", board.ToString());
        board.Do("hit b1");
        Assert.Equal("_ _ r", board.ToString());
    }
}
