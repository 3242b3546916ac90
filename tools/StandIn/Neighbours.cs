namespace SparkVale.StandIn;

/// <summary>Who lives on a new server: the bot, some neighbours at different points of the story, and the accounts that players may take.</summary>
public static class Neighbours
{
    /// <param name="Awake">The last location that is open in their town.</param>
    /// <param name="Account">Null for one who is nobody's friend.</param>
    public sealed record Neighbour(string GameId, string Name, int Level, int Prestige, int Rank, byte Awake, string? Account = null);

    /// <summary>Under this name the game's log-in is known.</summary>
    const string Service = "facebook";

    /// <summary>The opening of the story, after which a town is being restored.</summary>
    static readonly int[] opening = [20, 21];

    public static Neighbour Bot { get; } = new("6325587836665856", "Maelis", 50, 1900, 8, 80);

    // The ids of accounts need all 64 bits, as those of real networks do.
    public static IReadOnlyList<Neighbour> All { get; } =
    [
        new("1000000001", "Henrietta", 110, 1720, 8, 80, "9007199254740993"),
        new("1000000002", "Old Tobias", 84, 1010, 6, 60, "9007199254740995"),
        new("1000000003", "Марфа", 71, 960, 6, 60, "9007199254740997"),
        new("1000000004", "Juniper", 47, 520, 3, 40, "9007199254740999"),
        new("1000000005", "Casimir of the Far Bank", 41, 455, 3, 40),
        new("1000000006", "Pim", 18, 205, 1, 20),
        new("1000000007", "Dorothea", 14, 170, 1, 20),
        new("1000000008", "Wendel", 12, 140, 1, 20),
        new("1000000009", "Ottilie", 9, 110, 1, 20),
        new("1000000010", "Фома", 7, 85, 1, 20),
        new("1000000011", "Barnaby", 5, 60, 1, 20),
    ];

    internal static Records Found()
    {
        var records = new Records { Accounts = [new("101", "Robin", true), new("102", "Wren", true), new("103", "Зоя", true)] };
        var plan = (Table)Json.Parse(File.ReadAllText(Place("town/map.json")))!;
        var (asleep, awake) = (Town("broken"), Town("nice"));
        foreach (var neighbour in All.Prepend(Bot))
        {
            var things = awake.Where(thing => LocationOf(plan, thing) <= neighbour.Awake)
                .Concat(asleep.Where(thing => LocationOf(plan, thing) > neighbour.Awake));
            records.Profiles[neighbour.GameId] = new()
            {
                DeviceId = neighbour == Bot ? "[BOT][0]" : $"neighbour-{neighbour.GameId}",
                Name = neighbour.Name,
                Level = neighbour.Level,
                Prestige = neighbour.Prestige,
                State = ProfileText.Write(new()
                {
                    ["name"] = neighbour.Name,
                    ["level"] = neighbour.Level,
                    ["safePrest"] = $"{neighbour.Prestige}",
                    ["prestige_rank"] = neighbour.Rank,
                    ["lastOpenLocation"] = neighbour.Awake,
                    ["tutorials"] = opening,
                    ["mapVersion"] = plan["version"],
                    ["map"] = new Table { ["objects"] = Numbered(things) },
                }),
            };
            if (neighbour.Account == null) continue;
            records.Accounts.Add(new(neighbour.Account, neighbour.Name, IsFree: false));
            records.Links[$"{Service}:{neighbour.Account}"] = neighbour.GameId;
        }
        return records;
    }

    static string Place(string name) => Path.Combine(AppContext.BaseDirectory, "content", name);

    static Table[] Town(string name) =>
        [.. ((Table)BinMsg.Decode(File.ReadAllBytes(Place($"default-state_{name}.bytes")))!).GetAll<Table>("objects")];

    /// <summary>The plan's first text is its farthest row; a digit is the tenth of a location's number.</summary>
    static int LocationOf(Table plan, Table thing)
    {
        var rows = (List<object?>)plan["cells"]!;
        char cell = ((string)rows[^(thing.GetInt("y") - plan.GetInt("firstRow") + 1)]!)[thing.GetInt("x") - plan.GetInt("firstColumn")];
        return char.IsDigit(cell) ? (cell - '0') * 10 : 0;
    }

    /// <summary>Things of one kind are counted anew, as they come from two towns.</summary>
    static List<object?> Numbered(IEnumerable<Table> things) =>
    [
        .. things.GroupBy(thing => thing.GetText("identifier")).SelectMany(kind => kind.Select((thing, instance) =>
        {
            thing["instance"] = instance;
            return thing;
        })),
    ];
}
