using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>Room in the first quarter, for the map objects that a test brings along.</summary>
public static class FreeGround
{
    const int MiddleX = 46, MiddleY = 62, FirstQuarter = 20, Large = 4;

    /// <summary>The free cell that is nearest to the quarter's middle.</summary>
    public static (int X, int Y) RoomFor(this Map map, MapObjectKind kind) => map.Cells.GetSpace(kind, MiddleX, MiddleY, FirstQuarter)!.Value;

    /// <summary>It stands at once and costs nothing.</summary>
    public static MapObject BuildOnFreeGround(this Map map, string identifier, int level = 1)
    {
        var kind = map.Content.FindObject(identifier)!;
        var (x, y) = map.RoomFor(kind);
        return map.BuildReward(kind, x, y, level, isNewCitizen: false, isInvisible: false);
    }

    /// <summary>So many corners or houses would still find room side by side.</summary>
    public static int CountLargePlaces(this Map map)
    {
        var plan = map.Cells.Plan;
        var taken = new HashSet<(int, int)>();
        int places = 0;
        for (int y = plan.FirstRow; y < plan.FirstRow + plan.Rows; y++)
            for (int x = plan.FirstColumn; x < plan.FirstColumn + plan.Columns; x++)
            {
                (int X, int Y)[] square = [.. Enumerable.Range(0, Large * Large).Select(i => (x + i % Large, y + i / Large))];
                if (!square.All(cell => map.Cells.IsOpen(cell.X, cell.Y) && map.Cells.IsFree(cell.X, cell.Y) && !taken.Contains(cell))) continue;
                taken.UnionWith(square);
                places++;
            }
        return places;
    }
}
