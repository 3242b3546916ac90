using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>The levels of the story.</summary>
public static class ShippedLevels
{
    static readonly string folder = Path.Combine(ShippedData.Folder("content"), "Match3Levels");

    public static int Count { get; } =
        Directory.GetFiles(folder, "*.json").Count(file => int.TryParse(Path.GetFileNameWithoutExtension(file), out _));

    public static GameFieldDescription Read(int number)
    {
        string file = Path.Combine(folder, $"{number}.json");
        return LevelFile.TryRead(file, File.ReadAllText(file), out var level, out var fault) ? level : throw new InvalidDataException($"{fault}");
    }

    /// <summary>Some twenty in which everything that the story knows comes at least once.</summary>
    public static IEnumerable<int> Mixture()
    {
        var seen = new HashSet<object>();
        for (int number = Count; number > 0; number--)
        {
            int known = seen.Count;
            seen.UnionWith(Families(Read(number)));
            if (seen.Count > known) yield return number;
        }
    }

    static IEnumerable<object> Families(GameFieldDescription level)
    {
        foreach (var element in level.m_Elements!) yield return element.m_type;
        foreach (var goal in level.m_levelSettings!.m_targets!) yield return goal.m_type;
        foreach (var blockers in (Array?[])[level.m_Chains, level.m_Fences, level.m_Ice, level.m_Portals, level.m_Catchers])
            if (blockers is { Length: > 0 }) yield return blockers.GetType();
        if (level.m_Cells!.Any(cell => cell.m_CarpetDescription != null)) yield return typeof(CarpetDescription);
    }
}
