using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>When a work on a thing began and will end, in seconds of the game's time.</summary>
public readonly record struct WorkTime(double Start, double End)
{
    const double Longest = 366 * 86_400d;

    /// <summary>What the player has paid for it, and gets back when they give it up: what the story builds is free.</summary>
    public int Paid { get; init; }

    public double Total => End - Start;

    /// <summary>A clock that was set back must not make a work longer than it is.</summary>
    public double Left(double now) => Math.Clamp(End - now, 0, Total);

    internal WorkTime EndingAt(double end) => this with { Start = Math.Min(Start, end), End = end };

    /// <summary>As it goes on after a clock was set back while the game was closed: no later than it would have begun now.</summary>
    internal WorkTime Resumed(double now) => Start > now ? this with { Start = now, End = now + Total } : this;

    internal bool IsPossible => double.IsFinite(Start) && End >= Start && Total <= Longest;
}

/// <summary>
/// A thing as the profile keeps it. Only identifier, x and y are always written; what is missing has its usual value.
/// </summary>
public sealed record MapObjectRecord(string Identifier, int X, int Y)
{
    static readonly HashSet<object> known =
    [
        "identifier", "x", "y", "instance", "level", "currentSprite", "upgrading", "upgradeStartTime", "upgradeEndTime",
        "destroying", "destroyStartTime", "destroyEndTime", "upgradePaid", "destroyPaid",
    ];

    public int Instance { get; init; }
    public int Level { get; init; } = 1;
    public int CurrentSprite { get; init; }
    public WorkTime? Upgrading { get; init; }
    public WorkTime? Destroying { get; init; }

    /// <summary>What a later version of the game has written beside all this: it is written back as it came.</summary>
    public Table? Unknown { get; init; }

    /// <summary>Null when a value is missing or cannot be meant so. Whatever comes from outside is read here.</summary>
    public static MapObjectRecord? Read(object? saved)
    {
        if (saved is not Table table || table.Get("identifier", "") is not { Length: > 0 } identifier) return null;
        if (Whole("x", -1) is not { } x || Whole("y", -1) is not { } y || Whole("instance", 0) is not { } instance
            || Whole("level", 1) is not { } level || Whole("currentSprite", 0) is not { } sprite) return null;
        if (instance < 0 || level < 0 || sprite < 0) return null;
        if (!IsTime("upgrading", "upgrade", out var upgrading) || !IsTime("destroying", "destroy", out var destroying)) return null;

        Table? unknown = null;
        foreach (var (key, value) in table)
            if (!known.Contains(key)) (unknown ??= [])[key] = value;
        return new(identifier, x, y)
        {
            Instance = instance,
            Level = level,
            CurrentSprite = sprite,
            Upgrading = upgrading,
            Destroying = destroying,
            Unknown = unknown,
        };

        int? Whole(string key, int otherwise) => table.Has(key) ? table[key] as int? : otherwise;

        bool IsTime(string key, string name, out WorkTime? time)
        {
            time = null;
            if (!table.Get(key, false)) return true;
            if (table[name + "StartTime"] is not double start || table[name + "EndTime"] is not double end) return false;
            time = new(start, end) { Paid = Math.Max(0, table.GetInt(name + "Paid")) };
            return time.Value.IsPossible;
        }
    }

    public Table Write()
    {
        var table = new Table { ["identifier"] = Identifier, ["x"] = X, ["y"] = Y };
        if (Instance != 0) table["instance"] = Instance;
        if (Level != 1) table["level"] = Level;
        if (CurrentSprite != 0) table["currentSprite"] = CurrentSprite;
        WriteTime(Upgrading, "upgrading", "upgrade");
        WriteTime(Destroying, "destroying", "destroy");
        foreach (var (key, value) in Unknown ?? []) table[key] = value;
        return table;

        void WriteTime(WorkTime? time, string key, string name)
        {
            if (time is not { } work) return;
            table[key] = true;
            table[name + "StartTime"] = work.Start;
            table[name + "EndTime"] = work.End;
            if (work.Paid != 0) table[name + "Paid"] = work.Paid;
        }
    }
}
