using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>For the makers of the game: each report is a line of JSON in a file of the player's folder. Nothing leaves the machine.</summary>
/// <param name="wall">The time of day, in UTC.</param>
public sealed class AnalyticsFiles(IFiles files, Func<DateTime> wall) : IAnalytics
{
    public const string Events = "analytics.jsonl", Attributions = "attribution.jsonl";

    /// <summary>Bytes of a file; the oldest lines make room.</summary>
    public const int Largest = 128 << 10;

    public void ReportEvent(string name, Table parameters) => Append(Events, new() { ["event"] = name, ["parameters"] = parameters });
    public void ReportError(string name, string stackTrace) => Append(Events, new() { ["error"] = name, ["stackTrace"] = stackTrace });
    public void StartAttribution(string package) => Append(Attributions, new() { ["start"] = package });
    public void TrackAttribution(string name, Table values) => Append(Attributions, new() { ["event"] = name, ["values"] = values });

    void Append(string file, Table line)
    {
        line["time"] = wall();
        try
        {
            Span<byte> all = [.. files.Read(file) ?? [], .. Encoding.UTF8.GetBytes(Json.Write(line) + "\n")];
            while (all.Length > Largest) all = all[(all.IndexOf((byte)'\n') + 1)..];
            files.Replace(file, all.ToArray());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warning(error.Message); }
    }
}
