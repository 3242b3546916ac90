using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>Room in the first quarter, for the map objects that a test brings along.</summary>
public static class FreeGround
{
    const int MiddleX = 46, MiddleY = 62, FirstQuarter = 20;

    /// <summary>The free cell that is nearest to the quarter's middle.</summary>
    public static (int X, int Y) RoomFor(this Map map, MapObjectKind kind) => map.Cells.GetSpace(kind, MiddleX, MiddleY, FirstQuarter)!.Value;

    /// <summary>It stands at once and costs nothing.</summary>
    public static MapObject BuildOnFreeGround(this Map map, string identifier, int level = 1)
    {
        var kind = map.Content.FindObject(identifier)!;
        var (x, y) = map.RoomFor(kind);
        return map.BuildReward(kind, x, y, level, isNewCitizen: false, isInvisible: false);
    }
}
