using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>A level, and what its author wrote, whatever ended the lines.</summary>
sealed record WrittenLevel(string Name, GameFieldDescription Level, string Text);

/// <summary>The folder with the texts of the levels, one file a level.</summary>
static class LevelFolder
{
    /// <summary>In the order in which people count: 2 before 10.</summary>
    static IEnumerable<string> FilesIn(string folder) =>
        Directory.EnumerateFiles(folder, "*.txt").OrderBy(file => Path.GetFileName(file).Length).ThenBy(file => file, StringComparer.Ordinal);

    /// <summary>The project's folder, wherever the tool is started.</summary>
    public static string Root()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content/levels"))) return folder.FullName;
        throw new DirectoryNotFoundException("There is no content/levels above the tool");
    }

    public static string Home => Path.Combine(Root(), "content/levels");

    /// <summary>The levels with these names, or all; names of files serve as well. Says what is wrong with the others.</summary>
    public static List<WrittenLevel> Read(string[] names, List<LevelFault> faults)
    {
        var files = names.Length == 0 ? FilesIn(Home) : names.Select(name => File.Exists(name) ? name : Path.Combine(Home, name + ".txt"));
        var levels = new List<WrittenLevel>();
        foreach (string file in files)
        {
            string text = File.ReadAllText(file).ReplaceLineEndings("\n");
            if (LevelText.Read(Path.GetFileName(file), text, faults) is { } level)
                levels.Add(new(Path.GetFileNameWithoutExtension(file), level, text));
        }
        return levels;
    }

    public static int Check(string[] names)
    {
        var faults = new List<LevelFault>();
        int good = Read(names, faults).Count;
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{good} levels are good, {faults.Select(fault => fault.File).Distinct().Count()} are not");
        return faults.Count > 0 ? 1 : 0;
    }

    /// <summary>Writes a level file for each text, in a form that the compiler's log understands when something is wrong.</summary>
    public static int Build(string from, string to)
    {
        Directory.CreateDirectory(to);
        var faults = new List<LevelFault>();
        var built = new HashSet<string>();
        foreach (string file in FilesIn(from))
        {
            if (LevelText.Read(Path.GetFullPath(file), File.ReadAllText(file), faults) is not { } level) continue;
            string target = Path.Combine(to, Path.GetFileNameWithoutExtension(file) + ".json");
            File.WriteAllText(target, LevelFile.Write(level));
            built.Add(target);
        }
        foreach (string old in Directory.EnumerateFiles(to, "*.json").Where(file => !built.Contains(file)).ToList()) File.Delete(old);
        foreach (var fault in faults) Console.Error.WriteLine($"{fault.File}({fault.Line}): error LEVEL: {fault.Field}: {fault.Reason}");
        return faults.Count > 0 ? 1 : 0;
    }
}
