namespace SparkVale.Foundation;

/// <summary>A folder that is gone with the game that writes to it, for one that is only rehearsed.</summary>
public sealed class MemoryFiles : IFiles
{
    readonly Dictionary<string, byte[]> files = [];

    public byte[]? Read(string name) => files.GetValueOrDefault(name);
    public bool Exists(string name) => files.ContainsKey(name);
    public string[] Names(string folder) => [];
    public void Replace(string name, byte[] contents) => files[name] = contents;
    public void BackUp(string name, byte[] contents) { }
    public byte[]? ReadBackup(string name) => null;
    public void SetAside(string name) => files.Remove(name);
    public void Delete(string name) => files.Remove(name);
    public void DeleteFolder(string name) { }
    public void Settle() { }
}
