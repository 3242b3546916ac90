namespace SparkVale.TownMap;

/// <summary>Which streets lead to the player's house. One search from its door answers for all buildings.</summary>
public sealed class MapRoadPathFinder(MapCellsController cells)
{
    readonly MapPlan plan = cells.Plan;
    readonly bool[] isJoined = new bool[cells.Plan.Columns * cells.Plan.Rows];
    readonly Queue<(int X, int Y)> waiting = new();
    (int Version, int X, int Y) searched = (-1, 0, 0);
    (int X, int Y)? gap;

    /// <summary>There is a street on this cell, and it leads to the player's house.</summary>
    public bool HasPath(int x, int y) => plan.IndexOf(x, y) is var index and >= 0 && isJoined[index];

    /// <summary>Looks again, if a street or the cell before the house's door has changed.</summary>
    internal void Update((int X, int Y) goal)
    {
        if (searched != (cells.RoadVersion, goal.X, goal.Y)) Search(goal);
    }

    /// <summary>The answers as they would be without the street on a cell.</summary>
    internal MapRoadPathFinder Without(int x, int y)
    {
        var other = new MapRoadPathFinder(cells) { gap = (x, y) };
        other.Search((searched.X, searched.Y));
        return other;
    }

    void Search((int X, int Y) goal)
    {
        searched = (cells.RoadVersion, goal.X, goal.Y);
        Array.Clear(isJoined);
        Visit(goal.X, goal.Y);
        while (waiting.TryDequeue(out var cell))
        {
            Visit(cell.X + 1, cell.Y);
            Visit(cell.X - 1, cell.Y);
            Visit(cell.X, cell.Y + 1);
            Visit(cell.X, cell.Y - 1);
        }
    }

    void Visit(int x, int y)
    {
        if (!cells.IsRoad(x, y) || (x, y) == gap || isJoined[plan.IndexOf(x, y)]) return;
        isJoined[plan.IndexOf(x, y)] = true;
        waiting.Enqueue((x, y));
    }
}
