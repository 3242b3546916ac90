/*
 * Tests when a hint appears, which move it names and that the move can really be made. Time passes
 * only through Update on the MatchHelperController, so the tests set the waiting exactly. Moves
 * are made as a player makes them, by setting SelectedCell and then calling Drag. Watcher records
 * hints and their stops, while tests that need no record use an InstantStage.
 */
using SparkVale.Adapters;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class HintTests
{
    [Fact]
    public void Whoever_waits_sees_the_best_move_until_it_is_made()
    {
        var level = LevelText.Read("""
            goals: 99 blue
            colours: blue, green, red, yellow

            board:
              y g y g b g
              r b r b g b
              r r w r y r
              g b r g b k
            """);
        var (stage, player) = (new Watcher(), new Unseen());
        var game = new GameController(new(), level, stage, player, player, seed: 1);
        game.Open();
        var helper = game.MatchHelperController;

        // The waiting adds up over the calls: 4.9 is too short, and with 0.2 more it passes 5.
        helper.Update(0);
        helper.Update(4.9f);
        Assert.Empty(stage.Hints);
        helper.Update(0.2f);
        var hint = Assert.Single(stage.Hints);
        // Moving this r one to the left joins three across and three down at r1c2, five chips in
        // all. The cells below are those five where they stand now, so r1c2 itself is not among
        // them.
        Assert.Equal(("r1c3", "r1c2"), (hint.From!.ToString(), hint.To!.ToString()));
        Assert.Equal(["r0c2", "r1c0", "r1c1", "r1c3", "r2c2"], hint.Cells.Select(cell => cell.ToString()).Order());

        // After as long a wait again the same move is shown anew, and the earlier hint has been
        // stopped.
        helper.Update(5.1f);
        Assert.Equal([hint.From, hint.From], stage.Hints.Select(again => again.From));
        Assert.Equal([hint], stage.Stopped);

        game.SwapElementsController.SelectedCell = hint.From;
        game.SwapElementsController.Drag(-76, 0);
        helper.Update(4.9f);
        // The move stops the second hint too, and starts the waiting afresh, so 4.9 later there is
        // no third.
        Assert.Equal(stage.Hints, stage.Stopped);
    }

    [Fact]
    public void A_swap_that_is_refused_puts_the_hint_off()
    {
        var (stage, player) = (new Watcher(), new Unseen());
        var level = LevelText.Read("goals: 99 blue\ncolours: blue\nboard:\n  r r g r r g|r");
        var game = new GameController(new(), level, stage, player, player, seed: 1);
        game.Open();
        game.MatchHelperController.Update(0);
        game.MatchHelperController.Update(4);
        game.SwapElementsController.SelectedCell = game.GameFieldController.GetCellView(0, 5)!;
        // The wall to the right of this chip makes the game refuse the swap.
        game.SwapElementsController.Drag(76, 0);
        // Eight have passed in all but only four since the refusal, so no hint is due. One more
        // makes five, which is just enough.
        game.MatchHelperController.Update(4);
        Assert.Empty(stage.Hints);
        game.MatchHelperController.Update(1);
        Assert.Single(stage.Hints);
    }

    [Fact]
    public void A_bee_can_be_dragged_onto_a_chip_but_no_chip_onto_a_bee_and_the_hint_knows_it()
    {
        var level = LevelText.Read("goals: 99 red\ncolours: red\ne = bee blue\nboard:\n      r\n  r r e");
        var game = new GameController(new(), level, new InstantStage(), new Unseen(), new Unseen(), seed: 1);
        game.Open();
        var (bee, chip) = (game.GameFieldController.GetCellView(0, 2)!, game.GameFieldController.GetCellView(1, 2)!);
        var hint = game.MatchHelperController.FindPossibleMatch()!;
        // The order of the two cells matters: the bee is the one to drag, although the red chip is
        // what completes the row.
        Assert.Equal((bee, chip), (hint.PossibleCell, hint.MissingCell));
        Assert.Contains(chip, hint.BaseCells);

        game.SwapElementsController.SelectedCell = chip;
        game.SwapElementsController.Drag(0, -76);
        // The turn count shows whether a swap was accepted: it stays 0 for the chip and becomes 1
        // when the bee is dragged the other way.
        Assert.Equal(0, game.CurrentTurn);
        game.SwapElementsController.SelectedCell = bee;
        game.SwapElementsController.Drag(0, 76);
        Assert.Equal(1, game.CurrentTurn);
    }

    [Fact]
    public void What_the_hint_shows_is_a_move_in_every_level()
    {
        const int Moves = 30;
        foreach (var level in LevelFolder.Read([], []))
            for (int seed = 1; seed <= 2; seed++)
            {
                var player = new Unseen { Knows = _ => true };
                var game = new GameController(new(), level.Level, new InstantStage(), player, player, (ulong)seed);
                game.Open();
                for (int i = 0; i < Moves && game.IsReady; i++)
                {
                    // As long as the game is ready there has to be a move; a missing one fails
                    // here.
                    var (from, to, _, _) = game.MatchHelperController.FindPossibleMatch()!;
                    // Put together before the drag, since afterwards the cells no longer hold the
                    // elements it should name.
                    string swap = $"Level {level.Name}, seed {seed}: {from.Element} in {from} to {to.Element} in {to}";
                    int turn = game.CurrentTurn;
                    game.SwapElementsController.SelectedCell = from;
                    // The difference between neighbours is -1, 0 or 1, so the drag is 76 along one
                    // axis and 0 along the other.
                    game.SwapElementsController.Drag(76 * (to.Column - from.Column), 76 * (to.Row - from.Row));
                    Assert.True(game.CurrentTurn == turn + 1, swap);
                }
            }
    }

    sealed class Watcher : IBoardStage
    {
        public List<Cue> Hints { get; } = [];
        public List<Cue> Stopped { get; } = [];

        public void Add(BoardView view, CellView at, bool isHidden) { }
        public void Remove(BoardView view) { }
        public void Stop(Cue cue) => Stopped.Add(cue);

        public void Play(Cue cue)
        {
            // Hints are kept without an answer, so that only Stop ends them. Everything else is
            // answered at once, which lets the game go on without stepping.
            if (cue.Preset == "HintEffect") Hints.Add(cue);
            else InstantStage.Answer(cue);
        }
    }
}
