using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>A folder on the real disk that is deleted with its owner.</summary>
public sealed class TempFolder : IDisposable
{
    public TempFolder() => Files = new(Path);

    public string Path { get; } = Directory.CreateTempSubdirectory("spark-vale-").FullName;
    public Folder Files { get; }

    /// <summary>All files in a folder and below it, by their names from there.</summary>
    public static Dictionary<string, byte[]> ReadAll(string folder) => Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
        .ToDictionary(file => System.IO.Path.GetRelativePath(folder, file), File.ReadAllBytes);

    public void WriteAll(IReadOnlyDictionary<string, byte[]> files)
    {
        foreach (var (name, contents) in files) Files.Replace(name, contents);
    }

    public void Dispose()
    {
        Files.Settle();
        Directory.Delete(Path, recursive: true);
    }
}
