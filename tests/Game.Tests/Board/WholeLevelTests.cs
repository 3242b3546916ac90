using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>Whole levels by hand on the real screen: no timing changes them, and nobody waits for long.</summary>
public sealed class WholeLevelTests
{
    /// <summary>A level for each family of blockers.</summary>
    public static TheoryData<string> Drawn =>
        [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "played"), "*.txt").Select(file => Path.GetFileNameWithoutExtension(file))];

    public static TheoryData<int> Shipped => [.. ShippedLevels.Mixture()];

    [Theory, MemberData(nameof(Drawn))]
    public void A_drawn_level_ends_as_it_does_without_a_screen(string name) =>
        Play(LevelText.Read(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "played", name + ".txt"))), seed: 1);

    [Theory, MemberData(nameof(Shipped))]
    public void A_shipped_level_ends_as_it_does_without_a_screen(int number) => Play(ShippedLevels.Read(number), (ulong)number);

    /// <summary>They have what the story has not: balloons, sand banks, the bag, bees, a source of sand.</summary>
    [Theory, InlineData("night6"), InlineData("night7"), InlineData("night8"), InlineData("night9"), InlineData("night13")]
    public void A_night_level_ends_as_it_does_without_a_screen(string name)
    {
        var description = ShippedLevels.Read(name);
        using var level = new PlayedLevel(description, begins: false);
        new BoardBot(level, description, new()).Play();
    }

    static void Play(GameFieldDescription description, ulong seed)
    {
        using var level = new PlayedLevel(description, seed, begins: false);
        var diary = new Diary();
        new BoardBot(level, description, diary).Play();
        Assert.Equal(0, level.Game.TaskManager.Strandings);
        Assert.True(diary.MedianWait < 2.5, diary.ToString());
    }
}
