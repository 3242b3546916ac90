namespace SparkVale.TownMap;

/// <summary>Finds a cheap way over the cells of the map, from each to one of its four neighbours. A search makes no garbage.</summary>
/// <param name="weight">What a step onto the cell (x, y) costs; 0 where nobody can go, as outside the plan.</param>
/// <param name="estimate">Per cell that is left. Above the lowest weight the search is much quicker, and the way hardly longer.</param>
public sealed class SpatialAStar(MapPlan plan, Func<int, int, int> weight, int estimate = 1, int turnCost = 0)
{
    readonly Visit[] visits = new Visit[plan.Columns * plan.Rows];
    readonly PriorityQueue<int, int> open = new();
    int search;

    record struct Visit(int Search, int Cost, int From, bool IsDone);

    /// <param name="route">Gets the cells of the way from its end backwards, without the start. The start's weight is never asked.</param>
    public bool Search(int startX, int startY, int endX, int endY, List<Cell> route)
    {
        route.Clear();
        int start = plan.IndexOf(startX, startY), end = plan.IndexOf(endX, endY);
        if (start < 0 || end < 0) return false;
        open.Clear();
        visits[start] = new(++search, 0, start, false);
        for (open.Enqueue(start, 0); open.TryDequeue(out int at, out _);)
        {
            if (at == end)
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
            int step = weight(x, y);
            if (step == 0) return;
            int next = plan.IndexOf(x, y);
            bool isTurn = next - at != at - visits[at].From;
            int cost = visits[at].Cost + step + (isTurn ? turnCost : 0);
            if (visits[next].Search == search && (visits[next].IsDone || visits[next].Cost <= cost)) return;
            visits[next] = new(search, cost, at, false);
            open.Enqueue(next, cost + estimate * (Math.Abs(endX - x) + Math.Abs(endY - y)));
        }
    }

    Cell CellOf(int index) => new(plan.FirstRow + index / plan.Columns, plan.FirstColumn + index % plan.Columns);
}
