using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>
/// Boards that holes or fences cut in two. They are shuffled only when no move is left anywhere: a small part runs dry while the
/// other goes on, and then nobody gets at the goals in it.
/// </summary>
static class Division
{
    /// <summary>Parts of 24 to 33 cells ran dry for several moves in 3 to 15 games of a hundred, and parts of 40 hardly ever.</summary>
    const int LeastCells = 40;

    public static IEnumerable<(string Field, string Reason)> Check(GameFieldDescription level)
    {
        var parts = Parts(level);
        if (parts.Count == 1) yield break;
        var goals = level.m_levelSettings!.m_targets!;
        for (int i = 0; i < goals.Length; i++)
            if (parts.Find(part => part.Count < LeastCells && part.Exists(cell => IsWanted(level, goals[i].m_type, cell))) is { } small)
                yield return ($"m_levelSettings.m_targets[{i}]",
                    $"lies in a part of {small.Count} cells that no swap leads to; with fewer than {LeastCells} it runs out of moves");
    }

    /// <summary>The cells between which swaps lead from one to the next, part by part.</summary>
    static List<List<(int Row, int Column)>> Parts(GameFieldDescription level)
    {
        var left = Enumerable.Range(0, GameFieldDescription.Cells).Where(cell => !level.m_Cells![cell].IsHole)
            .Select(cell => (Row: cell / GameFieldDescription.Columns, Column: cell % GameFieldDescription.Columns)).ToHashSet();
        var fences = (level.m_Fences ?? []).Select(fence =>
            ((fence.m_FirstElementRow, fence.m_FirstElementColumn), (fence.m_SecondElementRow, fence.m_SecondElementColumn))).ToHashSet();
        var parts = new List<List<(int Row, int Column)>>();
        while (left.Count > 0)
        {
            List<(int Row, int Column)> part = [left.First()];
            left.Remove(part[0]);
            for (int i = 0; i < part.Count; i++)
            {
                var (row, column) = part[i];
                foreach (var next in new[] { (row + 1, column), (row - 1, column), (row, column + 1), (row, column - 1) })
                    if (!fences.Contains((part[i], next)) && !fences.Contains((next, part[i])) && left.Remove(next)) part.Add(next);
            }
            parts.Add(part);
        }
        return parts;
    }

    /// <summary>Chips are everywhere, and so never wanted in one place.</summary>
    static bool IsWanted(GameFieldDescription level, TargetBase.Type goal, (int Row, int Column) cell)
    {
        return goal switch
        {
            TargetBase.Type.Color6 => false,
            TargetBase.Type.Carpet => level.m_Cells![cell.Row * GameFieldDescription.Columns + cell.Column].Carpet != CarpetLevels.None,
            TargetBase.Type.LightStar => Lies(ElementType.Lamp),
            _ => Lies(Enum.Parse<ElementType>(goal.ToString())),
        };

        bool Lies(ElementType type) => level.m_Elements!.Any(element => (element.m_Row, element.m_Column) == cell && Reach.Holds(element, type));
    }
}
