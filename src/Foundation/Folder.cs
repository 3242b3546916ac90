using System.Diagnostics;

namespace SparkVale.Foundation;

/// <summary>A folder on the disk.</summary>
public sealed class Folder(string path) : IFiles
{
    const string Unfinished = ".new", Backup = IFiles.Backup, Damaged = ".damaged", Lock = "lock";

    /// <summary>Virus scanners and sync clients hold a file for a moment after nearly every write.</summary>
    public static readonly TimeSpan UsualPatience = TimeSpan.FromSeconds(2);

    readonly string root = Path.GetFullPath(path).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;

    // The backups that wait to be written, and the one that is being written. Also the lock of both.
    readonly Dictionary<string, byte[]> waiting = [];
    string? writing;

    // The backups that the disk has refused.
    readonly Dictionary<string, (byte[] Contents, Exception Error)> refused = [];
    Task writer = Task.CompletedTask;

    /// <summary>The errors with which a disk refuses: it is full, read-only, faulty, or the file is another's.</summary>
    public static bool IsRefusal(Exception error) => error is IOException or UnauthorizedAccessException;

    /// <summary>A full disk, and a full share of one: the numbers of Windows, of Unix, and of the quotas on Linux and macOS.</summary>
    public static bool IsFull(Exception error) => error.HResult is unchecked((int)0x80070070) or unchecked((int)0x80070027) or 28 or 122 or 69;

    /// <summary>For how long a file that refuses to be opened is tried again.</summary>
    public TimeSpan Patience { get; init; } = UsualPatience;

    /// <summary>Tries again what the disk refuses, and throws its last error when it never gives in.</summary>
    public static T Try<T>(Func<T> attempt, TimeSpan patience)
    {
        for (long start = Stopwatch.GetTimestamp(); ; Thread.Sleep(10))
        {
            try { return attempt(); }
            catch (Exception error) when (IsRefusal(error) && Stopwatch.GetElapsedTime(start) < patience) { }
        }
    }

    /// <summary>Keeps other processes off the folder until the lock is disposed or this process ends, however it ends.</summary>
    /// <returns>Null when another one holds the lock.</returns>
    public IDisposable? TryLock()
    {
        Directory.CreateDirectory(root);
        try { return Try(() => new FileStream(Place(Lock), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None), Patience); }
        catch (IOException) when (Exists(Lock)) { return null; }
    }

    public byte[]? Read(string name) => Try(() => Exists(name) ? File.ReadAllBytes(Place(name)) : null, Patience);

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
            refused.Remove(name);
        }
    }

    public byte[]? ReadBackup(string name) => Read(name + Backup);

    public void SetAside(string name)
    {
        string aside = name + Damaged;
        for (int number = 2; Exists(aside); number++) aside = $"{name}{Damaged}{number}";
        if (Exists(name)) File.Move(Place(name), Place(aside));
    }

    public void Delete(string name)
    {
        lock (waiting)
        {
            waiting.Remove(name);
            refused.Remove(name);
            if (writing == name) writing = null;
            // The backup first: without the file it would be taken for it.
            foreach (string file in (string[])[name + Backup, name])
                if (Exists(file)) File.Delete(Place(file));
        }
    }

    public void DeleteFolder(string name)
    {
        if (Directory.Exists(Place(name))) Directory.Delete(Place(name), recursive: true);
    }

    /// <summary>For a file that grows, such as a log. Whatever is written to it is handed to the system at once.</summary>
    public FileStream Open(string name, FileMode mode) => new(Place(name), mode, FileAccess.Write, FileShare.Read, bufferSize: 0);

    public void Settle()
    {
        Task last;
        lock (waiting)
        {
            foreach (var (name, backup) in refused.ToArray()) BackUp(name, backup.Contents);
            last = writer;
        }
        last.GetAwaiter().GetResult();
        lock (waiting)
            if (refused.Values.FirstOrDefault().Error is { } error) throw new IOException($"A backup was not written: {error.Message}", error);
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
        try
        {
            Write(place + Unfinished, contents, throughToDisk: true);
            lock (waiting)
            {
                if (writing == name) File.Move(place + Unfinished, place, overwrite: true);
                else File.Delete(place + Unfinished);
            }
        }
        catch (Exception error) when (IsRefusal(error))
        {
            lock (waiting)
                if (writing == name && !waiting.ContainsKey(name)) refused[name] = (contents, error);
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
