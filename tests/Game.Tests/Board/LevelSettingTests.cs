using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Board;

public sealed class LevelSettingTests : PlayedGame
{
    public LevelSettingTests() => Start();

    [Fact]
    public void Each_puzzle_has_a_backdrop_of_its_own_and_the_night_rounds_play_at_night()
    {
        var sceneries = Context.Current.Get<GameQuestsConfig>().Puzzles.Select(puzzle => Assert.Single(
            puzzle.Quests.SelectMany(quest => quest.Levels).Select(level => LevelSetting.Of(new() { LevelPath = level.ID }).Scenery).Distinct()));
        Assert.Equal(Scenery.All, sceneries);
        Assert.Same(Scenery.QuietNight, LevelSetting.Of(new() { LevelPath = "night1", QuestType = QuestType.Finisher }).Scenery);
    }

    [Fact]
    public void Every_backdrop_can_be_drawn_and_every_host_has_a_face_and_words()
    {
        using var pictures = new Pictures(ShippedData.Folder("atlas"));
        foreach (var scenery in Scenery.All)
            Assert.All([scenery.Picture, scenery.Picture + "/cloud-3", .. scenery.Motes.Select(motes => motes.Picture)], name => Assert.True(pictures.Has(name), name));
        foreach (var setting in LevelSetting.Hosts.Select(host => new LevelSetting(Scenery.All[0], host)))
        {
            Assert.True(pictures.Has(setting.Portrait), setting.Portrait);
            for (int level = 0; level < LevelSetting.Cheers; level++) Assert.NotNull(Context.Current.Get<Terms>().Find(setting.Cheer(level)));
        }
    }

    [Fact]
    public void A_backdrop_leaves_the_memory_with_its_level()
    {
        int read = 0;
        using var painter = new Painter(new Pictures(ShippedData.Folder("atlas")));
        using var canvas = new SKNoDrawCanvas(1280, 720);
        var view = painter.Pictures[Scenery.QuietNight.Picture];
        painter.Pictures.Keep = image =>
        {
            if (image.Width >= view.Rect[2] && image.Height >= view.Rect[3]) read++;
            return image;
        };
        for (int visit = 1; visit <= 2; visit++)
        {
            var backdrop = Scene.Root.Add(new Node("backdrop")).Add(new Backdrop(Scenery.QuietNight));
            Pass(0.3);
            painter.Draw(canvas, backdrop.Draw);
            painter.Draw(canvas, backdrop.Draw);
            Assert.Equal(visit, read);
            backdrop.Node.DestroyNow();
        }
    }
}
