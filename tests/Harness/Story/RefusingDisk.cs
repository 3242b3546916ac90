using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>The player's folder on a disk that can refuse to write. What it held before stays, as on a real one.</summary>
public sealed class RefusingDisk(IFiles real) : IFiles
{
    readonly Dictionary<string, byte[]> lateBackups = [];

    /// <summary>Says of each file whether it is refused now.</summary>
    public Predicate<string> IsRefused { get; set; } = static _ => false;

    public byte[]? Read(string name) => real.Read(name);
    public bool Exists(string name) => real.Exists(name);
    public string[] Names(string folder) => real.Names(folder);
    public byte[]? ReadBackup(string name) => real.ReadBackup(name);
    public void Replace(string name, byte[] contents) => Ask(name).Replace(name, contents);
    public void SetAside(string name) => Ask(name).SetAside(name);
    public void Delete(string name) => Ask(name).Delete(name);
    public void DeleteFolder(string name) => Ask(name).DeleteFolder(name);

    public void BackUp(string name, byte[] contents)
    {
        lateBackups.Remove(name);
        if (IsRefused(name)) lateBackups[name] = contents;
        else real.BackUp(name, contents);
    }

    public void Settle()
    {
        foreach (var (name, contents) in lateBackups.ToArray())
        {
            Ask(name).BackUp(name, contents);
            lateBackups.Remove(name);
        }
        real.Settle();
    }

    IFiles Ask(string name) => IsRefused(name) ? throw new IOException($"{name} is refused") : real;
}
