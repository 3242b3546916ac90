using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>The data that the build has put beside the program.</summary>
public static class ShippedData
{
    static readonly Lazy<MotionBook> motions = new(() => MotionBook.Load(Folder("motion")));

    static readonly Lazy<HashSet<string>> sounds = new(() => [.. ((Table)Json.Parse(File.ReadAllText(Path.Combine(Folder("sound"), "sounds.json")))!)
        .SelectMany(kind => (Table)kind.Value!).Select(entry => (string)entry.Key)]);

    /// <summary>Read once for the process.</summary>
    public static MotionBook Motions => motions.Value;

    /// <summary>The names of all effects and music.</summary>
    public static IReadOnlySet<string> Sounds => sounds.Value;

    /// <summary>New ones for each game, as they hold its language.</summary>
    public static Terms Terms() => new(Folder("terms"));

    /// <summary>The text of a file in the folder "content".</summary>
    public static string Text(string file) => File.ReadAllText(Path.Combine(Folder("content"), file));

    /// <summary>The same, parsed anew, so that a test may change it.</summary>
    public static Table Table(string file) => (Table)Json.Parse(Text(file))!;

    /// <param name="name">"content", "terms", "motion", "atlas", "sound" or "fonts".</param>
    public static string Folder(string name) => Path.Combine(AppContext.BaseDirectory, name);
}
