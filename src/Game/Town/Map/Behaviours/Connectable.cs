namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>Whether a street leads from a thing to the player's house. Those that need one work only then.</summary>
public sealed class Connectable(MapObject thing)
{
    public const string MainHouse = "b_playerHouse";

    public bool IsMainHouse => thing.Identifier == MainHouse;

    public bool IsConnected { get; private set; }
    public bool IsWork { get; private set; } = true;

    /// <summary>Looks at the streets as they run now. True when it begins or ends to work with that.</summary>
    internal bool Check()
    {
        bool isConnected = IsMainHouse ? thing.Map.Cells.IsRoad(thing.X + thing.Kind.RoadConnect.X, thing.Y + thing.Kind.RoadConnect.Y) : IsReached();
        bool hasChanged = isConnected != IsWork;
        (IsConnected, IsWork) = (isConnected, isConnected);
        return hasChanged;
    }

    bool IsReached()
    {
        var (roads, kind) = (thing.Map.Roads, thing.Kind);
        if (!kind.ConnectionFromEitherSide) return roads.HasPath(thing.X + kind.RoadConnect.X, thing.Y + kind.RoadConnect.Y);
        for (int row = 0; row < kind.Rows; row++)
            if (roads.HasPath(thing.X - 1, thing.Y + row) || roads.HasPath(thing.X + kind.Columns, thing.Y + row)) return true;
        for (int column = 0; column < kind.Columns; column++)
            if (roads.HasPath(thing.X + column, thing.Y - 1) || roads.HasPath(thing.X + column, thing.Y + kind.Rows)) return true;
        return false;
    }
}
