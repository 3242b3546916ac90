using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>
/// A small town with a short story of its own, for the buildings and quests that the game's story has no place for. Add a kind and its
/// place to objects.json, a quest to story.json, and a picture to tools/Pictures/TestTown.
/// </summary>
public static class TestTown
{
    const string Prices = GameMapObjectsConfig.Name + ".json";

    /// <summary>Call it before the first start. All locations are open.</summary>
    /// <param name="story">Changes the text of its story.</param>
    public static void UseTestTown(this PlayedScene game, Func<string, string>? story = null)
    {
        var own = (Table)Json.Parse(Read("objects.json"))!;
        var kinds = ShippedData.Table("town/objects.json");
        kinds.Get<List<object?>>("objects")!.AddRange(own.GetAll<Table>("objects"));
        game.OverrideContent("town/objects.json", Json.Write(kinds));
        game.OverrideContent(Prices, Json.Write(PricesWith(own.GetAll<Table>("objects"))));

        var broken = (Table)BinMsg.Decode(File.ReadAllBytes(Shipped($"{TownContent.BrokenTown}.bytes")))!;
        var streets = broken.GetAll<Table>("objects").Where(record => record.GetText("identifier") == "road");
        var things = own.GetAll<List<object?>>("town")
            .Select(row => new MapObjectRecord((string)row[0]!, Whole(row[1]), Whole(row[2])) { Level = Whole(row[3]) })
            .GroupBy(record => record.Identifier).SelectMany(kind => kind.Select((record, i) => (record with { Instance = i }).Write()));
        byte[] town = BinMsg.Encode(new Table { ["objects"] = streets.Concat(things).ToList<object?>() });
        game.OverrideContent($"{TownContent.BrokenTown}.bytes", town);
        game.OverrideContent($"{TownContent.NiceTown}.bytes", town);

        game.OverrideContent("default_quests.json", story == null ? Read("story.json") : story(Read("story.json")));
    }

    static Table PricesWith(IEnumerable<Table> kinds)
    {
        var prices = ShippedData.Table(Prices);
        var costs = prices.Get<List<object?>>("costs")!;
        foreach (var kind in kinds)
        {
            int levels = kind.GetAll<Table>("levels").Max(level => level.GetInt("level")) + 1;
            List<object?> indexes = [.. Enumerable.Repeat<object?>(costs.Count, 2 * levels)];
            prices.Get<List<object?>>("descrs")!.Add(new Table { ["name"] = kind["identifier"], ["desc"] = indexes });
            costs.Add(new Game.Player.Cost { BuildTime = kind.GetInt("buildSeconds") }.ToHashtable());
        }
        return prices;
    }

    static int Whole(object? number) => (int)(double)number!;

    static string Shipped(string name) => Path.Combine(ShippedData.Folder("content"), name);

    static string Read(string name)
    {
        using var reader = new StreamReader(typeof(TestTown).Assembly.GetManifestResourceStream($"TestTown/{name}")!);
        return reader.ReadToEnd();
    }
}
