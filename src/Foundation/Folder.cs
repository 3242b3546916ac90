namespace SparkVale.Foundation;

/// <summary>A folder on the disk.</summary>
public sealed class Folder(string path) : IFiles
{
    const string Unfinished = ".new", Backup = ".backup", Damaged = ".damaged";

    readonly string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path)) + Path.DirectorySeparatorChar;

    // The backups that wait to be written, and the one that is being written. Also the lock of both.
    readonly Dictionary<string, byte[]> waiting = [];
    string? writing;
    Task writer = Task.CompletedTask;

    public byte[]? Read(string name) => Exists(name) ? File.ReadAllBytes(Place(name)) : null;

    public bool Exists(string name) => File.Exists(Place(name));

    public string[] Names(string folder) =>
        Directory.Exists(Place(folder)) ? [.. Directory.GetFiles(Place(folder)).Select(file => Path.GetFileName(file)).Order()] : [];

    public void Replace(string name, byte[] contents)
    {
        string place = Place(name);
        Write(place + Unfinished, contents, throughToDisk: false);
        File.Move(place + Unfinished, place, overwrite: true);
    }

    public void BackUp(string name, byte[] contents)
    {
        lock (waiting)
        {
            if (!waiting.ContainsKey(name)) writer = writer.ContinueWith(_ => WriteBackup(name), TaskScheduler.Default);
            waiting[name] = contents;
        }
    }

    public byte[]? ReadBackup(string name) => Read(name + Backup);

    public void SetAside(string name) => File.Move(Place(name), Place(name + Damaged), overwrite: true);

    public void Delete(string name)
    {
        lock (waiting)
        {
            waiting.Remove(name);
            if (writing == name) writing = null;
            // The backup first: without the file it would be taken for it.
            foreach (string file in (string[])[name + Backup, name])
                if (Exists(file)) File.Delete(Place(file));
        }
    }

    public void Settle()
    {
        Task last;
        lock (waiting) last = writer;
        last.GetAwaiter().GetResult();
    }

    void WriteBackup(string name)
    {
        byte[]? contents;
        lock (waiting)
        {
            if (!waiting.Remove(name, out contents)) return;
            writing = name;
        }
        string place = Place(name + Backup);
        Write(place + Unfinished, contents, throughToDisk: true);
        lock (waiting)
        {
            if (writing == name) File.Move(place + Unfinished, place, overwrite: true);
            else File.Delete(place + Unfinished);
        }
    }

    static void Write(string file, byte[] contents, bool throughToDisk)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var stream = new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        stream.Write(contents);
        if (throughToDisk) stream.Flush(flushToDisk: true);
    }

    /// <summary>Names may come from a console or a server: none leads out of the folder.</summary>
    string Place(string name) => Path.GetFullPath(Path.Combine(root, name)) is var place && place.StartsWith(root, StringComparison.Ordinal)
        ? place : throw new ArgumentException($"\"{name}\" is not a name in the player's folder");
}
