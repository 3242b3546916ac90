using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>Where the reports about the player's doings go.</summary>
public interface IAnalytics
{
    void ReportEvent(string name, Table parameters);
    void ReportError(string name, string stackTrace);

    /// <summary>Once in each run, before any event is attributed. A service that needs no start leaves it out.</summary>
    void StartAttribution(string package) { }

    /// <summary>The few events that tell what has come of an installation. All values are texts.</summary>
    void TrackAttribution(string name, Table values);
}

/// <summary>Nothing is recorded or sent.</summary>
public sealed class NoAnalytics : IAnalytics
{
    public void ReportEvent(string name, Table parameters) { }
    public void ReportError(string name, string stackTrace) { }
    public void TrackAttribution(string name, Table values) { }
}
