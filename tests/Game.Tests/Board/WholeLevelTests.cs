using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>Whole levels by hand on the real screen: no timing changes them, and nobody waits for long.</summary>
public sealed class WholeLevelTests
{
    /// <summary>A level for each family of blockers.</summary>
    public static TheoryData<string> Drawn => [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "played"), "*.txt").Select(file => Path.GetFileNameWithoutExtension(file))];

    public static TheoryData<string> Shipped => [.. ShippedLevels.Mixture()];

    [Theory, MemberData(nameof(Drawn))]
    public void A_drawn_level_ends_as_it_does_without_a_screen(string name) =>
        Play(LevelText.Read(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "played", name + ".txt"))), seed: 1);

    [Theory, MemberData(nameof(Shipped))]
    public void A_shipped_level_ends_as_it_does_without_a_screen(string name) => Play(ShippedLevels.Read(name), seed: 2);

    static void Play(GameFieldDescription description, ulong seed)
    {
        using var level = new PlayedLevel(description, seed, begins: false);
        var diary = new Diary();
        new BoardBot(level, description, diary).Play();
        Assert.Equal(0, level.Game.TaskManager.Strandings);
        Assert.True(diary.MedianWait < 2.5, diary.ToString());
    }
}
