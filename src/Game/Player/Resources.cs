using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Four families in six grades: the family's number times ten, and the grade. The first grade is the base of the others.</summary>
public enum ResourceType
{
    Metal1 = 11, Metal2, Metal3, Metal4, Metal5, Metal6,
    Mushroom1 = 21, Mushroom2, Mushroom3, Mushroom4, Mushroom5, Mushroom6,
    Water1 = 31, Water2, Water3, Water4, Water5, Water6,
    Stone1 = 41, Stone2, Stone3, Stone4, Stone5, Stone6,
}

public static class ResourceTypeExtension
{
    const int Grades = 6;

    public static readonly ResourceType[] allResources = Enum.GetValues<ResourceType>();

    static readonly string[] masterHouses = ["b_masterHouse_gold", "b_masterHouse_emerald", "b_masterHouse_water", "b_masterHouse_ruby"];

    public static int GetLevel(this ResourceType type) => Math.Clamp((int)type % 10, 1, Grades);

    public static string GetColorName(this ResourceType type) => type switch
    {
        <= ResourceType.Metal6 => "Yellow",
        >= ResourceType.Mushroom1 and <= ResourceType.Mushroom6 => "Green",
        >= ResourceType.Water1 and <= ResourceType.Water6 => "Blue",
        _ => "Red",
    } + type.GetLevel();

    public static bool IsSameCategory(ResourceType type1, ResourceType type2) => (int)type1 / 10 == (int)type2 / 10;

    /// <summary>The highest grade that is open: one more than the level of the family's master house.</summary>
    /// <param name="levels">The highest level in town of a kind of building, 0 when there is none.</param>
    public static int GetMaxLevel(this ResourceType type, Func<string, int> levels) =>
        (int)type / 10 is var family and >= 1 and <= 4 ? Math.Clamp(levels(masterHouses[family - 1]) + 1, 1, Grades) : 1;
}

/// <summary>What the town has in store, as far as there is room for it.</summary>
public sealed class Resources
{
    public const int INITIAL_MAX_COUNT = 30;

    /// <summary>What one storage holds of each base resource, and of each of the others.</summary>
    /// <param name="ShowsFilling">What lies in store is shown there. Other buildings only add room.</param>
    public readonly record struct Storage(int Base, int Advanced, bool ShowsFilling = true);

    readonly GameState owner;
    readonly Table counts;

    /// <summary>None until the town's storages have been counted.</summary>
    Storage room;

    public Resources(GameState owner) => (this.owner, counts) = (owner, owner.Keep("resources"));

    /// <summary>How many buildings the town's wind power allows, and how many stand. The town counts both; neither is stored.</summary>
    public int MaxCountBuildings { get; set; }

    public int CountBuildings { get; set; }

    /// <summary>More than there is room for is lost; what lies there already stays.</summary>
    public int this[ResourceType type]
    {
        get => counts.Get((int)type, 0);
        set
        {
            int before = this[type], count = value > before ? Math.Min(value, GetResourceStorageCapacity(type)) : Math.Max(value, 0);
            if (count == before) return;
            counts[(int)type] = count;
            owner.MarkAsDirty();
        }
    }

    public int GetResourceStorageCapacity(ResourceType type) => (int)type % 10 == 1 ? room.Base : room.Advanced;

    /// <summary>Counts the room anew, after a storage was built, raised or stopped.</summary>
    /// <returns>How full each storage is, from 0 to 1: they fill one after the other.</returns>
    public double[] UpdateStorages(IReadOnlyList<Storage> storages, Func<string, int> levels)
    {
        room = new(INITIAL_MAX_COUNT + storages.Sum(storage => storage.Base), storages.Sum(storage => storage.Advanced));
        int open = ResourceTypeExtension.allResources.Where(type => type.GetLevel() == 1).Sum(type => type.GetMaxLevel(levels) - 1);
        int left = ResourceTypeExtension.allResources.Sum(type => this[type]);
        return [.. storages.Select(storage =>
        {
            if (!storage.ShowsFilling) return 0;
            int whole = 4 * storage.Base + open * storage.Advanced;
            double share = whole == 0 ? 0 : Math.Clamp((double)left / whole, 0, 1);
            left -= whole;
            return share;
        })];
    }
}
