/*
 * Checks which backdrop and host LevelSetting.Of gives a level, whether the pictures and words
 * they need are shipped, and which atlases stay loaded. The constructor replaces the atlas ports
 * with ones that record names in one set and then starts a game at level 10, so each test reads
 * its configuration from the running context. The last test plays a level from town and back and
 * reads that set at each stage.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Board;

public sealed class LevelSettingTests : PlayedGame
{
    readonly HashSet<string> loaded = [];

    public LevelSettingTests()
    {
        // HashSet.Add returns false for a name it already holds, so "|| true" makes a repeated
        // load still report success.
        OwnPorts = ports => ports with { LoadAtlas = atlas => loaded.Add(atlas) || true, UnloadAtlas = atlas => loaded.Remove(atlas) };
        Start(Profiles.AtLevel(10));
    }

    [Fact]
    public void Each_puzzle_has_a_backdrop_of_its_own_night_rounds_play_at_night_and_jam_is_counted_under_the_square()
    {
        // Distinct works within one puzzle, so a backdrop shared by two puzzles would come twice
        // and break the comparison below.
        var sceneries = Context.Current.Get<GameQuestsConfig>().Puzzles.SelectMany(puzzle =>
            puzzle.Quests.SelectMany(quest => quest.Levels).Select(level => LevelSetting.Of(new() { LevelPath = level.ID }).Scenery).Distinct());
        Assert.Equal([.. Scenery.All[..^1], Scenery.EarlyNight, Scenery.QuietNight], sceneries); // the clock has no nightcap before it is given one
        Assert.Same(Scenery.QuietNight, LevelSetting.Of(new() { LevelPath = "night1", QuestType = QuestType.Finisher }).Scenery);
        Assert.Same(Scenery.FeastSquare, LevelSetting.Of(new() { LevelPath = "jam1", QuestType = QuestType.GameEvent }).Scenery);
    }

    [Fact]
    public void Every_backdrop_can_be_drawn_and_every_host_has_words()
    {
        static string[] PicturesOf(Scenery scenery) =>
            [scenery.Picture, scenery.Picture + "/cloud-3", .. scenery.Motes.Select(motes => motes.Picture)];

        using var pictures = new Pictures(ShippedData.Folder("atlas"));
        Assert.All(Scenery.All.Append(Scenery.EarlyNight).SelectMany(PicturesOf), name => Assert.True(pictures.Has(name), name));
        Assert.All(Enum.GetValues<CitizenName>().Where(Portraits.HasPortrait), host => AssertCheer(host, new()));
        var story = Context.Current.Get<GameQuestsConfig>().Levels.Select(level => new LoadMatch3Game { LevelPath = level.ID });
        Dictionary<string, int> lately = [];
        foreach (var (number, level) in story.Index())
            foreach (string words in Said(level))
            {
                // Words may return after 21 levels at the earliest: used at index 5, they fail at
                // 25 (20) and pass at 26 (21). The default of -100 lets a first use pass, even at
                // index 0.
                Assert.True(number - lately.GetValueOrDefault(words, -100) > 20, $"{words} comes again at level {number + 1}");
                lately[words] = number;
            }
        var watchman = new LevelSetting(Scenery.QuietNight, CitizenName.Warlock);
        for (int night = 1; night <= 15; night++)
            Assert.Equal($"m3_cheer_night{night}", watchman.Cheer(new() { LevelPath = $"night{night}", QuestType = QuestType.Finisher }));
        AssertCheer(CitizenName.Warlock, new() { LevelPath = "1", QuestType = QuestType.Finisher }); // a trial's round may have any level

        static string[] Said(LoadMatch3Game level) => [LevelSetting.Of(level).Cheer(level), LevelSetting.Of(level).Praise(level)];

        static void AssertCheer(CitizenName host, LoadMatch3Game level) =>
            Assert.NotNull(Context.Current.Get<Terms>().Find(new LevelSetting(Scenery.All[0], host).Cheer(level)));
    }

    [Fact]
    public void Only_the_backdrop_of_the_level_in_play_is_in_memory()
    {
        Assert.Empty(Backdrops());
        Levels.InitFromTown(new() { LevelPath = "41", Number = 41 });
        Game.Synchronizer.SwitchToMatch3();
        Press("ui_play");
        Assert.Equal(["backdrop-market-rise"], Backdrops());
        Screen!.Game.OnBackToTownClick();
        WaitUntil(() => Screen == null);
        Assert.Empty(Backdrops());

        // The query runs anew at each call, so it shows the set as it is then; other atlases are
        // left out.
        IEnumerable<string> Backdrops() => loaded.Where(atlas => atlas.StartsWith("backdrop", StringComparison.Ordinal));
    }
}
