using SparkVale.Levels;

namespace SparkVale.Game.Tests.Board;

public sealed class WholeLevelTests
{
    /// <summary>A level for each family of blockers.</summary>
    public static TheoryData<string> Levels => [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "played"), "*.txt").Select(file => Path.GetFileNameWithoutExtension(file))];

    [Theory, MemberData(nameof(Levels))]
    public void A_level_can_be_played_to_its_end_on_the_screen(string name)
    {
        string text = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "played", name + ".txt"));
        using var level = new PlayedLevel(LevelText.Read(text));
        var bot = new BoardBot(level);
        bot.Play();
        Assert.Empty(level.Errors);
        Assert.Equal(0, level.Game.TaskManager.Strandings);
        Assert.True(bot.Waits.Order().ElementAt(bot.Waits.Count / 2) < 2.5, $"The bot waited for {string.Join(", ", bot.Waits)}");
    }
}
