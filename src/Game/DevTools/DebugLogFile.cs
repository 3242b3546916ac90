using SparkVale.Foundation;

namespace SparkVale.Game.DevTools;

/// <summary>The entries of this run, each a string with its length before it. It ends for good when it is full or the disk refuses.</summary>
public sealed class DebugLogFile(Folder? folder) : IDisposable
{
    public const string Name = "debug_log.errFile";

    /// <summary>Bytes after which nothing more is written.</summary>
    public const int Largest = 1 << 20;

    static readonly string separator = $"\n{new string('=', 82)}\n\n\n";

    BinaryWriter? writer;
    bool hasEnded;

    /// <returns>What has become of the file, to be told in the panel; mostly null.</returns>
    public string? Write(string entry)
    {
        if (hasEnded || folder == null) return null;
        try
        {
            string? news = null;
            if (writer == null)
            {
                var file = folder.Create(Name);
                (writer, news) = (new(file, System.Text.Encoding.UTF8), $"Log file created: {file.Name}");
            }
            writer.Write(entry + separator);
            return writer.BaseStream.Position < Largest ? news : End("The log file is full");
        }
        catch (Exception error) when (Folder.IsRefusal(error))
        {
            return End($"The log file cannot be written: {error.Message}");
        }
    }

    string End(string why)
    {
        Dispose();
        return why;
    }

    public void Dispose()
    {
        hasEnded = true;
        writer?.Dispose();
    }
}
