namespace SparkVale.TownMap;

/// <summary>Which streets lead to the player's house. One search from its door answers for all buildings.</summary>
public sealed class MapRoadPathFinder(MapCellsController cells)
{
    readonly MapPlan plan = cells.Plan;
    readonly bool[] isJoined = new bool[cells.Plan.Columns * cells.Plan.Rows];
    readonly Queue<(int X, int Y)> waiting = new();
    (int Version, int X, int Y) searched = (-1, 0, 0);
    (int X, int Y)? gap, patch;
    SpatialAStar? aStar;

    /// <summary>There is a street on this cell, and it leads to the player's house.</summary>
    public bool HasPath(int x, int y) => plan.IndexOf(x, y) is var index and >= 0 && isJoined[index];

    /// <summary>The shortest way over streets, with both its ends; null when there is none. It may begin beside a street.</summary>
    public List<Cell>? Search(int startX, int startY, int endX, int endY)
    {
        aStar ??= new(plan, (x, y) => cells.IsRoad(x, y) ? 1 : 0);
        List<Cell> back = [];
        return aStar.Search(startX, startY, endX, endY, back) ? [new(startY, startX), .. Enumerable.Reverse(back)] : null;
    }

    /// <summary>What stands on each cell of that way.</summary>
    public List<MapObject?> SearchRoads(int startX, int startY, int endX, int endY) =>
        [.. (Search(startX, startY, endX, endY) ?? []).Select(cell => cells[cell.Column, cell.Row])];

    /// <summary>Looks again, if a street or the cell before the house's door has changed.</summary>
    internal void Update((int X, int Y) goal)
    {
        if (searched != (cells.RoadVersion, goal.X, goal.Y)) Flood(goal);
    }

    /// <summary>The answers as they would be without the street on a cell, or if it lay on another one.</summary>
    internal MapRoadPathFinder Without(int x, int y, (int X, int Y)? movedTo)
    {
        var other = new MapRoadPathFinder(cells) { gap = (x, y), patch = movedTo };
        other.Flood((searched.X, searched.Y));
        return other;
    }

    void Flood((int X, int Y) goal)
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
        if ((x, y) != patch && (!cells.IsRoad(x, y) || (x, y) == gap) || isJoined[plan.IndexOf(x, y)]) return;
        isJoined[plan.IndexOf(x, y)] = true;
        waiting.Enqueue((x, y));
    }
}
