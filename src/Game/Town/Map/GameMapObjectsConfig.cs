using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>The list of prices: what each level of each kind costs to build and to demolish.</summary>
public sealed class GameMapObjectsConfig : BaseGameConfig
{
    public const string Name = "default-mapobjects";

    static readonly Cost NotForSale = new() { DisableCost = true };
    readonly Dictionary<string, (Cost Build, Cost Demolish)[]> prices = [];

    /// <exception cref="FormatException">Something is missing or wrong. Half a list would sell things for nothing.</exception>
    public GameMapObjectsConfig(Table data) : base(Name, data)
    {
        var costs = Tables(data, "costs").Select(Cost.Read).ToArray();
        foreach (var entry in Tables(data, "descrs"))
        {
            string name = entry.GetText("name");
            if (name == "")
            {
                Log.Warning("Something gone wrong: null key");
                continue;
            }
            var indexes = entry.Get<List<object?>?>("desc", null) ?? [];
            if (indexes.Count % 2 != 0) throw new FormatException($"The prices of \"{name}\" are incomplete");
            // For each level from 0 on: what it costs to build, what it costs to clear away.
            if (!prices.TryAdd(name, [.. indexes.Select(CostAt).Chunk(2).Select(pair => (pair[0], pair[1]))]))
                throw new FormatException($"The prices of \"{name}\" stand there twice");

            Cost CostAt(object? index) => index is double number && number >= 0 && number < costs.Length && number % 1 == 0
                ? costs[(int)number] : throw new FormatException($"\"{name}\" asks for price {index}, which is not there");
        }
    }

    public static GameMapObjectsConfig Instance => LoadOnce(Name, data => new GameMapObjectsConfig(data));

    static IEnumerable<Table> Tables(Table data, string key) =>
        (data.Get<List<object?>?>(key, null) ?? throw new FormatException($"The list of prices lacks \"{key}\"")).OfType<Table>();

    /// <summary>What this level costs. What the list does not name can be neither bought nor cleared away.</summary>
    public Cost GetCost(string name, int level, bool isDestr)
    {
        if (prices.TryGetValue(name, out var levels) && level >= 0 && level < levels.Length)
            return isDestr ? levels[level].Demolish : levels[level].Build;
        Log.Warning(levels == null ? $"Cost description for ID {name} not found" : $"Level {level} is too big for {name}");
        return NotForSale;
    }
}
