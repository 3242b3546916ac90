using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class StageTests
{
    /// <summary>In any level, with any moves: nothing hangs, nothing fails, and no timing of the screen decides anything.</summary>
    [Fact]
    public void The_same_moves_give_the_same_level_on_every_stage()
    {
        Parallel.For(0, int.Parse(Environment.GetEnvironmentVariable("SPARK_LEVELS") ?? "300"), seed =>
        {
            var level = RandomLevel.Create(seed);
            Assert.Empty(LevelRules.Check(level));
            try
            {
                var atOnce = new Playthrough(level, seed, new InstantStage()).Run();
                var stage = new LateStage(seed);
                var later = new Playthrough(RandomLevel.Create(seed), seed, stage).Run();
                Assert.Equal(atOnce.Log, later.Log);
                while (stage.HasCuesLeft) stage.Step();
                CheckPictures(later.Game, stage);
            }
            catch (Exception error)
            {
                throw new InvalidOperationException($"Level {seed}: {error.Message}", error);
            }
        });
    }

    /// <summary>Every element has its picture, in its own cell and in sight, and there are no others.</summary>
    static void CheckPictures(GameController game, LateStage stage)
    {
        foreach (var cell in game.GameFieldController.Cells)
        {
            if (cell.ElementView is not { } view) continue;
            Assert.Equal(cell, stage.Views.GetValueOrDefault(view));
            Assert.DoesNotContain(view, stage.Hidden);
        }
        int elements = game.GameFieldController.Cells.Sum(cell =>
        {
            int count = 0;
            for (var view = cell.ElementView; view != null; view = view.Inner) count++;
            return count;
        });
        Assert.Equal(elements, stage.Views.Keys.Count(view => view is GameElementBaseView));
    }
}
