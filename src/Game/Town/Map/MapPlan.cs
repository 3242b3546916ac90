using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>A part of the town that opens as a whole.</summary>
/// <param name="Id">10 to 80, in the order in which they open.</param>
/// <param name="X">The cell at its middle, at which the camera looks.</param>
public sealed record Location(int Id, int X, int Y)
{
    /// <summary>As the story numbers its places.</summary>
    public string DesignName => $"loc{Id / 10 - 2:00}";

    public string NameTerm => DesignName + "_name";
    public string DescriptionTerm => DesignName + "_description";
}

/// <summary>The ground on which the town stands: which cells there are, and to which location each belongs.</summary>
public sealed class MapPlan
{
    public const int NoCell = -1, Unavailable = 0;

    readonly int[] locationOf, entryStreet;

    /// <summary>Changes whenever the towns that ship with the game change.</summary>
    public string Version { get; }

    public int FirstColumn { get; }
    public int FirstRow { get; }
    public int Columns { get; }
    public int Rows { get; }
    public Location[] Locations { get; }

    public MapPlan(Table data)
    {
        Version = data.GetText("version");
        (FirstColumn, FirstRow) = (data.GetInt("firstColumn"), data.GetInt("firstRow"));
        (Columns, Rows) = (data.GetInt("columns"), data.GetInt("rows"));

        entryStreet = [.. data.GetAll<double>("entryStreet").Select(number => (int)number)];

        // The first text is the farthest row.
        var texts = data.GetAll<string>("cells").Reverse().ToArray();
        if (texts.Length != Rows || texts.Any(text => text.Length != Columns))
            throw new FormatException("The plan of the town has another size than it says");
        locationOf = [.. texts.SelectMany(text => text.Select(cell => cell == '.' ? NoCell : char.IsDigit(cell) ? (cell - '0') * 10 : Unavailable))];

        Locations = [.. data.GetAll<Table>("locations").Select(entry =>
        {
            var camera = entry.Get<List<object?>>("camera")!;
            return new Location(entry.GetInt("id"), (int)(double)camera[0]!, (int)(double)camera[1]!);
        })];
    }

    /// <summary>The way into town, through the gate.</summary>
    public bool IsEntryStreet(int x, int y) =>
        entryStreet is [var left, var bottom, var right, var top] && x >= left && x <= right && y >= bottom && y <= top;

    /// <summary>The number of a cell in lists of all cells; below 0 outside the plan.</summary>
    public int IndexOf(int x, int y)
    {
        (x, y) = (x - FirstColumn, y - FirstRow);
        return (uint)x < (uint)Columns && (uint)y < (uint)Rows ? y * Columns + x : -1;
    }

    /// <summary>There is a cell below every part of a rectangle.</summary>
    public bool Has(int x, int y, int columns, int rows)
    {
        for (int i = 0; i < columns * rows; i++)
            if (LocationOf(x + i % columns, y + i / columns) == NoCell) return false;
        return true;
    }

    /// <summary>10 to 80, or <see cref="Unavailable"/>, or <see cref="NoCell"/>.</summary>
    public int LocationOf(int x, int y) => IndexOf(x, y) is var index and >= 0 ? locationOf[index] : NoCell;
}
