using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>Finds ways over the cells of the map that keep to the streets and have few turns. A search makes no garbage.</summary>
public sealed class RouteFinder
{
    const int StreetCost = 2, GrassCost = 7, TurnCost = 3, Estimate = 3;

    readonly MapCellsController cells;
    readonly SpatialAStar aStar;

    public RouteFinder(Map map)
    {
        cells = map.Cells;
        aStar = new(cells.Plan, (x, y) => !IsPassable(x, y) ? 0 : cells.IsRoad(x, y) ? StreetCost : GrassCost, Estimate, TurnCost);
    }

    public bool IsPassable(int x, int y) => cells.IsOpen(x, y) && cells.IsWalkable(x, y);

    /// <param name="from">A step, as <paramref name="to"/> is.</param>
    /// <param name="route">Gets the cells of the map from the end of the way back to its first one.</param>
    public bool Find(Cell from, Cell to, List<Cell> route) => aStar.Search(from.Column / 2, from.Row / 2, to.Column / 2, to.Row / 2, route);
}
