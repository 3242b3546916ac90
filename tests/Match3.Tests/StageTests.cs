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
            var fault = Comparison.Play(seed, out _);
            Assert.True(fault == null, $"Level {seed}: {fault}");
        });
    }
}
