using SparkVale.Levels;

namespace SparkVale.Match3.Tests;

public sealed class PeopleTests
{
    /// <summary>Care pays where sand grows. It would not if the moves that are tried led to another board than the game's.</summary>
    [Fact]
    public void Who_thinks_moves_through_wins_more_often()
    {
        var level = LevelText.Read("""
            moves: 11
            goals: all sand
            colours: blue, green, red, yellow, white

            board:
              . . . . . . . .
              . . . . . . . .
              S . . . . . . S
              S S . . . . S S
              S S . . . . S S
              . . . . . . . .
            """);
        int hurried = Wins(_ => new HurriedPlayer()), careful = Wins(seed => new CarefulPlayer(level, seed));
        Assert.True(careful >= hurried + 10, $"{careful} and {hurried} of 20");

        int Wins(Func<ulong, Player> person) => Enumerable.Range(1, 20).Count(seed => new Session(level, (ulong)seed).Play(person((ulong)seed)).IsWon);
    }
}
