using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>The list of prices: what each level of each kind costs to build and to demolish.</summary>
public sealed class GameMapObjectsConfig : BaseGameConfig
{
    public const string Name = "default-mapobjects";

    static readonly Cost notForSale = new() { DisableCost = true };

    readonly Cost[] costs;
    readonly Dictionary<string, Description> descrs = [];

    /// <summary>For each level of a kind from 0 on, two places in the list of prices: what it costs to build, and to clear away.</summary>
    public sealed class Description
    {
        public (int Cost, int DestrCost)[] Levels { get; private set; } = [];

        /// <summary>Reads the form of the file, in which the pairs follow one another in one list.</summary>
        /// <exception cref="FormatException">A pair is incomplete, or an entry is no whole number.</exception>
        public void SetArr(IReadOnlyList<object?> desc)
        {
            if (desc.Count % 2 != 0) throw new FormatException($"The prices [{string.Join(", ", desc)}] are incomplete");
            Levels = [.. desc.Select(Whole).Chunk(2).Select(pair => (pair[0], pair[1]))];
        }

        public List<int> GetArr() => [.. Levels.SelectMany(level => (int[])[level.Cost, level.DestrCost])];

        static int Whole(object? index) => int.TryParse($"{index}", out int whole) ? whole : throw new FormatException($"There is no price {index}");
    }

    /// <exception cref="FormatException">Something is missing or wrong. Half a list would sell things for nothing.</exception>
    public GameMapObjectsConfig(Table data) : base(Name, data)
    {
        costs = [.. Tables(data, "costs").Select(Cost.Read)];
        foreach (var entry in Tables(data, "descrs"))
        {
            var (name, description) = (entry.GetText("name"), new Description());
            if (name == "")
            {
                Log.Warning("Something gone wrong: null key");
                continue;
            }
            description.SetArr(entry.Get<List<object?>?>("desc", null) ?? []);
            if (description.GetArr().Exists(index => index < 0 || index >= costs.Length))
                throw new FormatException($"\"{name}\" asks for a price that is not there");
            if (!descrs.TryAdd(name, description)) throw new FormatException($"The prices of \"{name}\" stand there twice");
        }
    }

    public static GameMapObjectsConfig Instance => LoadOnce(Name, data => new GameMapObjectsConfig(data));

    static IEnumerable<Table> Tables(Table data, string key) =>
        (data.Get<List<object?>?>(key, null) ?? throw new FormatException($"The list of prices lacks \"{key}\""))
            .Select(entry => entry as Table ?? throw new FormatException($"An entry of \"{key}\" is no table"));

    /// <summary>What this level costs. What the list does not name can be neither bought nor cleared away.</summary>
    public Cost GetCost(string name, int level, bool isDestr)
    {
        var levels = descrs.GetValueOrDefault(name)?.Levels;
        if (level >= 0 && level < levels?.Length) return costs[isDestr ? levels[level].DestrCost : levels[level].Cost];
        Log.Warning(levels == null ? $"Cost description for ID {name} not found" : $"Level {level} is too big for {name}");
        return notForSale;
    }
}
