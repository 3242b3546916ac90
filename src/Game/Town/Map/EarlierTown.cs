using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>A town that was saved before its master houses had their identifiers, and before the streets reached every door.</summary>
public static class EarlierTown
{
    const string Key = "identifier";

    static readonly Dictionary<string, string> renamed = new()
    {
        ["b_workshop"] = "b_masterHouse_ruby",
        ["b_bakery"] = "b_masterHouse_gold",
        ["b_school"] = "b_masterHouse_emerald",
        ["b_watchHouse"] = "b_masterHouse_water",
    };

    static readonly (int X, int Y)[] newStreets = [(36, 40), (36, 22), .. Enumerable.Range(63, 7).Select(x => (x, 32))];

    public static bool IsSavedIn(Table town) => town.GetAll<Table>("objects").Any(record => renamed.ContainsKey(record.GetText(Key)));

    /// <summary>Loads its records under today's identifiers. The new streets are laid where the player has left room.</summary>
    internal static void Load(Map map, List<object?> records)
    {
        map.Objects.Load(records.Select(saved => saved is Table record && renamed.TryGetValue(record.GetText(Key), out string? name)
            ? record.With(new() { [Key] = name }) : saved));
        foreach (var (x, y) in newStreets)
            if (map.Cells.IsEmpty(x, y)) map.Objects.Build(map.Content.FindObject("road")!, x, y, level: 1);
    }
}
