/*
 * Describes ways of playing as plain data, which Regular turns into visits and bot steps. An entry
 * of All states only where it differs from the defaults: half an hour from 19:30 every day, no
 * purchases of moves or lives, and no decorating.
 */
namespace SparkVale.Bench.Weeks;

/// <summary>How somebody plays, and when.</summary>
sealed record Habit(string Name)
{
    /// <summary>
    /// Days count from 0: the fortnight away is days 8 to 21, and the long weekends are days 5 and
    /// 6, 12 and 13, and so on.
    /// </summary>
    public static readonly Habit[] All =
    [
        new("every evening"),
        new("only minimises") { Quits = false },
        new("closes in levels") { ClosesInLevels = true },
        new("buys moves") { BuysMoves = true },
        new("decorates") { DecoratesFrom = 0 },
        new("away for a fortnight") { IsThere = day => day is < 8 or >= 22 },
        new("around midnight") { From = 23.5 },
        new("long weekends") { IsThere = day => day % 7 >= 5, From = 14, Hours = 5, BuysLives = true, DecoratesFrom = 0 },
        new("saves for four weeks") { DecoratesFrom = 28 },
    ];

    /// <summary>O'clock.</summary>
    public double From { get; init; } = 19.5;

    public double Hours { get; init; } = 0.5;

    /// <summary>On that day, counted from 0.</summary>
    public Func<int, bool> IsThere { get; init; } = _ => true;

    /// <summary>
    /// If false, the game keeps running between visits and the time is skipped; otherwise it is
    /// restarted.
    /// </summary>
    public bool Quits { get; init; } = true;
    public bool ClosesInLevels { get; init; }
    public bool BuysMoves { get; init; }
    public bool BuysLives { get; init; }

    /// <summary>Since that day, counted from 0.</summary>
    public int DecoratesFrom { get; init; } = int.MaxValue;
}
