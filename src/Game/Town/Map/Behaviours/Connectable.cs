using SparkVale.Foundation;

namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>Whether a street leads from a thing to the player's house. Those that need one work only then.</summary>
public sealed class Connectable(MapObject thing)
{
    public const string MainHouse = "b_playerHouse";

    public bool IsMainHouse => thing.Identifier == MainHouse;

    public bool IsConnected { get; private set; }
    public bool IsWork { get; private set; } = true;

    /// <summary>Looks at the streets as they run now. Its prestige and its work follow.</summary>
    internal void CheckConnection()
    {
        bool isConnected = IsMainHouse ? thing.Map.Cells.IsRoad(thing.X + thing.Kind.RoadConnect.X, thing.Y + thing.Kind.RoadConnect.Y)
            : IsReached(thing.Map.Roads);
        if (isConnected && !IsConnected) Log.Info($"Building {thing.Identifier} was not connected to Player's House, but now it is!");
        if (!isConnected && IsConnected && !IsMainHouse)
            Log.Info($"Building {thing.Identifier} was connected to Player's House, but now it's not!");
        IsConnected = isConnected;
        thing.Map.Settle(thing);
        if (isConnected) StartWork();
        else StopWork();
    }

    void StartWork()
    {
        if (IsWork) return;
        IsWork = true;
        thing.Building.OnStartWork();
        thing.Building.ShowInformer();
        thing.Map.Tell(TownNews.Connected, thing);
    }

    void StopWork()
    {
        if (!IsWork) return;
        IsWork = false;
        thing.Building.OnStopWork();
        thing.Building.HideInformer();
        thing.Map.Tell(TownNews.Disconnected, thing);
    }

    /// <summary>
    /// How many buildings would lose their street without this piece, or if it lay elsewhere. Those that sleep count, too: nobody would
    /// find the gap when they wake.
    /// </summary>
    public int CountCutOff((int X, int Y)? movedTo = null)
    {
        if (!thing.Kind.Road) return 0;
        var roads = thing.Map.Roads.Without(thing.X, thing.Y, movedTo);
        return thing.Map.Objects.MapObjects.Count(other => other.Connect.IsConnected && !other.Connect.IsReached(roads));
    }

    bool IsReached(MapRoadPathFinder roads)
    {
        var kind = thing.Kind;
        if (!kind.ConnectionFromEitherSide) return roads.HasPath(thing.X + kind.RoadConnect.X, thing.Y + kind.RoadConnect.Y);
        for (int row = 0; row < kind.Rows; row++)
            if (roads.HasPath(thing.X - 1, thing.Y + row) || roads.HasPath(thing.X + kind.Columns, thing.Y + row)) return true;
        for (int column = 0; column < kind.Columns; column++)
            if (roads.HasPath(thing.X + column, thing.Y - 1) || roads.HasPath(thing.X + column, thing.Y + kind.Rows)) return true;
        return false;
    }
}
