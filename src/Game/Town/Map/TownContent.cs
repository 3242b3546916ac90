using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>The data of the town: its ground, all kinds of things with their prices, and the towns that ship with the game.</summary>
public sealed class TownContent
{
    public const string BrokenTown = "default-state_broken", NiceTown = "default-state_nice";

    readonly Func<string, byte[]?> read;
    readonly Dictionary<string, MapObjectKind> kinds;

    public MapPlan Plan { get; }
    public GameMapObjectsConfig Prices { get; private set; }
    public IReadOnlyCollection<MapObjectKind> Kinds => kinds.Values;

    /// <param name="read">Opens a file that ships with the game.</param>
    /// <param name="prices">The list of prices in force.</param>
    public TownContent(Func<string, byte[]?> read, GameMapObjectsConfig prices)
    {
        this.read = read;
        Plan = new(ReadJson("town/map.json"));
        Prices = prices;
        var data = ReadJson("town/objects.json");
        var common = data.Get<Table>("kinds")!;
        kinds = data.GetAll<Table>("objects")
            .Select(entry => new MapObjectKind(common.Get<Table>(entry.GetText("kind"))!.With(entry), Prices, data))
            .ToDictionary(kind => kind.Identifier);
    }

    /// <summary>Another list comes into force. No town may stand meanwhile: its map objects would keep their old levels.</summary>
    public void SetPrices(GameMapObjectsConfig prices)
    {
        if (prices == Prices) return;
        Prices = prices;
        foreach (var kind in Kinds) kind.SetPrices(prices);
    }

    Table ReadJson(string file) => Json.Parse(System.Text.Encoding.UTF8.GetString(read(file) ?? throw new FileNotFoundException(file))) as Table
        ?? throw new FormatException($"{file} is no table");

    /// <summary>Null, and a line in the log, for a kind that this version of the game does not have.</summary>
    public MapObjectKind? FindObject(string identifier)
    {
        if (kinds.TryGetValue(identifier, out var kind)) return kind;
        Log.Error($"Tried to get invalid building from AvailableObjects: {identifier}");
        return null;
    }

    /// <summary>The same where it is no fault that there is none: the name may be another version's, or that of something else.</summary>
    public MapObjectKind? KindOf(string identifier) => kinds.GetValueOrDefault(identifier);

    /// <summary>The records of a town that ships with the game.</summary>
    public List<object?> GetTown(string name) =>
        (BinMsg.Decode(read($"{name}.bytes")) as Table)?.Get<List<object?>?>("objects", null) ?? throw new FormatException($"{name} holds no town");
}
