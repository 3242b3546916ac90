using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Desktop;

/// <summary>The log of this run in the player's folder, beside that of the run before. A disk that refuses costs lines, nothing more.</summary>
sealed class LogFile : IDisposable
{
    /// <summary>In bytes. An error in every frame must not fill the disk.</summary>
    const long Longest = 2 << 20;

    readonly Lock gate = new();
    FileStream? file;

    public string Place => file?.Name ?? "";

    /// <summary>With plain information, for developers. A player's file says only what has gone wrong, so that it can be read.</summary>
    public bool IsWhole { get; set; }

    public void Open(string folder)
    {
        string place = Path.Combine(folder, "log.txt");
        Try(() => Folder.Try(() =>
        {
            if (File.Exists(place)) File.Move(place, Path.Combine(folder, "log-previous.txt"), overwrite: true);
            return true;
        }, Folder.UsualPatience));
        // Who still holds one of them costs the old log, or this one's name.
        foreach (string free in (string[])[place, Path.Combine(folder, "log-2.txt")])
            if (file == null) Try(() => Create(free, FileMode.Create));
    }

    /// <summary>The error stream gets the first line only.</summary>
    public void Write(LogLevel level, string text)
    {
        if (level == LogLevel.Info && !IsWhole) return;
        Try(() => Console.Error.WriteLine($"{level}: {text.Split('\n')[0]}"));
        if (file?.Position < Longest) Append($"{level}: {text}");
    }

    /// <summary>Without the player's folder, it goes to the folder for temporary files.</summary>
    public void WriteFailure(Exception error)
    {
        if (file == null) Try(() => Create(Path.Combine(Path.GetTempPath(), $"spark-vale-{Path.GetRandomFileName()}.log"), FileMode.CreateNew));
        Append($"Failure: {error}");
    }

    void Create(string place, FileMode mode) => file = new(place, mode, FileAccess.Write, FileShare.Read, bufferSize: 0);

    void Append(string text) => Try(() => file?.Write(Encoding.UTF8.GetBytes($"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {text}{Environment.NewLine}")));

    void Try(Action write)
    {
        try { lock (gate) write(); }
        catch (Exception error) when (Folder.IsRefusal(error)) { }
    }

    public void Dispose() => file?.Dispose();
}
