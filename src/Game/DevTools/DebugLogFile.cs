using SparkVale.Foundation;

namespace SparkVale.Game.DevTools;

/// <summary>
/// The entries of this run, each a string with its length before it. The file is open only while one is written: on Windows nobody could
/// read or delete it otherwise. It ends for good when it is full or the disk refuses.
/// </summary>
public sealed class DebugLogFile(Folder? folder)
{
    public const string Name = "debug_log.errFile";

    /// <summary>Bytes after which nothing more is written.</summary>
    public const int Largest = 1 << 20;

    static readonly string separator = $"\n{new string('=', 82)}\n\n\n";

    bool hasBegun, hasEnded;

    /// <returns>What has become of the file, to be told in the panel; mostly null.</returns>
    public string? Write(string entry)
    {
        if (hasEnded || folder == null) return null;
        try
        {
            using var file = folder.Open(Name, hasBegun ? FileMode.Append : FileMode.Create);
            using var writer = new BinaryWriter(file, System.Text.Encoding.UTF8);
            writer.Write(entry + separator);
            hasEnded = file.Position >= Largest;
            string? news = hasEnded ? "The log file is full" : hasBegun ? null : $"Log file created: {file.Name}";
            hasBegun = true;
            return news;
        }
        catch (Exception error) when (Folder.IsRefusal(error))
        {
            hasEnded = true;
            return $"The log file cannot be written: {error.Message}";
        }
    }
}
