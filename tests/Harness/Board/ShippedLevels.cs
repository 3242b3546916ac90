/*
 * Lists the level files of the shipped content once, and reads and parses a level from disk anew
 * at each call. Mixture goes through the story from its last level to its first and keeps those in
 * which Families finds something new.
 */
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>The levels that ship with the game. Those of the story have numbers for names.</summary>
public static class ShippedLevels
{
    /// <summary>
    /// Must stay above Names, and Names above Count: static initialisers run in the order of the
    /// text.
    /// </summary>
    static readonly string folder = Path.Combine(ShippedData.Folder("content"), "Match3Levels");

    /// <summary>
    /// Shorter names come first, so "2" stands before "10".
    /// </summary>
    public static IReadOnlyList<string> Names { get; } =
        [.. Directory.GetFiles(folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file)).OrderBy(name => (name.Length, name))];

    /// <summary>Of the story.</summary>
    public static int Count { get; } = Names.Count(name => int.TryParse(name, out _));

    public static GameFieldDescription Read(int number) => Read($"{number}");

    public static GameFieldDescription Read(string name)
    {
        string file = Path.Combine(folder, $"{name}.json");
        return LevelFile.TryRead(file, File.ReadAllText(file), out var level, out var fault) ? level : throw new InvalidDataException($"{fault}");
    }

    /// <summary>Some twenty in which everything that the story knows comes at least once.</summary>
    public static IEnumerable<int> Mixture()
    {
        var seen = new HashSet<object>();
        // Needs the story's numbers to run from 1 to Count without a gap, as a missing file
        // throws.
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
        // The type of the array stands for all it holds, so ice counts once, however its pieces
        // differ.
        foreach (var blockers in (Array?[])[level.m_Chains, level.m_Fences, level.m_Ice, level.m_Portals, level.m_Catchers])
            if (blockers is { Length: > 0 }) yield return blockers.GetType();
        if (level.m_Cells!.Any(cell => cell.m_CarpetDescription != null)) yield return typeof(CarpetDescription);
    }
}
