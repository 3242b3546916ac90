/*
 * Checks where game configurations are read from, how one is written back, and which links are
 * opened. Trial files go into the player's own storage through IFiles, and the count of entries
 * tells which source was used. Links are caught by a recorder, so none leaves the test.
 */
using System.Text;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Player;

public sealed class ConfigTests : PlayerTest
{
    sealed class Offers(Table data) : BaseGameConfig(Name, data)
    {
        public const string Name = "default-coinssettings";

        public int Count { get; } = data.Get<List<object?>>("data")?.Count ?? 0;
    }

    [Theory]
    [InlineData("""{"data":[{}]}""", true, 0)]
    [InlineData("", false, 0)]
    [InlineData("""{"data":[{""", false, 1)]
    [InlineData("""{"data":5}""", false, 1)]
    public void A_sound_trial_takes_the_place_of_what_ships(string trial, bool isTaken, int errors)
    {
        // An empty trial is passed over silently; broken JSON and a "data" that is no list each
        // log one error. In all three cases the shipped configuration is used.
        Context.Current.Get<IFiles>().Replace($"{BaseGameConfig.TrialFolder}/{Offers.Name}.json", Encoding.UTF8.GetBytes(trial));
        int shipped = BaseGameConfig.LoadInEditor(Offers.Name, data => new Offers(data)).Count;
        // The sound trial has exactly one entry, so the two sources can be told apart only if more
        // than one ships.
        Assert.True(shipped > 1);
        Assert.Equal(isTaken ? 1 : shipped, BaseGameConfig.LoadInGame(Offers.Name, data => new Offers(data)).Count);
        Assert.Equal(errors, Errors.Take().Length);
    }

    [Fact]
    public void What_is_written_back_reads_as_what_ships()
    {
        BaseGameConfig.LoadInGame(GameMapObjectsConfig.Name, data => new GameMapObjectsConfig(data)).SaveToJson(Home);
        string written = File.ReadAllText(Path.Combine(Home, "Resources", "default-mapobjects.json"));
        // Both texts are parsed and written again, so spacing does not count, only content.
        Assert.Equal(Json.Write(Json.Parse(BaseGameConfig.TryGetFromResources(GameMapObjectsConfig.Name))), Json.Write(Json.Parse(written)));
    }

    [Fact]
    public void Only_https_and_mailto_links_are_opened()
    {
        var opened = (RecordedUrls)Context.Current.Get<IUrlOpener>();
        string?[] urls = [null, "", "file:///etc/passwd", "/bin/sh", "http://example.org", "https://example.org/a b",
            "mailto:us@example.org?subject=Hi"];
        foreach (string? url in urls) Links.Open(url);
        // The space comes out as %20, and null, empty text, paths, file and plain http addresses
        // are dropped without an exception.
        Assert.Equal(["https://example.org/a%20b", "mailto:us@example.org?subject=Hi"], opened);
    }
}
