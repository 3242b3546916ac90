/*
 * Plays match-three levels with a scripted hand, keyboard and clock, and checks what the board,
 * windows, sounds and turn count make of it. A test writes its level as text, often Plain with
 * some phrases replaced, and keeps the resulting PlayedLevel in the one field that the helpers and
 * Dispose share. It then acts with Drag, Click, Type or Press, and lets time run with Pass or
 * WaitUntil before it judges. Where the order or moment of an effect matters, a listener on
 * Screen.Began is attached before the act that sets the effect off.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Effects;
using SparkVale.Game.Ui;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>What a hand does on the board, and what comes of it.</summary>
public sealed class LevelScreenTests : IDisposable
{
    /// <summary>The two in the middle of the second column make three of a kind, and nothing follows them.</summary>
    const string Plain = """
        moves: 9
        goals: 4 blue
        colours: blue, green, white, yellow, black
        drops: stone
        boosters: hammer refilled

        board:
          b k b w y
          k g w b k
          g w g y w
          w b k w o
          b k s b k
        """;

    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no level carries over. The
    /// null! holds only until the test opens its level, which it has to do before it returns,
    /// because Dispose uses the field without a check.
    /// </summary>
    PlayedLevel level = null!;

    public void Dispose() => level.Dispose();

    /// <summary>
    /// Callers alter the text with string.Replace before it comes here, and Replace hands it back
    /// unchanged when it finds nothing. Whoever rewords Plain or moves its chips must look for the
    /// phrases the tests replace, such as "4 blue" or "w b k w o", or a variant silently becomes
    /// the plain level.
    /// </summary>
    void Open(string text) => level = new(LevelText.Read(text));

    [Fact]
    public void The_next_move_is_open_soon_after_a_plain_match()
    {
        Open(Plain);
        // Columns are letters and rows count from the bottom, so b4 is the g of "k g w b k" and b3
        // the w below it. Swapped, they turn "g w g y w" into "g g g y w". Positive y leads down.
        level.Drag(level["b4"], 0, 60);
        Assert.False(level.Game.IsReady);
        // WaitUntil returns the time it took, so the lower bound catches a turn that is over
        // without being played, and the upper one a board that keeps the player waiting.
        Assert.InRange(level.WaitUntil(() => level.Game.IsReady), 0.1, 0.6);
        Assert.Equal(1, level.Game.CurrentTurn);
    }

    [Fact]
    public void A_swipe_is_as_long_as_the_window_wants_it_and_moves_once()
    {
        Open(Plain);
        // 49 is just short of a swipe; the 52 further down is enough, even with 30 to the side.
        level.Drag(level["b4"], 0, 49);
        Assert.True(level.Game.IsReady);
        level.LetGo();
        Assert.Equal(0, level.Game.CurrentTurn);

        level.Drag(level["b4"], -30, 52);
        level.WaitUntil(() => level.Game.IsReady);
        // Holding on through the whole turn gives the same swipe a chance to count again, both
        // while the board settles and at the release. The count must stay at 1.
        level.LetGo();
        level.Pass(1);
        Assert.Equal(1, level.Game.CurrentTurn);

        level.Drag(level["a1"], -60, 0); // off the board
        level.LetGo();
        Assert.True(level.Game.IsReady);
    }

    /// <summary>
    /// What decides here is where the hand ends, measured from the middle of the cell: 30 + 25 = 55
    /// swaps, -30 + 75 = 45 does not, -30 + 85 = 55 does. By the length of the way alone, 75 would
    /// do better than 25.
    /// </summary>
    [Theory, InlineData(30, 25, 1), InlineData(-30, 75, 0), InlineData(-30, 85, 1)]
    public void A_swipe_counts_from_the_middle_of_its_cell(float from, float way, int turns)
    {
        Open(Plain);
        level.Drag(level["b4"], 0, way, new(0, from));
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal(turns, level.Game.CurrentTurn);
    }

    /// <summary>The hand comes down near the right edge of its cell, and goes up a little to the left.</summary>
    [Theory, InlineData(18, 0), InlineData(45, 1)]
    public void A_swipe_goes_where_the_hand_went(float up, int turns)
    {
        Open(Plain);
        // The hand starts 35 beside and 34 below the middle. With 18 it moves by (3.6, 18) and
        // ends 52 below, which is enough for a swipe that starts in the middle, yet nothing may
        // move here. With 45 it ends 79 below and the pair swaps.
        level.Drag(level["b4"], up / 5, up, new(35, 34));
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal(turns, level.Game.CurrentTurn);
    }

    [Fact]
    public void A_tile_that_is_held_while_the_player_goes_elsewhere_is_not_swapped_when_they_come_back()
    {
        Open(Plain);
        level.Drag(level["b4"], 0, 20);
        // The touch ends without a release, and the Move after it comes without a new press. A
        // tile that was still held would be carried along to b5.
        level.Hands.CancelAll();
        level.Hands.Move(level.Screen.Centre(level["b5"]));
        level.Pass(1);
        Assert.Equal((true, 0), (level.Game.IsReady, level.Game.CurrentTurn));
    }

    /// <param name="between">A fence or a chain between the two is reason enough.</param>
    [Theory, InlineData("", 1), InlineData("    :\n", 0), InlineData("    1\n", 0)]
    public void Who_swaps_a_star_with_a_super_chip_is_told_why_it_stays(string between, int messages)
    {
        // Puts the star in b4 and the ring in b3. Rows are indented by two spaces, so the fifth
        // character of the inserted line stands under column b, just between the two. The line end
        // belongs to the searched text, so that the insert becomes a line of its own.
        Open(Plain.Replace("k g w b k\n", "k * w b k\n" + between).Replace("g w g y w", "g Z g y w").Replace("board:", "Z = ring\n\nboard:"));
        level.Drag(level["b4"], 0, 60);
        level.Pass(0.1);
        Assert.Equal(messages, AlertMessage.All.Count);
    }

    [Fact]
    public void Chips_sound_as_they_begin_to_fall()
    {
        Open(Plain);
        bool isFalling = false;
        // The |= keeps the flag up once a fall has begun; a plain assignment would lose it to the
        // next cue of another kind.
        level.Screen.Began += cue => isFalling |= cue.Preset == "MoveObjectByLineTask";
        level.Drag(level["b4"], 0, 60);
        level.WaitUntil(() => isFalling);
        Assert.Contains("CellFall", level.Sound.Asked);
    }

    [Fact]
    public void The_two_of_a_free_swap_fade_away_and_come_back_in_each_others_place()
    {
        Open(Plain.Replace("hammer refilled", "swap"));
        var swap = level.Game.BonusController.SwapBonus;
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        Assert.False(level.Game.IsReady);
        swap.Activate(); // it may be taken up while the board still moves
        level.WaitUntil(() => level.Game.IsReady);
        Assert.True(swap.IsActive);

        // Emptied first, so that a sound from the opening match cannot stand in for the one of the
        // swap.
        level.Sound.Asked.Clear();
        // The match clears a3 to c3 and leaves columns d and e alone, so these two cells still
        // hold the chips of the text.
        level.Click(level["d1"]);
        level.Click(level["e1"]);
        level.Pass(1.7);
        // Halfway through the exchange the booster still counts as in hand. Only once the board is
        // ready again must it be put away and its count be at zero.
        Assert.Equal((true, false), (swap.IsActive, level.Game.IsReady));
        Assert.Contains("SwapGameElementSound", level.Sound.Asked);
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal((false, 0), (swap.IsActive, swap.Count));

        swap.Activate(); // there is none left, and none to buy
        level.Pass(1);
        Assert.True(level.Game.IsReady);
    }

    /// <summary>Half of the board is empty for a moment, and would stay in the dark.</summary>
    [Fact]
    public void A_booster_that_is_taken_up_too_early_shows_what_it_can_be_used_on_when_all_lie_still()
    {
        Open(Plain.Replace("hammer refilled", "swap"));
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        level.Pass(0.3);
        level.Game.BonusController.SwapBonus.Activate();
        Assert.Equal((false, false), (level.Game.IsReady, IsShown()));
        level.WaitUntil(() => level.Game.IsReady);
        level.Pass(0.1);
        Assert.True(IsShown());

        // The outer Guide has to exist whenever this is asked. Whether anything is shown is told
        // only by the child of the same name inside it.
        bool IsShown() => level.Screen.Node.Find("Guide")!.Find("Guide") != null;
    }

    [Theory, InlineData("Guide", ""), InlineData("Lesson", "\nlesson 0: m3_lesson_hammer\n  panel hammer\n  tap\n")]
    public void What_points_at_a_panel_beside_the_board_makes_room_for_a_window_together_with_it(string name, string lesson)
    {
        Open(Plain + lesson);
        // An empty lesson marks the case of the booster's guide, which needs a booster in hand; a
        // lesson comes by itself as time passes.
        if (lesson == "") level.Game.BonusController.BombBonus.Activate();
        level.Pass(1);
        // Looked up once and then watched, so the very same node has to fade out under the window
        // and come back. The count of children keeps an empty node from passing as a visible one.
        var node = level.Screen.Node.Find(name)!;
        Assert.Equal((1, true), (node.Alpha, node.Children.Count > 0));
        level.Click(level.Screen.Hud.PauseKey.Node);
        level.Pass(1);
        Assert.Equal(0, node.Alpha);
        level.Press("ui_continue");
        level.Pass(1);
        Assert.Equal(1, node.Alpha);
    }

    [Fact]
    public void A_booster_is_put_away_when_the_level_ends()
    {
        // One green is wanted and the match takes three, so the first turn wins the level while
        // the booster is already in hand.
        Open(Plain.Replace("hammer refilled", "swap").Replace("4 blue", "1 green"));
        var swap = level.Game.BonusController.SwapBonus;
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        swap.Activate();
        Assert.True(swap.IsActive);
        level.WaitUntil(() => level.Game.IsLevelWin && !level.Game.MatchLogic.IsActive);
        Assert.False(swap.IsActive);
    }

    [Fact]
    public void A_chip_that_nods_stands_still_as_soon_as_the_hammer_is_aimed()
    {
        Open(Plain);
        Cue? hint = null;
        level.Screen.Began += cue => hint = cue.Preset == "HintEffect" ? cue : hint;
        level.WaitUntil(() => hint != null);
        level.Pass(0.18);
        // Makes sure that a chip really is on its way, or the stillness checked below would prove
        // nothing.
        Assert.True(Away() > 10);
        level.Game.BonusController.BombBonus.Activate();
        level.Pass(0.3);
        // Another test here finds 4 to 6 between a closed window and the next hint, so a watch of
        // 7 is long enough to meet a new one. It looks again and again, since a single look could
        // catch a nodding chip just as it passes through its place.
        for (double aimed = 0; aimed < 7; aimed += 0.1)
        {
            level.Pass(0.1);
            Assert.Equal(0, Away(), tolerance: 0.5f);
        }

        // Of the chip that is farthest from the middle of any cell.
        float Away() => level.Screen.Field.Board.GetInChildren<ElementMove>().Max(chip =>
            level.Game.GameFieldController.Cells.Min(cell => (chip.Node.Children[0].World.Translation - level.Screen.Centre(cell)).Length()));
    }

    [Fact]
    public void Two_clicks_swap_and_two_on_a_super_chip_set_it_off()
    {
        Open(Plain);
        level.Click(level["b4"]);
        level.Click(level["d1"]); // too far away: nothing is chosen any more
        level.Click(level["b4"]);
        level.Click(level["b3"]);
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal(1, level.Game.CurrentTurn);

        // The match has left column e alone, so the super chip is still in e2. Setting it off
        // costs a turn, as a swap does.
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal(2, level.Game.CurrentTurn);
    }

    [Fact]
    public void A_click_that_slips_into_the_next_cell_chooses_nothing()
    {
        Open(Plain);
        var seen = new List<string>();
        level.Screen.Began += cue => seen.Add(cue.Preset);
        // 34 + 7 = 41 ends in the cell below, 24 + 7 = 31 still in b4, though both hands move
        // equally little. The check at the head of the loop judges the round before it, so in the
        // second round it shows that the slipped click chose nothing.
        foreach (float start in (float[])[34, 24])
        {
            Assert.DoesNotContain("SelectElement", seen);
            level.Drag(level["b4"], 0, 7, new(0, start));
            level.LetGo();
        }
        Assert.Contains("SelectElement", seen);
    }

    [Fact]
    public void A_super_chip_that_is_held_shows_what_it_would_hit_until_it_is_let_go()
    {
        Open(Plain);
        var seen = new List<string>();
        level.Screen.Began += cue => seen.Add(cue.Preset);
        // A way of (0, 0) presses without moving or letting go. Nothing may show after 0.1, the
        // reach must be there after 0.2, and holding on for longer must not begin it a second
        // time.
        level.Drag(level["e2"], 0, 0);
        level.Pass(0.1);
        Assert.DoesNotContain("ExplosionArea", seen);
        level.Pass(0.1);
        Assert.Contains("ExplosionArea", seen);
        level.Pass(0.5);
        Assert.Single(seen, "ExplosionArea");
        level.LetGo();
        // Drops what the release itself may have started. From here on the chip must neither show
        // its reach again nor go off.
        seen.Clear();
        level.Pass(0.5);
        Assert.Empty(seen);
    }

    [Fact]
    public void What_one_super_chip_would_hit_goes_dark_when_the_hand_takes_something_else()
    {
        Open(Plain.Replace("w b k w o", "* b k w o"));
        Cue? reach = null;
        level.Screen.Began += cue => reach = cue.Preset == "ExplosionArea" ? cue : reach;
        level.Click(level["e2"]);
        Assert.False(reach!.IsOver);
        level.Drag(level["a2"], 0, 0);
        Assert.True(reach.IsOver);
    }

    [Fact]
    public void One_step_of_a_lesson_fades_into_the_next()
    {
        Open(Plain + "\nlesson 0: m3_lesson_match\n  tap\nlesson 0: m3_lesson_goal\n  tap\n");
        level.Pass(1);
        // This list is read again after the click and has to show the new step, so it must be the
        // node's own list of children and not a copy.
        var steps = level.Screen.Node.Find("Lesson")!.Children;
        var first = steps.Single();
        level.Scene.Input.Click(new(60, 600));
        level.Pass(0.05);
        Assert.Equal(2, steps.Count);
        // The bounds here and below leave out 0 and 1, so at 0.05 the old step must have begun to
        // fade and the new one to appear.
        Assert.InRange(first.Alpha, 0.8f, 0.99f);
        Assert.InRange(steps[1].Alpha, 0.01f, 0.4f);
        level.Pass(0.3);
        Assert.NotSame(first, steps.Single());
    }

    [Theory, InlineData(Key.Space), InlineData(Key.Enter)]
    public void A_key_goes_on_in_a_lesson_as_a_click_does_but_not_behind_a_window(Key key)
    {
        Open(Plain + "\nlesson 0: m3_lesson_match\n  tap\nlesson 0: m3_lesson_match\n  swap b4 b3\n");
        var first = level.Game.TutorialController.CurrentStep;
        level.Type(Key.Escape);
        level.Type(Key.Space);
        Assert.Same(first, level.Game.TutorialController.CurrentStep);
        level.Press("ui_continue");
        level.WaitUntil(() => TouchLocker.IsOpen);
        level.Type(key);
        Assert.NotSame(first, level.Game.TutorialController.CurrentStep);
        level.Type(key); // now it wants a move
        // The swap of b4 and b3 would finish the lesson and leave null here, so a step that is
        // still present means that the key has not stood in for the move.
        Assert.NotNull(level.Game.TutorialController.CurrentStep);
    }

    [Fact]
    public void No_move_is_hinted_at_behind_a_window()
    {
        Open(Plain);
        Cue? hint = null;
        level.Screen.Began += cue => hint = cue.Preset == "HintEffect" ? cue : hint;
        level.WaitUntil(() => hint != null);
        level.Type(Key.Escape);
        // Taken after the window has opened, so that a hint begun until then is not held to be
        // new. The 12 that follow are twice the longest pause allowed below.
        var last = hint;
        level.Pass(12);
        Assert.Equal((last, true), (hint, hint!.IsOver));
        level.Press("ui_continue");
        // The pause starts afresh when the window closes. If the time behind it counted, the next
        // hint would come at once.
        Assert.InRange(level.WaitUntil(() => hint != last), 4, 6);
    }

    [Fact]
    public void The_words_about_a_booster_point_at_no_other_and_leave_its_key_in_reach()
    {
        Open(Plain.Replace("hammer refilled", "all"));
        var boosters = level.Game.BonusController;
        boosters.BombBonus.Add(1);
        // The hammer comes twice, first with nothing in hand and then after the swap, whose bubble
        // tail must be gone by then. No booster is put away in between, so a click on a key also
        // has to replace the one in hand.
        foreach (BonusBase booster in (BonusBase[])[boosters.BombBonus, boosters.SwapBonus, boosters.BombBonus])
        {
            var key = level.Screen.Hud.Place(booster == boosters.SwapBonus
                ? TutorialGameStepElementHighlightedObjectType.SwapBonus : TutorialGameStepElementHighlightedObjectType.BombBonus)!.Value;
            level.Click(new Vector2(key.MidX, key.MidY));
            Assert.Same(booster, boosters.ActiveBonus);
            level.Pass(0.5);
            var tails = level.Screen.Node.Find("Guide")!.GetInChildren<Sprite>().Where(sprite => sprite.Picture == "ui/bubble-tail");
            Assert.Equal(booster == boosters.SwapBonus, tails.Any());
            // For the hammer there are no tails, and Assert.All passes on an empty sequence. For
            // the swap the tail has to lie between 0 and 30 under the lower edge of the key.
            Assert.All(tails, tail => Assert.InRange(tail.Node.WorldPosition.Y - key.Bottom, 0, 30));
        }
        level.Type(Key.Escape);
        level.Pass(1);
        Assert.Equal((null, false), (boosters.ActiveBonus, DialogsManager.IsAnyWindowActive())); // the key first puts back what is in hand
    }

    [Fact]
    public void A_lesson_lets_hands_only_to_its_own_cells()
    {
        Open(Plain + "\nlesson 0: m3_lesson_match\n  tap\nlesson 0: m3_lesson_match\n  swap b4 b3\n");
        level.Drag(level["b4"], 0, 60); // the first step only wants to be read
        level.LetGo();
        Assert.Equal(0, level.Game.CurrentTurn);
        level.Scene.Input.Click(new(60, 600));
        // Without a lesson the drag above would match and these two clicks would set off the super
        // chip, so the count of 0 is the lesson's doing both times.
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        Assert.Equal(0, level.Game.CurrentTurn);
        level.Drag(level["b4"], 0, 60);
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal(1, level.Game.CurrentTurn);
        Assert.Null(level.Game.TutorialController.CurrentStep);
    }

    /// <summary>Cells whose edges differ in the last bit would leave a line between them.</summary>
    [Theory, InlineData(5, 5), InlineData(6, 8), InlineData(7, 9), InlineData(8, 11), InlineData(9, 12)]
    public void One_line_frames_a_whole_board(int rows, int columns)
    {
        string row = "\n " + string.Concat(Enumerable.Repeat(" b", columns));
        level = new(LevelText.Read($"moves: 5\ncolours: red, blue\ngoals: 9 red\nboard:{string.Concat(Enumerable.Repeat(row, rows))}"), begins: false);
        var cells = level.Game.GameFieldController.Cells.Where(cell => !cell.IsHole);
        using var shape = Spotlight.Together([.. cells.Select(level.Screen.Field.Box)]);
        // In SVG path data an M starts a new outline. A single one means that the boxes of all
        // cells have merged into one shape.
        Assert.Single(shape.ToSvgPathData(), 'M');
    }

    [Theory, InlineData("  bright\n", false), InlineData("", true)]
    public void Words_about_a_lit_board_leave_its_super_tile_in_sight(string light, bool isCovered)
    {
        Open(Plain.Replace("\nboard", "\nZ = small-h\n\nboard").Replace("b k s b k", "b k Z b k") + $"\nlesson 0: m3_lesson_super\n{light}  box 50 15\n  tap\n");
        level.Pass(0.5);
        var bubble = level.Scene.Root.GetInChildren<Panel>().Single(panel => panel.Picture == "ui/bubble");
        // The upper edge of c1, where Z stands, less the lower edge of the bubble, with y growing
        // downwards. A negative result means that the bubble reaches down past the top of the
        // tile.
        float below = level.Screen.Field.Box(level["c1"]).Top - bubble.Node.WorldPosition.Y - bubble.Box.Bottom;
        Assert.Equal(isCovered, below < 0);
    }

    [Fact]
    public void Linnea_finds_her_new_place_at_once_when_the_window_changes_its_shape_during_a_lesson()
    {
        Open(Plain + "\nlesson 0: m3_lesson_match\n  tap\n");
        level.Resize(720, 1280);
        level.Pass(0.1);
        // Floor gives the y of the lowest portrait. Both readings come only 0.1 after a resize
        // with the lesson left at the same step, so a place worked out at the next step would be
        // too late.
        float tall = Floor();
        level.Resize(1280, 720);
        level.Pass(0.1);
        Assert.NotEqual(tall, Floor());

        float Floor() => level.Scene.Root.GetInChildren<Sprite>().Where(sprite => sprite.Picture.Contains("_portrait_"))
            .Max(sprite => sprite.Node.WorldPosition.Y);
    }

    [Fact]
    public void Who_speaks_beside_the_goals_stays_at_the_lower_edge_of_a_window_that_changes_its_shape()
    {
        level = new(LevelText.Read(Plain), begins: false);
        level.WaitUntil(() => level.FindButton("ui_play") != null);
        // Rises rounds and sorts its distances, so neither fractions nor the order of the
        // components decide the comparison, while a part that vanishes or is added makes it fail.
        float[] before = Rises();
        level.Resize(1280, 1024);
        level.Pass(0.1);
        Assert.Equal(before, Rises());

        // The words and the one who says them, seen from that edge.
        float[] Rises() => [.. DialogsManager.Get<Match3GameTaskWindow>().Node.GetInChildren<Component>()
            .Where(part => part is LentSprite or Sprite { Picture: "ui/bubble-tail" })
            .Select(part => MathF.Round(level.Scene.View.Bottom - part.Node.WorldPosition.Y)).Order()];
    }

    [Fact]
    public void A_lesson_about_the_hammer_comes_after_a_first_look_and_ends_when_it_is_taken_up()
    {
        level = new(LevelText.Read(Plain + "\nlesson 0: m3_lesson_hammer\n  panel hammer\n  touch b4\n"), begins: false);
        var lessons = level.Game.TutorialController;
        level.Press("ui_play");
        level.WaitUntil(() => level.Game.State == GameState.Playing);
        Assert.Null(lessons.CurrentStep);
        Assert.InRange(level.WaitUntil(() => lessons.CurrentStep != null), 0.1, 0.3);
        level.WaitUntil(() => TouchLocker.IsOpen);
        level.Drag(level["b4"], 0, 60); // a good move, but not now
        level.LetGo();
        Assert.Equal(0, level.Game.CurrentTurn);

        var hammer = level.Game.BonusController.BombBonus;
        var key = level.Screen.Hud.Place(TutorialGameStepElementHighlightedObjectType.BombBonus)!.Value;
        level.Click(new Vector2(key.MidX, key.MidY));
        // The lesson ends although b4 has not been touched, so the next click may strike e1, a
        // cell that the lesson did not name.
        Assert.Equal((true, null), (hammer.IsActive, lessons.CurrentStep));
        level.Click(level["e1"]);
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal((false, 2), (hammer.IsActive, hammer.Count));
    }

    [Fact]
    public void What_comes_out_of_a_generator_never_lies_on_what_came_before()
    {
        Open(Plain);
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        // The smallest gap between two stones of one column in any frame. If no column ever held
        // two stones, it would stay at float.MaxValue and fail the upper bound at the end, so the
        // test cannot pass without having measured something.
        float nearest = float.MaxValue;
        for (int i = 0; i < 90; i++)
        {
            level.Pass(PlayedLevel.Frame);
            var stones = level.Screen.Field.Board.GetInChildren<PiecedPicture>().Where(picture => picture.Node.Name == "GameElementStoneView");
            foreach (var column in stones.Select(stone => level.Screen.Field.Board.ToLocal(stone.Node.World.Translation))
                .GroupBy(place => Grid.At(place).Column))
            {
                float[] heights = [.. column.Select(place => place.Y).Order()];
                // The heights are sorted, so neighbours stand side by side and no difference is
                // negative. A stone put down on top of another would bring the gap close to 0.
                for (int stone = 1; stone < heights.Length; stone++) nearest = Math.Min(nearest, heights[stone] - heights[stone - 1]);
            }
        }
        Assert.InRange(nearest, Grid.Pitch * 0.7f, Grid.Pitch);
    }

    /// <summary>Whatever goes wrong in a turn, the player can go on with the level.</summary>
    /// <param name="preset">The wish with which it goes wrong.</param>
    [Theory, InlineData("DestroyObjectEffect-Wave"), InlineData("MoveObjectByLineTask")]
    [InlineData("ExplosionEffect-Medium"), InlineData("SwapEffect")]
    public void A_fault_in_the_middle_of_a_turn_leaves_a_board_that_can_be_played(string preset)
    {
        Open(Plain);
        bool isBroken = false;
        level.Screen.Began += cue =>
        {
            // The flag is raised before the throw, so only the first cue of this kind fails and
            // the rest of the turn and the next one can run.
            if (isBroken || cue.Preset != preset) return;
            isBroken = true;
            throw new InvalidOperationException("On purpose");
        };
        level.Errors.Expect("On purpose");
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        level.WaitUntil(() => level.Game.IsReady);
        level.Click(level["b4"]);
        level.Click(level["b3"]);
        level.WaitUntil(() => level.Game.IsReady);
        // Depending on the preset, the fault may come in the blast or only in the swap after it,
        // so this can be asked only at the end. After that, holes must be empty and the other
        // cells filled.
        Assert.True(isBroken);
        Assert.All(level.Game.GameFieldController.Cells, cell => Assert.Equal(cell.IsHole, cell.IsCellEmpty));
    }

    [Fact]
    public void Whoever_has_been_glad_enough_clicks_the_victory_away_and_only_once()
    {
        const string Title = "M3GameCompleteWindow";
        Open(Plain.Replace("4 blue", "3 green"));
        int left = 0;
        bool isLate = false;
        level.Screen.Began += cue =>
        {
            if (cue.Preset != "SpawnSuperCellOnEndTask") return;
            left++;
            // Stays true once a super chip has begun before the music was asked for, whatever
            // follows.
            isLate |= !level.Sound.Asked.Exists(asked => asked.Contains("VictoryCreateSuperCell"));
        };
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        level.WaitUntil(() => DialogsManager.IsWindowActive(Title));
        level.Click(level["a1"]); // too early: it was meant for the board
        level.Pass(1);
        Assert.True(DialogsManager.IsWindowActive(Title));
        level.Click(level["a1"]);
        level.Click(level["a1"]);
        Assert.InRange(level.WaitUntil(() => !DialogsManager.IsWindowActive(Title)), 0, 0.5);
        level.Pass(3);
        // Nine moves less the one that was played leave 8. A second click that started the
        // celebration again would show in this number or in the music below.
        Assert.Equal(8, left);
        Assert.False(isLate, "The music waits for the first super chip");
        Assert.Single(level.Sound.Asked, asked => asked.Contains("VictoryCreateSuperCell"));
    }

    [Fact]
    public void A_victory_stays_until_a_long_cheer_can_be_read()
    {
        var night = new LoadMatch3Game { LevelPath = "night2", QuestType = QuestType.Finisher }; // Silas says thirteen words
        level = new(LevelText.Read(Plain.Replace("4 blue", "3 green")), entry: night);
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        level.WaitUntil(() => DialogsManager.IsWindowActive("M3GameCompleteWindow"));
        // Nobody clicks here, so the window has to go by itself. The time counts from its opening,
        // because the wait before returns at that moment.
        Assert.InRange(level.WaitUntil(() => !DialogsManager.IsWindowActive("M3GameCompleteWindow")), 4.5, 5.5);
    }

    [Fact]
    public void A_level_can_be_left_in_the_middle_of_a_blast()
    {
        Open(Plain);
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        level.Pass(0.3);
        Assert.False(level.Game.IsReady);
        level.Screen.Node.IsActive = false;
        level.Screen.Node.Destroy();
        // Emptied after the screen is destroyed, so what is asked for from now on comes from
        // something that outlived it. Dispose still runs afterwards and has to cope with a level
        // whose screen is gone.
        level.Sound.Asked.Clear();
        level.Pass(5);
        Assert.Empty(level.Sound.Asked);
    }

    [Theory, InlineData("1 bear", "M3GameCompleteWindow"), InlineData("1 bear, 9 stone", "M3GameLostWindow")]
    public void The_end_of_a_level_waits_for_what_still_flies_to_a_goal(string goal, string window)
    {
        // Swapping c2 and d2 gives "r r r b" right above the box in a1 and uses up the only move.
        // The bear alone wins the first case; the second still wants nine stones and is lost.
        Open($"moves: 1\ngoals: {goal}\ncolours: red\ndrops: stone\nZ = box 1 with bear\nboard:\n  r r b r\n  Z s s s");
        level.Click(level["c2"]);
        level.Click(level["d2"]);
        Assert.InRange(level.WaitUntil(() => DialogsManager.IsWindowActive(window)), 1, 2);
        // The bear is the first goal in the text, hence index 0. The shown count must be 1 by the
        // time the window is there.
        Assert.Equal(1, level.Game.TargetController.Targets[0].CountView);
    }

    [Theory, InlineData("3 green", "M3GameCompleteWindow", "M3RewardGameWindow"), InlineData("4 blue", "M3GameLostWindow")]
    public void What_the_last_move_did_is_seen_before_a_window_covers_it(string goal, params string[] windows)
    {
        Open(Plain.Replace("moves: 9", "moves: 1").Replace("4 blue", goal));
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        var places = Places();
        foreach (string window in windows)
        {
            // Starts anew for each window, so the reward window too needs chips that moved after
            // the window before it. Otherwise the span below would be reckoned from 0 on the
            // clock.
            double moved = 0;
            // The condition is also the probe: each time it is asked, it compares the chips with
            // their last places and notes the time of any shift over 0.5. A chip seen for the
            // first time is compared with itself, so that its appearance is no movement.
            level.WaitUntil(() =>
            {
                var now = Places();
                if (now.Any(chip => (chip.Value - places.GetValueOrDefault(chip.Key, chip.Value)).Length() > 0.5f)) moved = level.Scene.Clock.Now;
                places = now;
                return DialogsManager.IsWindowActive(window);
            });
            Assert.InRange(level.Scene.Clock.Now - moved, 0.5, 0.9);
        }

        Dictionary<ElementMove, Vector2> Places() =>
            level.Screen.Field.Board.GetInChildren<ElementMove>().ToDictionary(chip => chip, chip => chip.Node.Children[0].World.Translation);
    }

    [Fact]
    public void A_board_that_never_rests_keeps_no_window_away()
    {
        Open(Plain.Replace("moves: 9", "moves: 1"));
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        Assert.InRange(level.WaitUntil(() =>
        {
            // Sets a new Pull between -12 and 12 each time the condition is asked, so the chips
            // are kept moving. The upper bound of 4 shows that the wait for a still board has an
            // end.
            foreach (var chip in level.Screen.Field.Board.GetInChildren<ElementMove>()) chip.Pull = new(12 * MathF.Sin((float)level.Scene.Clock.Now * 9), 0);
            return DialogsManager.IsWindowActive("M3GameLostWindow");
        }), 2, 4);
    }

    [Fact]
    public void A_board_without_a_move_says_so_and_is_shuffled()
    {
        // Only r stands here three times, in a3, c2 and a1, and c2 is two columns away from the
        // gap in a2, so no single swap makes a line. The level does not begin by itself, so that
        // the listener is in place before the first cue.
        level = new(LevelText.Read("moves: 5\ngoals: 99 red\ncolours: red, blue\nboard:\n  r b g y\n  w k r b\n  r y w g"), begins: false);
        var seen = new List<string>();
        level.Screen.Began += cue => seen.Add(cue.Preset);
        level.Press("ui_play");
        level.WaitUntil(() => level.Game.IsReady);
        Assert.Equal(["HelpTitle", "ShuffleElementTask"], seen.Take(2));
        Assert.NotNull(Words()); // they are read while the chips change places, and hold nothing up
        level.Click(level["a1"]);
        level.WaitUntil(() => Words() == null, patience: 0.5);
        Assert.NotEmpty(level.Game.PossibleMatchController.Moves());

        Node? Words() => level.Screen.Node.Find("Title")!.Find("Title");
    }

    [Fact]
    public void Bonus_stars_leave_their_meter_one_after_another_each_when_that_is_full()
    {
        Open(Plain.Replace("4 blue", "99 stone").Replace("w b k w o", "w b @ @ @") + "\nstars: 0");
        var meter = level.Screen.Hud.Star;
        var ring = meter.Node.Get<CircleSlider>()!;
        var left = new List<float>();
        // What the ring showed at the last look. It may have been emptied by the time a star's cue
        // arrives, so the listener records this value instead of reading the ring.
        float before = 0;
        level.Screen.Began += cue =>
        {
            if (cue.Preset == "FlyBonusEffect-Star") left.Add(before);
        };
        level.Click(level["e2"]);
        level.Click(level["e2"]);
        // See passes its argument through and stores the ring's value on the way, so waiting also
        // keeps that value up to date. The second wait is counted from the first star.
        Assert.InRange(level.WaitUntil(() => See(left.Count == 1)), 0, 3);
        Assert.InRange(level.WaitUntil(() => See(left.Count == 2)), 0.4, 0.7);
        Assert.All(left, shown => Assert.InRange(shown, 0.9f, 1));
        level.WaitUntil(() => !meter.IsFilling);
        Assert.Equal(0.7f, ring.Value); // what is left

        // The edge case of a meter that is exactly full: nothing is left over, so the ring has to
        // end at 0.
        meter.SliderValue = 1;
        level.WaitUntil(() => !meter.IsFilling);
        Assert.Equal(0, ring.Value); // it no longer waits for its star

        bool See(bool isOver)
        {
            before = ring.Value;
            return isOver;
        }
    }

    [Fact]
    public void A_level_without_a_limit_and_without_points_is_played_to_its_reward()
    {
        // There are no moves to run out and no points to gather, so the three green of the match
        // are what ends the level.
        Open(Plain.Replace("moves: 9", "points: off").Replace("4 blue", "3 green"));
        level.Drag(level["b4"], 0, 60);
        level.LetGo();
        level.WaitUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        Assert.InRange(level.WaitUntil(() => level.Sound.Asked.Contains("star")), 0, 0.35); // or its place would stand empty
        level.WaitUntil(() => level.FindButton("ui_tap_to_continue") != null);
        Assert.Null(level.Screen.Hud.Dust);
    }
}
