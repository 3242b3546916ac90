using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>What all citizens ask of the town: where to go, and which step comes next.</summary>
public sealed class Walkways(Map map, RandomSource random)
{
    /// <summary>The ends of the way in through the gate.</summary>
    public static readonly Cell Outside = new(168, 82), Inside = new(154, 82);

    /// <summary>Steps within which somebody who has been built on looks for room.</summary>
    const int AsideReach = 8;

    readonly List<MapObject> candidates = [];

    [System.Runtime.CompilerServices.InlineArray(4)]
    public struct Neighbours
    {
        Cell first;
    }

    public MapMinionNavigation Navigation => map.Navigation;
    public RandomSource Random => random;
    public RouteFinder Routes { get; } = new(map);

    /// <summary>Any map object that somebody may walk to now; null when there is none.</summary>
    /// <param name="walker">Keeps away from those who look the same, where there is a choice.</param>
    public MapObject? FindMapObject(bool findWithDoor, MapObject? excludeObject = null, MinionMoveModel? walker = null)
    {
        candidates.Clear();
        for (int i = 0; i < map.Objects.MapObjects.Count; i++)
            if (map.Objects.MapObjects[i] is var thing && thing != excludeObject && IsVisitable(thing) && (!findWithDoor || thing.HasDoor)
                && walker?.WouldMeetLookAlike(thing) != true)
                candidates.Add(thing);
        if (candidates.Count > 0) return candidates[random.Next(candidates.Count)];
        return walker == null ? null : FindMapObject(findWithDoor, excludeObject);
    }

    static bool IsVisitable(MapObject thing) => thing is { IsAlive: true, Kind.IsFlat: false, NewCreated: false, IsInClosedLocation: false }
        and { Move.Moving: false, Upgrade.Upgrading: false } && GetTargetPosition(thing) != null;

    /// <summary>The target can still be visited, and has not been moved.</summary>
    public bool IsStillThere(MapObject? target, Cell step) => target != null && IsVisitable(target) && GetTargetPosition(target) == step;

    /// <summary>The first step of a type in a map object's grid.</summary>
    public static Cell? GetTargetPosition(MapObject target, CellType type) =>
        target.CurrentLevel.NavigationGrid.Find(type) is { } step ? new(target.Y * 2 + step.Row, target.X * 2 + step.Column) : null;

    /// <summary>Its door, or else the step at which people work.</summary>
    public static Cell? GetTargetPosition(MapObject target) => GetTargetPosition(target, CellType.Door) ?? GetTargetPosition(target, CellType.Open);

    /// <summary>The step on open ground from which people get to a map object's own steps; null when it is built shut.</summary>
    public Cell? FindApproach(MapObject target)
    {
        foreach (var own in target.CurrentLevel.NavigationGrid.ObjectNavCell)
            foreach (var step in CreateAroundCells(new(target.Y * 2 + own.Row, target.X * 2 + own.Column)))
                if (own.Type is CellType.Open or CellType.Door && Routes.IsPassable(step.Column / 2, step.Row / 2)) return step;
        return null;
    }

    /// <summary>The open neighbour that lies nearest to the target, or the target itself, whatever it is, when it is a neighbour.</summary>
    /// <param name="forceCloseCell">A closed neighbour will do too.</param>
    public Cell? FindPathCell(Cell from, Cell target, HashSet<Cell>? excludePathCells = null, bool forceCloseCell = false)
    {
        Cell? best = null;
        double least = int.MaxValue;
        foreach (var step in CreateAroundCells(from))
        {
            if (step == target) return step;
            if (excludePathCells?.Contains(step) == true || map.Content.Plan.IndexOf(step.Column >> 1, step.Row >> 1) < 0) continue;
            if (!forceCloseCell && Navigation.GetNavCellStatus(step.Row, step.Column) != CellType.Open) continue;
            double score = Heuristic(step, target) + GetMagicNumber();
            if (score < least) (best, least) = (step, score);
        }
        return best;
    }

    /// <summary>Nobody could go on from this step, even with no one in their way: as before a bench with another beside it.</summary>
    public bool IsShut(Cell from)
    {
        foreach (var step in CreateAroundCells(from))
            if (Navigation.GetGround(step) == CellType.Open) return false;
        return true;
    }

    /// <summary>For somebody who can neither stay on a step nor go on from it.</summary>
    public Cell? FindFreeStepNear(Cell from)
    {
        Cell? best = null;
        for (int row = from.Row - AsideReach; row <= from.Row + AsideReach; row++)
            for (int column = from.Column - AsideReach; column <= from.Column + AsideReach; column++)
                if (Navigation.GetNavCellStatus(row, column) == CellType.Open && Routes.IsPassable(column / 2, row / 2)
                    && (best is not { } known || Heuristic(from, new(row, column)) < Heuristic(from, known))) best = new(row, column);
        return best;
    }

    public static Neighbours CreateAroundCells(Cell step)
    {
        var (around, (row, column)) = (new Neighbours(), step);
        around[0] = new(row, column - 1);
        around[1] = new(row, column + 1);
        around[2] = new(row - 1, column);
        around[3] = new(row + 1, column);
        return around;
    }

    static double Heuristic(Cell one, Cell other) => Math.Pow(one.Row - other.Row, 2) + Math.Pow(one.Column - other.Column, 2);

    /// <summary>Less than any difference of two distances: it only decides between equal steps.</summary>
    float GetMagicNumber() => float.Lerp(0.01f, 0.099f, random.NextFloat());
}
