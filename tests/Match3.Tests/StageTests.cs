/*
 * Runs whole random levels, each made from a seed, to show that the outcome rests on the moves and
 * not on when the stage answers. One test compares plays of the same seed, one leaves a level
 * while cues are still open, and one sets off a full board on a small stack.
 */
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class StageTests
{
    /// <summary>In any level, with any moves: nothing hangs, nothing fails, and no timing of the screen decides anything.</summary>
    [Fact]
    public void The_same_moves_give_the_same_level_on_every_stage()
    {
        // SPARK_LEVELS sets how many seeds are tried. The seed is in the message, so a failing
        // level can be made again.
        Parallel.For(0, int.Parse(Environment.GetEnvironmentVariable("SPARK_LEVELS") ?? "300"), seed =>
        {
            var level = RandomLevel.Create(seed);
            Assert.Empty(LevelRules.Check(level));
            var fault = Comparison.Play(seed, out _);
            Assert.True(fault == null, $"Level {seed}: {fault}");
        });
    }

    [Fact]
    public void A_level_that_is_left_in_the_middle_of_a_turn_stands_still()
    {
        for (int seed = 0; seed < 100; seed++)
        {
            var stage = new LateStage(seed);
            var play = new Playthrough(RandomLevel.Create(seed), seed, stage);
            play.Game.Open();
            play.Finish();
            play.Act();
            // The seed also decides how far the turn gets: seed 0 leaves right after the move,
            // seed 99 after up to 99 steps, or sooner if the turn is over.
            for (int i = 0; i < seed && !play.Game.Continue(); i++) stage.Step();
            play.Game.Leave();
            // Taken after leaving and before the remaining cues run out, so that a late answer
            // that still changes the board shows up.
            ulong before = Playthrough.Fingerprint(play.Game);
            while (stage.HasCuesLeft) stage.Step();
            Assert.True(play.Game.Continue());
            Assert.Equal(before, Playthrough.Fingerprint(play.Game));
        }
    }

    /// <summary>A hundred explosions that set each other off, on the stack of a small thread.</summary>
    [Fact]
    public void A_board_full_of_super_chips_goes_off_at_once()
    {
        // Stays -1 if the count is never reached, so the assertion cannot pass by accident.
        int left = -1;
        var thread = new Thread(() =>
        {
            string row = string.Join(' ', Enumerable.Repeat('h', 12));
            var board = new DrawnBoard(string.Join('\n', Enumerable.Repeat(row, 9)));
            board.Do("fire a1");
            left = board.Game.GameFieldController.Cells.Count(cell => !cell.IsCellEmpty);
        }, maxStackSize: 256 * 1024);
        thread.Start();
        thread.Join();
        Assert.Equal(0, left);
    }
}
