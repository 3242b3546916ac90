using SparkVale.Foundation;
using SparkVale.TownMap;

// Packs the two towns of the plan, asleep and awake, as the game and its profiles hold them.
// Arguments: the plan, and the folder for the packed towns.
var plan = (Table)Json.Parse(File.ReadAllText(args[0]))!;
foreach (string town in (string[])["broken", "nice"])
{
    var instances = new Dictionary<string, int>();
    var records = Streets().Concat(Things(town)).Select(thing =>
    {
        int instance = instances.GetValueOrDefault(thing.Identifier);
        instances[thing.Identifier] = instance + 1;
        return (thing with { Instance = instance }).Write();
    });
    File.WriteAllBytes(Path.Combine(args[1], $"default-state_{town}.bytes"), BinMsg.Encode(new Table { ["objects"] = records.ToList<object?>() }));
}

IEnumerable<MapObjectRecord> Streets() => Rows("streets")
    .SelectMany(area => from x in Enumerable.Range(Whole(area[0]), Whole(area[2]) - Whole(area[0]) + 1)
                        from y in Enumerable.Range(Whole(area[1]), Whole(area[3]) - Whole(area[1]) + 1)
                        select (X: x, Y: y))
    .Distinct().Select(cell => new MapObjectRecord("road", cell.X, cell.Y));

IEnumerable<MapObjectRecord> Things(string town) =>
    Rows(town).Select(thing => new MapObjectRecord((string)thing[0]!, Whole(thing[1]), Whole(thing[2])) { Level = Whole(thing[3]) });

IEnumerable<List<object?>> Rows(string key) => plan.Get<List<object?>>(key)!.Cast<List<object?>>();

static int Whole(object? number) => (int)(double)number!;
