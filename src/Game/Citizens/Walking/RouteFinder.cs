using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>Finds ways over the cells of the map that keep to the streets and have few turns. A search makes no garbage.</summary>
public sealed class RouteFinder(Map map)
{
    const int StreetCost = 2, GrassCost = 7, TurnCost = 3;

    /// <summary>Per cell that is left. More than a street costs: the search is much quicker, the way hardly longer.</summary>
    const int Estimate = 3;

    readonly MapPlan plan = map.Content.Plan;
    readonly Visit[] visits = new Visit[map.Content.Plan.Columns * map.Content.Plan.Rows];
    readonly PriorityQueue<int, int> open = new();
    int search;

    record struct Visit(int Search, int Cost, int From, bool IsDone);

    public bool IsPassable(int x, int y) => map.Cells.IsOpen(x, y) && map.Cells.IsWalkable(x, y);

    /// <param name="from">A step, as <paramref name="to"/> is.</param>
    /// <param name="route">Gets the cells of the map from the end of the way back to its first one.</param>
    public bool Find(Cell from, Cell to, List<Cell> route)
    {
        route.Clear();
        var (goalX, goalY) = (to.Column / 2, to.Row / 2);
        int start = plan.IndexOf(from.Column / 2, from.Row / 2), goal = plan.IndexOf(goalX, goalY);
        if (start < 0 || goal < 0) return false;
        open.Clear();
        visits[start] = new(++search, 0, start, false);
        for (open.Enqueue(start, 0); open.TryDequeue(out int at, out _);)
        {
            if (at == goal)
            {
                for (; at != start; at = visits[at].From) route.Add(CellOf(at));
                return true;
            }
            if (visits[at].IsDone) continue;
            visits[at].IsDone = true;
            var (y, x) = CellOf(at);
            Reach(at, x - 1, y);
            Reach(at, x + 1, y);
            Reach(at, x, y - 1);
            Reach(at, x, y + 1);
        }
        return false;

        void Reach(int at, int x, int y)
        {
            if (!IsPassable(x, y)) return;
            int next = plan.IndexOf(x, y);
            bool isTurn = next - at != at - visits[at].From;
            int cost = visits[at].Cost + (map.Cells.IsRoad(x, y) ? StreetCost : GrassCost) + (isTurn ? TurnCost : 0);
            if (visits[next].Search == search && (visits[next].IsDone || visits[next].Cost <= cost)) return;
            visits[next] = new(search, cost, at, false);
            open.Enqueue(next, cost + Estimate * (Math.Abs(goalX - x) + Math.Abs(goalY - y)));
        }
    }

    Cell CellOf(int index) => new(plan.FirstRow + index / plan.Columns, plan.FirstColumn + index % plan.Columns);
}
